#pragma once

#include "ui/kit/moving_picture.h"

namespace vebo {

/// An open ring that turns while something goes on.
class Spinner : public MovingPicture {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_)

public:
    Spinner();

private:
    void paint(QPainter &painter, double time) override;

    QColor color_ = Qt::white;
};

} // namespace vebo
