/*
 * Searches the normalized words of an utterance for a name and hands back the original text behind
 * it. The public tests differ in where they look: anywhere, only at the front, or only directly
 * after a call prefix. isAddressed() joins the strict test on the whole text with the wider
 * match() on its beginning.
 */
#include "language/wake_word_matcher.h"

#include "language/utterance.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo::WakeWordMatcher {

static bool isCall(QStringView word, QStringView next) {
    return isOneOf(word, V::callPrefixes) &&
           (isOneOf(next, V::wakeNames) || isOneOf(next, V::softNames));
}

static QString textAfter(const Utterance &utterance, size_t name) {
    // "Vebo's" is two normalized words, but one that was said.
    size_t next = name + 1;
    // The bound is tested first, as the name may be the last word.
    while (next < utterance.words.size() &&
           utterance.originIndex[next] == utterance.originIndex[name])
        ++next;
    return utterance.original(qsizetype(next));
}

const QStringList &contextualStrings() {
    static const QStringList strings{"Vebo", "Ehi Vebo", "Hey Vebo"};
    return strings;
}

std::optional<QString> match(const QString &text) {
    const Utterance utterance(text);
    const auto &words = utterance.words;
    // A soft name counts only at index 1, so a word before it surely exists.
    for (size_t i = 0; i < words.size(); ++i)
        if (isOneOf(words[i], V::wakeNames) ||
            (i == 1 && isOneOf(words[1], V::softNames) &&
             (isOneOf(words[0], V::callPrefixes) || isOneOf(words[0], V::softPrefixes))))
            return textAfter(utterance, i);
    return std::nullopt;
}

QString stripLeading(const QString &text) {
    const Utterance utterance(text);
    const auto &words = utterance.words;
    if (!words.empty() && isOneOf(words[0], V::wakeNames))
        return textAfter(utterance, 0);
    if (words.size() > 1 && isCall(words[0], words[1]))
        return textAfter(utterance, 1);
    return text;
}

bool isAddressed(const QString &text) {
    constexpr qsizetype firstWords = 3;
    // These are pieces between single spaces of the raw text, not normalized words.
    return isCalled(text) || match(text.section(' ', 0, firstWords - 1));
}

bool isCallWord(const QString &word) {
    return isOneOf(word, V::callPrefixes);
}

bool isCalled(const QString &text) {
    const Utterance utterance(text);
    // With fewer than two words there is no pair, so the result is false.
    return std::ranges::adjacent_find(utterance.words, isCall) != utterance.words.end();
}

} // namespace vebo::WakeWordMatcher
