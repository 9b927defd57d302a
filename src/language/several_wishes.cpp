#include "language/several_wishes.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/clause.h"
#include "language/duration_words.h"
#include "language/free_words.h"
#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/rules/rules.h"
#include "language/second_thought.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/when.h"
#include "language/words.h"

namespace vebo {

namespace {

/// What can be done beside something else, and needs none of its words.
bool standsAlone(const Intent &intent) {
    const auto *ask = std::get_if<intent::Ask>(&intent);
    return ask ? ask->agent && !ask->prompt.isEmpty() // a name isn't cut off from its task
               : std::visit(
                     []<typename Case>(const Case &) {
                         return isDeed<Case> || std::is_same_v<Case, intent::Clock>;
                     },
                     intent) &&
                     !isOneOf<intent::Write, intent::ShowMe, intent::Walkthrough, intent::AgentTask,
                              intent::Draw>(intent);
}

/// "Cool, set an alarm for 7", "wait, ten minutes"
bool wantsNothing(const KnownWish &part) {
    const Request said(part.text);
    const bool isLead = !said.wish(V::joints) && !said.words().containsAnyOf(V::no); // "right, …"
    return isLead || isOneOf<intent::SmallTalk, intent::None>(part.intent) ||
           SecondThought::isAll(part.text) ||
           (!isOneOf<intent::Focus>(part.intent) && // "do not disturb"
            OwnWords(part.text).forbid(part.text)); // "don't play music, just set a timer"
}

/// "… and tell me who Dante was", which no rule knows, and which needs no word of what is before
/// it.
bool asksSomethingElse(const QString &part) {
    const Request said(part);
    const QList<Clause> clauses = Clause::of(part);
    return !clauses.isEmpty() && std::ranges::all_of(clauses, &Clause::asks) &&
           !FreeWords::pointBack(said.words());
}

/// "5 minutes for the tea", "and 12 for the bread"
QString withUnit(const QString &part, const Words &before) {
    const Request read(part);
    const Words words = read.words();
    int unit = 0;
    while (unit < before.count() && !DurationWords::unitSeconds(before.word(unit)))
        ++unit;
    const bool isCount = words.count() > 1 && DurationWords::number(words.word(0)) &&
                         !DurationWords::isArticle(words.word(0)) &&
                         !DurationWords::unitSeconds(words.word(1));
    return isCount && unit < before.count()
               ? QStringList{words.first(1).written(), before.from(unit).first(1).written(),
                             words.from(1).written()}
                     .join(' ')
               : part;
}

/// As it stands there, or with the verb of what stands before it.
QStringList readings(QString part, const QString &before) {
    constexpr int longestVerb = 3; // "turn off the …"
    const Request former(before);
    const Words words = former.wish();
    part = withUnit(part, words);
    QStringList readings{part};
    const bool hasVerb = rules::beginsLikeARequest(Request(part).wish()) ||
                         std::ranges::any_of(Clause::of(part), [](const Clause &clause) {
                             return clause.asks || clause.orders();
                         });
    constexpr V::Phrase telling[] = {"ha", "hanno", "ho", "lei", "lui",  "mi", // "… she rang me"
                                     "he", "i",     "it", "she", "they", "we"};
    if (!hasVerb && !Request(part).words().prefix(telling) &&
        !Request(part).words().containsAnyOf(V::negations))
        for (int count = 1; count <= std::min(longestVerb, words.count() - 1); ++count)
            readings += words.first(count).written() + ' ' + part;
    return readings;
}

/// "In shop Claude adds a map and Codex a menu": both work there.
Intent inSameProject(Intent next, const Intent &former, const ParseContext &context) {
    const auto namedIn = [&](const intent::Ask &task) {
        return rules::projectsNamed(Request(task.prompt).words(), context).meant;
    };
    const auto *one = std::get_if<intent::Ask>(&former);
    auto *const other = std::get_if<intent::Ask>(&next);
    if (!one || !other || !other->agent || other->project || !namedIn(*other).isEmpty())
        return next;
    const QStringList projects = namedIn(*one);
    other->project = one->project           ? one->project
                     : projects.size() == 1 ? std::optional(projects.first())
                                            : std::nullopt;
    return next;
}

/// "Remind me on Friday at 3 to call Jim and at 5 to call Jo": both are on Friday.
Intent onSameDay(Intent next, const Intent &former) {
    const auto *reminder = std::get_if<intent::AddReminder>(&former);
    const auto *alarm = std::get_if<intent::Alarm>(&former);
    auto *const other = std::get_if<intent::AddReminder>(&next);
    static const QRegularExpression hour(R"(\s*\d+:\d\d(?: am)?$)");
    const QString day = (reminder ? reminder->due : alarm ? alarm->day : std::nullopt).value_or("");
    if (other && other->due && QString(*other->due).remove(hour).isEmpty())
        other->due = (QString(day).remove(hour) + ' ' + *other->due).trimmed();
    return next;
}

/// What is before that part, and what begins with it
std::pair<QString, QString> cutBefore(qsizetype part, const QList<QStringView> &parts) {
    const auto from = [](const QStringView &first, const QStringView &last) {
        return QString(first.begin(), last.end() - first.begin());
    };
    return {from(parts.first(), parts[part - 1]), from(parts[part], parts.last())};
}

QList<KnownWish> allOf(const KnownWish &wish, const ParseContext &context) {
    const QList<KnownWish> several = severalWishes(wish.text, wish.intent, context);
    return several.isEmpty() ? QList{wish} : several;
}

constexpr qsizetype most = 5; // beyond that it is a text

QList<KnownWish> wishesIn(const QString &request, const ParseContext &context) {
    constexpr V::Phrase sequence[] = {"poi", "then"};
    const QList<QStringView> parts = Clause::cut(request);
    if (parts.size() > most)
        return {};
    for (qsizetype cut = 1; cut < parts.size(); ++cut) {
        const auto [first, rest] = cutBefore(cut, parts);
        const KnownWish wish{first, IntentParser::parse(first, context)};
        if (wantsNothing(wish)) {
            const Intent next = IntentParser::parse(rest, context);
            return standsAlone(next) ? QList{KnownWish{rest, next}} : wishesIn(rest, context);
        }
        if (!standsAlone(wish.intent))
            continue;
        if (Clause::of(rest).value(0).pointsBack()) // "… and start it again"
            return {};
        if (isOneOf<intent::AddReminder>(wish.intent) &&
            When::of(rest, QDateTime::currentDateTime()))
            return {}; // "take my pill at 8 and at 20": the same again
        const bool isTask = isOneOf<intent::Ask>(wish.intent);
        const Request joint(
            QString(parts[cut - 1].end(), parts[cut].begin() - parts[cut - 1].end()));
        for (const QString &reading : isTask ? QStringList(rest) : readings(rest, first)) {
            const Intent next = onSameDay(IntentParser::parse(reading, context), wish.intent);
            if (joint.words().containsAnyOf(sequence) && isOneOf<intent::Timer>(wish.intent) &&
                isOneOf<intent::Timer>(next))
                return {}; // "25 minutes of work, then 5 of break"
            if (next == Intent(intent::Weather{}) && isOneOf<intent::Weather>(wish.intent))
                return {wish}; // "…, do I need a coat"
            const bool isWhole = standsAlone(next) && !(isTask && isOneOf<intent::Ask>(next));
            const QList<KnownWish> others =
                isWhole ? allOf({reading, next}, context) : wishesIn(reading, context);
            if (!others.isEmpty())
                return QList{wish} + others;
        }
        const bool mayGoOn = // "make a note, essay idea, why everyone bakes"
            isOneOf<intent::Note, intent::Remember>(wish.intent);
        if (!mayGoOn && asksSomethingElse(rest))
            return {wish, {rest, intent::Ask{.prompt = rest}}};
    }
    return {};
}

std::optional<AITarget> agentOf(const Intent &order) {
    const auto *ask = std::get_if<intent::Ask>(&order);
    return ask ? ask->agent : std::nullopt;
}

/// "Claude, add a map and a menu, and Codex, test them": whoever is spoken to begins an order.
QList<KnownWish> ordersIn(const QString &request, const Intent &whole,
                          const ParseContext &context) {
    if (rules::agentsIn(request).size() > most)
        return {};
    const QList<QStringView> parts = Clause::cut(request);
    for (qsizetype cut = 1; cut < parts.size(); ++cut) {
        if (rules::agentsIn(parts[cut].toString()).isEmpty())
            continue;
        const auto [first, rest] = cutBefore(cut, parts);
        const Intent task = inSameProject(IntentParser::parse(first, context), whole, context);
        const auto next = rules::agentCommand(Request(rest).wish(), context);
        if (next && standsAlone(task) && standsAlone(*next) && agentOf(task) != agentOf(*next))
            return allOf({first, task}, context) +
                   allOf({rest, inSameProject(*next, task, context)}, context);
    }
    return {};
}

} // namespace

QList<KnownWish> severalWishes(const QString &request, const Intent &whole,
                               const ParseContext &context) {
    if (!isOneOf<intent::Ask>(whole))
        return {};
    if (!agentOf(whole))
        return wishesIn(request, context);
    if (const QList<KnownWish> orders = ordersIn(request, whole, context); !orders.isEmpty())
        return orders;
    const QList<KnownWish> wishes = wishesIn(request, context);
    const bool areApart = std::ranges::all_of(wishes, [&](const KnownWish &wish) {
        return request.contains(wish.text) && // and not "… and bread"
               (agentOf(wish.intent) ||
                isOneOf<intent::AddReminder, intent::Timer, intent::Alarm>(wish.intent));
    });
    return areApart ? wishes : QList<KnownWish>();
}

} // namespace vebo
