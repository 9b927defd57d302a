#pragma once

#include <QQmlParserStatus>
#include <QtQml/qqmlregistration.h>
#include <QtQmlIntegration>

#include "base/observable.h"
#include "model/notch/notch_layout.h"
#include "model/notch/stealth_band.h"
#include "ui/kit/view_model.h"
#include "ui/panel/wing_content.h"

namespace vebo {

/// The texts and the sign of the answer band.
struct BandContent {
    Q_GADGET
    QML_VALUE_TYPE(bandContent)

public:
    BandContent() = default;
    explicit BandContent(const StealthBand &band);

    VEBO_SHOWN(QString, symbol) ///< where the question came from
    VEBO_SHOWN(QString, label)
    VEBO_SHOWN(QString, question) ///< empty: there is no header either
    VEBO_SHOWN(QString, answer)   ///< empty while it is awaited

    bool operator==(const BandContent &) const = default;
};

/// What the notch shows on its black shape, and how large that is, from the model's state. Changes
/// that come together are told once.
class NotchContentModel : public QObject, public QQmlParserStatus {
    Q_OBJECT
    QML_ELEMENT
    Q_INTERFACES(QQmlParserStatus)
    Q_PROPERTY(QSizeF canvas MEMBER canvas_ NOTIFY canvasChanged REQUIRED)

    Q_PROPERTY(QString phase MEMBER phase_ NOTIFY changed)
    Q_PROPERTY(vebo::NotchLayout layout MEMBER layout_ NOTIFY changed)
    Q_PROPERTY(vebo::WingContent leftWing MEMBER leftWing_ NOTIFY changed)
    Q_PROPERTY(vebo::WingContent rightWing MEMBER rightWing_ NOTIFY changed)
    Q_PROPERTY(bool hasBadge MEMBER hasBadge_ NOTIFY changed)
    Q_PROPERTY(int badge MEMBER badge_ NOTIFY changed)
    Q_PROPERTY(QString dripText MEMBER dripText_ NOTIFY changed)
    Q_PROPERTY(bool dripGrows MEMBER dripGrows_ NOTIFY changed)
    Q_PROPERTY(vebo::BandContent band MEMBER band_ NOTIFY changed)

public:
    explicit NotchContentModel(QObject *parent = nullptr);

    /// Closes the band with Vebo's own words; opens the details of any other.
    Q_INVOKABLE void tapBand();

    Q_SIGNAL void canvasChanged();
    Q_SIGNAL void changed();

private:
    void classBegin() override { model_ = &shownModel(*qmlEngine(this)); }
    void componentComplete() override;
    void refreshSoon();
    void refresh();

    AppModel *model_ = nullptr;
    QSizeF canvas_;
    bool isRefreshing_ = false;

    QString phase_;
    NotchLayout layout_;
    WingContent leftWing_;
    WingContent rightWing_;
    bool hasBadge_ = false;
    int badge_ = 0; ///< the number of running jobs; while the badge leaves, the last one
    QString dripText_;
    bool dripGrows_ = false; ///< the words being heard replace each other without a transition
    BandContent band_;       ///< while the band leaves, the last one
};

} // namespace vebo
