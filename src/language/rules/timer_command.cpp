#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/rules/rules.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/time.h"

namespace vebo::rules {
namespace {

bool isFraction(QStringView word) {
    return DurationWords::isHalf(word) || DurationWords::isQuarter(word) || word == u"mezz";
}

/// A word of a duration, as in "10 minuti", which no label holds. "un" may begin either.
bool isAmount(const Words &words, int index) {
    using namespace DurationWords;
    if (index >= words.count())
        return false;
    const QStringView word = words.word(index);
    if (!isFraction(word))
        return isDurationWord(word) && !isArticle(word);
    // "a quarter of an hour", but not "mezza pastiglia"
    for (int next = index + 1; next < std::min(index + 4, words.count()); ++next)
        if (unitSeconds(words.word(next)))
            return true;
    return false;
}

/// The label that begins with these words and ends before the next duration.
Words labelAt(Words words) {
    while (words && (isOneOf(words[0], V::articles) || isOneOf(words[0], V::indefinite)))
        words = words.from(1);
    const auto leadsToAmount = [&](int index) {
        return (isOneOf(words[index], V::labelStops) ||
                isOneOf(words[index], V::timerLabelConnectors)) &&
               isAmount(words, index + 1);
    };
    int end = 0;
    while (end < words.count() && !isAmount(words, end) && !leadsToAmount(end))
        ++end;
    return words.first(end);
}

/// "la pasta" in "metti un timer per la pasta di 10 minuti": what follows one of the connectors.
Words findLabel(const Words &words, V::Phrases connectors) {
    for (int i = 0; i + 1 < words.count(); ++i)
        if (isOneOf(words[i], connectors) && !isAmount(words, i + 1))
            if (const Words label = labelAt(words.from(i + 1)))
                return label;
    return words.first(0);
}

bool isTimeWord(const Words &words, int index) {
    const QStringView word = words.word(index);
    return DurationWords::isDurationWord(word) || isFraction(word) ||
           DurationWords::isConnector(word);
}

bool isSettingWord(const Words &words, int index) {
    return isOneOf(words[index], V::settingWords) || isTimeWord(words, index);
}

bool isAlarmWord(const Words &words, int index) {
    const QStringView word = words.word(index);
    return isSettingWord(words, index) || isOneOf(words[index], V::alarmTimeWords) ||
           isOneOf(words[index], V::alarmWords) || DurationWords::period(word) ||
           DurationWords::isTimeMarker(word) || DurationWords::startsWithDigit(word);
}

bool holdsAmount(const Words &words) {
    for (int i = 0; i < words.count(); ++i)
        if (isAmount(words, i))
            return true;
    return false;
}

/// A request around the word that says "timer" or "alarm".
struct Setting {
    Words before, after;
    Words label; ///< a part of `after`, or no words

    Setting(const Words &core, V::Phrases nouns)
        : before(core.first(core.indexOf(nouns)))
        , after(core.from(before.count() + 1))
        , label(findLabel(after, V::timerLabelConnectors)) {
        if (!label)
            label = findLabel(after, V::otherLabelConnectors);
    }

    /// Whether it asks for a new one, and for nothing else.
    bool isPlain(bool (*isKnown)(const Words &, int)) const {
        const auto areKnown = [&](const Words &words) {
            for (int i = 0; i < words.count(); ++i)
                if (!isKnown(words, i))
                    return false;
            return true;
        };
        // "set the 5 minute timer to 10 minutes", "the 5 minute timer?"
        if ((holdsAmount(before) && holdsAmount(after)) ||
            (before && isOneOf(before[0], V::definite)))
            return false;
        // After "set a" the last word may be a name.
        const int verb = before.prefix(V::askForNew);
        if (!areKnown(verb ? before.first(before.count() - 1).from(verb) : before))
            return false;
        if (!label)
            return areKnown(after);
        const Words rest = after.behind(label);
        const Words lead = after.first(after.count() - label.count() - rest.count());
        return areKnown(lead.trim(V::articles).trim(V::otherLabelConnectors)) && areKnown(rest) &&
               !(rest && label.suffix(V::changingWords));
    }
};

/// "da 5 a 10 minuti", "from 5 minutes to 10"
bool goesFromOneTimeToAnother(const Words &words) {
    for (int i = 1; i < words.count(); ++i)
        if ((words[i] == "a" || words[i] == "to") && isAmount(words, i - 1) &&
            isAmount(words, i + 1) && DurationWords::number(words.word(i + 1)))
            return true;
    return false;
}

/// An alarm rings once, at the next time that the clock shows its hour.
bool namesLaterDays(const Words &words) {
    for (int i = 0; i < words.count(); ++i)
        if (meaningOf(words[i], V::weekdays))
            return true;
    return words.containsAnyOf(V::repeatWords);
}

Match newTimer(const Words &core) {
    const Setting setting(core, V::timerWords);
    const auto seconds = DurationParser::seconds(core.normalized());
    if (!seconds || !setting.isPlain(isSettingWord) || goesFromOneTimeToAnother(core))
        return std::nullopt;
    return intent::Timer{*seconds, unlessEmpty(setting.label.written())};
}

Match newAlarm(const Words &core) {
    const auto time = DurationParser::clockTime(core.normalized());
    if (!time || !Setting(core, V::alarmWords).isPlain(isAlarmWord) || namesLaterDays(core))
        return std::nullopt;
    return intent::Alarm{time->hour, time->minute, std::nullopt};
}

/// "delete all my timers"
bool cancels(const Words &core, V::Phrases names) {
    const Words rest = core.skip(V::cancelFillers).skip(V::cancelVerbs).skip(V::cancelFillers);
    const Words named = rest.trim(V::cancelVerbs);
    return core.containsAnyOf(V::cancelVerbs) && named.isOneOf(names);
}

/// What the words say when they speak of nothing but a length of time.
std::optional<int> wholeDuration(const Words &words) {
    for (int i = 0; i < words.count(); ++i)
        if (!isTimeWord(words, i))
            return std::nullopt;
    return DurationParser::seconds(words.normalized());
}

/// "remind me to call mom in 20 minutes"
Match reminderBeforeItsTime(const Words &core) {
    const Words rest = core.after(V::remindTo);
    int place = rest.count() - 1;
    while (place > 0 && !isOneOf(rest[place], V::fromNow))
        --place;
    const auto seconds = wholeDuration(rest.from(place + 1));
    if (place <= 0 || !seconds)
        return std::nullopt;
    return intent::Timer{*seconds, rest.first(place).written()};
}

/// "in ten minutes remind me to call mom"
Match reminderBehindItsTime(const Words &core) {
    const Words time = core.first(core.indexOf(V::remindWords));
    const Words what = core.behind(time).after(V::remindTo);
    if (!time.prefix(V::fromNow) || !what)
        return std::nullopt;
    const auto seconds = wholeDuration(time.from(1));
    return seconds ? Match(intent::Timer{*seconds, what.written()}) : std::nullopt;
}

} // namespace

std::optional<int> changedDuration(const Words &core) {
    return wholeDuration(core.trim(V::changeWords));
}

Match timerCommand(const Words &core, const ParseContext & /*context*/) {
    if (core.isOneOf(V::cancelAlarm) || cancels(core, V::alarmNames))
        return intent::CancelTimer{true};
    if (core.isOneOf(V::cancelTimer) || cancels(core, V::timerNames))
        return intent::CancelTimer{false};
    if (const int asked = core.prefix(V::timerStatus);
        asked && !core.from(asked).skip(V::statusFillers))
        return intent::TimerStatus{};

    if (const Words reminder = core.after(V::remindIn))
        if (const auto seconds = DurationParser::seconds(reminder.normalized()))
            return intent::Timer{*seconds,
                                 unlessEmpty(findLabel(core, V::remindLabelConnectors).written())};
    if (Match reminder = reminderBeforeItsTime(core))
        return reminder;
    if (Match reminder = reminderBehindItsTime(core))
        return reminder;
    // The brains have a timer tool for what can't be read here.
    if (core.containsAnyOf(V::timerWords))
        return newTimer(core).value_or(askBrains(core));
    if (core.containsAnyOf(V::alarmWords))
        return newAlarm(core).value_or(askBrains(core));
    return std::nullopt;
}

} // namespace vebo::rules
