/*
 * Finds out what a request means by holding it against the compiled sentence tables. Each public
 * function has its own Book, built at the first call and kept from then on. Most requests pass
 * through search, which takes courtesy off both ends step by step, and then Book::meaning, which
 * tries the words as said and after that with the first verb turned into an order. The first
 * sentence whose function returns an intent decides, though it may still be turned into a question
 * for the brains.
 */
#include "language/sentences/sentences.h"

#include <string>

#include <QVarLengthArray>

#include "base/one_of.h"
#include "language/rules/rules.h"
#include "language/sentences/pattern_text.h"
#include "language/sentences/sentence.h"
#include "language/vocabulary/small_words.h"

namespace vebo::sentences {

namespace {

// One change at the end of a verb: `polite` is cut off and `order` put in its place.
struct Ending {
    std::string_view polite, order;
};

// An ending may stand here twice, since it doesn't show which order the verb has: "accenderesti"
// gives both "accenda" and "accendi". Each row that fits adds a candidate, so the order of the
// rows only decides which is tried first.
constexpr Ending endings[] = {
    {"eresti", "a"}, {"eresti", "i"}, {"iresti", "i"}, {"armi", "a"}, {"ermi", "i"},
    {"irmi", "i"},   {"urre", "uci"}, {"urmi", "uci"}, {"iamo", "a"}, {"iamo", "i"},
    {"arti", "ati"}, {"are", "a"},    {"iere", "i"},   {"ere", "i"},  {"ire", "i"},
    {"ami", "a"},    {"imi", "i"},    {"chi", "ca"},   {"ghi", "ga"}, {"i", "a"},
    {"i", "ia"},
};

/// "Mi fai sentire …", "puoi darmi …"
constexpr Ending irregular[] = {
    {"fare", "fai"},  {"farmi", "fammi"}, {"fai", "fammi"},  {"darmi", "dammi"},
    {"dai", "dammi"}, {"dirmi", "dimmi"}, {"dici", "dimmi"},
};

/// Italian is polite with other forms of the verb than the patterns have: what "abbassare" in "puoi
/// abbassare il volume" and "abbassi" in "mi abbassi il volume" may be as an order.
QVarLengthArray<std::string, 8> ordersBehind(std::string_view verb) {
    // Collects guesses, not checked words; the patterns sort them out. "svegli" gives "sveglimi",
    // "svegla", "sveglami", "sveglia" and "svegliami", in this order. The 8 is only the room set
    // aside, and the array grows beyond it.
    QVarLengthArray<std::string, 8> orders;
    for (const auto &[polite, order] : irregular)
        if (verb == polite)
            orders.append(std::string(order));
    if (verb.ends_with('i')) // "mi leggi la risposta"
        orders.append(std::string(verb).append("mi"));
    for (const auto &[polite, order] : endings) {
        // At least two letters must be left of the verb. So "fare", with one letter before "are",
        // isn't cut to "fa" and gets its order from the irregular forms alone.
        if (verb.size() < polite.size() + 2 || !verb.ends_with(polite))
            continue;
        const std::string word =
            std::string(verb.substr(0, verb.size() - polite.size())).append(order);
        orders.append(word);
        if (polite.ends_with('i')) // "mi svegli alle 7"
            orders.append(word + "mi");
    }
    return orders;
}

/// The one of its patterns' alternatives that fits.
std::string_view fittingPart(const Sentence &sentence, const Found &found, std::string_view order) {
    // The slots' own checks still apply, but no meaning is asked for: that the words fit is
    // enough.
    const auto fits = [](int /*number*/, const Found & /*found*/) { return true; };
    for (std::string_view pattern : {sentence.italian, sentence.english}) {
        while (!pattern.empty()) {
            // Goes through the alternatives from the last to the first and compiles each on its
            // own. Should several fit, the last of the Italian ones is returned. The result is a
            // view into the table's pattern, so it stays valid after the call.
            const size_t start = PatternText::lastPart(pattern, '|');
            Patterns part;
            part.add(pattern.substr(start), 0);
            if (part.match(found.sentence(), found.context(), fits, order))
                return pattern.substr(start);
            pattern = pattern.substr(0, start == 0 ? 0 : start - 1);
        }
    }
    return {};
}

/// Some tables, compiled at the first request.
class Book {
public:
    // Both languages of a sentence get the same number, its place in sentences_. The number is
    // taken before the sentence is added, so it must stay in this order. Only pointers are kept:
    // the tables have to outlive the book.
    explicit Book(std::span<const Sentences> areas) {
        for (const Sentences &area : areas) {
            for (const Sentence &sentence : area) {
                patterns_.add(sentence.italian, int(sentences_.size()));
                patterns_.add(sentence.english, int(sentences_.size()));
                sentences_.push_back(&sentence);
            }
        }
    }

    Match meaning(const Words &request, const ParseContext &context, Reading reading) const {
        // Also makes sure that there is a first word for ordersBehind below.
        if (!request) // nothing but courtesy
            return std::nullopt;
        // The words as said come first, so a guessed order can't take a request from a sentence
        // that fits it literally.
        if (Match said = meaning(request, context, reading, {}))
            return said;
        for (const std::string &order : ordersBehind(request[0]))
            if (Match meant = meaning(request, context, reading, order))
                return meant;
        return std::nullopt;
    }

private:
    /// With an `order`, that word stands in the place of the first one.
    Match meaning(const Words &request, const ParseContext &context, Reading reading,
                  std::string_view order) const {
        Match meaning;
        // Called for a sentence that fits. Returning false refuses it, and `meaning` is then
        // empty, so nothing of a refused sentence is left for the return at the end.
        const auto accept = [&](int number, const Found &found) {
            const Sentence &sentence = *sentences_[size_t(number)];
            meaning = sentence.meaning(found);
            if (meaning && !order.empty() && isOneOf<intent::CancelAll>(*meaning))
                meaning.reset(); // whoever wants all jobs to end says so
            const bool isSeen =  // "… my name there"
                meaning &&
                isOneOf<intent::AgentTask, intent::ShowMe, intent::Walkthrough>(*meaning);
            // Read as a whole, a match that isn't whole becomes a question, except for intents
            // that look at the screen. Read as likely, only one that is timed twice does.
            const bool isPart =
                reading == Reading::whole ? !isSeen && !found.isWhole() : found.isTimedTwice();
            if (meaning && isPart)
                meaning = rules::askBrains(request.request().wish());
            // Compiles patterns anew, and so is done only for a caller that asks which one fitted.
            if (meaning && context.fitting)
                *context.fitting = fittingPart(sentence, found, order);
            return meaning.has_value();
        };
        patterns_.match(request, context, accept, order);
        return meaning;
    }

    // Its numbers are places in sentences_, so the two are filled together and never changed after
    // construction.
    Patterns patterns_;
    std::vector<const Sentence *> sentences_;
};

} // namespace

std::span<const Sentences> everything() {
    // The order is that of precedence. Programs, sessions, controls and the likely meanings are
    // left out, as they have books of their own. The array is static because the span returned
    // only points to it.
    static const Sentences areas[] = {
        assistant, sound, timers, clockQuestions, calendar, weather, computer, agents,
        media,     files, music,  selection,      screen,   writing, web,      windows};
    return areas;
}

/// "…, ok?": what a sign sets off at the end is no part of a name.
static Words withoutTag(Words request) {
    for (;;) {
        // Each round takes off one closing, so several in a row go one by one. A request that is
        // nothing but a closing stays, because nothing would be left before it.
        const Words rest = request.before(V::closings);
        const bool isTag = rest && rest.written() != rest.name() &&
                           !rest.written().endsWith(request.behind(rest).written()); // "l'ora?"
        if (!isTag)
            return request;
        request = rest;
    }
}

/// With and without what may stand around it.
static Match search(const Book &book, const Words &request, const ParseContext &context,
                    Reading reading = Reading::whole) {
    // The longest form comes first, so a word at the edge that a pattern needs still counts. With
    // one opening and one closing there are four tries: all of it, without the closing, without
    // the opening, without both.
    for (Words led = withoutTag(request); led; led = led.after(V::openings).wish())
        for (Words ended = led; ended; ended = ended.before(V::closings))
            if (Match meaning = book.meaning(ended, context, reading))
                return meaning;
    return std::nullopt;
}

std::optional<Intent> understand(const Words &request, const ParseContext &context,
                                 Reading reading) {
    // A static local is set up once, even if several threads call at the same time.
    static const Book book(everything());
    return search(book, request, context, reading);
}

std::optional<Intent> aboutSessions(const Words &request, const ParseContext &context) {
    static const Book book({&sessions, 1});
    return search(book, request, context);
}

std::optional<Intent> handleProgram(const Words &request, const ParseContext &context) {
    static const Book book({&programs, 1});
    return search(book, request, context);
}

std::optional<Intent> aboutControl(const Words &request, const ParseContext &context) {
    static const Book book({&controls, 1});
    // Asks the book directly: neither openings nor closings are taken off.
    return book.meaning(request, context, Reading::whole);
}

std::optional<Intent> guess(const Words &request, const ParseContext &context) {
    // A question may only mean that free words were left over, so the request is read again with
    // those taken as they stand. If it is still a question, the guess is nothing, and the table of
    // likely meanings isn't asked.
    if (const Match read = understand(request, context); read && isOneOf<intent::Ask>(*read)) {
        const Match meaning = understand(request, context, Reading::likely);
        return meaning && !isOneOf<intent::Ask>(*meaning) ? meaning : std::nullopt;
    }
    static const Book book({&likely, 1});
    return book.meaning(request, context, Reading::likely);
}

} // namespace vebo::sentences
