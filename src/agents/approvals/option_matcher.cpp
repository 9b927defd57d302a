/*
 * Finds which of an agent's options the user's words name, as places in the list counted from
 * zero. meantBy() tries an exact label first, then named(), which reads the words from left to
 * right as labels, numbers and fillers, and last a comparison by sound. match() and isUnclear()
 * both ask meantBy(): an unclear result gives no options from the first and true from the second.
 */
#include "agents/approvals/option_matcher.h"

#include <QRegularExpression>

#include "language/duration_words.h"
#include "language/fuzzy_matcher.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/words.h"

namespace vebo::OptionMatcher {

namespace {

// An unclear result may still hold options, even a place beyond the list; match() drops them all.
struct Named {
    QList<int> options;
    bool isUnclear = false; ///< nothing but options was named, and yet not clearly which
};

/// "The blue one", "quello blu": the option itself
constexpr V::Phrase standIns[] = {"one", "ones", "quell", "quella", "quelle", "quelli", "quello"};

/// The number that the first word stands for.
std::optional<int> numberOf(const Words &words, int count) {
    // Counted from one and not checked against the range, which named() does. With four options,
    // "last" gives 4. There must be a first word.
    if (const int *number = meaningOf(words[0], V::optionNumbers))
        return *number == V::lastOption ? count : *number;
    bool isNumber = false;
    const int number = words.word(0).toInt(&isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

/// The longest label with which the words begin.
std::optional<int> labelAt(const Words &words, const QStringList &labels) {
    // The space after both makes a label end where a word ends: "blue" is not found in
    // "blueprint". Of "dark" and "dark blue", the words "dark blue" give the second.
    const QString text = words.normalized() + ' ';
    std::optional<int> longest;
    for (int option = 0; option < labels.size(); ++option)
        if (!labels[option].isEmpty() && text.startsWith(labels[option] + ' ') &&
            (!longest || labels[option].size() > labels[*longest].size()))
            longest = option;
    return longest;
}

/// Whether a number may be one of what the texts speak of, and no place in the list.
bool isInTexts(QStringView number, const QStringList &texts) {
    // Tells an amount from a place. "Second" clashes just with the same word in a text, but "two"
    // also clashes with another number there, as in "Keep 3".
    const int *const place = meaningOf(number, V::optionNumbers);
    const bool isAmount =
        DurationWords::number(number) || (place && *place == V::lastOption); // unlike "second"
    for (const QString &text : texts)
        for (const QStringView word : QStringView(text).tokenize(u' '))
            if (word == number ||
                (isAmount && (isOneOf(word, V::amountWords) ||
                              (!DurationWords::isArticle(word) && DurationWords::number(word)))))
                return true;
    return false;
}

// How many words at the start are mere filler, by the longest list entry that fits; zero if none
// does.
int courtesy(const Words &words) {
    return std::max({words.prefix(V::aroundOptionNumbers), words.prefix(standIns),
                     words.prefix(V::politeBeginnings), words.prefix(V::politeEndings),
                     words.prefix(V::yes)});
}

/// Their labels and numbers, if that is all that was said: any other word may turn it round.
Named named(Words words, const QStringList &labels, const QString &question) {
    const int count = int(labels.size());
    constexpr V::Phrase numbering[] = {"number", "option", "numero", "opzione"};
    Named result;
    bool isNumber = false, hasLabel = false, hasAmount = false;
    // Labels are tried before numbers, so a label that begins with a number is read whole. Any
    // word that is neither these nor filler returns an empty result, and meantBy() goes on to the
    // sounds.
    while (words) {
        std::optional<int> option = labelAt(words, labels);
        if (option) {
            hasLabel = true;
            // A label of n spaces has n + 1 words.
            words = words.from(int(labels[*option].count(' ')) + 1);
            if (words && words[0] == "one")
                words = words.from(1);
        } else if (const auto number = numberOf(words, count)) {
            option = *number - 1;
            hasAmount |= !isNumber && DurationWords::number(words.word(0));
            // A number outside the list is unclear, and so is one that the labels or the question
            // may speak of. After "number" or "option" it is surely a place, so the texts aren't
            // searched.
            result.isUnclear |=
                *number < 1 || *number > count ||
                (!isNumber && isInTexts(words.word(0), labels + QStringList(question)));
            words = words.from(1);
            if (words && words[0] == "one") // "the last one" is not the first one
                words = words.from(1);
            else if (words && meaningOf(words[0], V::optionNumbers))
                return {}; // "the last two"
        } else if (const int filler = courtesy(words)) {
            isNumber |= isOneOf(words[0], numbering);
            words = words.from(filler);
            continue;
        } else {
            return {};
        }
        // An option named twice is listed once, at its first mention.
        if (!result.options.contains(*option))
            result.options.append(*option);
    }
    result.isUnclear |= hasLabel && hasAmount; // "two spaces"
    return result;
}

/// "Three" is "3" and "3.0".
bool isSameNumber(const QString &said, const QString &word) {
    // An article such as "un" may count as one, but said alone before a noun it is no number.
    const auto number = DurationWords::isArticle(said) ? std::nullopt : DurationWords::number(said);
    return number && number == DurationWords::number(word);
}

bool soundsLike(const QString &said, const QString &word) {
    // Words with a digit must be equal or the same number, since "3.0" and "3.1" would be alike by
    // their letters. Others need the same first letter and enough similarity. The word from the
    // label must not be empty.
    constexpr double threshold = 0.78;
    static const QRegularExpression digit("\\d");
    return said == word || isSameNumber(said, word) ||
           (said.startsWith(word.first(1)) && !word.contains(digit) &&
            FuzzyMatcher::similarity(said, word) >= threshold);
}

/// Whether they are the same words: one more, one less or another order may turn the label round.
bool isSame(const QString &text, const QString &label) {
    const QStringList said = text.split(' ');
    QStringList words = label.split(' ');
    // The label "A backup" can be named by "backup".
    if (words.size() > 1 && DurationWords::isArticle(words.first()))
        words.removeFirst();
    const auto isLabel = [&](const QString &word) { return soundsLike(word, label); };
    // Either the words match one by one and in equal number, or, run together, they sound like the
    // label. The latter is ruled out if one word alone sounds like it: in "no postgres" the "no"
    // would otherwise be lost.
    return std::ranges::equal(said, words, soundsLike) ||
           (std::ranges::none_of(said, isLabel) &&
            isLabel(QString(text).remove(' '))); // "post gress"
}

// Empty labels stay in the list, so that places in it remain those of the options.
QStringList normalized(const QStringList &options) {
    QStringList labels;
    for (const QString &option : options)
        labels.append(TextNormalizer::normalize(option));
    return labels;
}

Named meantBy(const QString &spoken, const QStringList &options, const QString &question) {
    const QString text = TextNormalizer::normalize(spoken);
    const QStringList labels = normalized(options);
    // With two equal labels the text alone doesn't tell which is meant, so this needs exactly one.
    if (labels.count(text) == 1) // though it may hold a number or another label
        return {{int(labels.indexOf(text))}};
    const Request said(text);
    if (const Named result = named(said.words(), labels, TextNormalizer::normalize(question));
        !result.options.isEmpty())
        return result;
    // What follows a yes is the wish, as in "yes, the blue one". If nothing follows, the yes
    // stays, since it may be an option itself.
    const Words polite = said.wish(V::aroundOptionNumbers), agreed = polite.after(V::yes);
    const Words wish = agreed ? agreed : polite;
    constexpr auto kinds =
        V::joined(standIns, {"modalita", "mode", "tema", "theme", "version", "versione"});
    // Both forms are compared, with and without these words, because a label may contain them or
    // not.
    const Words bare = wish.trim(kinds); // "version three" beside "3.0", "dark mode"
    const auto isMeant = [&](const QString &label) {
        return isSame(wish.normalized(), label) || (bare && isSame(bare.normalized(), label));
    };
    Named result;
    // Several labels can sound alike, and then all of them are returned.
    for (int option = 0; option < labels.size(); ++option)
        if (wish.isOneOf(V::allOptions) ||
            (wish && !labels[option].isEmpty() && isMeant(labels[option])))
            result.options.append(option);
    return result;
}

} // namespace

QList<int> match(const QString &spoken, const QStringList &options, const QString &question) {
    const Named named = meantBy(spoken, options, question);
    return named.isUnclear ? QList<int>() : named.options;
}

bool isUnclear(const QString &spoken, const QStringList &options, const QString &question) {
    return meantBy(spoken, options, question).isUnclear;
}

qsizetype countHolding(const QString &spoken, const QStringList &texts) {
    // Spaces on both sides keep to whole words: "no" is in "no backup" but not in "nothing".
    const QString words = ' ' + Request(spoken).wish().normalized() + ' ';
    return std::ranges::count_if(
        normalized(texts), [&](const QString &text) { return (' ' + text + ' ').contains(words); });
}

} // namespace vebo::OptionMatcher
