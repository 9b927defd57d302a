#include "language/several_wishes.h"

#include <algorithm>

#include "base/one_of.h"
#include "language/clause.h"

namespace vebo {

namespace {

constexpr qsizetype most = 6; // beyond that it is a text

bool isTimed(const Intent &intent) {
    return isOneOf<intent::AddReminder, intent::Timer, intent::Alarm>(intent);
}

std::optional<AITarget> agentOf(const Intent &order) {
    const auto *ask = std::get_if<intent::Ask>(&order);
    return ask ? ask->agent : std::nullopt;
}

/// What can be done beside something else, and needs none of its words.
bool standsAlone(const Intent &intent) {
    return std::visit(
               []<typename Case>(const Case &) {
                   return isDeed<Case> || std::is_same_v<Case, intent::Clock>;
               },
               intent) &&
           !isOneOf<intent::Write, intent::ShowMe, intent::Walkthrough, intent::AgentTask,
                    intent::Draw>(intent);
}

/// "Wake me tomorrow at 7 and remind me at 9": both are then.
bool mayShareDay(const Intent &one, const Intent &other) {
    const auto hasDay = [](const Intent &intent) {
        return isOneOf<intent::AddReminder, intent::Alarm, intent::Weather, intent::Agenda>(intent);
    };
    return hasDay(one) && hasDay(other);
}

QList<KnownWish> wishesIn(const QString &request, const ParseContext &context) {
    const QList<QStringView> parts = Clause::cut(request);
    for (qsizetype cut = 1; cut < parts.size() && parts.size() <= most; ++cut) {
        const QString first(parts.first().begin(), parts[cut - 1].end() - parts.first().begin());
        const QString rest(parts[cut].begin(), parts.last().end() - parts[cut].begin());
        const KnownWish wish{first, IntentParser::parse(first, context)};
        const bool isLead = isOneOf<intent::SmallTalk, intent::None>(wish.intent); // "cool, …"
        if ((!isLead && !standsAlone(wish.intent)) || Clause::of(rest).value(0).pointsBack())
            continue;
        const KnownWish next{rest, IntentParser::parse(rest, context)};
        const QList<KnownWish> others =
            standsAlone(next.intent) ? QList{next} : wishesIn(rest, context);
        const bool areApart = std::ranges::none_of(
            others, [&](const KnownWish &other) { return mayShareDay(wish.intent, other.intent); });
        return isLead || others.isEmpty() ? others
               : areApart                 ? QList{wish} + others
                                          : QList<KnownWish>();
    }
    return {};
}

/// "… and remind me at six", "…, and Codex, test it"
bool isForAnother(const Intent &part, AITarget agent) {
    return isTimed(part) || agentOf(part).value_or(agent) != agent;
}

} // namespace

QList<KnownWish> severalWishes(const QString &request, const Intent &whole,
                               const ParseContext &context) {
    const auto agent = agentOf(whole);
    if (!agent)
        return isOneOf<intent::Ask>(whole) ? wishesIn(request, context) : QList<KnownWish>();
    const QList<QStringView> parts = Clause::cut(request);
    const bool isForAll =
        parts.size() <= most && std::ranges::any_of(parts, [&](QStringView part) {
            return isForAnother(IntentParser::parse(part.toString(), context), *agent);
        });
    return isForAll ? QList{KnownWish{request, intent::Ask{.prompt = request}}}
                    : QList<KnownWish>();
}

} // namespace vebo
