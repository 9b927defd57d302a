#pragma once

#include "base/text.h"
#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"
#include "ui/runs/transcript_rows.h"

namespace vebo {

/// The run that was on show when this was made. Once another one is, this stays as it is.
class ShownRun : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(QString, prompt, setPrompt, {})
    VEBO_OBSERVABLE(QString, thinking, setThinking, {}) ///< while there is nothing else to read
    /// The id of the agent's open request; empty when it asks nothing.
    VEBO_OBSERVABLE(QString, requestID, setRequestID, {})
    Q_PROPERTY(QAbstractItemModel *transcript READ transcript CONSTANT)

public:
    QAbstractItemModel *transcript() { return &transcript_; }

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override {
        if (!run_) {
            run_ = model().jobs().run();
            setPrompt(run_->prompt().simplified());
            transcript_.show(run_, model().clock());
            connect(&transcript_, &TranscriptRows::followed, this, &ShownRun::refresh);
        }
        if (run_ != model().jobs().run())
            return; // the view is on its way out
        const bool isThinking = run_->status() == RunViewModel::Status::running &&
                                !run_->permission() && transcript_.rowCount() == 0;
        setThinking(isThinking ? localized("Sto pensando…", "Thinking…") : QString());
        setRequestID(run_->permission() ? run_->permission()->id : QString());
    }

    std::shared_ptr<RunViewModel> run_;
    TranscriptRows transcript_;
};

} // namespace vebo
