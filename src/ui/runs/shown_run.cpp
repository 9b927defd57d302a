/*
 * Binds itself to the current run at the first refresh, then derives the thinking line and the
 * open request from it.
 */
#include "ui/runs/shown_run.h"

#include "base/text.h"

namespace vebo {

void ShownRun::refresh() {
    if (!run_) {
        run_ = model().jobs().run();
        setPrompt(run_->prompt().simplified());
        transcript_.show(run_, model().clock());
        connect(&transcript_, &TranscriptRows::followed, this, &ShownRun::refresh);
    }
    if (run_ != model().jobs().run())
        return; // the view is on its way out
    // The rows count here, which is why followed() leads back to refresh(): the first row ends the
    // line.
    const bool isThinking = run_->status() == RunViewModel::Status::running &&
                            !run_->permission() && transcript_.rowCount() == 0;
    setThinking(isThinking ? localized("Sto pensando…", "Thinking…") : QString());
    setRequestID(run_->permission() ? run_->permission()->id : QString());
}

} // namespace vebo
