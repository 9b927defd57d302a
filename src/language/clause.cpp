/*
 * Cuts a request into clauses and answers questions about each: whether it asks or orders, whom it
 * is for, what it aims at and which thing it names. Cutting goes from sentences to parts, strips a
 * leading condition and joining words, and lets a question colour the parts that follow it in its
 * sentence. Each clause keeps its text and its normalised words; the judgements work on one or the
 * other. Words are compared loosely, by stem and ending, and a phrase counts as said only if no
 * negation stands close before it.
 */
#include "language/clause.h"

#include <algorithm>
#include <functional>
#include <map>

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/screen_request.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/time_reader.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/durations.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/time.h"
#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo {

namespace {

/// "Avvisami quando …", "keep me posted"
bool isForUser(const Words &order) {
    // The length keeps short words such as "mi" itself from counting as a verb with its pronoun.
    return (order[0].size() > 4 && order[0].ends_with("mi")) ||
           order.from(1).first(1).text() == "me";
}

/// By its verb
bool isKnownOrder(const QString &part, const Words &words) {
    constexpr V::Phrase toSomebody[] = {"ask", "tell", "have",  "use",   "quit",   "chiedi",
                                        "usa", "di a", "di ad", "di al", "di alla"};
    return ScreenRequest::kind(part) == ScreenRequest::Kind::act || words.prefix(toSomebody) > 0 ||
           isForUser(words);
}

/// "When I get home remind me …", "se piove svegliami prima": the wish without its condition.
QString withoutCondition(const QString &part) {
    constexpr V::Phrase conditions[] = {"after", "appena", "as soon as", "before", "dopo", "if",
                                        "once",  "prima",  "quando",     "se",     "when"};
    const Request request(part);
    const Words words = request.words();
    constexpr V::Phrase helping[] = {"are", "can",  "did",  "do",    "does", "is",   "should",
                                     "was", "were", "will", "would", "devo", "posso"};
    // The order is looked for from the third word on, since the second still belongs to the
    // condition. In "se piove svegliami prima" the rest from there begins with "svegliami", which
    // is for the user, so "svegliami prima" is returned. Where no order follows, the part stays
    // whole.
    if (words.prefix(conditions) && !words.from(1).prefix(helping)) // "when did …"
        for (int i = 2; i < words.count(); ++i)
            if (const Words rest = words.from(i); isKnownOrder(rest.written(), rest))
                return rest.written();
    return part;
}

/// "The dinner is off?", and not "could we have some quiet?"
bool isMereQuestion(const Request &part) {
    constexpr V::Phrase wishing[] = {"can", "could", "possiamo", "potremmo", "puo"};
    constexpr V::Phrase toUser[] = {"ce la", "ce lo", "ci", "me la", "me lo", "mi"};
    // Relies on the cut leaving the question mark on its part. An order, a request for the user or
    // a polite wish is no mere question, even with that mark.
    return part.text().endsWith('?') && !isKnownOrder(part.text(), part.words()) &&
           !part.words().prefix(toUser) && !part.words().prefix(V::politeBeginnings) &&
           !part.words().prefix(wishing);
}

/// "It", "could", "go", "tomorrow": no name of a thing.
bool saysLittle(const QString &word) {
    return isSmall(word) || isOneOf(word, V::functionWords) || isOneOf(word, V::negations) ||
           DurationWords::isDurationWord(word) || meaningOf(QStringView(word), V::hoursOfParts) ||
           DayPhrase::parse(word, {}) || meaningOf(QStringView(word), V::optionNumbers);
}

} // namespace

/// "bak" for "bake" and "baking", "run" for "running"
static QString stemOf(const QString &word) {
    constexpr qsizetype shortest = 3;
    // "running" has its doubled "n" at the fifth and fourth place from the end, so four letters
    // go. The length check also keeps these indexes inside the word.
    const bool isDoubled = word.size() > 6 && word[word.size() - 5] == word[word.size() - 4];
    const qsizetype ending = word.endsWith("ing") ? 3 + isDoubled : word.endsWith('e') ? 1 : 0;
    // Nothing is cut where fewer than three letters would remain: "ring" stays "ring".
    return word.chopped(word.size() - ending >= shortest ? ending : 0);
}

bool areAlike(const QString &one, const QString &other) {
    // Numbers have no forms: 15 must not pass for 150.
    if (std::ranges::any_of(one + other, [](QChar character) { return character.isDigit(); }))
        return one == other;
    const qsizetype shorter = std::min(one.size(), other.size());
    const qsizetype longer = std::max(one.size(), other.size());
    const auto isShorter = [](const QString &a, const QString &b) { return a.size() < b.size(); };
    // The length of the common beginning, on which the rules below rest.
    const auto same = std::ranges::mismatch(one, other).in1 - one.begin();
    // The same length and only the last vowel differs, as in "sveglia" and "sveglie". Three common
    // letters are needed, so "una" and "uno" stay apart.
    const bool isPlural = same > 2 && one.size() == other.size() && same + 1 == longer &&
                          QStringView(u"aeio").contains(one.back()) &&
                          QStringView(u"aeio").contains(other.back());
    // Besides plurals and equal stems, one added letter out of a few will do, as in "timer" and
    // "timers". Longer words may differ more: "cancella" and "cancellare" share 8 letters, and the
    // longer one has 2 beyond them.
    return isPlural || stemOf(one) == stemOf(other) ||
           (same == shorter && same > 2 && longer == same + 1 && // "sto" isn't "stop"
            QStringView(u"adeiosy").contains(std::max(one, other, isShorter).back())) ||
           (same > 3 && same >= shorter - 2 && longer - same < 4);
}

bool isFormOfOne(const QString &word, V::Phrases known) {
    return std::ranges::any_of(
        known, [&](V::Phrase one) { return areAlike(word, QString::fromLatin1(one)); });
}

bool isSmall(const QString &word) {
    return isOneOf(QStringView(word), V::linking);
}

bool namesTime(const Words &words) {
    return std::ranges::any_of(TimeReader(words).all(), [](const SpokenTime &one) {
        // A weekday counts, and so does a day with a positive distance from today; today itself
        // does not.
        const auto isLater = [](const QString &day) {
            const int *const days = meaningOf(QStringView(day), V::daysFromToday);
            return days ? *days > 0 : meaningOf(QStringView(day), V::weekdays) != nullptr;
        };
        return !one.count &&
               (one.seconds || one.time || one.usual || std::ranges::any_of(one.days, isLater));
    });
}

/// "Spiegami la relatività", "what's it called"
static bool asksForWords(const QString &part) {
    constexpr V::Phrase before[] = {"a",  "at",   "con", "da",  "di",  "for",   "from", "here",
                                    "in", "ogni", "per", "qua", "qui", "there", "with"};
    const Request request(part);
    const Words wish = request.wish(V::joints);
    const Words asked = wish.from(1); // "a che ora devo uscire", "e qui che vogliono"
    // The small word in front is dropped only if a question word follows: "a che ora" is read from
    // "che" on.
    const Words words =
        wish.prefix(before) && isOneOf(asked.first(1).text(), V::questionWords) ? asked : wish;
    const QString first = words.first(1).normalized(); // "spiegarmi"
    return words.prefix(V::askingForWords) > 0 || TextRequest::asksForText(part) ||
           std::ranges::any_of(V::askingForWords, [&](V::Phrase one) {
               // A longer phrase may also be just the beginning of the first word, which covers
               // endings with a pronoun. Short ones would begin too many unrelated words.
               return one.size() > 5 && first.startsWith(QLatin1StringView(one));
           });
}

/// "Don't" is but a "not".
static QStringList wordsOf(const QString &text) {
    QStringList words = TextNormalizer::words(text);
    // Removing the word before a "t" moves the "t" back by one, so the search from the old place
    // goes on behind it: "don", "t", "go" becomes "t", "go".
    for (qsizetype place = words.indexOf("t"); place > 0; place = words.indexOf("t", place))
        words.removeAt(place - 1);
    return words;
}

// A mark counts only before a space or the end, so the point of "7.30" does not cut. The question
// mark is left out, because the parts still need it.
static const QRegularExpression endOfSentence(R"([.;!](?=\s|$)|\n)");

QList<QStringView> Clause::cut(QStringView request) {
    // Splits at the space after a question mark or a colon, which keeps the mark on its part. An
    // "e" before a digit, "mezz" or "un quarto" belongs to a time: "alle sette e un quarto" stays
    // in one piece.
    static const QRegularExpression joint(
        endOfSentence.pattern() +
            R"(|(?<=[?:])\s|,|(?<=\s)n(?=\s)|\b(?:and|but|then|(?<!\bc[ '’])e(?!\s+(?:\d|mezz|un quarto))|ma|poi)\b)",
        QRegularExpression::UseUnicodePropertiesOption);
    // The parts are views into the request, which must outlive them.
    QList<QStringView> parts;
    for (const QStringView part : request.split(joint))
        if (!part.trimmed().isEmpty())
            parts += part.trimmed();
    return parts;
}

QList<Clause> Clause::of(const QString &request) {
    // After a question, these begin a wish: "am I free on Sunday? If so, put in football".
    constexpr V::Phrase anew[] = {"also",   "anche",   "if not", "if so",
                                  "if yes", "inoltre", "se no",  "se si"};
    constexpr auto before =
        V::joined(V::joints, V::contradictions, V::hesitations, anew, {"quindi"});
    QList<Clause> clauses;
    for (const QString &sentence : request.split(endOfSentence)) {
        bool isQuestion = false;
        for (const QStringView whole : cut(sentence)) {
            // The last question ended with its mark, so what follows is judged afresh.
            if (!clauses.isEmpty() && clauses.last().text.endsWith('?'))
                isQuestion = false;
            const QString part = withoutCondition(whole.toString());
            const Request read(part);
            const Words wish = read.wish(before);
            const bool asks = asksForWords(part) || isMereQuestion(read);
            // Later parts of the sentence inherit the question, unless they begin anew or are
            // known orders.
            isQuestion |= asks;
            // A part with nothing left after its joining words gives no clause, unless it asks.
            if (asks || wish)
                clauses += Clause{wish.written(), wordsOf(wish.written()),
                                  asks || (isQuestion && !read.words().prefix(anew) &&
                                           !isKnownOrder(part, wish))};
        }
    }
    return clauses;
}

bool Clause::isForOthers() const {
    constexpr auto telling =
        V::joined(V::toOthers, {"avverti", "avvisa", "notify", "tell", "warn"});
    constexpr V::Phrase things[] = {// "text it to Leo", "manda una mail al capo"
                                    "a",         "an",   "it",   "mail", "message", "that",
                                    "messaggio", "this", "them", "un",   "una",     "email"};
    constexpr V::Phrase toNobody[] = {"me", "the", "us", "il"};
    const Request read(text);
    // In "text it to Leo" the "it" is skipped and "to" is left, so somebody is told; "tell me"
    // stops at "me". A verb with nothing behind it is for nobody.
    const Words said = read.words(), to = said.from(1).skip(things);
    return said && isOneOf(said[0], telling) && to && !isOneOf(to[0], toNobody);
}

bool Clause::pointsBack() const {
    constexpr V::Phrase pointing[] = {"he",     "him",    "it",     "she",    "that",   "them",
                                      "these",  "this",   "those",  "quella", "quelle", "quelli",
                                      "quello", "questa", "queste", "questi", "questo"};
    const Request read(text);
    // A clause that gives a duration does not count, even with a pronoun in it. For a clause
    // without words, value gives an empty string, which has no ending to match.
    return !DurationParser::seconds(text) &&
           (read.words().containsAnyOf(pointing) || endsInPronoun(words.value(0)));
}

bool Clause::orders() const {
    const Request read(text);
    return read.words() && isKnownOrder(text, read.words());
}

bool Clause::denies(qsizetype place) const {
    qsizetype others = 0; // "I'm not going out I'm ill cancel all"
    // Walks back from the place and gives up after two words that carry meaning: in "don't cancel
    // the pasta" only "cancel" lies between "pasta" and the negation. With the place at the end of
    // the words nothing is counted, so the whole clause is searched.
    for (auto word = words.begin() + place; word != words.begin() && others < 2;) {
        if (isOneOf(*--word, V::negations))
            return true;
        others += place < words.size() && !saysLittle(*word);
    }
    return false;
}

bool Clause::says(const QString &phrases) const {
    static const QRegularExpression between(R"(\||, )");
    return std::ranges::any_of(phrases.split(between), [this](const QString &phrase) {
        // The words of a phrase must stand side by side, each in some form of its own. The first
        // place where they do decides whether the phrase is denied.
        const auto found = std::ranges::search(words, phrase.split(' '), areAlike);
        return !found.empty() && !denies(found.begin() - words.begin());
    });
}

bool Clause::tells(Aim aim) const {
    // Built once, on the first call. An aim without phrases has no entry, and looking it up would
    // throw.
    static const auto known = [] {
        std::map<Aim, QString> all;
        for (const auto &[one, phrases] : V::aims)
            for (const V::Phrase phrase : phrases)
                all[one] += QString::fromLatin1(phrase) + '|';
        return all;
    }();
    // Without the last separator, which would add an empty phrase.
    return says(known.at(aim).chopped(1));
}

bool Clause::mayBeFor(Aim aim, const WordsOfText &thing) const {
    // The first word with a meaning of its own is taken for the verb. It speaks against the aim
    // only if it is no part of the thing's name, the clause does not tell the aim, and the verb
    // alone tells another.
    const auto verb = std::ranges::find_if_not(words, saysLittle);
    return verb == words.end() || thing.contain(*verb) || tells(aim) ||
           std::ranges::none_of(V::aims, [&](const auto &other) {
               // Words for ending a thing do not rule out a change.
               const bool leadsTo = aim == Aim::change && other.first == Aim::end;
               // A clause of that one word, so that neither a negation nor the other words have a
               // say. A denied aim is thus found here: "don't cancel" does not tell it, but its
               // verb alone does.
               return !leadsTo && Clause{*verb, {*verb}}.tells(other.first);
           });
}

bool Clause::names(const WordsOfText &thing) const {
    // One word in common is enough, but words that say little are left out first, or a shared
    // article would do.
    return std::ranges::any_of(telling(), std::bind_front(&WordsOfText::contain, thing));
}

bool endsInPronoun(const QString &verb) {
    // "spostala", "spostarla" and "mandamelo" fit the first form, "prendine" the second. At least
    // two letters must stand before the ending.
    static const QRegularExpression form(
        "^\\w{2,}(?:[ai]|[aei](?:me|te|ce|ve|se|glie)|r)l[aeio]$|^\\w{2,}[ai]ne$");
    return verb.contains(form);
}

QStringList Clause::telling() const {
    QStringList telling = words;
    telling.removeIf(saysLittle);
    return telling;
}

} // namespace vebo
