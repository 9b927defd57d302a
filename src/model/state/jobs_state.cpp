#include "model/state/jobs_state.h"

#include <algorithm>

namespace vebo {

void JobsState::setRun(std::shared_ptr<RunViewModel> run) {
    if (run_ == run)
        return;
    if (run_)
        run_->disconnect(this);
    run_ = std::move(run);
    if (run_) {
        connect(run_.get(), &RunViewModel::changed, this, &JobsState::changed);
        connect(run_.get(), &RunViewModel::statusChanged, this, &JobsState::runStatusChanged);
    }
    Q_EMIT changed();
}

bool JobsState::isWaiting() const {
    return isAsked() || std::ranges::count(jobChips_, JobState::waiting, &JobChip::state) > 0;
}

} // namespace vebo
