#pragma once

#include <QFont>
#include <QObject>
#include <QtQml/qqmlregistration.h>

#include "model/notch/text_measure.h"

namespace vebo {

/// The typefaces. Sizes become whole pixels, as TextMeasure has them.
class Type : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// The font of a size in points and one of QML's Font weights. The design is "rounded",
    /// "monospaced" for code, or empty. Tracking is room between letters.
    Q_INVOKABLE static QFont font(double size, int weight = QFont::Normal,
                                  const QString &design = {}, double tracking = 0) {
        QFont font = TextMeasure::font(size, QFont::Weight(weight));
        if (design == "monospaced")
            font.setFamilies({"DejaVu Sans Mono", "monospace"});
        else if (design == "rounded")
            font.setFamilies(QStringList("Quicksand") + font.families());
        if (tracking != 0)
            font.setLetterSpacing(QFont::AbsoluteSpacing, tracking);
        return font;
    }
    Q_INVOKABLE static QFont italic(double size) {
        QFont font = Type::font(size);
        font.setItalic(true);
        return font;
    }
};

} // namespace vebo
