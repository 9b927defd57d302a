/*
 * Turns a wish to draw into a deed, dropping every place named at its end; if no subject is left,
 * there is no match.
 */
#include "language/rules/rules.h"
#include "language/vocabulary/screen.h"

namespace vebo::rules {

/// "disegna un gatto su Excalidraw"
Match drawingCommand(const Words &core, const ParseContext & /*context*/) {
    Words what = core.after(V::drawPrefixes);
    while (const int place = what.suffix(V::drawPlaces))
        what = what.first(what.count() - place);
    if (!what)
        return std::nullopt;
    return intent::Draw{what.written()};
}

} // namespace vebo::rules
