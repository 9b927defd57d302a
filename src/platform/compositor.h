#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

namespace vebo {

/// Tells whether anybody mixes the transparent parts of windows with what lies beneath. Without
/// that they are black.
class Compositor : public QObject, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    Compositor();

    bool isThere() const { return isThere_; }
    Q_SIGNAL void changed();
    /// Another one has come. Some draw only the windows that are made afterwards.
    Q_SIGNAL void replaced();

private:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override;
    Q_SLOT void toggle(bool isActive);
    void update();

    int selectionChanged_ = 0;
    quint32 owner_ = 0; ///< the latest compositor's window
    bool isThere_ = true;
    bool isSuspended_ = false; ///< though it still holds its place
};

} // namespace vebo
