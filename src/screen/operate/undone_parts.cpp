/*
 * Weighs the goal's clauses against what the deeds have touched and what the screen shows. The
 * touched words and the visible text are each joined into one string, and then the clauses are
 * walked from last to first. For each, an untouched command on the screen goes before the clause's
 * own words. The walk ends at the clause that the last deed worked on, as those before it count as
 * settled.
 */
#include "screen/operate/undone_parts.h"

#include "language/clause.h"
#include "language/screen_request.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/wishes.h"
#include "screen/operate/press_risk.h"

namespace vebo {

namespace {

/// The command that the words name, where it waits to be used.
QString unused(const QString &words, const QString &touched, const ScreenLook &look) {
    for (const UIControl &command : look.commands()) {
        const auto name = UIMap::stems(command.label);
        if (command.kind == UIControl::Kind::text && UIMap::share(words, touched))
            continue; // it may be a mere heading
        // The whole label must be found in the clause, not just one word of it, and a label
        // without stems names nothing.
        if (command.enabled && !name.isEmpty() && UIMap::stems(words).contains(name) &&
            !UIMap::share(command.label, touched))
            return command.label;
    }
    return {};
}

} // namespace

QStringList undoneParts(const QString &goal, QList<AgentHistory::Deed> deeds,
                        const ScreenLook &look) {
    deeds.removeIf([](const AgentHistory::Deed &deed) { return deed.isMove; });
    QString touched, read;
    for (const AgentHistory::Deed &deed : std::as_const(deeds))
        touched += deed.touched + ' ';
    for (const TextBox &line : look.text)
        read += line.text + ' ';
    QStringList parts;
    for (const Clause &clause : Clause::of(goal))
        if (!clause.asks) // a question is answered, and not done
            parts += clause.text;
    // Without deeds this is an empty deed, which has touched nothing.
    const AgentHistory::Deed last = deeds.value(deeds.size() - 1);
    const auto isWorkedOn = [&](const QString &part) { return UIMap::share(part, last.touched); };
    const auto isOrder = [](const QString &part) {
        return ScreenRequest::kind(part) == ScreenRequest::Kind::act;
    };
    const bool hasTyped = std::ranges::any_of(deeds, &AgentHistory::Deed::isTyped);
    const bool isKnown = std::ranges::any_of(parts, isWorkedOn); // else it may be any of them
    // With three orders and two deeds, 3 > 2: at least one order can't have had a deed of its own.
    const bool areTooFew = std::ranges::count_if(parts, isOrder) > deeds.size();
    QStringList left;
    // Backwards from the end, so prepend() keeps the goal's order in the result.
    for (const QString &part : parts | std::views::reverse) {
        const QStringList words = TextNormalizer::words(part);
        const bool isSentOff = // "… and send it", by "Submit"
            PressRisk::isFinal(touched) && words.size() < 4 &&
            isFormOfOne(words.value(0), V::toOthers);
        if (isSentOff)
            continue;
        const bool isSent = last.isSent && isWorkedOn(part);
        const QString command = isSent ? QString() : unused(part, touched, look);
        const bool isMissing = hasTyped && !UIMap::stems(read).contains(UIMap::stems(part));
        if (!command.isEmpty())
            left.prepend(command);
        else if ((isKnown || areTooFew) && !UIMap::share(part, touched) &&
                 (isOrder(part) || isMissing))
            left.prepend(part.trimmed());
        // If no part is known to be worked on, only the last one is looked at.
        if (!isKnown || isWorkedOn(part))
            break;
    }
    return left;
}

} // namespace vebo
