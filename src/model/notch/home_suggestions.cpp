/*
 * Chooses what the home page offers and words its summary of the brains. pick() adds suggestions
 * one by one and keeps the first three, so their order in the code is their rank. badge() joins
 * the brains that are there, or says that there are none.
 */
#include "model/notch/home_suggestions.h"

#include <QStringList>

namespace vebo::HomeSuggestions {

QList<HomeSuggestion> pick(const Context &context, Language language) {
    QList<HomeSuggestion> suggestions;
    const auto offer = [&](const char *symbol, const Text &label) {
        const QString text = label.in(language);
        // What counts as said is the label in lower case, so "Briefing" is uttered as "briefing".
        suggestions += {symbol, text, text.toLower()};
    };
    if (!context.hasUpperBrain)
        suggestions += {"brain", Text{"Configura i cervelli", "Set up brains"}.in(language), {}};
    if (context.running >= 1)
        offer("square.stack.3d.up.fill", {"A che punto sono?", "How are they doing?"});
    if (context.hasText)
        offer("doc.text", {"Riapri l'ultimo testo", "Show the last text again"});
    if (context.hour >= 5 && context.hour <= 11 && !context.briefedToday)
        offer("sun.max.fill", {"Briefing", "Briefing"});
    offer("music.note", {"Metti un po' di musica", "Play some music"});
    offer("cloud.sun.fill", {"Che tempo fa?", "What's the weather?"});
    offer("cursorarrow.rays", {"Mostrami come…", "Show me how…"});
    // The last three are added without a condition, so there are always enough to take. With no
    // upper brain, a job running and a text to show, none of those three is left.
    return suggestions.first(3);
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
