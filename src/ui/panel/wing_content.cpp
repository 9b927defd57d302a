/*
 * Chooses what stands on the left and the right wing from the model's state. Both functions switch
 * on the notch's phase; in the compact phase the right one goes on to workInProgress(), which
 * ranks what is going on. The result is a plain value, whose key() tells whether the wing shows
 * another thing or the same one changed.
 */
#include "ui/panel/wing_content.h"

#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/kit/colors.h"

namespace vebo {

using View = WingContent::View;

static WingContent status(const QString &symbol, QColor color, bool pulsing = false) {
    return {.view = View::status, .detail = symbol, .color = color, .pulsing = pulsing};
}

static WingContent toastStatus(const Toast &toast) {
    return toast.isError ? status("xmark", Colors::red) : status(toast.symbol, Colors::green);
}

static WingContent runStatus(const RunViewModel &run) {
    // A run that asks for permission waits for the user, so this goes before its status, whatever
    // that is.
    if (run.permission())
        return status("hand.raised.fill", Colors::orange, true);
    switch (run.status()) {
    case RunViewModel::Status::running:
        return {.view = View::spinner};
    case RunViewModel::Status::done:
        return status("checkmark", Colors::green);
    case RunViewModel::Status::stopped:
        return status("stop.fill", Colors::gray);
    case RunViewModel::Status::failed:
        return status("exclamationmark", Colors::red);
    }
}

// The first match wins, so the order is the ranking: a ringing alarm hides a thinking voice, which
// hides everything about the jobs.
static WingContent workInProgress(const AppModel &model) {
    const RunViewModel *run = model.jobs().run().get();
    if (model.everyday().alarmRinging())
        return status("alarm.fill", Colors::orange, true);
    if (model.voice().isThinking())
        return {.view = View::dust};
    // A request for permission shows even in stealth; a run that is merely running gives way to
    // the crossed-out eye.
    if (model.stealth().isOn() && !(run && run->permission()))
        return {.view = View::symbol, .detail = "eye.slash"};
    if (run)
        return runStatus(*run);
    if (model.jobs().isWaiting())
        return status("hand.raised.fill", Colors::orange, true);
    // Without a run to show, jobs may still be running: with two of them the spinner turns, with
    // none the wing is empty.
    return {.view = model.jobs().runningCount() > 0 ? View::spinner : View::none};
}

QString WingContent::key() const {
    if (view == View::none)
        return {};
    // The mascot's detail is a mood and stays out of the key, so a mascot that starts thinking is
    // still the same one. For other views a new detail makes a new key, as when the symbol of a
    // status goes from "stop.fill" to "checkmark".
    return view == View::mascot ? viewName() : viewName() + ' ' + detail;
}

WingContent leftWing(const AppModel &model) {
    switch (model.notch().phase()) {
    case NotchPhase::listening:
    case NotchPhase::speaking:
        return {.view = View::mascot};
    case NotchPhase::toast:
        // This phase must come with a toast: the pointer isn't checked here, nor in rightWing().
        if (const auto app = model.notch().shownToast()->appPath)
            return {.view = View::appIcon, .detail = *app};
        return {.view = View::mascot};
    case NotchPhase::music:
        return {.view = View::albumArt};
    case NotchPhase::compact:
        if (model.voice().isThinking())
            return {.view = View::mascot, .detail = enumName(MascotMood::thinking)};
        if (model.jobs().run())
            return {.view = View::providerMark,
                    .detail = agentEntry(model.jobs().run()->target()).symbol};
        return {.view = View::mascot};
    // In these phases both wings are empty. They are listed instead of a default, so that the
    // compiler can warn when a phase is added.
    case NotchPhase::idle:
    case NotchPhase::hover:
    case NotchPhase::band:
    case NotchPhase::expanded:
        return {};
    }
}

WingContent rightWing(const AppModel &model) {
    switch (model.notch().phase()) {
    case NotchPhase::listening:
        return {.view = View::waveform};
    case NotchPhase::speaking:
        return {.view = View::speakingWave};
    case NotchPhase::toast:
        return toastStatus(*model.notch().shownToast());
    case NotchPhase::music:
        return {.view = View::music};
    case NotchPhase::compact:
        return workInProgress(model);
    case NotchPhase::idle:
    case NotchPhase::hover:
    case NotchPhase::band:
    case NotchPhase::expanded:
        return {};
    }
}

} // namespace vebo
