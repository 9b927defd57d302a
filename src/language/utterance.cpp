/*
 * Splits a request into normalized words and keeps for each the place it came from, so that a
 * range of them can be given back as it was written. The constructor normalizes, lets tidy() drop
 * hesitations and repair words, and then links each remaining word to a written one; original()
 * and name() rely on these links. The words are views into the two stored texts, so whoever
 * replaces normalized_ has to split it again. Words and origins_ must stay in step, one origin for
 * each word.
 */
#include "language/utterance.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

#include <algorithm>

namespace vebo {

// Runs of white space yield no empty parts, so every part has at least one character, which
// stretchOf() needs for back(). The parts are views and last only as long as the text does.
static std::vector<QStringView> splitAtWhiteSpace(QStringView text) {
    std::vector<QStringView> parts;
    parts.reserve(static_cast<size_t>(text.count(u' ')) + 1);
    const QChar *const end = text.end();
    for (const QChar *next = text.begin();;) {
        while (next != end && next->isSpace())
            ++next;
        if (next == end)
            return parts;
        const QChar *const start = next;
        while (next != end && !next->isSpace())
            ++next;
        parts.emplace_back(start, next);
    }
}

/// Where people leave out an apostrophe.
static constexpr V::Meaning<qsizetype> lostApostrophes[] = {
    {"whats", 4}, {"hows", 3},   {"wheres", 5},   {"whos", 3},      {"thats", 4}, {"theres", 5},
    {"lets", 3},  {"todays", 5}, {"tonights", 7}, {"tomorrows", 8}, {"dont", 3},  {"doesnt", 5},
    {"didnt", 4}, {"cant", 3},   {"isnt", 3},     {"wasnt", 4},     {"im", 1},    {"ive", 1},
    {"youre", 3}, {"its", 2},    {"oclock", 1},   {"mezzora", 4},
};

/// Said while one thinks.
static constexpr V::Phrase hesitations[] = {"um",  "uh",  "umm", "uhm", "erm",
                                            "ehm", "hmm", "mmh", "ah"};

/// "No no no, stop stop"; a name may say a word twice.
static bool isInsisting(const std::vector<QStringView> &words, size_t place) {
    constexpr V::Phrase insisted[] = {"no", "stop", "wait",  "yes",   "ok",
                                      "si", "dai",  "basta", "ferma", "aspetta"};
    return place > 0 && words[place] == words[place - 1] && isOneOf(words[place], insisted);
}

/// How many letters "siii" and "nooo" have too many.
static qsizetype stretchOf(QStringView word) {
    // "siii" ends in three equal letters, so two are too many and "si" remains. A double letter as
    // in "too" is left alone, and so are "1000", which ends in no letter, and "www", which has
    // nothing before the run.
    const QChar last = word.back();
    qsizetype start = word.size();
    while (start > 0 && word[start - 1] == last)
        --start;
    const qsizetype repeated = word.size() - start;
    return start > 0 && repeated > 2 && last.isLetter() ? repeated - 1 : 0;
}

// The text is copied first, as the written words point into it and may outlive what the caller
// passed.
Utterance::Utterance(QStringView text)
    : text_(text.toString()) {
    origins_.reserve(static_cast<size_t>(text.count(u' ')) + 1);
    TextNormalizer::Buffer buffer;
    normalized_ = TextNormalizer::normalize(text_, buffer, &origins_).toString();
    words = splitAtWhiteSpace(normalized_);
    tidy();
    originalWords = splitAtWhiteSpace(text_);

    // From places in the text to places among the written words.
    qsizetype written = 0;
    originIndex.reserve(origins_.size());
    for (const qsizetype origin : origins_) {
        // The origins ascend, so one walk through the written words is enough. Several normalized
        // words may share a written one: "what" and "s" both lead to "what's".
        while (originalWords[written].end() <= text_.constBegin() + origin)
            ++written;
        originIndex.push_back(written);
    }
}

/// "Um, whats on" becomes "what s on", as "what's on" does.
void Utterance::tidy() {
    const auto isUntidy = [](QStringView word) {
        return stretchOf(word) > 0 || meaningOf(word, lostApostrophes) ||
               isOneOf(word, hesitations);
    };
    // Most requests need no repair and keep their words as they are. Equal neighbours are only a
    // hint here; isInsisting() decides below whether one of them goes.
    if (std::ranges::none_of(words, isUntidy) && std::ranges::adjacent_find(words) == words.end())
        return;
    QString restored;
    std::vector<qsizetype> origins;
    for (size_t i = 0; i < words.size(); ++i) {
        if (isOneOf(words[i], hesitations) || isInsisting(words, i))
            continue;
        const qsizetype *const cut = meaningOf(words[i], lostApostrophes);
        if (cut) {
            restored.append(words[i].first(*cut)).append(u' ');
            origins.push_back(origins_[i]);
        }
        // The second half starts where the cut was made: "whats" at place 4 gives "what" at 4 and
        // "s" at 8.
        const qsizetype start = cut ? *cut : 0;
        restored.append(words[i].sliced(start).chopped(stretchOf(words[i]))).append(u' ');
        origins.push_back(origins_[i] + start);
    }
    restored.chop(1);
    // This has to wait until the loop is over, because the old words point into the old text. They
    // are split anew right after it.
    normalized_ = restored;
    origins_ = std::move(origins);
    words = splitAtWhiteSpace(normalized_);
}

QString Utterance::original(qsizetype from, std::optional<qsizetype> to) const {
    const auto count = static_cast<qsizetype>(words.size());
    const qsizetype end = std::min(to.value_or(count), count);
    if (from >= end)
        return {};
    // The last word is taken whole, with any punctuation written behind it; name() is there to
    // remove that.
    const QChar *stop = originalWords[originIndex[end - 1]].end();
    if (end < count && words[end] == u"s" && originIndex[end] == originIndex[end - 1]) {
        stop = text_.constBegin() + origins_[end]; // "Anna" of "Anna's"
        while (stop[-1].isPunct())
            --stop;
    }
    const QStringView written(originalWords[originIndex[from]].begin(), stop);
    const auto *const start = std::ranges::find_if_not(
        written, [](QChar character) { return character.isPunct() || character.isSpace(); });
    // Of “a quoted text” both marks go.
    const bool isQuoted = start != written.begin() && QStringView(u"\"“«").contains(start[-1]) &&
                          QStringView(u"\"”»").contains(written.back());
    return QStringView(start, written.end() - isQuoted).toString().simplified();
}

QString Utterance::name(qsizetype from, std::optional<qsizetype> to) const {
    static constexpr QStringView brackets[] = {u"()", u"[]", u"“”", u"«»", u"\"\""};
    QString name = original(from, to);
    const auto endsOutside = [&name] { // "milk)", and not "milk (two)"
        return std::ranges::any_of(brackets, [&name](QStringView pair) {
            return name.endsWith(pair[1]) &&
                   (pair[0] == pair[1] ? name.count(pair[0]) % 2 == 1
                                       : name.count(pair[0]) < name.count(pair[1]));
        });
    };
    // One character goes at a time, as each may uncover another: "milk)." loses its full stop, and
    // then the bracket, which has no opening one.
    while (!name.isEmpty() && (QStringView(u" .,;:!?…").contains(name.back()) || endsOutside()))
        name.chop(1);
    return name;
}

} // namespace vebo
