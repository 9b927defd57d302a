/*
 * Carries a request for a drawing from the user's words to the picture in their program. A new
 * subject goes to Codex and then to `placement_`, or to the pen when Codex is switched off, absent
 * or gives no drawing. `feedback` decides whether later words concern the last pasted drawing, and
 * `refine` relies on that drawing being there. Each path returns a closing line, which `run`
 * passes to `tools_.finish`.
 */
#include "screen/draw/draw_me.h"

#include "base/one_of.h"
#include "base/text.h"
#include "language/drawing_feedback.h"
#include "model/buddy/buddy_controller.h"
#include "model/settings.h"
#include "platform/desktop_limits.h"
#include "screen/draw/art_prompt.h"
#include "screen/draw/art_studio.h"
#include "screen/draw/pen_drawing.h"
#include "screen/guide/guide_tools.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

/// Any other intent is a command of its own, whatever was drawn.
bool isVague(const Intent &intent) {
    // A question that names an agent or a project has its own addressee, so it can't be about the
    // drawing.
    if (const auto *ask = std::get_if<intent::Ask>(&intent))
        return !ask->agent && !ask->project;
    return isOneOf<intent::Write, intent::Note, intent::AgentTask, intent::SmallTalk, intent::None>(
        intent);
}

// Esc is offered only where the desktop lets keys be watched; elsewhere the spoken word has to do.
QString howToStop() {
    return DesktopLimits::allows(DesktopLimits::Ability::watchKeys)
               ? localized(" · Esc per fermarmi", " · Esc to stop me")
               : localized(" · di' «stop» per fermarmi", " · say “stop” to end");
}

} // namespace

std::optional<QString> DrawMe::feedback(const QString &text, const Intent &intent) const {
    const auto &last = placement_.last();
    // The time counts from the paste: with `changeable` at 300 s, a drawing pasted at 1000 s takes
    // changes until just before 1300 s. One that was left on the clipboard never becomes `last()`,
    // so it can't be changed this way.
    if (!last || tools_.clock.uptime() - last->at >= ArtPlacement::changeable || !isVague(intent))
        return std::nullopt;
    const auto request = DrawingFeedback::parse(text);
    return request && DrawingFeedback::refersToDrawing(*request, last->work.subject) ? request
                                                                                     : std::nullopt;
}

Task<> DrawMe::run(Task<QString> work) {
    tools_.finish(co_await work);
}

// The program is chosen before the long wait, and the paste later brings that one to the front,
// even if the user has moved on meanwhile.
Task<QString> DrawMe::drawAnew(QString subject) {
    // On Wayland, the first window that can be seen from here is often not the one in front.
    const auto app = DesktopLimits::allows(DesktopLimits::Ability::pressKeys)
                         ? tools_.eyes.apps.front()
                         : std::nullopt;
    if (!Settings::shared().codexDrawing() || !co_await ArtStudio::available())
        co_return co_await drawByHand(subject, app);
    // This and the question below come before Codex starts, so a refusal doesn't cost up to 180 s
    // of drawing first.
    if (const auto able = DesktopLimits::require(DesktopLimits::Ability::clipboard); !able)
        co_return able.error().message;
    if (app && !co_await tools_.allowed(*app))
        co_return localized("Ok, mi fermo.", "Okay, stopping.");

    begin(localized("Disegno %1 · meno di un minuto", "Drawing %1 · under a minute").arg(subject) +
              howToStop(),
          localized("Ci lavoro, meno di un minuto.", "On it, under a minute."));
    const auto work = co_await ArtStudio::work(tools_.clock, subject, ArtPrompt::draw(subject));
    if (!work) {
        tools_.voice.notice({localized("Codex non ha risposto: lo disegno io, più semplice.",
                                       "Codex didn't answer: I'll draw a simpler one."),
                             "exclamationmark.triangle.fill"});
        co_return co_await drawByHand(subject, app);
    }
    // Without an `app` the drawing goes to the clipboard, and `present` then gives its own line
    // instead of this one.
    co_return present(
        co_await placement_.place(*work, app),
        localized("Ecco %1. Se vuoi lo cambio: per esempio «rendilo più realistico» o «aggiungi un "
                  "cappello».",
                  "Here's %1. I can change it: say “make it more realistic” or “add a hat”.")
            .arg(subject));
}

// The line names what the pen reports as drawn, which need not be the subject's wording. On
// failure the error's message takes its place.
Task<QString> DrawMe::drawByHand(QString subject, std::optional<RunningApp> app) {
    const Result<QString> drawn = co_await drawWithPen(tools_, subject, std::move(app));
    co_return drawn ? localized("Ecco %1.", "Here's %1.").arg(*drawn) : drawn.error().message;
}

Task<QString> DrawMe::redraw(QString request) {
    // Needs a last drawing, which `feedback` has checked. This is a copy, since `placement_`
    // replaces its record when a new version is pasted.
    const ArtWork old = placement_.last()->work;
    begin(localized("Modifico il disegno: %1", "Changing the drawing: %1").arg(request) +
              howToStop(),
          localized("Ok, lo rifaccio.", "Okay, redrawing it."));
    const auto work = co_await ArtStudio::work(tools_.clock, old.subject,
                                               ArtPrompt::refine(old.svg, old.subject, request));
    // There is no turn to the pen here: the old version stays where it is and remains the last
    // drawing, so the request can be repeated.
    if (!work)
        co_return localized("Codex non ha risposto: riprova tra poco.",
                            "Codex didn't answer: try again in a moment.");
    co_return present(co_await placement_.replaceLast(*work),
                      localized("Ecco la nuova versione.", "Here's the new version."));
}

void DrawMe::begin(const QString &notice, const QString &line) {
    tools_.buddy.appear();
    tools_.voice.notice({notice, "paintbrush.pointed.fill"});
    tools_.voice.say(line);
}

// Handles the three outcomes for both new and changed drawings. `pastedBeside` arises only from a
// replacement, so its line can speak of a first version.
QString DrawMe::present(ArtPlacement::Outcome outcome, const QString &whenPasted) {
    if (outcome == ArtPlacement::Outcome::onClipboard)
        return localized(
            "Il disegno è negli appunti: incollalo con Ctrl+V dove vuoi.",
            "The drawing is on the clipboard: paste it with Ctrl+V wherever you like.");
    // A successful paste has stored its drawing, so `last()` holds this one, with the point where
    // it was pasted.
    const ArtPlacement::Drawing &drawing = *placement_.last();
    tools_.buddy.point({.point = drawing.center, .label = drawing.work.subject},
                       BuddyController::Circle::yes);
    return outcome == ArtPlacement::Outcome::pasted
               ? whenPasted
               : localized("Ecco la nuova versione, accanto alla prima.",
                           "Here's the new version, next to the first one.");
}

} // namespace vebo
