#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

#include "model/notch/stealth_band.h"

namespace vebo {

/// The texts and the sign of the answer band.
struct BandContent {
    Q_GADGET
    QML_VALUE_TYPE(bandContent)
    Q_PROPERTY(QString symbol MEMBER symbol)
    Q_PROPERTY(QString label MEMBER label)
    Q_PROPERTY(QString question MEMBER question)
    Q_PROPERTY(QString answer MEMBER answer)
    Q_PROPERTY(QString shortcut MEMBER shortcut)

public:
    BandContent() = default;
    explicit BandContent(const StealthBand &band);

    QString symbol; ///< where the question came from
    QString label;
    QString question; ///< empty: there is no header either
    QString answer;   ///< empty while it is awaited
    QString shortcut; ///< opens the details

    bool operator==(const BandContent &) const = default;
};

} // namespace vebo
