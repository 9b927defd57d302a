#pragma once

#include "base/text.h"
#include "model/state/stealth_state.h"
#include "model/stealth_actions.h"
#include "platform/desktop_limits.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The long form of a live answer.
class DetailsViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isThere READ isThere NOTIFY changed)
    Q_PROPERTY(bool isDone READ isDone NOTIFY changed)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString question READ question NOTIFY changed)
    Q_PROPERTY(QString answer READ answer NOTIFY changed)
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(QString shortcut READ shortcut CONSTANT)
    Q_PROPERTY(QString closeLabel READ closeLabel NOTIFY changed)

public:
    using ViewModel::ViewModel;

    bool isThere() const { return isThere_; }
    bool isDone() const { return details_.done; }
    QString title() const { return details_.topic.value_or(localized("Dettagli", "Details")); }
    QString question() const { return details_.question; }
    QString answer() const { return details_.answer; }
    QString text() const { return details_.text; }
    static QString shortcut() {
        return DesktopLimits::isWayland() ? QString() : localized("Alt+Maiusc+D", "Alt+Shift+D");
    }
    static QString closeLabel() { return localized("Chiudi", "Close"); }

    Q_INVOKABLE void close() { ask(&StealthActions::closeDetails); }

private:
    ModelParts parts() const override { return {&model().stealth()}; }
    void refresh() override {
        isThere_ = model().stealth().details().has_value();
        details_ = model().stealth().details().value_or(StealthDetails());
    }

    bool isThere_ = false;
    StealthDetails details_;
};

} // namespace vebo
