#pragma once

#include <QPointer>
#include <QtQmlIntegration>

namespace vebo {

class FlowText;

/// The text that the user has selected with the pointer; there is one selection at a time. As the
/// notch takes no keys while one reads, a button offers to copy it.
class TextSelection : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(bool isReady READ isReady NOTIFY changed) ///< the pointer has let go of it

public:
    /// The one of the views among which an item is.
    static TextSelection &around(const FlowText &text);

    bool isReady() const { return isReady_; }

    void begin(FlowText &text);
    void finish();
    Q_INVOKABLE void clear();
    Q_INVOKABLE void copy();
    /// Any other text.
    Q_INVOKABLE static void copy(const QString &text);

    Q_SIGNAL void changed();

private:
    void textEnded();
    void setIsReady(bool isReady);

    QPointer<FlowText> text_;
    bool isReady_ = false;
};

} // namespace vebo
