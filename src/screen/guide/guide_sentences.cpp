/*
 * Chooses what to say by the number of stops found: the model's own words if there are any, else a
 * stock phrase, with an admission added where it aimed but nothing can be shown. goalReached
 * separately looks for the sign that a walkthrough is over.
 */
#include "screen/guide/guide_sentences.h"

#include <QRegularExpression>

#include "base/text.h"

namespace vebo::GuideSentences {

namespace {

QString withoutStops(const QString &written, const GroundedReply &reply) {
    // Matches a number after the bracket, as in [500, 300], but not null. It is sought in the
    // whole text, so an aim is noticed even if no spot came of it.
    static const QRegularExpression coordinates(R"re("(point|box)_2d"\s*:\s*\[\s*-?\d)re");
    if (reply.spoken.isEmpty())
        return localized("Non lo trovo sullo schermo.", "I can't find it on the screen.");
    if (reply.spots.isEmpty() && !written.contains(coordinates))
        return reply.spoken;
    return reply.spoken + ' ' +
           localized("Però non riesco a indicarlo.", "But I can't point at it.");
}

} // namespace

QString answer(const QString &written, const GroundedReply &reply, qsizetype stops) {
    if (stops == 0)
        return withoutStops(written, reply);
    if (!reply.spoken.isEmpty())
        return reply.spoken;
    return stops == 1 ? localized("È qui.", "It's here.")
                      : localized("Ecco i passi.", "Here are the steps.");
}

QString step(const QString &written, const GroundedReply &reply, qsizetype stops) {
    if (stops == 0)
        return withoutStops(written, reply);
    return reply.spoken.isEmpty() ? localized("Clicca qui.", "Click here.") : reply.spoken;
}

std::optional<QString> goalReached(const QString &written, const GroundedReply &reply) {
    constexpr auto unicode = QRegularExpression::UseUnicodePropertiesOption;
    static const QRegularExpression first(R"(^\W*(?i:done)\b)", unicode);
    static const QRegularExpression anywhere(R"(\bDONE\b)", unicode);
    static const QRegularExpression edges(R"(^[\s\p{P}]+|[\s\p{P}]+$)", unicode);
    // At the start any case will do, even with spots. Elsewhere it takes capitals and no spots, so
    // “Click Done” goes on.
    if (!written.contains(first) && !(written.contains(anywhere) && reply.spots.isEmpty()))
        return std::nullopt;
    // “DONE. All saved!” becomes “All saved”.
    const QString rest = QString(reply.spoken).remove(anywhere).remove(edges).simplified();
    return rest.isEmpty() ? localized("Fatto, obiettivo raggiunto.", "Done, goal reached.") : rest;
}

} // namespace vebo::GuideSentences
