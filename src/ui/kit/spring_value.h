#pragma once

#include <QQmlParserStatus>
#include <QQmlProperty>
#include <QQmlPropertyValueSource>
#include <QtQmlIntegration>

#include "ui/kit/frame_clock.h"
#include "ui/kit/notch_motion.h"

namespace vebo {

/// A number that follows its target on a spring, either read by its `value` or put on a property:
///
///     SpringValue on scale { target: button.pressed ? 0.97 : 1; spring: NotchMotion.control }
///
/// It starts at its first target.
class SpringValue : public QObject, public QQmlPropertyValueSource, public QQmlParserStatus {
    Q_OBJECT
    QML_ELEMENT
    Q_INTERFACES(QQmlPropertyValueSource QQmlParserStatus)
    Q_PROPERTY(double target READ target WRITE aim NOTIFY targetChanged)
    Q_PROPERTY(vebo::Spring spring MEMBER spring_)
    Q_PROPERTY(double value READ value NOTIFY valueChanged)
    Q_PROPERTY(bool moving READ isMoving NOTIFY movingChanged)

public:
    SpringValue();

    double target() const { return sprung_.target(); }
    double value() const { return sprung_.at(clock_.now()); }
    bool isMoving() const { return clock_.isRunning(); }

    void aim(double target);
    Q_INVOKABLE void jump(double value);

    Q_SIGNAL void targetChanged();
    Q_SIGNAL void valueChanged();
    Q_SIGNAL void movingChanged();

private:
    void setTarget(const QQmlProperty &property) override { property_ = property; }
    void classBegin() override { isComplete_ = false; }
    void componentComplete() override;
    void follow();
    void publish();

    Spring spring_ = NotchMotion::control;
    Sprung sprung_;
    FrameClock clock_;
    QQmlProperty property_;
    bool isComplete_ = true;
};

} // namespace vebo
