#pragma once

#include "ui/symbols/symbol.h"

namespace vebo {

/// The sign of an agent or chat application.
class ProviderMark : public Symbol {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString target MEMBER target_ NOTIFY targetChanged)
    /// The side of the square that the sign stands in.
    Q_PROPERTY(double size MEMBER side_ NOTIFY targetChanged)

public:
    explicit ProviderMark(QQuickItem *parent = nullptr);

    Q_SIGNAL void targetChanged();

private:
    QString target_;
    double side_ = 0;
};

} // namespace vebo
