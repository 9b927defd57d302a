#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

/// The text exactly as the brain wrote it.
MadeAction writeText(const ToolArgs &args) {
    const QString text = args.value("text").toString();
    return text.trimmed().isEmpty() ? std::nullopt : MadeAction(action::WriteText{text});
}

} // namespace

ToolFamily textTools() {
    return {
        {.name = "look",
         .description = {"Legge il testo su cui lavorare quando l'utente dice \"questo\": screen = "
                         "la finestra in primo piano, selection = testo selezionato, clipboard = "
                         "appunti",
                         "Reads the text to work on when the user says \"this\": screen = the "
                         "front window, selection = selected text, clipboard = clipboard"},
         .parameters = {{"source", oneOf<LookSource>(), true}},
         .action =
             [](const ToolArgs &args) { return MadeAction(args.choice<LookSource>("source")); }},
        {.name = "write_text",
         .description = {"Scrive il testo dove si trova il cursore (sostituisce la selezione): per "
                         "testi che l'utente ti chiede di scrivere o riscrivere",
                         "Types the text at the cursor (replacing the selection): for texts the "
                         "user asks you to write or rewrite"},
         .parameters = {{.name = "text", .isRequired = true}},
         .action = writeText},
    };
}

} // namespace vebo
