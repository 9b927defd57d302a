#pragma once

#include <QColor>
#include <QtQmlIntegration>
#include <QVariant>

#include "base/enum_names.h"
#include "model/notch/mascot.h"

namespace vebo {

/// Gives QML the colour of a mood, `MascotTint.of("thinking", model.activeBrain)`.
class MascotTint : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// Without a brain, `brain` is undefined.
    Q_INVOKABLE static QColor of(const QString &mood, const QVariant &brain) {
        return mascotTint(enumFromName<MascotMood>(mood).value_or(MascotMood::idle),
                          enumFromName<MascotBrain>(brain.toString()));
    }
};

} // namespace vebo
