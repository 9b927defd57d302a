#pragma once

#include "base/observable.h"
#include "model/app_model.h"
#include "model/notch/toast.h"
#include "model/notch_actions.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// What stands around the page of the open notch.
struct ExpandedContent {
    Q_GADGET
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, parentPage) ///< empty for a page that has none
    VEBO_SHOWN(QString, microphoneSymbol)
    VEBO_SHOWN(QString, microphoneHint)
    VEBO_SHOWN(QString, jobs)
    VEBO_SHOWN(bool, canStop) ///< the run on show
    VEBO_SHOWN(bool, canOpenApp)
    VEBO_SHOWN(bool, isError) ///< the notice tells of one
    /// What is being heard, was done or is being said: the closed notch would write it under
    /// itself.
    VEBO_SHOWN(QString, notice)
};

ExpandedContent expandedContent(const AppModel &model);

/// The open notch around its page: what it shows and where its buttons lead.
class ExpandedViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::ExpandedContent content READ content NOTIFY changed)

public:
    const ExpandedContent &content() const { return content_; }

    Q_INVOKABLE void goBack();
    Q_INVOKABLE void tapJobs();
    Q_INVOKABLE void tapHistory();
    Q_INVOKABLE void tapOpenApp();
    Q_INVOKABLE void tapSettings();
    Q_INVOKABLE void tapClose();

private:
    ModelParts parts() const override;
    void refresh() override;
    void endSeenToast();

    ExpandedContent content_;
    std::optional<Toast> toast_; ///< that the open notch shows
    milliseconds toastSince_{};
};

} // namespace vebo
