/*
 * Says what may stand in each slot of a pattern. The table links a slot's name to a check, to the
 * greatest number of words and to examples for the recogniser; slotNamed finds the entry for a
 * name. A check gets a run of words and the context and only answers yes or no, so whoever needs
 * the value reads the words again. The stricter checks are built on the looser ones, as
 * isBareLabel is on isLabel.
 */
#include "language/sentences/slots.h"

#include <algorithm>

#include "language/duration_words.h"
#include "language/repeated_days.h"
#include "language/rules/named_in_request.h"
#include "language/sentences/names.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/places.h"
#include "language/sentences/switches.h"
#include "language/sentences/values.h"
#include "language/time_reader.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/time.h"
#include "language/vocabulary/wishes.h"

namespace vebo::sentences {

namespace {

using FreeWords::Kind;

bool isAnything(const Words & /*words*/, const ParseContext & /*context*/) {
    return true;
}

/// "5", "five", "twenty five", "cento venti"
bool isCount(const Words &words, const ParseContext & /*context*/) {
    // Every word must be a number by itself. Of two words, neither may be an article and the first
    // may not begin with a digit: "twenty five" is one count, "5 30" isn't. The test for a single
    // word comes first, so that word(1) is read only where there is one.
    for (int i = 0; i < words.count(); ++i)
        if (!DurationWords::number(words.word(i)))
            return false;
    return words.count() == 1 ||
           !(DurationWords::isArticle(words.word(0)) || DurationWords::isArticle(words.word(1)) ||
             DurationWords::startsWithDigit(words.word(0)));
}

/// Most words begin neither an hour nor a length, which would take long to find out.
bool mayBeTime(QStringView first) {
    // A cheap look at the first word, made before a TimeReader is set up.
    return DurationWords::startsWithDigit(first) || DurationWords::number(first) ||
           DurationWords::isHalf(first) || DurationWords::isQuarter(first) ||
           meaningOf(first, V::namedHours);
}

bool isDuration(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase about[] = {"about", "around", "circa", "like", "tipo"}, adding[] = {"more"};
    const Words length = words.skip(about);
    // "about" alone leaves no words, so that is asked before the first one is read.
    const auto said =
        length && mayBeTime(length.word(0)) ? TimeReader(length).lengthAt(0) : std::nullopt;
    // The length must reach to the last word and be more than zero. "20 minutes laundry" ends
    // after two of three words and is refused, so that the label can have a slot of its own. "5
    // minutes more" is refused for its "more".
    return said && said->end == length.count() && *said->seconds > 0 &&
           !length.containsAnyOf(adding);
}

bool isTime(const Words &words, const ParseContext & /*context*/) {
    const auto said = mayBeTime(words.word(0)) ? TimeReader(words).momentAt(0) : std::nullopt;
    // Here too nothing may be left over. A moment that names days as well is refused, as days have
    // their own slots.
    return said && said->end == words.count() && said->time && said->days.isEmpty();
}

bool isDay(const Words &words, const ParseContext &context) {
    // Compiled at the first call and kept. Dates are read by isDate; these are the days that have
    // a name or are told from today.
    static const Phrasing days(
        "(oggi|domani|dopodomani|<giorno della settimana>) [<parte del giorno>]|stasera|stanotte|"
        "stamattina|domattina|[questo|questa|il|la|prossimo|prossima] <giorno della settimana> "
        "[prossimo|prossima]|questa (settimana|mattina|sera|notte)|questo pomeriggio|la "
        "settimana|[la] settimana prossima|"
        "[la] prossima settimana|[questo|il|nel|prossimo] (weekend|fine settimana)",
        "today|tonight|tomorrow [<part of the day>]|[this|next|coming] <weekday> "
        "[<part of the day>]|(this|next|the) (week|weekend)|weekend|this "
        "(morning|afternoon|evening)|[the] day after tomorrow");
    return isDate(words) || days.fits(words, context);
}

/// "New York" as it is written, where no "in" tells that a place follows.
bool isInCapitals(const Words &words, const ParseContext & /*context*/) {
    // Looks at each word, not just the first: "New york" fails at the second. Only then is it
    // asked whether this is a place.
    for (int i = 0; i < words.count(); ++i)
        if (!words.from(i).isCapitalized())
            return false;
    return isPlace(words);
}

/// "Leeds", but "london" and no "fear" where everything is written small, as speech is.
bool isKnownCity(const Words &words, const ParseContext &context) {
    // Each of these checks lets through all that the one before does: isInCapitals, then this one
    // with the names of time zones, then isKnownPlace with countries and states.
    return isInCapitals(words, context) || namesTimeZone(words);
}

/// Where one could be indoors as well: "cold in texas", but not "in the oven".
bool isKnownPlace(const Words &words, const ParseContext &context) {
    return isKnownCity(words, context) || isCountryOrState(words);
}

/// What something is for: no time ("ten to five") and no length of time, which would be the
/// timer's own. Nor a day: "per i fine settimana".
bool isLabel(const Words &words, const ParseContext &context) {
    const QStringView first = words.word(0);
    // An article can read as a number too, so it is let through: "a cake" is a label, "ten to
    // five" isn't.
    if ((DurationWords::number(first) && !DurationWords::isArticle(first)) ||
        DurationWords::isQuarter(first))
        return false;
    // Small words in front are skipped to see the thing itself. If nothing else is there it is no
    // label, and this must be known before named[0] is read.
    const Words named = words.skip(V::beforeThings);
    if (isDay(words, context) || repeatedDays(words) || !named || isOneOf(named[0], V::dayWords) ||
        repeatedDays(named.first(1))) // "the next three days"
        return false;
    // A unit of time rules the label out at any place, not only at the start: "pasta 10 minutes"
    // belongs partly to the timer.
    for (int i = 0; i < words.count(); ++i)
        if (DurationWords::unitSeconds(words.word(i)) || DurationWords::gluedSeconds(words.word(i)))
            return false;
    return true;
}

/// The same where nothing leads to it: "timer 20 minutes laundry", and neither "cancel timer" nor
/// "timer 5 minutes sorry 15".
bool isBareLabel(const Words &words, const ParseContext &context) {
    // isLabel looks for a number only in the first word; without a leading word it counts
    // anywhere, so "sorry 15" is refused.
    for (int i = 0; i < words.count(); ++i)
        if (DurationWords::number(words.word(i)) && !DurationWords::isArticle(words.word(i)))
            return false;
    // Checked at any place as well, while isLabel looks for a quarter only at the start. The tests
    // below keep out commands, function words, negations and closings, which would otherwise pass
    // for a thing.
    constexpr V::Phrase others[] = {"mezza", "mezzo", "quarto", "half", "quarter", "status"};
    return isLabel(words, context) && !words.containsAnyOf(others) && !words.prefix(V::ending) &&
           !words.prefix(V::changing) && !isOneOf(words[0], V::screenVerbs) &&
           !words.containsAnyOf(V::functionWords) && !words.containsAnyOf(V::negations) &&
           !words.isOneOf(V::closings);
}

/// "in orto", "codex", "quello su shop"
bool isJob(const Words &words, const ParseContext &context) {
    // projectIn reads {job} with the same function, so what passes here can be read there.
    return rules::namesAlone(words, context).has_value();
}

// The names are those in the patterns' braces. A slot without a kind is `checked`, and one that
// holds anything must say so, as its length is then no limit at the end of a sentence. The
// examples are patterns themselves and may use other slots, as "{count} thirty" does.
constexpr Slot table[] = {
    {"text", isAnything, 12, "", true, Kind::saying},
    {"dictated", isAnything, 40, "", true, Kind::name},
    {"word", isAnything, 1, ""},
    {"label", isLabel, 8, "the oven|the pasta", false, Kind::thing},
    {"bare label", isBareLabel, 2, "laundry|pasta", false, Kind::thing},
    {"duration", isDuration, 9, "{count} (minutes|seconds|minute)|one hour", false, Kind::time},
    {"time", isTime, 8, "{count}|{count} thirty", false, Kind::time},
    {"day", isDay, 4, "today|tomorrow|monday|friday", false, Kind::time},
    {"days", says<repeatedDays>, 6, "every day|every monday", false, Kind::time},
    {"count", isCount, 2,
     "one|two|three|four|five|six|seven|eight|nine|ten|eleven|twelve|"
     "fifteen|sixteen|twenty|thirty|forty five|fifty|sixty|ninety"},
    {"level", says<levelNamed>, 1, "ten|twenty|thirty|fifty|eighty"},
    {"switch", says<Switches::isOne>, 5,
     "[the] (wifi|bluetooth)|dark mode|do not disturb|stealth mode"},
    {"city", says<isPlace>, 5, "london|rome|paris", false, Kind::thing},
    {"capitals", isInCapitals, 5, ""},
    {"known city", isKnownCity, 5, "london|rome|paris"},
    {"known place", isKnownPlace, 5, "london|rome|paris"},

    {"project", says<projectNamed>, 3, "*"},
    {"job", isJob, 6, "*"},
    {"program", isProgram, 30, "*|[the] (browser|terminal|calculator|settings)"},
    {"installed program", isInstalledProgram, 5, ""},
    {"pane", says<paneNamed>, 3, "bluetooth|sound"},
    {"folder", says<folderNamed>, 5, "[the|my] (downloads|documents|pictures) [folder]"},
    {"address", isAddress, 9, ""},
    {"query", isQuery, 40, "restaurants in rome|flights to paris", true, Kind::query},
    {"web query", isWebQuery, 40, "restaurants in rome|flights to paris", true, Kind::query},
    {"files", says<filesNamed>, 12, "the last document|my photos|the presentation about the budget",
     false, Kind::thing},
    {"ordinal", says<ordinalNamed>, 1, "first|second|third|last"},
};

} // namespace

const Slot &slotNamed(std::string_view name) {
    // The tables are searched in this order, so a name that stood in two would mean the first. The
    // reference points into a table and stays valid.
    for (const std::span<const Slot> slots :
         {std::span<const Slot>(table), phraseSlots, musicSlots})
        if (const auto slot = std::ranges::find(slots, name, &Slot::name); slot != slots.end())
            return *slot;
    // A new name in a pattern needs its entry in one of the tables first: getting here is
    // undefined behaviour, not an error that a caller could handle.
    Q_UNREACHABLE();
}

} // namespace vebo::sentences
