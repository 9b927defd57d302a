#pragma once

#include "language/ai_target.h"
#include "ui/symbols/symbol.h"

namespace vebo {

/// The sign of an agent or chat application.
class ProviderMark : public Symbol {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString target READ target WRITE setTarget)
    /// The side of the square that the sign stands in.
    Q_PROPERTY(double size READ side WRITE setSide)

public:
    explicit ProviderMark(QQuickItem *parent = nullptr);

    static QString symbol(AITarget target);

    const QString &target() const { return target_; }
    void setTarget(const QString &target);
    double side() const { return fontSize() / 0.8; }
    void setSide(double side) { setFontSize(side * 0.8); }

private:
    QString target_;
};

} // namespace vebo
