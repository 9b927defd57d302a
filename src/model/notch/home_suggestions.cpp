#include "model/notch/home_suggestions.h"

#include <QStringList>

namespace vebo::HomeSuggestions {

QList<HomeSuggestion> pick(const Context &context, Language language) {
    QList<HomeSuggestion> suggestions;
    const auto offer = [&](HomeOffer kind, Text label, const char *symbol) {
        const QString text = label.in(language);
        const bool isSetUp = kind == HomeOffer::setUpBrains;
        if (suggestions.size() < 3)
            suggestions += {kind, text, isSetUp ? QString() : text.toLower().remove("…"), symbol};
    };
    using enum HomeOffer;
    if (!context.hasUpperBrain)
        offer(setUpBrains, {"Configura i cervelli", "Set up brains"}, "brain");
    if (context.running >= 1)
        offer(jobs, {"A che punto sono?", "How are they doing?"}, "square.stack.3d.up.fill");
    if (context.hasText)
        offer(lastText, {"Riapri l'ultimo testo", "Show the last text again"}, "doc.text");
    if (context.hour >= 5 && context.hour <= 11 && !context.briefedToday)
        offer(briefing, {"Briefing", "Briefing"}, "sun.max.fill");
    offer(music, {"Metti un po' di musica", "Play some music"}, "music.note");
    offer(weather, {"Che tempo fa?", "What's the weather?"}, "cloud.sun.fill");
    offer(showMe, {"Mostrami come…", "Show me how…"}, "cursorarrow.rays");
    return suggestions;
}

Badge badge(bool claude, bool codex, int freeReady, Language language) {
    QStringList parts;
    if (claude)
        parts += "Claude";
    if (codex)
        parts += "Codex";
    if (freeReady >= 1)
        parts += QString::number(freeReady) + Text{" gratis", " free"}.in(language);
    if (parts.isEmpty())
        return {Text{"Solo locale · configura", "Local only · set up"}.in(language), false};
    return {parts.join(" · "), true};
}

} // namespace vebo::HomeSuggestions
