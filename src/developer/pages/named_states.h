#pragma once

#include <vector>

#include "model/app_model.h"
#include "model/notch/notch_page.h"

namespace vebo {

/// A state of the notch for `vebo-pages` to show. Whoever adds a phase, a page or something to see
/// on one adds its states to the table.
struct NamedState {
    QString name;
    std::function<void(AppModel &)> setUp; ///< the language is set already
};

/// The open notch on a page.
NamedState pageState(NotchPage shown, const char *name, std::function<void(AppModel &)> setUp);

std::vector<NamedState> namedStates();

// Its parts, one file each

/// Terminal sessions and the phone.
std::vector<NamedState> agentStates();
/// States of the window with the long form of a live answer.
std::vector<NamedState> detailsStates();
/// A song with its cover, a minute into it.
void playSampleTrack(AppModel &model);
/// The music on the closed notch, on the home page and on its own.
std::vector<NamedState> musicStates();
/// The pages of the open notch with something on them.
std::vector<NamedState> pageStates();
/// What a run of an agent shows and asks.
std::vector<NamedState> runStates();
/// The history, and past sessions.
std::vector<NamedState> sessionStates();
/// The pages of the settings, of the set-up and of the first launch.
std::vector<NamedState> settingsStates();
/// Answers with all that markdown can hold, and with what it shouldn't.
std::vector<NamedState> textStates();

} // namespace vebo
