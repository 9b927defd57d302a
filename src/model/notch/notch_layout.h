#pragma once

#include <optional>

#include <QObject>
#include <QSizeF>

namespace vebo {

/// The sizes of the black shape at one moment: a body around the camera, two wings beside it and a
/// drip, the bubble that hangs under it with a line of text. In points; y grows downwards.
struct NotchLayout {
    Q_GADGET
    Q_PROPERTY(QSizeF bodySize MEMBER bodySize)
    Q_PROPERTY(double bottomRadius MEMBER bottomRadius)
    Q_PROPERTY(QSizeF wingSize MEMBER wingSize)
    Q_PROPERTY(double wingSpread MEMBER wingSpread)
    Q_PROPERTY(QSizeF dripSize MEMBER dripSize)
    Q_PROPERTY(double dripTop MEMBER dripTop)
    Q_PROPERTY(bool dripVisible MEMBER dripVisible)
    Q_PROPERTY(double shoulders MEMBER shoulders)
    Q_PROPERTY(QVariant dripText READ dripTextForView)

public:
    /// The height of what is left at rest where the screen has no notch of its own.
    static constexpr double strip = 5;

    QSizeF bodySize;
    double bottomRadius = 0;
    QSizeF wingSize;
    double wingSpread = 0; ///< from the notch's centre to that of each wing; 0 without wings
    QSizeF dripSize;
    double dripTop = 0;
    bool dripVisible = false;
    double shoulders = 0; ///< the curves where the body meets the screen's edge
    std::optional<QString> dripText;

    bool operator==(const NotchLayout &) const = default;

private:
    QVariant dripTextForView() const { return dripText ? QVariant(*dripText) : QVariant(); }
};

} // namespace vebo
