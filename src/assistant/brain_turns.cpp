/*
 * Answers each request for a language model with a spoken hint on how to set one up; the text and
 * the hints go unused.
 */
#include "assistant/brain_turns.h"

#include "model/settings.h"

namespace vebo {

Task<> BrainTurns::think(QString, RouteHints) {
    speech_.speak(localized("Per questo mi serve un cervello online: configurane uno in "
                            "Impostazioni → AI.",
                            "For this I need an online brain: set one up in Settings → AI."),
                  SpeechKind::answer);
    co_return;
}

} // namespace vebo
