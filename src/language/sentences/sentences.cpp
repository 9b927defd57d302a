#include "language/sentences/sentences.h"

#include "base/one_of.h"
#include "language/sentences/pattern_text.h"
#include "language/sentences/polite_verbs.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

/// The one of its patterns' alternatives that fits.
std::string_view fittingPart(const Sentence &sentence, const Found &found, std::string_view order) {
    const auto fits = [](int /*number*/, const Found & /*found*/) { return true; };
    for (std::string_view pattern : {sentence.italian, sentence.english}) {
        while (!pattern.empty()) {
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
    explicit Book(std::span<const Sentences> areas) {
        for (const Sentences &area : areas) {
            for (const Sentence &sentence : area) {
                patterns_.add(sentence.italian, int(sentences_.size()));
                patterns_.add(sentence.english, int(sentences_.size()));
                sentences_.push_back(&sentence);
            }
        }
    }

    Match meaning(const Words &request, const ParseContext &context) const {
        if (Match said = meaning(request, context, {}))
            return said;
        for (const std::string &order : ordersBehind(request[0]))
            if (Match meant = meaning(request, context, order))
                return meant;
        return std::nullopt;
    }

private:
    /// With an `order`, that word stands in the place of the first one.
    Match meaning(const Words &request, const ParseContext &context, std::string_view order) const {
        Match meaning;
        const auto accept = [&](int number, const Found &found) {
            const Sentence &sentence = *sentences_[size_t(number)];
            meaning = sentence.meaning(found);
            if (meaning && !order.empty() && isOneOf<intent::CancelAll>(*meaning))
                meaning.reset(); // whoever wants all jobs to end says so
            if (meaning && context.fitting)
                *context.fitting = fittingPart(sentence, found, order);
            return meaning.has_value();
        };
        patterns_.match(request, context, accept, order);
        return meaning;
    }

    Patterns patterns_;
    std::vector<const Sentence *> sentences_;
};

/// What may stand before a request besides the words that IntentParser takes away, and behind it.
constexpr V::Phrase leads[] = {
    "hi",
    "hello",
    "hi there",
    "hey there",
    "hello there",
    "good morning",
    "good afternoon",
    "good evening",
    "mi",
    "vorrei",
    "voglio",
    "vorrei sapere",
    "voglio sapere",
    "ora",
    "adesso",
    "e",
    "poi",
    "ascolta",
    "scusa",
    "scusami",
    "buongiorno",
    "buonasera",
    "mi diresti",
    "riesci ad",
    "e possibile",
    "si puo",
    "ho bisogno di sapere",
    "mi puoi dire",
    "ti prego",
    "dimmi",
    "dimmi se",
    "dirmi se",
    "sai se",
    "mi dici",
    "sai",
    "sai dirmi",
    "mi sai dire",
    "dirmi",
    "devi",
    "i want you to",
    "i want to",
    "i wanna",
    "i d like you to",
    "i d like to",
    "i d like",
    "id like to",
    "id like",
    "some examples of",
    "i d love to",
    "i would love to",
    "i would like to",
    "i would like you to",
    "i need you to",
    "i need to",
    "i want to know",
    "i d like to know",
    "go ahead and",
    "let s",
    "let me",
    "just",
    "maybe",
    "magari",
    "so",
    "and",
    "now",
    "well",
    "listen",
    "tell me",
    "tell me if",
    "do you know if",
    "do you know",
    "let me know",
    "help me",
    "can i",
    "can i please",
    "could i",
    "may i",
    "i need to know",
    "i need",
    "you can",
    "can you please",
    "could you please",
    "would you please",
    "would you mind",
    "do me a favor and",
    "go and",
    "i think you should",
    "ti dispiace",
    "ti va di",
    "ti chiedo di",
    "per cortesia",
    "per piacere",
    "gentilmente",
    "cortesemente",
    "riusciresti a",
    "saresti cosi gentile da",
    "avrei bisogno di",
};

constexpr V::Phrase trailing[] = {
    "adesso",
    "ora",
    "subito",
    "dai",
    "ok",
    "va bene",
    "se puoi",
    "per piacere",
    "per cortesia",
    "un attimo",
    "now",
    "right now",
    "immediately",
    "will you",
    "would you",
    "if you can",
    "okay",
    "for a moment",
    "in sottofondo",
    "di sottofondo",
    "in the background",
    "vebo",
    "for a second",
    "then",
    "exactly",
    "allora",
    "again",
    "quickly",
    "for now",
    "starting now",
    "real quick",
    "sorry",
    "scusa",
};

} // namespace

const V::Phrases trails = trailing;

std::span<const Sentences> everything() {
    static const Sentences areas[] = {
        assistant, sound, timers, clockQuestions, calendar, weather, computer, agents,
        media,     files, music,  selection,      screen,   writing, web,      windows};
    return areas;
}

/// With and without what may stand around it.
static Match search(const Book &book, const Words &request, const ParseContext &context) {
    for (Words led = request; led; led = led.after(leads))
        for (Words ended = led; ended; ended = ended.before(trails))
            if (Match meaning = book.meaning(ended, context))
                return meaning;
    return std::nullopt;
}

std::optional<Intent> understand(const Words &request, const ParseContext &context) {
    static const Book book(everything());
    return search(book, request, context);
}

std::optional<Intent> handleProgram(const Words &request, const ParseContext &context) {
    static const Book book({&programs, 1});
    return search(book, request, context);
}

std::optional<Intent> aboutControl(const Words &request, const ParseContext &context) {
    static const Book book({&controls, 1});
    return book.meaning(request, context);
}

std::optional<Intent> guess(const Words &request, const ParseContext &context) {
    static const Book book({&likely, 1});
    return book.meaning(request, context);
}

} // namespace vebo::sentences
