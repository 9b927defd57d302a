#pragma once

#include <QColor>
#include <QObject>
#include <QtQml/qqmlregistration.h>

namespace vebo {

/// The named colours, as they are on black.
class Colors : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QColor veboOrange MEMBER veboOrange CONSTANT)
    Q_PROPERTY(QColor accent MEMBER accent CONSTANT)
    Q_PROPERTY(QColor secondary MEMBER secondary CONSTANT)
    Q_PROPERTY(QColor red MEMBER red CONSTANT)
    Q_PROPERTY(QColor orange MEMBER orange CONSTANT)
    Q_PROPERTY(QColor green MEMBER green CONSTANT)
    Q_PROPERTY(QColor teal MEMBER teal CONSTANT)
    Q_PROPERTY(QColor indigo MEMBER indigo CONSTANT)
    Q_PROPERTY(QColor purple MEMBER purple CONSTANT)
    Q_PROPERTY(QColor pink MEMBER pink CONSTANT)
    Q_PROPERTY(QColor gray MEMBER gray CONSTANT)

public:
    /// Vebo's own colour.
    static inline const QColor veboOrange{255, 95, 31};
    /// What is switched on.
    static inline const QColor accent{10, 132, 255};
    /// Text that explains other text.
    static inline const QColor secondary{255, 255, 255, 140};
    static inline const QColor red{255, 69, 58};
    static inline const QColor orange{255, 159, 10};
    static inline const QColor green{50, 215, 75};
    static inline const QColor teal{106, 196, 220};
    static inline const QColor indigo{94, 92, 230};
    static inline const QColor purple{191, 90, 242};
    static inline const QColor pink{255, 55, 95};
    static inline const QColor gray{152, 152, 157};

    /// White, or black, seen through.
    Q_INVOKABLE static QColor white(double opacity) {
        return QColor::fromRgbF(1, 1, 1, float(opacity));
    }
    Q_INVOKABLE static QColor black(double opacity) {
        return QColor::fromRgbF(0, 0, 0, float(opacity));
    }
};

} // namespace vebo
