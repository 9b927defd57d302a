#pragma once

#include "base/observable.h"
#include "model/jobs/run_view_model.h"
#include "model/notch_actions.h"
#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"
#include "ui/runs/permission_card_content.h"

namespace vebo {

/// What the agent on show asked when this was made, and the user's answer to that and to nothing
/// else. Once the request is settled the card stays as it is, and leaves.
class PermissionCardModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(vebo::PermissionCardContent, content, setContent, {})
    /// The one to answer, for a request that has questions.
    VEBO_OBSERVABLE(QVariant, question, setQuestion, {})
    VEBO_OBSERVABLE(QList<int>, picked, setPicked, {}) ///< the options ticked so far

public:
    ~PermissionCardModel() override { stopTyping(); }

    Q_INVOKABLE void deny() { answer(PermissionReply::Kind::deny); }
    Q_INVOKABLE void allow() { answer(PermissionReply::Kind::allow); }
    Q_INVOKABLE void allowAlways() { answer(PermissionReply::Kind::allowAlways); }

    Q_INVOKABLE void choose(int option);
    Q_INVOKABLE void submit();
    Q_INVOKABLE void send(const QString &typed);

    /// The user has gone into the field, or out of it. Until then the keys go where they went, for
    /// an agent may ask while the user types somewhere else.
    Q_INVOKABLE void startTyping();
    Q_INVOKABLE void stopTyping();

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override;
    void update();
    int questionIndex() const;
    /// Who takes the answer, while what the user sees waits for it.
    NotchActions *actions();
    void giveTimeToSee();
    void answer(PermissionReply::Kind reply);

    std::shared_ptr<RunViewModel> run_;
    QString requestID_;
    int questionIndex_ = -1; ///< of the one that the user sees
    /// Set for a moment after there is something new to answer. What the user does then is meant
    /// for what was there before.
    DelayedCall isNew_;
    bool isTyping_ = false;
};

} // namespace vebo
