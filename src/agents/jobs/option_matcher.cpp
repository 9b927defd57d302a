/*
 * Turns a spoken answer into places in the list of options, counted from 0. match() goes from the
 * strictest reading to the loosest: a full label, "all", numbers, a label within the text, and
 * last a similar sound; the first that finds something wins. Text and labels are normalized alike
 * before they are compared. An empty list means that nothing fitted.
 */
#include "agents/jobs/option_matcher.h"

#include <QMap>

#include "language/fuzzy_matcher.h"
#include "language/text_normalizer.h"

namespace vebo::OptionMatcher {

namespace {

/// The number that a word stands for, or 0.
int numberOf(const QString &word) {
    static const QMap<QString, int> ordinals{
        {"uno", 1},    {"una", 1},     {"prima", 1},   {"primo", 1},  {"first", 1},   {"one", 1},
        {"due", 2},    {"seconda", 2}, {"secondo", 2}, {"second", 2}, {"two", 2},     {"tre", 3},
        {"terza", 3},  {"terzo", 3},   {"third", 3},   {"three", 3},  {"quattro", 4}, {"quarta", 4},
        {"quarto", 4}, {"fourth", 4},  {"four", 4},
    };
    // Digits work too: "3" gives 3. toInt() gives 0 for any other word, which callers take as no
    // number.
    return ordinals.value(word, word.toInt());
}

/// The options whose numbers were said.
QList<int> numbered(const QString &text, int count) {
    QList<int> picks;
    const auto pick = [&picks](int option) {
        if (!picks.contains(option))
            picks.append(option);
    };
    QStringList words = text.split(' ');
    // "The last one" is not the first one.
    for (qsizetype place = words.size() - 1; place > 0; --place)
        if (words[place] == "one" && (words[place - 1] == "last" || numberOf(words[place - 1])))
            words.removeAt(place);
    // Numbers beyond the list are ignored. Of four options, "first and last" gives 0 and 3; of
    // two, "second and last" gives 1 just once.
    for (const QString &word : std::as_const(words))
        if (const int number = numberOf(word); number >= 1 && number <= count)
            pick(number - 1);
    for (const char *last : {"ultima", "ultimo", "last"})
        if (words.contains(QLatin1StringView(last)))
            pick(count - 1);
    return picks;
}

/// The option that sounds most like the text.
QList<int> similar(const QString &text, const QStringList &labels) {
    constexpr double threshold = 0.78, same = 1e-9;
    int best = -1;
    double bestScore = 0;
    for (int option = 0; option < labels.size(); ++option) {
        const double score = FuzzyMatcher::score(text, labels[option]);
        // Scores within `same` of each other count as equal, and the shorter label then wins. The
        // test for `best` comes first because labels[best] needs a valid place.
        const bool isBetter =
            best < 0 || score > bestScore + same ||
            (score >= bestScore - same && labels[option].size() < labels[best].size());
        if (score < threshold || !isBetter)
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
    QStringList labels;
    for (const QString &option : options)
        labels.append(TextNormalizer::normalize(option));

    // A label said in full means its option, though it may hold a number or another label.
    if (labels.count(text) == 1)
        return {int(labels.indexOf(text))};

    static const QStringList all{"tutte", "tutte quante", "all", "all of them"};
    if (all.contains(text)) {
        QList<int> every;
        for (int option = 0; option < options.size(); ++option)
            every.append(option);
        return every;
    }
    if (const QList<int> picks = numbered(text, int(options.size())); !picks.isEmpty())
        return picks;
    // The first such option in the list wins. Empty labels are skipped, since any text contains
    // the empty string.
    for (int option = 0; option < labels.size(); ++option)
        if (!labels[option].isEmpty() && text.contains(labels[option]))
            return {option};
    return similar(text, labels);
}

} // namespace vebo::OptionMatcher
