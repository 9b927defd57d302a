#pragma once

#include <QColor>
#include <QtQml/qqmlregistration.h>

#include "base/enum_names.h"
#include "base/observable.h"
#include "model/app_model.h"

namespace vebo {

/// What stands on one of the two wings beside the closed notch.
struct WingContent {
    Q_GADGET
    QML_VALUE_TYPE(wingContent)
    Q_PROPERTY(QString key READ key)
    Q_PROPERTY(QString view READ viewName)

public:
    enum class View {
        none,
        // on the left
        mascot,
        appIcon,
        albumArt,
        providerMark,
        // on the right
        waveform,
        speakingWave,
        status,
        music,
        dust,
        symbol,
        spinner,
    };

    View view = View::none;
    /// The symbol, the agent, the application's desktop file, or a mood that the mascot is given
    /// instead of its own.
    VEBO_SHOWN(QString, detail)
    VEBO_SHOWN(QColor, color)
    VEBO_SHOWN(bool, pulsing)

    bool operator==(const WingContent &) const = default;

    /// Contents with the same key are one thing that changes; empty for nothing.
    QString key() const;

private:
    QString viewName() const { return enumName(view); }
};

WingContent leftWing(const AppModel &model);
WingContent rightWing(const AppModel &model);

} // namespace vebo
