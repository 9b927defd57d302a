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

private:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override;
    Q_SLOT void toggle(bool isActive);
    void update();

    int selectionChanged_ = 0;
    bool isThere_ = true;
    bool isSuspended_ = false; ///< though it still holds its place
};

} // namespace vebo
