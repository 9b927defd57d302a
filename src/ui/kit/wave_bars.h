#pragma once

#include "ui/kit/moving_picture.h"

namespace vebo {

/// Five white bars that rise and fall about one line.
class WaveBars : public MovingPicture {
    Q_OBJECT

public:
    static constexpr int count = 5;

    explicit WaveBars(QQuickItem *parent = nullptr);

protected:
    virtual double barHeight(int bar, double time) const = 0;

private:
    void paint(QPainter &painter, double time) override;
};

} // namespace vebo
