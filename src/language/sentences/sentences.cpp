#include "language/sentences/sentences.h"

#include "base/one_of.h"
#include "language/sentences/polite_verbs.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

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
        Match meaning;
        const auto accept = [&](int number, const Found &found) {
            meaning = sentences_[size_t(number)]->meaning(found);
            return meaning.has_value();
        };
        if (patterns_.match(request, context, accept))
            return meaning;
        for (const std::string &order : ordersBehind(request[0]))
            if (patterns_.match(request, context, accept, order) &&
                !isOneOf<intent::CancelAll>(*meaning)) // whoever wants all jobs to end says so
                return meaning;
        return std::nullopt;
    }

private:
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
