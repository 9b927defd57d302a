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

/// To go somewhere, and to mark or copy something, may change nothing in sight.
bool neverShows(const ComputerAction &action) {
    static const QList<QKeyCombination> keys{Qt::CTRL | Qt::Key_A, Qt::CTRL | Qt::Key_C,
                                             Qt::Key_Escape};
    const auto *key = std::get_if<act::Key>(&action);
    return key && (keys.contains(key->keys) ||
                   (key->keys.key() >= Qt::Key_Home && key->keys.key() <= Qt::Key_PageDown));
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
    using enum StepOutcome::Kind;
    if (isOneOf<act::Wait>(action))
        return false;
    const auto *point = std::get_if<act::Point>(&action);
    const auto control = point ? look.control(point->target) : std::nullopt;
    const bool mayWorkUnseen =
        isOneOf<act::Menu>(action) || (control && !control->element.path.isEmpty());
    isUnseen_ = outcome.kind == unchanged && mayWorkUnseen;
    const bool isDeed = outcome.kind == changed || isUnseen_;
    const QString name = forUser(action, look);
    if (isDeed && std::exchange(isAskedBack_, false)) { // the model has looked again, and gone on
        idle_.clear();
        vain_.clear();
    }
    idle_.removeAll(name);
    vain_.removeAll(name);
    isLastIdle_ = !isDeed && !(outcome.kind == unchanged && neverShows(action));
    if (isLastIdle_)
        idle_ += name;
    if (isLastIdle_ && outcome.kind == unchanged)
        vain_ += name;
    return isDeed;
}

std::optional<AgentDoubts::Doubt> AgentDoubts::about(const QString &summary, const Goal &goal,
                                                     const ScreenLook &look) {
    isAskedBack_ = true;
    if (goal.history.deeds().isEmpty())
        return aboutNothing(summary, goal);
    if (auto window = aboutWindow(goal, look))
        return window;
    const bool isClaimDoubtful = isLastIdle_ || !vain_.isEmpty() || summary.isEmpty();
    if (!idle_.isEmpty())
        return Doubt{localized("(senza effetto: %1. Guarda se è fatto davvero, e se no continua)",
                               "(without effect: %1. Look whether it is really done, and go on if "
                               "it isn't)")
                         .arg(idle_.join(", ")),
                     (isClaimDoubtful ? told(goal.history.deeds()) : summary + ' ') +
                         localized("Non riuscito: %1.", "This didn't work: %1.")
                             .arg(idle_.mid(std::max<qsizetype>(idle_.size() - 3, 0)).join(", "))};
    if (isUnseen_)
        return Doubt{localized("(l'ultimo passo non ha cambiato niente di visibile: guarda se è "
                               "fatto davvero)",
                               "(your last step has changed nothing that can be seen: look whether "
                               "it is really done)"),
                     {}};
    return std::nullopt;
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
