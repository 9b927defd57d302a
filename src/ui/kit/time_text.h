#pragma once

#include "ui/kit/view_model.h"

namespace vebo {

/// "4:59", "1:04:59"
QString clockText(qint64 seconds);

/// A time in words that stays true while it is shown.
class TimeText : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QDateTime date READ date WRITE setDate REQUIRED)
    /// What is left until the date, in place of how long ago it was.
    Q_PROPERTY(bool countsDown MEMBER countsDown_)
    VEBO_OBSERVABLE(QString, text, setText, {})

public:
    const QDateTime &date() const { return date_; }
    void setDate(const QDateTime &date);

private:
    ModelParts parts() const override { return {}; }
    void refresh() override;

    QDateTime date_;
    bool countsDown_ = false;
    DelayedCall nextChange_;
};

} // namespace vebo
