#include "language/corrected_text.h"

#include <algorithm>

#include "language/deed_wish.h"
#include "language/rules/named_in_request.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/time.h"

namespace vebo {

namespace {

/// Each begins another part of a sentence: "dinner | with Anna | at the lake"
constexpr auto partings = V::joined(
    V::belonging, {
                      "a",   "ad", "al",  "alla",  "con", "da",  "dal",  "in", "nel", "nella",
                      "per", "su", "sul", "about", "at",  "for", "from", "on", "to",  "with",
                  });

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

struct Text {
    Words words;

    int find(std::string_view word, int from = 0) const {
        while (from < words.count() && !areAlike(words[from], word))
            ++from;
        return from;
    }
    int endOfPart(int begin) const {
        const int rest = words.from(begin + 1).indexOf(partings);
        return std::min(begin + 1 + rest, words.count());
    }
    bool isCapital(int place) const { return words.from(place).written().front().isUpper(); }
    /// The first word that is written as a name, behind the first one of all.
    int name() const {
        int place = 1;
        while (place < words.count() && !isCapital(place))
            ++place;
        return place;
    }
    /// Where begins what its verb is about: "the bill" in "pay the bill", "Eva" in "she is Eva".
    int object(bool isChore) const {
        constexpr V::Phrase being[] = {"is", "are", "sono"};
        for (int i = 1; i + 1 < words.count(); ++i)
            if (isOneOf(words[i], being) || words.from(i).written().startsWith(u'è'))
                return i + 1;
        return words.count() > 1 && (isChore || rules::beginsLikeARequest(words));
    }
};

} // namespace

bool beginsPart(const Words &said) {
    return said.prefix(partings) > 0;
}

std::optional<QString> correctedText(const FreeText &wording, Words said) {
    constexpr V::Phrase pronouns[] = {"she", "he", "they", "lei", "lui", "quella", "quello"};
    const Request request(wording.text);
    const Text before{request.words()};
    const int count = before.words.count();
    said = said.skip(pronouns); // "my sister is called Eva", "no, she is called Anna"
    if (!said || count == 0)
        return std::nullopt;
    const bool isOne = said.count() > 1 && said[said.count() - 1] == "one"; // "the gas one"
    said = said.first(said.count() - isOne);
    const int object = DeedWish::isImperative(said) ? 0 : before.object(wording.isChore);

    int begin = before.find(said[0]);
    int end = before.find(said[said.count() - 1], begin < count ? begin : 0) + 1;
    if (begin == count && end <= count) { // "the gas bill" for "pay electricity bill"
        begin = std::max(end - said.skip(V::articles).count(), object);
        begin -= begin > 0 && isOneOf(before.words[begin - 1], V::articles);
    } else if (begin == count) {
        const int name = before.name();
        const bool isName = said.written().front().isUpper();
        const bool hasParts = before.endOfPart(0) < count;
        if (beginsPart(said) || isOneOf(said[0], V::dayWords) ||
            (object == 0 && (hasParts ? name == count : 2 * said.count() < count)))
            return std::nullopt;
        begin = object == 0 && hasParts && isName ? name : object;
        end = before.endOfPart(begin);
    } else if (end > count) {
        end = before.endOfPart(begin);
    }
    const bool keepsNoun = isOne && end - begin > 1;
    return QStringList{before.words.first(begin).written(), said.written(),
                       before.words.from(end - keepsNoun).written()}
        .join(' ')
        .trimmed();
}

} // namespace vebo
