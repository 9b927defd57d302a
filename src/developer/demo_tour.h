#pragma once

#include "model/app_model.h"

/// Plays a fixed sequence of all that the notch can look like, with sample data in Italian, for
/// pictures of it: VEBO_DEMO=1 with VEBO_SNAPSHOT_DIR. Nobody listens, answers or works meanwhile.
namespace vebo::DemoTour {

/// Takes a picture of this name.
using Snap = std::function<void(const QString &name)>;

Task<> run(AppModel &model, Snap snap);

} // namespace vebo::DemoTour
