#pragma once

#include <QDateTime>
#include <QUuid>

namespace vebo {

/// Something that Vebo was asked to remember.
struct Fact {
    QUuid id = QUuid::createUuid();
    QString text;
    QDateTime date;

    bool operator==(const Fact &) const = default;
};

} // namespace vebo
