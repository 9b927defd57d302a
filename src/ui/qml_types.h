/*
 * Makes types of the model known to QML without touching their own headers: each struct only
 * carries the macros for the foreign type it names. The two singletons hand out objects that C++
 * already has, while the uncreatable types can be used but not made in QML.
 */
#pragma once

#include <QtQml/qqmlregistration.h>

#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/setup_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/kit/view_model.h"

/// The types of other folders that the views know, under the names that they have in the code.
namespace vebo {

struct AppModelForQml {
    Q_GADGET
    QML_FOREIGN(vebo::AppModel)
    QML_NAMED_ELEMENT(AppModel)
    QML_SINGLETON

public:
    static AppModel *create(QQmlEngine *engine, QJSEngine *) {
        AppModel &model = shownModel(*engine);
        // The engine would otherwise take the returned object for its own and delete it along with
        // itself.
        QJSEngine::setObjectOwnership(&model, QJSEngine::CppOwnership);
        return &model;
    }
};

struct AudioMeterForQml {
    Q_GADGET
    QML_FOREIGN(vebo::AudioMeter)
    QML_NAMED_ELEMENT(AudioMeter)
    QML_UNCREATABLE("It belongs to the model.")
};

struct NotchActionsForQml {
    Q_GADGET
    QML_FOREIGN(vebo::NotchActions)
    QML_NAMED_ELEMENT(NotchActions)
    QML_UNCREATABLE("The assistant provides them.")
};

// A value type, so its QML name has to begin with a small letter.
struct NotchLayoutForQml {
    Q_GADGET
    QML_FOREIGN(vebo::NotchLayout)
    QML_VALUE_TYPE(notchLayout)
};

struct SettingsForQml {
    Q_GADGET
    QML_FOREIGN(vebo::Settings)
    QML_NAMED_ELEMENT(Settings)
    QML_SINGLETON

public:
    static Settings *create(QQmlEngine *, QJSEngine *) {
        // All engines get this same object, so none may own it.
        QJSEngine::setObjectOwnership(&Settings::shared(), QJSEngine::CppOwnership);
        return &Settings::shared();
    }
};

} // namespace vebo
