/*
 * Cuts a request into words once and lets Words move over them as a pair of indices. The Request
 * holds the words with all their letters and an ASCII copy of equal length, so one offset fits
 * both. Phrases are compared in the copy, while written text comes from the utterance. Methods
 * that narrow a range return a new one, and wish() combines them to peel off courtesy.
 */
#include "language/words.h"

#include <algorithm>

#include "language/vocabulary/screen.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/wake_names.h"

namespace vebo {

Request::Request(const QString &text)
    : text_(text)
    , utterance_(text) {
    if (utterance_.words.empty())
        return;
    // Spans from the first word to the last, which needs all words to be views into one string, in
    // order.
    const QStringView words(utterance_.words.front().begin(), utterance_.words.back().end());
    normal_.resize(static_cast<size_t>(words.size()));
    std::ranges::transform(words, normal_.begin(), [](QChar character) {
        // One character for each keeps the offsets equal in both texts.
        return character.unicode() < 0x80 ? character.toLatin1() : '?';
    });
}

// Counted in characters from the first word; the index must be that of an existing word.
size_t Request::offset(int word) const {
    return static_cast<size_t>(utterance_.words[static_cast<size_t>(word)].begin() -
                               utterance_.words.front().begin());
}

Words Request::words() const {
    return {this, 0, static_cast<int>(utterance_.words.size())};
}

Words::Words(const Request *request, int begin, int end)
    : request_(request)
    , begin_(begin)
    , end_(std::max(begin, end)) {}

// The index counts from the begin of this range and isn't checked against its end.
std::string_view Words::operator[](int index) const {
    return std::string_view(request_->normal_)
        .substr(request_->offset(begin_ + index), static_cast<size_t>(word(index).size()));
}

std::string_view Words::text() const {
    // Without this, the last word below would be sought before the first.
    if (isEmpty())
        return {};
    const size_t start = request_->offset(begin_);
    const size_t end = request_->offset(end_ - 1) + static_cast<size_t>(word(count() - 1).size());
    return std::string_view(request_->normal_).substr(start, end - start);
}

bool Words::isOneOf(V::Phrases phrases) const {
    return vebo::isOneOf(text(), phrases);
}

int Words::prefix(V::Phrases phrases) const {
    const std::string_view own = text();
    // The longest in characters wins, whatever the order of the table. When none fits it stays
    // empty, which counts as 0 words.
    V::Phrase longest;
    for (const V::Phrase phrase : phrases)
        if (phrase.size() > longest.size() && beginsWithPhrase(own, phrase))
            longest = phrase;
    return wordCount(longest);
}

int Words::suffix(V::Phrases phrases) const {
    const std::string_view own = text();
    V::Phrase longest;
    for (const V::Phrase phrase : phrases) {
        // The equal size is asked before the character in front, which doesn't exist when the
        // phrase is the whole text.
        const bool fits =
            phrase.size() > longest.size() && own.ends_with(phrase) &&
            (own.size() == phrase.size() || own[own.size() - phrase.size() - 1] == ' ');
        if (fits)
            longest = phrase;
    }
    return wordCount(longest);
}

Words Words::after(V::Phrases phrases) const {
    const int count = prefix(phrases);
    // Without a fit this starts at the end and leaves no words, rather than all of them.
    return from(count == 0 ? this->count() : count);
}

Words Words::before(V::Phrases phrases) const {
    const int count = suffix(phrases);
    return first(count == 0 ? 0 : this->count() - count);
}

Words Words::first(int count) const {
    return {request_, begin_, std::min(end_, begin_ + count)};
}

Words Words::from(int index) const {
    return {request_, std::min(end_, begin_ + index), end_};
}

Words Words::skip(V::Phrases words) const {
    int index = 0;
    while (index < count() && vebo::isOneOf((*this)[index], words))
        ++index;
    return from(index);
}

Words Words::trim(V::Phrases words) const {
    Words result = skip(words);
    while (result && vebo::isOneOf(result[result.count() - 1], words))
        result = result.first(result.count() - 1);
    return result;
}

Words Words::wish(V::Phrases besides) const {
    Words wish = *this;
    // Courtesy may be nested, so rounds go on until one removes nothing. Each can only shorten the
    // range, so they end; -1 lets the first one run.
    for (int all = -1; wish.count() != all;) {
        all = wish.count();
        wish = wish.from(std::max(wish.prefix(V::politeBeginnings), wish.prefix(besides)));
        constexpr V::Phrase leading[] = {"a", "un", "con", "dicendo", "with", "saying"};
        const Words unthanked = wish.first(wish.count() - wish.suffix(V::politeEndings));
        // In "reply saying thanks", cutting "thanks" would leave "saying" at the end, so the
        // thanks stay. Where nothing but thanks was said, the wish becomes empty.
        if (!unthanked || !vebo::isOneOf(unthanked[unthanked.count() - 1], leading))
            wish = unthanked; // and not "reply saying thanks"
        // A name alone is kept, as nothing would be left without it.
        if (const Words unnamed = wish.skip(V::wakeNames))
            wish = unnamed;
        // A name at the end goes only if thanks stand before it, which the next round removes.
        // Otherwise it may belong to the wish.
        if (const Words ended = wish.trim(V::wakeNames); ended.suffix(V::politeEndings))
            wish = ended; // "…, thanks Vebo"
    }
    // before() gives no words when no such ending is there, and the wish then stays whole.
    const Words request = wish.before(V::forMe);
    return request && !wish.isOneOf(V::agentAlone) ? request : wish;
}

int Words::indexOf(V::Phrases words) const {
    // Compares single words, so a phrase of several words in the table is never found here;
    // holds() finds those.
    int index = 0;
    while (index < count() && !vebo::isOneOf((*this)[index], words))
        ++index;
    return index;
}

bool Words::containsAnyOf(V::Phrases words) const {
    return indexOf(words) < count();
}

bool Words::holds(V::Phrases phrases) const {
    return std::ranges::any_of(
        phrases, [own = text()](V::Phrase phrase) { return containsPhrase(own, phrase); });
}

QString Words::written() const {
    return request_->utterance_.original(begin_, end_);
}

QString Words::name() const {
    return request_->utterance_.name(begin_, end_);
}

bool Words::isCapitalized() const {
    const QString text = written();
    return !text.isEmpty() && text.front().isUpper();
}

QString Words::normalized() const {
    if (isEmpty())
        return {};
    // The view runs from the first word to the last and takes in what stands between them.
    return QStringView(word(0).begin(), word(count() - 1).end()).toString();
}

// Keeps all letters, unlike operator[], and has the same length, on which the cuts in the ASCII
// copy rely.
QStringView Words::word(int index) const {
    return request_->utterance_.words[static_cast<size_t>(begin_) + static_cast<size_t>(index)];
}

Words Words::toEndOfRequest() const {
    return {request_, begin_, static_cast<int>(request_->utterance_.words.size())};
}

bool isOneOf(std::string_view word, V::Phrases words) {
    return std::ranges::find(words, word) != words.end();
}

bool isOneOf(QStringView word, V::Phrases words) {
    return std::ranges::any_of(words, [word](V::Phrase phrase) {
        return word == QLatin1StringView(phrase.data(), qsizetype(phrase.size()));
    });
}

bool containsOneOf(const QString &text, V::Phrases phrases) {
    const std::string words = text.toStdString();
    return std::ranges::any_of(phrases,
                               [&](V::Phrase phrase) { return containsPhrase(words, phrase); });
}

int wordCount(V::Phrase phrase) {
    // Counts spaces, so a phrase must have single ones between its words and none around them.
    return phrase.empty() ? 0 : 1 + static_cast<int>(std::ranges::count(phrase, ' '));
}

bool beginsWithDigit(std::string_view word) {
    return !word.empty() && word.front() >= '0' && word.front() <= '9';
}

bool beginsWithPhrase(std::string_view text, V::Phrase phrase) {
    // The space keeps "con" from fitting "conto". The sizes are compared first, so the character
    // behind the phrase exists.
    return text.starts_with(phrase) && (text.size() == phrase.size() || text[phrase.size()] == ' ');
}

bool containsPhrase(std::string_view text, V::Phrase phrase) {
    // A hit inside a word doesn't end the search: "art" in "part art" fails at 1, behind a "p",
    // and fits at 5.
    for (size_t start = text.find(phrase); start != std::string_view::npos;
         start = text.find(phrase, start + 1))
        if ((start == 0 || text[start - 1] == ' ') && beginsWithPhrase(text.substr(start), phrase))
            return true;
    return false;
}

} // namespace vebo
