#pragma once

#include <memory>

#include <QObject>

namespace vebo {

/// Tells, while it exists, that the user presses keys, whichever program gets them. It leaves out
/// the keys that programs press.
class KeyWatch : public QObject {
    Q_OBJECT

public:
    static std::unique_ptr<KeyWatch> ofSystem();

    /// Any key but the modifiers; nobody is told which.
    Q_SIGNAL void keyPressed(bool isEscape);
    /// Tells which of Shift, Control, Alt and Meta are held now.
    Q_SIGNAL void modifiersChanged(Qt::KeyboardModifiers held);
};

} // namespace vebo
