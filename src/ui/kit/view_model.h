#pragma once

#include <QQmlParserStatus>
#include <QtQmlIntegration>

#include "model/app_model.h"

namespace vebo {

/// What decides how a view looks. It works that out anew whenever the model or the settings change.
class ViewModel : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    Q_PROPERTY(vebo::AppModel *model MEMBER model_ REQUIRED)

public:
    using QObject::QObject;

    Q_SIGNAL void changed();

protected:
    AppModel &model() const { return *model_; }
    virtual void refresh() = 0;

private:
    void classBegin() override {}
    void componentComplete() override;

    AppModel *model_ = nullptr;
};

} // namespace vebo
