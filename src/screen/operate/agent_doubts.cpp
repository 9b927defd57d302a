#include "screen/operate/agent_doubts.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "base/text.h"
#include "language/own_words.h"
#include "language/screen_request.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/undone_parts.h"

namespace vebo {

namespace {

using Deeds = QList<AgentHistory::Deed>;

/// "Done so far: click “Save”."
QString told(const Deeds &deeds) {
    QStringList last;
    for (const AgentHistory::Deed &deed : deeds.last(std::min<qsizetype>(deeds.size(), 3)))
        last += deed.told;
    return last.isEmpty()
               ? QString()
               : localized("Fatto finora: %1. ", "Done so far: %1. ").arg(last.join(", "));
}

/// "I've sent it", "I pressed Save", "L'ho inviato"; not "It had been sent"
bool tellsOwnDeed(const QString &summary) {
    static const QRegularExpression beginning(
        R"(^(I['’]ve|I have|I (\w+ed|sent|wrote|put|made|set|did)|)"
        R"((\w+ |\w['’])?ho)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return summary.contains(beginning);
}

/// Home, End, an arrow …
bool isForMoving(const act::Key &key) {
    return key.keys.key() >= Qt::Key_Home && key.keys.key() <= Qt::Key_PageDown;
}

/// To go somewhere, and to mark or copy something, may change nothing in sight.
bool neverShows(const ComputerAction &action) {
    static const QList<QKeyCombination> keys{Qt::CTRL | Qt::Key_A, Qt::CTRL | Qt::Key_C,
                                             Qt::Key_Escape};
    const auto *key = std::get_if<act::Key>(&action);
    return key && (keys.contains(key->keys) || isForMoving(*key));
}

/// It only goes to where something is to be done.
bool isMove(const ComputerAction &action, const ScreenLook &look) {
    const auto *key = std::get_if<act::Key>(&action);
    const auto *point = std::get_if<act::Point>(&action);
    const auto control = point ? look.control(point->target) : std::nullopt;
    return (key && isForMoving(*key)) || (control && control->kind == UIControl::Kind::field);
}

/// A shortcut tells no more than the letter with which its command begins.
QString touchedBy(const ComputerAction &action, const ScreenLook &look) {
    if (const auto *type = std::get_if<act::Type>(&action))
        return type->text;
    if (const auto *menu = std::get_if<act::Menu>(&action))
        return menu->path.join(' ');
    if (const auto *program = std::get_if<act::OpenApp>(&action))
        return program->name;
    if (const auto *point = std::get_if<act::Point>(&action))
        return look.label(point->target) + ' ' + point->label + ' ' +
               look.beside(look.thingAt(point->target), false);
    if (const auto *drag = std::get_if<act::Drag>(&action))
        return look.label(drag->from) + ' ' + look.label(drag->to);
    const auto *key = std::get_if<act::Key>(&action);
    const QString keys = key ? KeyCombo::symbol(key->keys) : QString();
    QStringList names;
    for (const UIControl &one : key ? look.commands() : QList<UIControl>())
        if (one.shortcut == keys ||
            one.label.startsWith(keys.section('+', -1), Qt::CaseInsensitive))
            names += one.label;
    return names.join(' ');
}

/// Return after "21": the number stands there already, and nothing else need show.
bool endsNumber(const ComputerAction &action, const Deeds &done) {
    static const QRegularExpression number(R"(^[\d.,:% -]+$)");
    const auto *key = std::get_if<act::Key>(&action);
    return key && key->keys.key() == Qt::Key_Return && !done.isEmpty() && done.last().isTyped &&
           done.last().touched.contains(number);
}

AgentHistory::Deed deedOf(const ComputerAction &action, const ScreenLook &look, const Deeds &done) {
    const auto *key = std::get_if<act::Key>(&action);
    const auto *type = std::get_if<act::Type>(&action);
    AgentHistory::Deed deed{.told = forUser(action, look),
                            .touched = touchedBy(action, look),
                            .isTyped = type != nullptr,
                            .isSent = type && type->text.contains('\n'),
                            .isMove = isMove(action, look)};
    if (key && key->keys.key() == Qt::Key_Return && !done.isEmpty()) { // it ends what was typed
        deed.touched = done.last().touched;
        deed.isTyped = done.last().isTyped;
        deed.isSent = true;
    }
    return deed;
}

/// A number that the model tells and nobody else: "It is 56."
QString unread(const QString &summary, const QString &said, const ScreenLook &look) {
    static const QRegularExpression number(R"(\d{2,})");
    QString known = said;
    for (const TextBox &line : look.text)
        known += ' ' + line.text;
    known.remove(QRegularExpression(R"((?<=\d)[.,'](?=\d))")); // "1,440"
    for (const auto &found : number.globalMatch(summary))
        if (!known.contains(found.captured()))
            return found.captured();
    return {};
}

std::optional<AgentDoubts::Doubt> aboutNothing(const QString &summary, const QString &said) {
    const bool isOrder = ScreenRequest::kind(said) == ScreenRequest::Kind::act;
    std::optional<QString> forUser;
    if (tellsOwnDeed(summary))
        forUser = localized("Non ho cliccato né scritto niente: non è fatto.",
                            "I haven't clicked or typed anything: it isn't done.");
    else if (isOrder)
        forUser = localized("Non ho cliccato né scritto niente. ",
                            "I haven't clicked or typed anything. ") +
                  summary;
    return AgentDoubts::Doubt{
        localized("(finora non hai fatto nulla: fai ciò che è stato chiesto. Usa done solo se era "
                  "già fatto, e allora di' questo)",
                  "(you haven't done anything yet: do what was asked. Use done only if it had been "
                  "done before, and then say that)"),
        forUser};
}

} // namespace

void AgentDoubts::note(const ComputerAction &action, const StepOutcome &outcome,
                       const ScreenLook &look, AgentHistory &history) {
    using enum StepOutcome::Kind;
    if (isOneOf<act::Wait>(action))
        return;
    const auto *point = std::get_if<act::Point>(&action);
    const auto control = point ? look.control(point->target) : std::nullopt;
    const bool mayWorkUnseen = isOneOf<act::Menu>(action) || endsNumber(action, history.deeds) ||
                               (control && !control->element.path.isEmpty());
    isUnseen_ = outcome.kind == unchanged && mayWorkUnseen;
    const auto *key = std::get_if<act::Key>(&action);
    const bool hasCopied = outcome.kind == unchanged && key && key->keys == (Qt::CTRL | Qt::Key_C);
    const bool isDeed = outcome.kind == changed || isUnseen_ || hasCopied;
    const QString name = forUser(action, look);
    if (isDeed && std::exchange(isAskedBack_, false)) { // the model has looked again, and gone on
        for (QStringList *names : {&missing_, &vain_, &unshown_})
            names->clear();
    }
    if (isDeed)
        history.deeds += deedOf(action, look, history.deeds);
    for (QStringList *names : {&missing_, &vain_, &unshown_})
        names->removeAll(name);
    const bool wasDone =
        std::ranges::find(history.deeds, name, &AgentHistory::Deed::told) != history.deeds.end();
    isLastIdle_ = !isDeed && !(outcome.kind == unchanged && (wasDone || neverShows(action)));
    const bool isMissing = outcome.kind == failed && isOneOf<act::Point, act::Menu>(action);
    if (isLastIdle_)
        (isMissing ? missing_ : outcome.kind == unchanged ? unshown_ : vain_) += name;
}

std::optional<AgentDoubts::Doubt> AgentDoubts::about(const QString &summary, const Goal &goal,
                                                     const ScreenLook &look) {
    auto doubt = find(summary, goal, look);
    if (doubt)
        doubt->isRepeated = std::exchange(isAskedBack_, true);
    return doubt;
}

std::optional<AgentDoubts::Doubt> AgentDoubts::find(const QString &summary, const Goal &goal,
                                                    const ScreenLook &look) const {
    const Deeds &deeds = goal.history.deeds;
    // That the model has asked for what isn't there matters only where the goal names it.
    QStringList lost = vain_;
    for (const QString &one : missing_)
        if (UIMap::share(one, goal.said))
            lost += one;
    if (deeds.isEmpty() && lost.isEmpty() && unshown_.isEmpty())
        return aboutNothing(summary, goal.said);
    const auto question = question_.in(look);
    if (question && !OwnWords(goal.said).hold(question->window))
        return Doubt{localized("(«%1» aspetta ancora una risposta: non è finito)",
                               "(“%1” still waits for an answer: it isn't done)")
                         .arg(question->window),
                     told(deeds) +
                         localized("Ma «%1» aspetta ancora una risposta",
                                   "But “%1” still waits for an answer")
                             .arg(question->window) +
                         (question->text.isEmpty() ? QString(".") : ": " + question->text)};
    const bool isClaimDoubtful = isLastIdle_ || !vain_.isEmpty() || !unshown_.isEmpty() ||
                                 deeds.isEmpty() || summary.isEmpty();
    const auto withLast = [](const Text &text, const QStringList &names) {
        return names.isEmpty()
                   ? QString()
                   : localized(text).arg(
                         names.mid(std::max<qsizetype>(names.size() - 3, 0)).join(", "));
    };
    if (!lost.isEmpty() || !unshown_.isEmpty())
        return Doubt{
            localized("(senza effetto: %1. Guarda se è fatto davvero, e se no continua)",
                      "(without effect: %1. Look whether it is really done, and go on if "
                      "it isn't)")
                .arg((lost + unshown_).join(", ")),
            ((isClaimDoubtful ? told(deeds) : summary + ' ') +
             withLast({"Non riuscito: %1. ", "This didn't work: %1. "}, lost) +
             withLast({"Non vedo se è riuscito: %1.", "I can't see whether this worked: %1."},
                      unshown_))
                .trimmed()};
    if (const QStringList left = undoneParts(goal.said, deeds, look); !left.isEmpty())
        return Doubt{
            localized("(non hai ancora toccato questo: %1. Guarda se è fatto davvero, e se "
                      "no continua)",
                      "(you haven't touched this yet: %1. Look whether it is really done, "
                      "and go on if it isn't)")
                .arg(left.join(", ")),
            told(deeds) + localized("A questo non sono arrivato: %1.", "I haven't got to this: %1.")
                              .arg(left.join(", "))};
    if (const QString number = unread(summary, goal.said, look); !number.isEmpty())
        return Doubt{localized("(«%1» non si legge sullo schermo: guarda se è fatto davvero)",
                               "(“%1” can't be read on the screen: look whether it is really done)")
                         .arg(number),
                     summary + ' ' +
                         localized("Ma sullo schermo non leggo «%1».",
                                   "But I can't read “%1” on the screen.")
                             .arg(number)};
    if (isUnseen_ || isLastIdle_ || std::ranges::all_of(deeds, &AgentHistory::Deed::isMove))
        return Doubt{localized("(l'ultimo passo non ha cambiato niente di visibile: guarda se è "
                               "fatto davvero)",
                               "(your last step has changed nothing that can be seen: look whether "
                               "it is really done)"),
                     {}};
    return std::nullopt;
}

} // namespace vebo
