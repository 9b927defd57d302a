#pragma once

#include <QImage>

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// A line of text and where it stands on the screen.
struct TextBox {
    QString text;
    QRectF frame;
};

/// Reads Italian and English in pictures of the screen.
class TextRecognizer {
public:
    static std::unique_ptr<TextRecognizer> ofSystem(Clock &clock);

    virtual ~TextRecognizer() = default;

    /// There will be a picture in a moment: what it takes to read that loads meanwhile.
    virtual void prepare() {}

    /// `area` is what the picture shows.
    virtual Task<Result<QList<TextBox>>> read(QImage picture, QRectF area) = 0;
};

} // namespace vebo
