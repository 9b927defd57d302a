#pragma once

#include <functional>

#include <QQmlEngine>
#include <QQmlParserStatus>
#include <QtQmlIntegration>

#include "model/app_model.h"
#include "model/state/model_part.h"

namespace vebo {

/// Values as a list for QML, each made into what the view shows of it.
QVariantList toList(const auto &values, auto transform) {
    QVariantList list;
    for (const auto &value : values)
        list += QVariant::fromValue(transform(value));
    return list;
}
QVariantList toList(const auto &values) {
    return toList(values, std::identity());
}

/// Lets an engine find the views. They show this model, and read it as `AppModel`.
void showModel(QQmlEngine &engine, AppModel &model);
AppModel &shownModel(const QQmlEngine &engine);

/// What decides how a view looks. It works that out anew whenever the settings change or a part of
/// the model that it reads.
class ViewModel : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)

public:
    Q_SIGNAL void changed();

protected:
    AppModel &model() const { return *model_; }
    /// Has something done, such as `ask(&MusicActions::seek, seconds)`. Without anybody who does
    /// it, nothing happens.
    template <typename Actions, typename Outcome, typename... Parameters>
    void ask(Outcome (Actions::*operation)(Parameters...),
             const std::type_identity_t<Parameters> &...arguments) const {
        if (Actions *actions = model().actions<Actions>())
            (actions->*operation)(arguments...);
    }
    /// What refresh() reads of the model.
    virtual ModelParts parts() const = 0;
    virtual void refresh() = 0;

private:
    void classBegin() override { model_ = &shownModel(*qmlEngine(this)); }
    void componentComplete() override;

    AppModel *model_ = nullptr;
};

} // namespace vebo
