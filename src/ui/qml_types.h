#pragma once

#include <QtQml/qqmlregistration.h>

#include "model/app_model.h"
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

/// The types of other folders that the views know, under the names that they have in the code.
namespace vebo {

struct AppModelForQml {
    Q_GADGET
    QML_FOREIGN(vebo::AppModel)
    QML_NAMED_ELEMENT(AppModel)
    QML_UNCREATABLE("Views get the model as a required property.")
};

struct NotchForQml {
    Q_GADGET
    QML_FOREIGN(vebo::Notch)
    QML_NAMED_ELEMENT(Notch)
    QML_UNCREATABLE("It belongs to the model.")
};

struct BrainsStateForQml {
    Q_GADGET
    QML_FOREIGN(vebo::BrainsState)
    QML_NAMED_ELEMENT(BrainsState)
    QML_UNCREATABLE("It belongs to the model.")
};

struct EverydayStateForQml {
    Q_GADGET
    QML_FOREIGN(vebo::EverydayState)
    QML_NAMED_ELEMENT(EverydayState)
    QML_UNCREATABLE("It belongs to the model.")
};

struct JobsStateForQml {
    Q_GADGET
    QML_FOREIGN(vebo::JobsState)
    QML_NAMED_ELEMENT(JobsState)
    QML_UNCREATABLE("It belongs to the model.")
};

struct MusicStateForQml {
    Q_GADGET
    QML_FOREIGN(vebo::MusicState)
    QML_NAMED_ELEMENT(MusicState)
    QML_UNCREATABLE("It belongs to the model.")
};

struct SetupStateForQml {
    Q_GADGET
    QML_FOREIGN(vebo::SetupState)
    QML_NAMED_ELEMENT(SetupState)
    QML_UNCREATABLE("It belongs to the model.")
};

struct StealthStateForQml {
    Q_GADGET
    QML_FOREIGN(vebo::StealthState)
    QML_NAMED_ELEMENT(StealthState)
    QML_UNCREATABLE("It belongs to the model.")
};

struct VoiceStateForQml {
    Q_GADGET
    QML_FOREIGN(vebo::VoiceState)
    QML_NAMED_ELEMENT(VoiceState)
    QML_UNCREATABLE("It belongs to the model.")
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

struct NotchLayoutForQml {
    Q_GADGET
    QML_FOREIGN(vebo::NotchLayout)
    QML_VALUE_TYPE(notchLayout)
};

struct RunViewModelForQml {
    Q_GADGET
    QML_FOREIGN(vebo::RunViewModel)
    QML_NAMED_ELEMENT(RunViewModel)
    QML_UNCREATABLE("The job that it shows owns it.")
};

struct SettingsForQml {
    Q_GADGET
    QML_FOREIGN(vebo::Settings)
    QML_NAMED_ELEMENT(Settings)
    QML_UNCREATABLE("Views get the settings as a required property.")
};

} // namespace vebo
