#pragma once

#include <QFont>
#include <QObject>
#include <QtQml/qqmlregistration.h>

namespace vebo {

/// The typefaces. Sizes become whole pixels, as TextMeasure has them.
class Type : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// The font of a size in points and one of QML's Font weights. The design is "rounded",
    /// "monospaced" for code, or empty. Tracking is room between letters.
    Q_INVOKABLE static QFont font(double size, int weight = QFont::Normal,
                                  const QString &design = {}, double tracking = 0);
    Q_INVOKABLE static QFont italic(double size);
};

} // namespace vebo
