#pragma once

#include <QQuickPaintedItem>

#include "ui/symbols/symbol_picture.h"

namespace vebo {

/// A small picture of the symbol set, drawn to stand beside text of its size and weight.
class Symbol : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString name READ name WRITE setName NOTIFY changed)
    Q_PROPERTY(double size READ fontSize WRITE setFontSize NOTIFY changed)
    /// One of QML's Font weights.
    Q_PROPERTY(int weight READ weight WRITE setWeight NOTIFY changed)
    Q_PROPERTY(QColor color READ color WRITE setColor NOTIFY changed)

public:
    explicit Symbol(QQuickItem *parent = nullptr);

    const QString &name() const { return name_; }
    void setName(const QString &name);
    double fontSize() const { return style_.size; }
    void setFontSize(double size);
    int weight() const { return style_.weight; }
    void setWeight(int weight);
    QColor color() const { return style_.color; }
    void setColor(const QColor &color);

    void paint(QPainter *painter) override;

    Q_SIGNAL void changed();

private:
    void restyle(const SymbolStyle &style);
    void redraw();

    QString name_;
    SymbolStyle style_;
};

} // namespace vebo
