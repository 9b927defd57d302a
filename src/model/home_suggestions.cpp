/*
 * Chooses up to three suggestions for the home view and words the badge that tells which brains
 * are ready. The order of the offers in pick is their priority, since later ones are dropped once
 * three are in. Both functions depend only on their arguments.
 */
#include "model/home_suggestions.h"

#include <QStringList>

namespace vebo::HomeSuggestions {

QList<HomeSuggestion> pick(const Context &context, bool italian) {
    QList<HomeSuggestion> suggestions;
    const auto offer = [&](HomeOffer kind, const char *it, const char *en, const char *symbol) {
        const QString text = italian ? it : en;
        const bool isSetUp = kind == HomeOffer::setUpBrains;
        // An offer listed as missing takes up no place, so the next one moves up.
        if (suggestions.size() < 3 && !context.missing.contains(kind))
            suggestions += {kind, text, isSetUp ? QString() : text.toLower(), symbol};
    };
    using enum HomeOffer;
    if (!context.hasUpperBrain)
        offer(setUpBrains, "Configura i cervelli", "Set up brains", "brain");
    if (context.running >= 1)
        offer(jobs, "A che punto sono?", "How are they doing?", "square.stack.3d.up.fill");
    // With no upper brain, one running job and no briefing yet at 8, the three places are taken
    // and music, weather and showMe are left out. Both 5 and 11 count as morning.
    if (context.hour >= 5 && context.hour <= 11 && !context.briefedToday)
        offer(briefing, "Briefing", "Briefing", "sun.max.fill");
    offer(music, "Metti un po' di musica", "Play some music", "music.note");
    offer(weather, "Che tempo fa?", "What's the weather?", "cloud.sun.fill");
    offer(showMe, "Mostrami come…", "Show me how…", "cursorarrow.rays");
    return suggestions;
}

Badge badge(bool claude, bool codex, int freeReady, bool italian) {
    QStringList parts;
    if (claude)
        parts += "Claude";
    if (codex)
        parts += "Codex";
    // With Claude and two free ones the badge reads "Claude · 2 free"; a count of 0 isn't shown.
    if (freeReady >= 1)
        parts += QString::number(freeReady) + (italian ? " gratis" : " free");
    if (parts.isEmpty())
        return {italian ? "Solo locale · configura" : "Local only · set up", false};
    return {parts.join(" · "), true};
}

} // namespace vebo::HomeSuggestions
