#pragma once

#include "base/clock.h"
#include "model/app_model.h"

namespace vebo {

class RunViewModel;

/// The jobs page, as far as it opens by itself. It lies over the user's work, and so it closes when
/// nothing new has come for a while, unless the pointer is on it or something waits for the user.
class JobsPage : public QObject {
public:
    explicit JobsPage(AppModel &model);

    /// The user hasn't asked for it, and may be reading another page.
    void openUnlessInUse();

private:
    void expandedChanged();
    void followRun();
    Task<> closeWhenQuiet();

    AppModel &model_;
    bool isNews_ = false; ///< it opens for a job's first words
    milliseconds lastNews_{};
    const RunViewModel *run_ = nullptr; ///< the one on show, which may be gone by now
    QMetaObject::Connection news_;
    TaskSlot closing_;
};

} // namespace vebo
