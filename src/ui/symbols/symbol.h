#pragma once

#include <QQuickPaintedItem>

#include "ui/symbols/symbol_picture.h"

namespace vebo {

/// A small picture of the symbol set, drawn to stand beside text of its size and weight.
class Symbol : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString name MEMBER name_ NOTIFY changed)
    Q_PROPERTY(double size MEMBER fontSize_ NOTIFY changed)
    /// One of QML's Font weights.
    Q_PROPERTY(int weight MEMBER weight_ NOTIFY changed)
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)

public:
    Symbol() {
        connect(this, &Symbol::changed, this, [this] {
            const QSize size =
                name_.isEmpty() ? QSize() : symbolSize(name_, {fontSize_, weight_, color_});
            setImplicitSize(size.width(), size.height());
            update();
        });
    }

    void paint(QPainter *painter) override {
        if (!name_.isEmpty())
            drawSymbol(*painter, name_, {fontSize_, weight_, color_}, boundingRect().center());
    }

    Q_SIGNAL void changed();

protected:
    QString name_;
    double fontSize_ = SymbolStyle().size;
    int weight_ = SymbolStyle().weight;
    QColor color_ = SymbolStyle().color;
};

} // namespace vebo
