#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

#include "platform/text_bridge.h"

namespace vebo {

/// A copy makes its program the owner of the clipboard, also when it was that already, and the X
/// server tells of it.
class X11CopyWatch : public TextBridge::CopyWatch, QAbstractNativeEventFilter {
public:
    explicit X11CopyWatch(std::function<void()> copied);

private:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override;

    std::function<void()> copied_;
    int copy_ = 0; ///< the type of the event that tells of one
    QObject alive_;
};

} // namespace vebo
