/*
 * Splits a request into clauses and decides whether they are wishes of their own. The intent
 * already found for the whole chooses the path: an Ask without an agent is cut into separately
 * parsed wishes, an Ask with an agent is checked for parts that concern somebody else, and
 * anything else gives an empty list.
 */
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

// Empty for an Ask without an agent as well as for any other intent; severalWishes() has to tell
// these two apart.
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

bool hasDay(const KnownWish &wish) {
    return isOneOf<intent::AddReminder, intent::Alarm, intent::Weather, intent::Agenda>(
        wish.intent);
}

// All or nothing: one clause that can't stand alone, or that points back, discards the wishes
// found before it.
QList<KnownWish> wishesIn(const QString &request, const ParseContext &context) {
    const QList<QStringView> parts = Clause::cut(request);
    if (parts.size() < 2 || parts.size() > most)
        return {};
    QList<KnownWish> wishes;
    for (const QStringView part : parts) {
        const KnownWish wish{part.toString(), IntentParser::parse(part.toString(), context)};
        // Only skipped ahead of the first wish, so a single wish may be left in the result.
        const bool isLead = // "cool, …"
            wishes.isEmpty() && isOneOf<intent::SmallTalk, intent::None>(wish.intent);
        if (isLead)
            continue;
        if (!standsAlone(wish.intent) || Clause::of(wish.text).value(0).pointsBack())
            return {};
        wishes += wish;
    }
    // Two wishes with a day are given up, since a day told in one may be meant for both.
    const bool mayShareDay = // "wake me tomorrow at 7 and remind me at 9"
        std::ranges::count_if(wishes, hasDay) > 1;
    return mayShareDay ? QList<KnownWish>() : wishes;
}

/// "… and remind me at six", "…, and Codex, test it"
bool isForAnother(const Intent &part, AITarget agent) {
    // A part that names no agent counts as the same agent's, so "and test it" alone changes
    // nothing.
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
    // The new Ask holds the full request and leaves the agent unset, so that it is not bound to
    // the one first named.
    return isForAll ? QList{KnownWish{request, intent::Ask{.prompt = request}}}
                    : QList<KnownWish>();
}

} // namespace vebo
