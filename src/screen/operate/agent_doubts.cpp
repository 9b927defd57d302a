#include "screen/operate/agent_doubts.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "base/text.h"
#include "language/own_words.h"
#include "language/screen_request.h"
#include "platform/desktop.h"
#include "screen/operate/press_risk.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

/// "Done so far: click “Save”."
QString told(QStringList deeds) {
    deeds = deeds.mid(std::max<qsizetype>(deeds.size() - 3, 0));
    return deeds.isEmpty()
               ? QString()
               : localized("Fatto finora: %1. ", "Done so far: %1. ").arg(deeds.join(", "));
}

/// "I've sent it", "I pressed Save", "L'ho inviato"; not "It had been sent"
bool tellsOwnDeed(const QString &summary) {
    static const QRegularExpression beginning(
        R"(^(I['’]ve|I have|I (\w+ed|sent|wrote|put|made|set|did)|)"
        R"((\w+ |\w['’])?ho)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return summary.contains(beginning);
}

/// What a window asks: its line with a question mark.
QString questionIn(const QRectF &frame, const ScreenLook &look) {
    for (const TextBox &line : look.text)
        if (frame.contains(line.frame.center()) && line.text.contains('?'))
            return line.text;
    return {};
}

bool hasWayOut(const QRectF &frame, const ScreenLook &look) {
    return std::ranges::any_of(look.shown, [&](const UIControl &control) {
        return control.frame && frame.contains(control.frame->center()) &&
               PressRisk::backsOut(control.label);
    });
}

} // namespace

AgentDoubts::AgentDoubts(Perception &eyes)
    : eyes_(eyes) {
    for (const AppWindow &window : eyes.desktop.windows->list())
        oldWindows_ += window.id;
}

bool AgentDoubts::note(const ComputerAction &action, const StepOutcome &outcome,
                       const ScreenLook &look) {
    last_ = outcome;
    lastAction_ = forUser(action, look);
    if (isOneOf<act::Wait>(action))
        return false;
    const auto *point = std::get_if<act::Point>(&action);
    const auto control = point ? look.control(point->target) : std::nullopt;
    isLastDeed_ = outcome.kind == StepOutcome::Kind::changed ||
                  (outcome.kind == StepOutcome::Kind::unchanged &&
                   (isOneOf<act::Menu>(action) || (control && !control->element.path.isEmpty())));
    return isLastDeed_;
}

std::optional<AgentDoubts::Doubt> AgentDoubts::about(const QString &summary, const Goal &goal,
                                                     const ScreenLook &look) const {
    using enum StepOutcome::Kind;
    if (goal.history.deeds().isEmpty())
        return aboutNothing(summary, goal);
    if (last_.kind == changed)
        return aboutWindow(goal, look);
    const QString forModel = localized("(l'ultimo passo non ha funzionato: guarda se è fatto "
                                       "davvero, e se no continua)",
                                       "(your last step didn't work: look whether it is really "
                                       "done, and go on if it isn't)");
    if (isLastDeed_)
        return Doubt{forModel, {}};
    return Doubt{forModel,
                 told(goal.history.deeds()) +
                     localized("Non riuscito: %1.", "This didn't work: %1.").arg(lastAction_)};
}

std::optional<AgentDoubts::Doubt> AgentDoubts::aboutNothing(const QString &summary,
                                                            const Goal &goal) const {
    const bool isOrder = ScreenRequest::kind(goal.said) == ScreenRequest::Kind::act;
    std::optional<QString> forUser;
    if (tellsOwnDeed(summary))
        forUser = localized("Non ho cliccato né scritto niente: non è fatto.",
                            "I haven't clicked or typed anything: it isn't done.");
    else if (isOrder)
        forUser = localized("Non ho cliccato né scritto niente. ",
                            "I haven't clicked or typed anything. ") +
                  summary;
    return Doubt{localized("(finora non hai fatto nulla: fai ciò che è stato chiesto. Usa done "
                           "solo se era già fatto, e allora di' questo)",
                           "(you haven't done anything yet: do what was asked. Use done only if "
                           "it had been done before, and then say that)"),
                 forUser};
}

/// A dialog that has come up and waits for an answer
std::optional<AgentDoubts::Doubt> AgentDoubts::aboutWindow(const Goal &goal,
                                                           const ScreenLook &look) const {
    const auto app = eyes_.apps.front();
    if (!app || !app->frontWindow().isDialog || oldWindows_.contains(app->frontWindow().id))
        return std::nullopt;
    const AppWindow &window = app->frontWindow();
    const QString question = questionIn(window.frame, look);
    if ((question.isEmpty() && !hasWayOut(window.frame, look)) ||
        OwnWords(goal.said).hold(window.title))
        return std::nullopt;
    const QString name = window.title.isEmpty() ? app->name : window.title;
    return Doubt{
        localized("(la finestra «%1» è ancora aperta e aspetta una risposta: non è finito)",
                  "(the window “%1” is still open and waits for an answer: it isn't done)")
            .arg(name),
        told(goal.history.deeds()) +
            localized("Ma «%1» aspetta ancora una risposta", "But “%1” still waits for an "
                                                             "answer")
                .arg(name) +
            (question.isEmpty() ? QString(".") : ": " + question)};
}

} // namespace vebo
