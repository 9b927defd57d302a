#pragma once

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
    using ViewModel::ViewModel;

    QAbstractItemModel *transcript() { return &transcript_; }

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override;

    std::shared_ptr<RunViewModel> run_;
    TranscriptRows transcript_;
};

} // namespace vebo
