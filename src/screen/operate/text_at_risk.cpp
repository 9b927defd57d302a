#include "screen/operate/text_at_risk.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/own_words.h"
#include "language/text_request.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/operate/press_risk.h"
#include "screen/perceive/perception.h"

namespace vebo::TextAtRisk {

Task<QString> standing(Perception &eyes, ScreenLook look) {
    static const QRegularExpression word("\\w"); // and no dots of a password
    QStringList texts;
    for (const UIControl &one : look.shown)
        if (one.kind == UIControl::Kind::field && !one.element.path.isEmpty())
            texts += (co_await eyes.desktop.accessibility->content(one.element))
                         .value_or("")
                         .simplified();
    co_return texts.filter(word).join(", ");
}

static void addTicked(const UINode &node, QStringList &names) {
    if (node.isOn && node.role == UINode::Role::checkbox)
        names += node.name.simplified();
    for (const UINode &child : node.children)
        addTicked(child, names);
}

Task<QStringList> tickedElsewhere(Perception &eyes, AgentRisk::Situation at) {
    QStringList names;
    for (const UINode &window :
         co_await eyes.desktop.accessibility->read({at.app.frontWindow()}, {.withHidden = true}))
        addTicked(window, names);
    const OwnWords own(at.said);
    names.removeIf([&](const QString &name) {
        return name.isEmpty() || own.hold(name) ||
               std::ranges::count(at.look.shown, name, &UIControl::label) > 0;
    });
    co_return names;
}

QString writtenBy(const ComputerAction &action) {
    if (const auto *type = std::get_if<act::Type>(&action))
        return type->text;
    const auto *key = std::get_if<act::Key>(&action);
    const bool writes = key && key->keys.key() < Qt::Key_Escape &&
                        !(key->keys.keyboardModifiers() & ~Qt::ShiftModifier);
    return writes ? QString(QChar(key->keys.key())) : QString();
}

/// Whether the user wants another text in place of the one that stands there.
static bool wantsOtherText(const QString &said) {
    return TextRequest::change(said) ||
           std::ranges::any_of(OwnWords(said).wishes(), [](const Clause &wish) {
               return (wish.tells(Aim::end) || wish.tells(Aim::change)) &&
                      !wish.tells(Aim::open); // "look how my letter ends"
           });
}

Task<bool> isReplaced(Perception &eyes, ComputerAction action, AgentRisk::Situation at) {
    const auto *key = std::get_if<act::Key>(&action);
    const bool deletes =
        key && (key->keys.key() == Qt::Key_Delete || key->keys.key() == Qt::Key_Backspace ||
                key->keys == QKeyCombination(Qt::CTRL, Qt::Key_X));
    const UINode *const field = at.focus.field();
    const bool mayLose = field && (deletes || (field->isMultiLine && !writtenBy(action).isEmpty()));
    if (!mayLose || wantsOtherText(at.said))
        co_return false;
    const QString marked =
        co_await eyes.desktop.accessibility->markedText(at.focus.app->frontWindow());
    const bool isOwn = marked.isEmpty() ? !deletes || !at.written.trimmed().isEmpty()
                                        : at.written.contains(marked.trimmed());
    co_return !isOwn;
}

/// A word or two may be a search, or stand there from the beginning, and an editor asks by itself.
Task<bool> isLeft(Perception &eyes, ComputerAction action, AgentRisk::Situation at,
                  bool opensOther) {
    constexpr qsizetype shortest = 4;
    qsizetype words = 0;
    constexpr double highestLine = 60; // what stands in a dialog's lines was mostly there before
    const bool isDialog = at.app.frontWindow().isDialog;
    if (PressRisk::Place::of(at.app, at.look).canUndo ||
        !(opensOther || AgentRisk::leavesPage(action, at)))
        co_return false;
    for (const UIControl &control : at.look.shown) {
        if (control.kind != UIControl::Kind::field || control.element.path.isEmpty() ||
            (isDialog && control.frame && control.frame->height() < highestLine))
            continue;
        const auto content = co_await eyes.desktop.accessibility->content(control.element);
        const QString text = content.value_or("").simplified();
        const bool isOwn = at.written.simplified().contains(text) || OwnWords(at.said).hold(text);
        words += text.isEmpty() || isOwn ? 0 : text.count(' ') + 1;
    }
    co_return words >= shortest;
}

} // namespace vebo::TextAtRisk
