#pragma once

#include "ui/kit/moving_picture.h"

namespace vebo {

/// A strip of fine white dust that drifts, twinkles and is swept by a wave of light.
class DustStrip : public MovingPicture {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int density MEMBER density_) ///< how many grains

private:
    void paint(QPainter &painter, double time) override;

    int density_ = 0;
};

} // namespace vebo
