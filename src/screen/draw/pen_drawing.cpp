/*
 * Draws a known silhouette, once for each thing asked for, by dragging the mouse in the user's
 * program. drawWithPen() settles count, symbol and permission before it touches the program, then
 * shows a picture of the screen to the model to find canvas and pen. pickPen() takes the pen by
 * key or by click, and the strokes follow one by one. The first is compared with the screen before
 * it, so that a wrong tool is noticed after one stroke. A failure on the way ends the drawing and
 * leaves the strokes already made.
 */
#include "screen/draw/pen_drawing.h"

#include <QRegularExpression>

#include "base/text.h"
#include "base/visible_text.h"
#include "language/drawing_subjects.h"
#include "model/buddy/buddy_controller.h"
#include "model/judge.h"
#include "platform/desktop_limits.h"
#include "screen/draw/art_prompt.h"
#include "screen/draw/drawing_program.h"
#include "screen/draw/drawing_setup.h"
#include "screen/draw/silhouettes.h"
#include "screen/draw/stroke_layout.h"
#include "screen/guide/guide_tools.h"
#include "screen/guide/sight.h"
#include "screen/perceive/grounding.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/screen_stream.h"

namespace vebo {

namespace {

constexpr int mostThings = 12;

/// What the model found, as far as it lies in the window; or else the window's middle.
QRectF drawingArea(const DrawingSetup &setup, const QRectF &display, const QRectF &window) {
    const QRectF found =
        setup.area ? Grounding::screenRect(*setup.area, display) & window : QRectF();
    // Too small an area, or none, gives way to the window's middle.
    if (std::min(found.width(), found.height()) >= 120)
        return found;
    // A fifth is cut off each side: of 1000 by 800, the middle 600 by 480 remains.
    const double x = 0.2 * window.width(), y = 0.2 * window.height();
    return window.adjusted(x, y, -x, -y);
}

/// As the edge of what is only marked
Task<Result<bool>> runsOn(GuideTools &tools, ScreenStream &screen, QPolygonF pixels) {
    // Gathers four pictures, 100 ms apart, to see what keeps changing after the mouse has let go.
    Motion motion;
    for (int look = 0; look < 4; ++look) {
        motion.add(CO_TRY(co_await screen.current()).image);
        co_await tools.clock.pause(100ms);
    }
    const auto moving = std::ranges::count_if(
        pixels, [&](QPointF point) { return motion.isAt(int(point.x()), int(point.y())); });
    // More than a third of the points must move: 21 of 60, but not 20.
    co_return 3 * moving > pixels.size();
}

/// With another tool in hand, the mouse marks or moves what is there.
Task<Result<>> drawFirst(GuideTools &tools, DrawingProgram &program, QPolygonF stroke) {
    ScreenStream screen(tools.clock, tools.eyes.desktop);
    screen.start(stroke.first());
    // Must come before the drag, as it is what the later pictures are compared with.
    const ScreenImage before = CO_TRY(co_await screen.current());
    // From screen coordinates to the picture's pixels, where both checks look.
    const QPolygonF pixels =
        ScreenShot::toPicture(before.displayFrame, before.image.size()).map(stroke);
    CO_TRY(co_await program.drag(stroke));
    bool isDrawn = false;
    // The program may draw late, so it gets up to ten looks, about a second, and the first that
    // shows the line ends the wait.
    for (int look = 0; look < 10 && !isDrawn; ++look) {
        co_await tools.clock.pause(100ms);
        const ScreenImage now = CO_TRY(co_await screen.current());
        isDrawn = PictureChange::hasLineAlong(pixels, before.image, now.image);
    }
    // Asked even when a line was seen, because the outline of a selection is a change along the
    // stroke too.
    const bool isMarked = CO_TRY(co_await runsOn(tools, screen, pixels));
    if (isDrawn && !isMarked)
        co_return Result<>();
    if (isMarked) // and the pen would leave nothing outside
        CO_TRY(program.selectNothing());
    co_return failure(Error::Code::unavailable,
                      localized("Dove disegno non appare niente: scegli la penna e chiedimelo di "
                                "nuovo.",
                                "Nothing appears where I draw: pick the pen and ask me again."));
}

Task<std::optional<QString>> symbol(GuideTools &tools, QString subject) {
    // A subject with a symbol of its own needs no model.
    if (const auto named = DrawingSubjects::symbol(subject))
        co_return named;
    // Strips quotes and full stops around the model's word. Whether it is a symbol shows later,
    // when an unknown one has no silhouette.
    static const QRegularExpression ends(R"(^\W+|\W+$)");
    auto reply = co_await tools.brain.line(
        {.request = ArtPrompt::closestSymbol(subject, DrawingSubjects::symbols()),
         .privacy = Privacy::anybody,
         .maxTokens = 12});
    co_return reply ? std::optional(reply->remove(ends)) : std::nullopt;
}

/// The model may have been misled, or mistaken another button for it.
Task<bool> isPen(GuideTools &tools, QPointF place, QRectF display, QString subject) {
    const auto scan = co_await tools.eyes.scan(display, {}, tools.eyes.apps.at(place));
    const auto isThere = [&](const UIControl &one) {
        return one.frame && one.frame->contains(place) && !one.label.isEmpty();
    };
    const QList<UIControl> shown = scan ? scan->shown : QList<UIControl>();
    // The first control with a label whose frame holds the place.
    const auto button = std::ranges::find_if(shown, isThere);
    // A failed scan, or no labelled control there, leaves nothing to judge, and the model's place
    // stands.
    if (button == shown.end())
        co_return true;
    const auto isWanted = co_await Judge(tools.brain)
                              .wants({.today = tools.clock.now().date(),
                                      .said = localized("disegna ", "draw ") + subject,
                                      .deed = localized("scegliere la penna con il pulsante «%1»",
                                                        "pick the pen with the button “%1”")
                                                  .arg(quotable(button->label))});
    // Anything but a yes means that the button isn't clicked.
    co_return isWanted == true;
}

Task<Result<>> pickPen(GuideTools &tools, DrawingProgram &program, DrawingSetup setup,
                       QRectF display, QPointF canvas, QString subject) {
    // Read before any click, since a click on the canvas changes the focus.
    const bool isTyping = co_await program.isTyping();
    if (program.target() == ArtPaste::Target::excalidraw) {
        // The click takes the keyboard out of the field; otherwise the P would be typed there.
        if (isTyping) {
            CO_TRY(co_await program.click(canvas));
            co_await tools.clock.pause(250ms);
        }
        co_return program.press(Qt::Key_P);
    }
    // A key is preferred to the button, but only where it wouldn't end up as text.
    if (setup.key && !isTyping)
        co_return program.press(*setup.key);
    if (!setup.pen)
        co_return Result<>(); // the tool that is in hand will do
    const QPointF pen = Grounding::screenPoint(*setup.pen, display);
    // A doubtful button is no failure: the drawing goes on with the tool in hand, and drawFirst()
    // finds out whether it draws.
    if (!co_await isPen(tools, pen, display, subject))
        co_return Result<>();
    // The buddy shows the button for a moment before the real click.
    tools.buddy.point({.point = pen, .label = localized("matita", "pen")},
                      BuddyController::Circle::yes);
    co_await tools.clock.pause(700ms);
    tools.buddy.tap(pen);
    (void)co_await program.click(pen); // and so it will when the model missed the program
    co_return Result<>();
}

} // namespace

Task<Result<QString>> drawWithPen(GuideTools &tools, QString subject,
                                  std::optional<RunningApp> app) {
    // The checks that need no model come first.
    CO_TRY(DesktopLimits::require(DesktopLimits::Ability::trace));
    const int count = DrawingSubjects::count(subject);
    if (count > mostThings)
        co_return failure(Error::Code::invalid,
                          localized("Sono troppi: con la penna ne disegno al massimo %1.",
                                    "That's too many: with the pen I draw %1 at most.")
                              .arg(mostThings));
    tools.buddy.appear();
    const QString name = (co_await symbol(tools, subject)).value_or(QString());
    // Looked up before the program is brought forward, so a subject without a silhouette disturbs
    // nothing.
    const QList<QPolygonF> strokes = silhouette(name);
    if (strokes.isEmpty())
        co_return failure(
            Error::Code::notFound,
            localized("Non so ancora disegnare %1.", "I can't draw %1 yet.").arg(subject));
    if (!app)
        co_return failure(Error::Code::notFound, localized("Apri prima un programma di disegno.",
                                                           "Open a drawing program first."));
    if (!co_await tools.allowed(*app))
        co_return failure(Error::Code::refused, localized("Ok, mi fermo.", "Okay, stopping."));

    DrawingProgram program(tools, *app);
    CO_TRY(co_await program.bringToFront());
    // Taken only now, with the program in front.
    const Sight sight = CO_TRY(co_await Sight::ofPicture(tools.eyes, {}));
    const auto reply = co_await tools.vision.look(
        {.image = sight.jpeg, .system = ArtPrompt::canvas(), .request = subject, .maxTokens = 80});
    // Without a reply the setup is empty: the window's middle serves as the canvas, and no key or
    // button is known.
    const DrawingSetup setup = DrawingSetup::parse(reply.value_or(QString()));
    CO_TRY(co_await program.bringToFront()); // the model may have taken a while
    // The window's frame comes from the snapshot just renewed, while the model's box refers to the
    // display of the earlier picture.
    const QRectF area = drawingArea(setup, sight.display, program.window().frame);
    CO_TRY(co_await pickPen(tools, program, setup, sight.display, area.center(), subject));
    // Lets the program change tools before the first stroke.
    co_await tools.clock.pause(300ms);

    tools.voice.notice(
        {localized("Disegno %1 · Esc per fermarmi", "Drawing %1 · Esc to stop me").arg(subject),
         "pencil.and.scribble"});
    // Only the very first stroke of all is checked, not the first of each part.
    bool isFirst = true;
    for (const QRectF &part : StrokeLayout::share(area, count))
        for (const QPolygonF &stroke : StrokeLayout::place(strokes, part))
            CO_TRY(co_await (std::exchange(isFirst, false) ? drawFirst(tools, program, stroke)
                                                           : program.drag(stroke)));
    if (program.target() == ArtPaste::Target::excalidraw)
        (void)program.press(Qt::Key_V); // back to selecting; the drawing is there all the same
    // Falls back to a general phrase when the subject has no name of its own, as when the model
    // chose the symbol.
    co_return DrawingSubjects::named(subject).value_or(
        localized("quello che so disegnare di più simile", "the closest that I can draw"));
}

} // namespace vebo
