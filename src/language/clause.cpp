#include "language/clause.h"

#include <algorithm>
#include <functional>
#include <map>

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/own_words.h"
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

namespace vebo {

namespace {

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
    if (words.count() < 3 || !words.prefix(conditions) || isOneOf(words[1], helping))
        return part;
    for (int i = 2; i < words.count(); ++i) {
        const Words rest = words.from(i);
        if ((isOneOf(words[i], V::otherOrders) && isForUser(rest)) ||
            (rest.count() > 1 && isOneOf(rest[1], V::beforeThings) &&
             !rest[0].ends_with("re") && // "quando si può spegnere il forno"
             ScreenRequest::kind(rest.written()) == ScreenRequest::Kind::act))
            return rest.written();
    }
    return part;
}

/// Whether a further part of a question is an order: "…, and fix it". "… and build scripts" isn't.
bool isOrder(const QString &part, const Words &words) {
    return isKnownOrder(part, words) || (isOneOf(words[0], V::otherOrders) && words.count() > 1 &&
                                         isOneOf(words[1], V::everyday));
}

/// "The dinner is off?", and not "could we have some quiet?"
bool isMereQuestion(const Request &part) {
    constexpr V::Phrase wishing[] = {"can", "could", "possiamo", "potremmo", "puo"};
    constexpr V::Phrase toUser[] = {"ce la", "ce lo", "ci", "me la", "me lo", "mi"};
    const bool isConditional =
        part.words().first(1).normalized().endsWith("resti"); // "toglieresti"
    return part.text().endsWith('?') && !isKnownOrder(part.text(), part.words()) &&
           !part.words().prefix(toUser) && !isConditional &&
           !part.words().prefix(V::politeBeginnings) && !part.words().prefix(wishing);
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
    const bool isDoubled = word.size() > 6 && word[word.size() - 5] == word[word.size() - 4];
    const qsizetype ending = word.endsWith("ing") ? 3 + isDoubled : word.endsWith('e') ? 1 : 0;
    return word.chopped(word.size() - ending >= shortest ? ending : 0);
}

bool areAlike(const QString &one, const QString &other) {
    if (std::ranges::any_of(one + other, [](QChar character) { return character.isDigit(); }))
        return one == other;
    const qsizetype shorter = std::min(one.size(), other.size());
    const qsizetype longer = std::max(one.size(), other.size());
    const auto isShorter = [](const QString &a, const QString &b) { return a.size() < b.size(); };
    const auto same = std::ranges::mismatch(one, other).in1 - one.begin();
    const bool isPlural = same > 2 && one.size() == other.size() && same + 1 == longer &&
                          QStringView(u"aeio").contains(one.back()) &&
                          QStringView(u"aeio").contains(other.back());
    return isPlural || stemOf(one) == stemOf(other) ||
           (same == shorter && same > 2 && longer == same + 1 && // "sto" isn't "stop"
            QStringView(u"adeiosy").contains(std::max(one, other, isShorter).back())) ||
           (same > 3 && same >= shorter - 2 && longer - same < 4);
}

bool isFormOfOne(const QString &word, V::Phrases known) {
    return std::ranges::any_of(
        known, [&](V::Phrase one) { return areAlike(word, QString::fromLatin1(one)); });
}

bool isForUser(const Words &order) {
    return (order[0].size() > 4 && order[0].ends_with("mi")) ||
           order.from(1).first(1).text() == "me";
}

bool isSmall(const QString &word) {
    return isOneOf(QStringView(word), V::linking);
}

bool namesTime(const Words &words) {
    return std::ranges::any_of(TimeReader(words).all(), [](const SpokenTime &one) {
        const auto isLater = [](const QString &day) {
            const int *const days = meaningOf(QStringView(day), V::daysFromToday);
            return days ? *days > 0 : meaningOf(QStringView(day), V::weekdays) != nullptr;
        };
        return !one.count &&
               (one.seconds || one.time || one.usual || std::ranges::any_of(one.days, isLater));
    });
}

bool namesHour(const Words &words) { // "sei un grande" names none
    return std::ranges::any_of(TimeReader(words).all(), [](const SpokenTime &one) {
        return !one.count && (one.seconds || one.time);
    });
}

bool asksForWords(const QString &part) {
    const Request request(part);
    constexpr V::Phrase before[] = {"a",  "at",   "con", "da",  "di",  "for",   "from", "here",
                                    "in", "ogni", "per", "qua", "qui", "there", "with"};
    const Words wish = request.wish(V::joints);
    const Words asked = wish.from(1); // "a che ora devo uscire", "e qui che vogliono"
    const Words words =
        wish.prefix(before) && isOneOf(asked.first(1).text(), V::questionWords) ? asked : wish;
    if (const Words proposed = words.after(V::proposing)) // "what about 7 instead"
        return !namesTime(proposed) && !beginsWithDigit(proposed[0]);
    constexpr V::Phrase later[] = {"at", "b4", "before", "by", "in time", "prima", "then"};
    constexpr V::Phrase telling[] = {"dimmelo", "tell me"};
    const Words told = words.after(telling);
    const QList<SpokenTime> times = TimeReader(told).all();
    const int time = times.isEmpty() || times.first().begin > 0 ? 0 : times.first().end;
    // "Tell me thursday", and not "… at what time"
    if ((told.prefix(later) ||
         (namesTime(told.first(time)) && told.from(time).first(1).text() != "s")) &&
        !told.containsAnyOf(V::questionWords))
        return false;
    const QString first = words.first(1).normalized();
    constexpr V::Phrase helping[] = {"can", "could", "will", "would"};
    constexpr V::Phrase wishing[] = {"be", "i"}; // "would be a shame if …"
    const QString second = words.from(1).first(1).normalized();
    constexpr V::Phrase persons[] = {"there", "they", "we", "you"};
    if (first == "were" && !isSmall(second) && !isOneOf(second, persons))
        return false; // "were closed on Mondays", which few write as "we're"
    if (first == "has" || (first == "have" && isOneOf(second, persons)) || // "whens my yoga"
        (first.endsWith('s') && isOneOf(first.chopped(1), V::questionWords)))
        return true;
    if (isOneOf(first, helping) && !isOneOf(second, wishing) && isSmall(second))
        return true; // "will the alarm ring"
    return words.prefix(V::askingForWords) > 0 || TextRequest::asksForText(part) ||
           std::ranges::any_of(V::askingForWords, [&](V::Phrase one) {
               return one.size() > 4 && !one.contains(' ') && // "compra" isn't "compare"
                      one.size() < size_t(first.size()) &&
                      areAlike(first, QString::fromLatin1(one));
           });
}

/// What is wanted of Vebo: not what somebody else is to be told, nor "at once".
static Words ownPart(const Words &wish) {
    constexpr V::Phrase contents[] = {"che", "that"};
    const Words core = wish.before(V::closings);
    const Words own = core ? core : wish;
    return own && isOneOf(own[0], V::toOthers) ? own.first(own.indexOf(contents)) : own;
}

/// "Don't" is but a "not".
static QStringList wordsOf(const QString &text) {
    QStringList words = TextNormalizer::words(text);
    for (qsizetype place = words.indexOf("t"); place > 0; place = words.indexOf("t", place))
        words.removeAt(place - 1);
    return words;
}

static const QRegularExpression endOfSentence(R"([.;!](?=\s|$)|\n)");

QList<QStringView> Clause::cut(QStringView request) {
    static const QRegularExpression joint(
        endOfSentence.pattern() +
            R"(|(?<=[?:])\s|,|(?<=\s)n(?=\s)|\b(?:and|but|then|(?<!\bc[ '’])e(?!\s+(?:\d|mezz|un quarto))|ma|poi)\b)"
            R"(|(?<!\d )(?<!or[ae] )(?<!minut[io] )\be(?=\s+\d+\s+per\b))", // "… e 12 per il pane"
        QRegularExpression::UseUnicodePropertiesOption);
    QList<QStringView> parts;
    for (const QStringView part : request.split(joint))
        if (!part.trimmed().isEmpty())
            parts += part.trimmed();
    return parts;
}

/// "Don't let me forget the bins" forbids nothing.
static QString withoutDoubleNot(QString request) {
    constexpr auto anyCase = QRegularExpression::CaseInsensitiveOption;
    static const QRegularExpression english(
        R"(\b(?:do not|don['’]?t|never|must not|mustn['’]?t|can['’]?t)(?: let me)? forget\b)",
        anyCase);
    static const QRegularExpression italian(
        R"(\bnon (?:far(?:mi|ti) |devo |posso )?(?:dimenticar|scordar)\w+)", anyCase);
    static const QRegularExpression polite(R"(^\s*non (?:è|e['’]?) che\b(?=[^.!]*\?))", anyCase);
    return request.remove(polite).replace(english, "remember").replace(italian, "ricorda");
}

QList<Clause> Clause::of(const QString &request) {
    // After a question, these begin a wish: "am I free on Sunday? If so, put in football".
    constexpr V::Phrase anew[] = {"also",   "anche",   "if not", "if so",
                                  "if yes", "inoltre", "se no",  "se si"};
    constexpr auto before =
        V::joined(V::joints, V::contradictions, V::hesitations, anew, {"quindi"});
    QList<Clause> clauses;
    for (const QString &sentence : withoutDoubleNot(request).split(endOfSentence)) {
        bool isQuestion = false, isText = false;
        const qsizetype first = clauses.size();
        for (const QStringView whole : cut(sentence)) {
            if (!clauses.isEmpty() && clauses.last().text.endsWith('?'))
                isQuestion = false;
            const QString part = withoutCondition(whole.toString());
            const Request read(part);
            const Words said = read.wish(); // "no yoga tomorrow"
            const bool isNone = said.count() > 1 && said[0] == "no" &&
                                !said.from(1).prefix(before) &&
                                !isKnownOrder(said.from(1).written(), said.from(1));
            const Words wish = ownPart(isNone ? said : read.wish(before));
            const bool goesOn = // "note that I'm off and that …"
                read.words().first(1).text() == "che" && clauses.size() > first &&
                clauses.last().words.contains("che");
            const bool asks = isText || (asksForWords(part) && !goesOn) || isMereQuestion(read);
            isText |= asks && read.text().endsWith(':'); // "translate: cancel the dinner"
            isQuestion |= asks;
            if (asks || wish)
                clauses += Clause{
                    wish.written(), wordsOf(wish.written()),
                    asks || (isQuestion && !read.words().prefix(anew) && !isOrder(part, wish))};
        }
    }
    return clauses;
}

bool Clause::isForOthers(const QString &request) {
    return std::ranges::any_of(of(request),
                               [](const Clause &clause) { return clause.isForOthers(); });
}

bool Clause::isForOthers() const {
    constexpr V::Phrase telling[] = {"avverti", "avvisa", "email", "mail", "message",
                                     "notify",  "ping",   "tell",  "text", "warn"};
    constexpr V::Phrase toNobody[] = {"a", "it", "me", "that", "the", "this", "us", "un", "il"};
    constexpr V::Phrase before[] = {"ad", "ai", "al", "alla", "alle", "to"};
    constexpr V::Phrase italian[] = {"manda a", "rispondi a", "scrivi a"};
    constexpr V::Phrase replying[] = {"answer", "reply", "rispondi"};
    const Request read(text);
    constexpr V::Phrase things[] = {
        "a",    "an",   "it", "mail", "message", "that", "messaggio",
        "this", "them", "un", "una",  "email"}; // "text it to Leo", "manda una mail al capo"
    const Words said = read.words(), to = said.from(1).skip(things);
    const bool isTold = said.prefix(telling) > 0 && to && !isOneOf(to[0], toNobody);
    return isTold || said.after(italian) || (said.prefix(replying) && said.count() > 2) ||
           (said && isOneOf(said[0], V::toOthers) && to.after(before));
}

bool Clause::pointsBack() const {
    constexpr V::Phrase pointing[] = {"he",     "him",    "it",     "she",    "that",   "them",
                                      "these",  "this",   "those",  "quella", "quelle", "quelli",
                                      "quello", "questa", "queste", "questi", "questo"};
    const Request read(text);
    return !DurationParser::seconds(text) &&
           (read.words().containsAnyOf(pointing) || endsInPronoun(words.value(0)));
}

bool Clause::orders() const {
    const Request read(text);
    return read.words() && isKnownOrder(text, read.words());
}

bool Clause::denies(qsizetype place) const {
    qsizetype others = 0; // "I'm not going out I'm ill cancel all"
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
        const auto found = std::ranges::search(words, phrase.split(' '), areAlike);
        return !found.empty() && !denies(found.begin() - words.begin());
    });
}

bool Clause::tells(Aim aim) const {
    static const auto known = [] {
        std::map<Aim, QString> all;
        for (const auto &[one, phrases] : V::aims)
            for (const V::Phrase phrase : phrases)
                all[one] += QString::fromLatin1(phrase) + '|';
        return all;
    }();
    return says(known.at(aim).chopped(1));
}

bool Clause::mayBeFor(Aim aim, const OwnWords &thing) const {
    const auto verb = std::ranges::find_if_not(words, saysLittle);
    return verb == words.end() || thing.contain(*verb) || tells(aim) ||
           std::ranges::none_of(V::aims, [&](const auto &other) {
               const bool leadsTo = aim == Aim::change && other.first == Aim::end;
               return !leadsTo && Clause{*verb, {*verb}}.tells(other.first);
           });
}

bool Clause::names(const OwnWords &thing) const {
    return std::ranges::any_of(telling(), std::bind_front(&OwnWords::contain, thing));
}

bool endsInPronoun(const QString &verb) {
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
