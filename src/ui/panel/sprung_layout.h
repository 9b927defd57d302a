#pragma once

#include <QtQmlIntegration>

#include "model/notch/notch_layout.h"
#include "ui/kit/frame_clock.h"
#include "ui/kit/spring.h"

namespace vebo {

/// The notch's sizes on their way to those of its state: the body, the wings and the drip each move
/// on their own spring. They start at their first target.
class SprungLayout : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::NotchLayout target READ target WRITE aim)
    Q_PROPERTY(vebo::NotchLayout current READ current NOTIFY currentChanged)

public:
    explicit SprungLayout(QObject *parent = nullptr);

    const NotchLayout &target() const { return target_; }
    const NotchLayout &current() const { return current_; }
    void aim(const NotchLayout &target);

    Q_SIGNAL void currentChanged();

private:
    void follow();
    void publish();

    NotchLayout target_;
    NotchLayout current_;
    std::array<Sprung, 10> lengths_;
    FrameClock clock_;
};

} // namespace vebo
