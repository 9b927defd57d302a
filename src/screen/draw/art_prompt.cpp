/*
 * Builds the texts sent to models when something is to be drawn. `draw` and `refine` end with the
 * same output rules, so the answer to either can be read as one SVG document. `closestSymbol` and
 * `canvas` ask for short answers instead: a name from a list, or JSON with places on the screen.
 */
#include "screen/draw/art_prompt.h"

#include <QStringList>

#include "base/text.h"

namespace vebo::ArtPrompt {

namespace {

// `ArtStudio::read` cuts from the first opening svg tag to the last closing one, so a second
// document in the answer would land in the same cut. It also turns down fewer than 3 shapes, far
// below the 25 asked for here.
const char outputRules[] =
    "Output ONE complete SVG document and nothing else: no prose, no code fences, and do not run "
    "any commands or tools.\n"
    "Use <svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 400 400\">.\n"
    "Style: a polished flat vector illustration by a professional illustrator, recognizable at a "
    "glance: a clear silhouette, pleasing proportions, a harmonious palette of 4-8 colours, a dark "
    "outline colour (not pure black), shadow and highlight shapes, small details that bring it to "
    "life.\n"
    "Only g, path, circle, ellipse, rect, line, polyline, polygon, with fill, stroke, "
    "stroke-width, stroke-linecap, stroke-linejoin, and transform on g. Colours as #rrggbb. No "
    "text, gradients, filters, masks, clipPath, patterns, use, style, CSS or opacity. No "
    "background rectangle. Paint back to front. 25-90 elements, filling the canvas with a 20px "
    "margin.";

} // namespace

// One call to `arg` fills both places in a single pass, so a %2 inside the subject stays as it is.
QString draw(const QString &subject) {
    return QString("You are a professional illustrator. Draw: \"%1\".\n%2")
        .arg(subject, outputRules);
}

// The former SVG goes along whole, because `ArtStudio::work` hands over nothing else of the
// earlier drawing.
QString refine(const QString &svg, const QString &subject, const QString &feedback) {
    return QString("You are a professional illustrator. This is your SVG illustration of \"%1\":\n"
                   "%2\nRedraw it as asked: \"%3\". Keep what already works (composition, palette, "
                   "style) unless the request changes it, and make the result clearly better.\n%4")
        .arg(subject, svg, feedback, outputRules);
}

// NONE gives the model a way out when nothing in the list fits.
QString closestSymbol(const QString &subject, const QStringList &symbols) {
    return QString("Pick the single closest match for \"%1\" from this list and reply with that "
                   "name only, or NONE: %2")
        .arg(subject, symbols.join(", "));
}

// Both languages ask for the same JSON keys, so one parser can read either answer. Relative
// coordinates don't depend on the picture's size: 250 of 1000 is 400 pixels across one that is
// 1600 wide.
QString canvas() {
    return localized(
        "L'utente vuole che tu disegni qualcosa nell'app che vedi (una lavagna, un'app di disegno, "
        "un editor). Rispondi solo con un JSON: {\"area\": [x1, y1, x2, y2], \"pen\": [x, y] "
        "oppure null, \"key\": \"p\" oppure null}. area è una zona grande e vuota della tela dove "
        "disegnare; pen è il pulsante dello strumento a mano libera (matita, penna, pennello, "
        "disegno) se va selezionato; key è la scorciatoia da tastiera di quello strumento se la "
        "conosci. Coordinate relative da 0 a 1000.",
        "The user wants you to draw something in the app you see (a whiteboard, a drawing app, an "
        "editor). Reply only with JSON: {\"area\": [x1, y1, x2, y2], \"pen\": [x, y] or null, "
        "\"key\": \"p\" or null}. area is a large empty part of the canvas to draw in; pen is the "
        "freehand tool's button (pencil, pen, brush, draw) if it must be selected; key is that "
        "tool's keyboard shortcut if you know it. Relative coordinates from 0 to 1000.");
}

} // namespace vebo::ArtPrompt
