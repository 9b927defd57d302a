#include <algorithm>

#include "language/correction.h"
#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"

namespace vebo {

namespace {

/// "In B3" and "in B2", "del gas" and "della luce", "Monday" and "Tuesday"
bool areAlike(std::string_view one, std::string_view other) {
    const auto hasDigit = [](std::string_view word) {
        return std::ranges::any_of(word,
                                   [](char letter) { return letter >= '0' && letter <= '9'; });
    };
    const auto areBoth = [&](V::Phrases words) {
        return isOneOf(one, words) && isOneOf(other, words);
    };
    return one == other || (hasDigit(one) && hasDigit(other)) || areBoth(V::belonging) ||
           areBoth(V::dayWords);
}

constexpr V::Phrase joints[] = {"e", "ed", "and"};

/// How many there are in "milk", "the rice", "eggs and flour" or "Anna Rossi"; none where anything
/// is said of them.
int thingsIn(const Words &words) {
    constexpr V::Phrase judging[] = {"wrong", "bad", "late", "sbagliato", "male", "tardi", "ecco"};
    int things = 0, most = 1;
    bool areNames = true;
    for (int i = 0; i < words.count(); ++i) {
        if (isOneOf(words[i], joints)) {
            ++most;
        } else if (!isOneOf(words[i], V::articles)) {
            for (const V::Phrases others : std::initializer_list<V::Phrases>{
                     V::functionWords, V::greetings, V::dayWords, judging})
                if (isOneOf(words[i], others))
                    return 0;
            ++things;
            areNames &= words.from(i).isCapitalized();
        }
    }
    return things <= most || areNames ? things : 0;
}

struct Text {
    Words words;

    int find(std::string_view word, int from = 0) const {
        while (from < words.count() && !areAlike(words[from], word))
            ++from;
        return from;
    }
    /// Where another part begins: "dinner | with Anna | at the lake"
    int endOfPart(int begin) const {
        const int rest = words.from(begin + 1).indexOf(V::prepositions);
        return std::min(begin + 1 + rest, words.count());
    }
    QString with(int begin, int end, const Words &said) const {
        return QStringList{words.first(begin).written(), said.name(), words.from(end).written()}
            .join(' ')
            .trimmed();
    }
    /// The first word that is written as a name, behind the first one of all.
    int name() const {
        int place = 1;
        while (place < words.count() && !words.from(place).isCapitalized())
            ++place;
        return place;
    }
    /// Where begins what its verb is about: "the bill" in "pay the bill", "Eva" in "she is Eva".
    int object(bool isChore) const {
        constexpr V::Phrase being[] = {"is", "are", "sono"};
        for (int i = 1; i + 1 < words.count(); ++i)
            if (isOneOf(words[i], being) || words.from(i).written().startsWith(u'è'))
                return i + 1;
        const bool isInfinitive =
            words.first(1).normalized().endsWith("re"); // "portare il trapano"
        return words.count() > 1 && (isChore || isInfinitive || rules::beginsLikeARequest(words));
    }
};

} // namespace

std::optional<QString> correctedText(const FreeText &text, Words said) {
    constexpr V::Phrase pronouns[] = {"she", "he",  "they",   "it",    "s",
                                      "lei", "lui", "quella", "quello"};
    const Request request(text.text);
    const Text before{request.words()};
    const int count = before.words.count();
    said = said.skip(pronouns); // "my sister is called Eva", "no, she is called Anna"
    const bool isOne = said.count() > 1 && said[said.count() - 1] == "one"; // "the gas one"
    said = said.first(said.count() - isOne);
    if (!said || count == 0)
        return std::nullopt;
    const int object = before.object(text.isChore);

    int begin = before.find(said[0]);
    if (isOneOf(said[0], V::articles) && before.find(said[0], begin + 1) < count)
        begin = count; // it stands before several things
    int end = before.find(said[said.count() - 1], begin < count ? begin : 0) + 1;
    if (begin == count && end <= count) { // "the gas bill" for "pay electricity bill"
        if (said.skip(V::articles).containsAnyOf(V::functionWords)) // "all nuts"
            return std::nullopt;
        begin = std::max(end - said.skip(V::articles).count(), object);
        begin -= begin > 0 && isOneOf(before.words[begin - 1], V::articles);
    } else if (begin == count) {
        const int name = before.name();
        const bool isForName =
            object == 0 && name < count && said.isCapitalized(); // "dinner with Eva"
        begin = isForName ? name : object;
        end = before.endOfPart(begin);
        const int things = thingsIn(before.words.first(end).from(begin));
        const bool isOneOfSeveral = object == 0 && end < count && name == count;
        if (isOneOfSeveral || things == 0 || thingsIn(said) < things)
            return std::nullopt;
    } else {
        constexpr V::Phrase objects[] = {"gli", "l", "la", "le", "lo"}; // "la ritira nonna"
        const bool mayBeSentence = end > count && isOneOf(said[0], objects);
        if (end > count)
            end = before.endOfPart(begin);
        if (said.count() > end - begin + !mayBeSentence) // it says more than that
            return std::nullopt;
    }
    if (OwnWords(before.words.first(begin).written()).name(said.written())) // "la ritiro io"
        return std::nullopt;
    return before.with(begin, end - (isOne && end - begin > 1), said);
}

} // namespace vebo
