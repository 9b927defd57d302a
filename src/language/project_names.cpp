#include "language/project_names.h"

#include <algorithm>
#include <vector>

#include <QCache>

#include "language/clause.h"
#include "language/fuzzy_matcher.h"
#include "language/text_normalizer.h"

namespace vebo::ProjectNames {
namespace {

struct NumberWords {
    QStringView digits;
    QStringView italian;
    QStringView english;
};

constexpr NumberWords numbers[] = {
    {u"0", u"zero", u"zero"}, {u"1", u"uno", u"one"},      {u"2", u"due", u"two"},
    {u"3", u"tre", u"three"}, {u"4", u"quattro", u"four"}, {u"5", u"cinque", u"five"},
    {u"6", u"sei", u"six"},   {u"7", u"sette", u"seven"},  {u"8", u"otto", u"eight"},
    {u"9", u"nove", u"nine"}, {u"10", u"dieci", u"ten"},
};

struct Respelling {
    QStringView from;
    QStringView to;
};

/// Applied in this order, they give names that sound alike one spelling.
constexpr Respelling respellings[] = {
    {u"ph", u"f"}, {u"sch", u"sk"}, {u"ch", u"k"}, {u"ck", u"k"}, {u"gh", u"g"},
    {u"qu", u"k"}, {u"q", u"k"},    {u"c", u"k"},  {u"x", u"ks"}, {u"y", u"i"},
    {u"w", u"v"},  {u"z", u"s"},    {u"j", u"i"},  {u"h", u""},
};

/// "MyCoolApp2" becomes "my cool app 2".
QString splitWords(const QString &name) {
    QString result;
    QChar previous;
    for (const QChar character : name) {
        const bool startsWord = (previous.isLower() && character.isUpper()) ||
                                (previous.isLetter() && character.isDigit()) ||
                                (previous.isDigit() && character.isLetter());
        if (startsWord)
            result.append(u' ');
        result.append(character == u'.' ? u' ' : character);
        previous = character;
    }
    return TextNormalizer::normalize(result);
}

QString withNumbersAsWords(const QString &name, QStringView NumberWords::*language) {
    QStringList words = name.split(u' ');
    for (QString &word : words) {
        const auto number = std::ranges::find(numbers, QStringView(word), &NumberWords::digits);
        if (number != std::end(numbers))
            word = ((*number).*language).toString();
    }
    return words.join(u' ');
}

QString phonetic(const QString &name) {
    QString form = TextNormalizer::compact(splitWords(name));
    for (const Respelling &respelling : respellings)
        form.replace(respelling.from.toString(), respelling.to.toString());
    form.truncate(std::unique(form.begin(), form.end()) - form.begin());
    if (form.size() > 3 && form.endsWith(u'e'))
        form.chop(1);
    return form;
}

struct Spoken {
    explicit Spoken(const QString &name)
        : sound(phonetic(name)) {
        const QString words = splitWords(name);
        QStringList variants{name, words, withNumbersAsWords(words, &NumberWords::italian),
                             withNumbersAsWords(words, &NumberWords::english)};
        variants.removeAll(QString());
        variants.removeDuplicates();
        for (const QString &variant : std::as_const(variants))
            ways.emplace_back(variant);
    }

    std::vector<FuzzyMatcher::Name> ways; ///< as it is, words apart, numbers in both languages
    QString sound;
};

/// The same names are looked through many times for each request.
const Spoken &spokenFormsOf(const QString &name) {
    thread_local QCache<QString, Spoken> known(2000);
    if (const Spoken *spoken = known.object(name))
        return *spoken;
    auto *const spoken = new Spoken(name);
    known.insert(name, spoken);
    return *spoken;
}

std::optional<qsizetype> bestByScore(const QString &spoken, const QStringList &names,
                                     double threshold) {
    constexpr double same = 1e-9;
    const FuzzyMatcher::Query query(spoken);
    std::optional<qsizetype> best;
    double bestScore = 0;
    qsizetype bestLength = 0;
    for (qsizetype index = 0; index < names.size(); ++index) {
        for (const FuzzyMatcher::Name &way : spokenFormsOf(names[index]).ways) {
            const double score = query.score(way);
            const qsizetype length = way.normalized.size();
            const bool isBetter = !best || score > bestScore + same ||
                                  (score >= bestScore - same && length < bestLength);
            if (score < threshold || !isBetter)
                continue;
            best = index;
            bestScore = score;
            bestLength = length;
        }
    }
    return best;
}

std::optional<qsizetype> bestBySound(const QString &spoken, const QStringList &names) {
    constexpr double alike = 0.86;
    const QString form = phonetic(spoken);
    if (form.size() < 3)
        return std::nullopt;
    std::optional<qsizetype> best;
    double bestSimilarity = 0;
    for (qsizetype index = 0; index < names.size(); ++index) {
        const double similarity = FuzzyMatcher::similarity(form, spokenFormsOf(names[index]).sound);
        if (similarity >= alike && similarity > bestSimilarity) {
            best = index;
            bestSimilarity = similarity;
        }
    }
    return best;
}

} // namespace

std::optional<qsizetype> best(const QString &spoken, const QStringList &names, double threshold) {
    constexpr qsizetype longestName = 200; // comparing costs the product of the lengths
    if (names.isEmpty() || spoken.size() > longestName || TextNormalizer::compact(spoken).isEmpty())
        return std::nullopt;
    QStringList words = TextNormalizer::words(spoken);
    words.removeIf(isSmall);
    if (words.isEmpty()) // "to" isn't "intro-to-rust"
        return bestByScore(spoken, names, 1);
    if (const auto index = bestByScore(spoken, names, threshold))
        return index;
    if (words.size() > 1) // "sito della scuola" for sito-scuola
        if (const auto index = bestByScore(words.join(' '), names, threshold))
            return index;
    return bestBySound(spoken, names);
}

} // namespace vebo::ProjectNames
