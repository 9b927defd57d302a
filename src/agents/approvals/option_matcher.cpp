#include "agents/approvals/option_matcher.h"

#include "language/fuzzy_matcher.h"
#include "language/own_words.h"
#include "language/sentences/phrasing.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/answers.h"
#include "language/words.h"

namespace vebo::OptionMatcher {

namespace {

/// The number that the first word stands for.
std::optional<int> numberOf(const Words &words, int count) {
    if (const int *number = meaningOf(words[0], V::optionNumbers))
        return *number == V::lastOption ? count : *number;
    bool isNumber = false;
    const int number = words.word(0).toInt(&isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

/// The options whose numbers were said, if that is all that was said.
QList<int> numbered(Words words, int count) {
    QList<int> picks;
    while (words) {
        if (const auto number = numberOf(words, count)) {
            if (*number >= 1 && *number <= count && !picks.contains(*number - 1))
                picks.append(*number - 1);
            words = words.from(1);
            if (words && words[0] == "one") // "the last one" is not the first one
                words = words.from(1);
        } else if (const int filler = std::max({words.prefix(V::aroundOptionNumbers),
                                                words.prefix(V::politeBeginnings),
                                                words.prefix(V::politeEndings)})) {
            words = words.from(filler);
        } else {
            return {};
        }
    }
    return picks;
}

bool hasNegation(const QString &text) {
    return Request(text).words().containsAnyOf(V::negations);
}

/// The longest label that the text holds in whole words, with no negation before them.
std::optional<int> named(const QString &text, const QStringList &labels) {
    std::optional<int> longest;
    for (int option = 0; option < labels.size(); ++option) {
        const QString &label = labels[option];
        const qsizetype place = (' ' + text + ' ').indexOf(' ' + label + ' ');
        if (!label.isEmpty() && place >= 0 && !hasNegation(text.first(place)) &&
            (!longest || label.size() > labels[*longest].size()))
            longest = option;
    }
    return longest;
}

QStringList normalized(const QStringList &options) {
    QStringList labels;
    for (const QString &option : options)
        labels.append(TextNormalizer::normalize(option));
    return labels;
}

/// The option that sounds most like the text. Its opposite sounds much like it too.
QList<int> similar(const QString &text, const QStringList &labels) {
    constexpr double threshold = 0.78, same = 1e-9;
    int best = -1;
    double bestScore = 0;
    for (int option = 0; option < labels.size(); ++option) {
        const double score = FuzzyMatcher::score(text, labels[option]);
        const bool isBetter =
            best < 0 || score > bestScore + same ||
            (score >= bestScore - same && labels[option].size() < labels[best].size());
        if (score < threshold || !isBetter || hasNegation(text) != hasNegation(labels[option]))
            continue;
        best = option;
        bestScore = score;
    }
    return best < 0 ? QList<int>() : QList{best};
}

} // namespace

QList<int> match(const QString &spoken, const QStringList &options) {
    const QString text = TextNormalizer::normalize(spoken);
    if (text.isEmpty() || options.isEmpty())
        return {};
    const QStringList labels = normalized(options);

    // A label said in full means its option, though it may hold a number or another label.
    if (labels.count(text) == 1)
        return {int(labels.indexOf(text))};

    const Request said(text);
    static const sentences::Phrasing suggestion("(che ne (dici|pensi) di|perche non) {text}",
                                                "(what|how) about {text}|why not {text}");
    if (OwnWords(spoken).onlyAsk() && !suggestion.fits(said.words())) // "what's SQLite?"
        return {};
    if (said.words().isOneOf(V::allOptions)) {
        QList<int> every;
        for (int option = 0; option < options.size(); ++option)
            every.append(option);
        return every;
    }
    if (const QList<int> picks = numbered(said.words(), int(options.size())); !picks.isEmpty())
        return picks;
    if (const auto option = named(text, labels)) // "SQLite, but only for the tests" isn't all of it
        return OwnWords(labels[*option]).addedBy(text).isEmpty() ? QList{*option} : QList<int>();
    return similar(text, labels);
}

std::optional<int> matchRefusal(const QString &spoken, const QStringList &options) {
    const QString text = TextNormalizer::normalize(spoken);
    const QStringList labels = normalized(options);
    if (labels.contains(text))
        return int(labels.indexOf(text));
    QList<int> alike;
    for (int option = 0; option < labels.size(); ++option)
        if ((labels[option] + ' ').startsWith(text + ' ') || text.startsWith(labels[option] + ' '))
            alike.append(option);
    return alike.size() == 1 ? std::optional(alike.first()) : std::nullopt;
}

} // namespace vebo::OptionMatcher
