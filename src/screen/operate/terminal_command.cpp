#include "screen/operate/terminal_command.h"

#include "base/one_of.h"

namespace vebo {

namespace {

enum class Effect { none, sendsLine, pastes, changesLine };

Effect effectOf(QKeyCombination keys) {
    const bool control = keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    switch (keys.key()) {
    case Qt::Key_Return:
        return Effect::sendsLine;
    case Qt::Key_J: // so do these with Control
    case Qt::Key_M:
    case Qt::Key_O:
        return control ? Effect::sendsLine : Effect::changesLine;
    case Qt::Key_V:
        return control ? Effect::pastes : Effect::changesLine;
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
        return Effect::none;
    default:
        return Effect::changesLine;
    }
}

/// One of the lines before, as Up does
bool fetches(QKeyCombination keys) {
    const bool control = keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    const QList<int> letters{Qt::Key_N, Qt::Key_P, Qt::Key_R};
    return keys.key() == Qt::Key_Up || keys.key() == Qt::Key_Down ||
           (control && letters.contains(keys.key()));
}

} // namespace

bool TerminalCommand::pastes(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    return key && effectOf(key->keys) == Effect::pastes;
}

std::optional<QString> TerminalCommand::sentBy(const ComputerAction &action) const {
    if (const auto *type = std::get_if<act::Type>(&action))
        return type->text.contains('\n') ? std::optional(line_.value_or("") + type->text)
                                         : std::nullopt;
    const auto *key = std::get_if<act::Key>(&action);
    const Effect effect = key ? effectOf(key->keys) : Effect::none;
    if (effect == Effect::sendsLine)
        return line_.value_or("");
    return effect == Effect::pastes ? std::optional(QString()) : std::nullopt;
}

void TerminalCommand::note(const ComputerAction &action) {
    if (const auto *type = std::get_if<act::Type>(&action)) {
        if (type->text.contains('\n'))
            line_ = type->text.section('\n', -1);
        else if (line_)
            *line_ += type->text;
    } else if (const auto *key = std::get_if<act::Key>(&action)) {
        const Effect effect = effectOf(key->keys);
        isFetched_ = effect != Effect::sendsLine && (isFetched_ || fetches(key->keys));
        if (effect == Effect::sendsLine)
            line_ = QString();
        else if (effect != Effect::none)
            line_.reset();
    } else if (isOneOf<act::Point, act::Drag, act::Menu>(action)) {
        line_.reset(); // it may have pasted something
    }
}

} // namespace vebo
