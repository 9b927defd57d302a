#pragma once

#include "model/notch/toast.h"
#include "model/notch_actions.h"
#include "ui/kit/view_model.h"
#include "ui/pages/expanded_content.h"

namespace vebo {

/// The open notch around its page: what it shows and where its buttons lead.
class ExpandedViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::ExpandedContent content READ content NOTIFY changed)

public:
    using ViewModel::ViewModel;

    const ExpandedContent &content() const { return content_; }

    Q_INVOKABLE void goBack();
    Q_INVOKABLE void tapMicrophone();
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
