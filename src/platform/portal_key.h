#pragma once

#include <memory>

#include <QObject>

#include "base/task.h"

namespace vebo {

/// The talk key on Wayland. It belongs to the desktop, which tells Vebo of it, and in whose
/// settings the user may change it.
class PortalKey : public QObject {
    Q_OBJECT

public:
    PortalKey();
    ~PortalKey() override;

    /// Asks the desktop for it, which may ask the user.
    Task<> bind();

    /// For the user to read. Empty while there is no such key.
    const QString &label() const { return label_; }

    Q_SIGNAL void labelChanged();
    Q_SIGNAL void pressed();

private:
    struct Watches;

    void readLabel(const QVariant &shortcuts);

    std::unique_ptr<Watches> watches_;
    QString label_;
};

} // namespace vebo
