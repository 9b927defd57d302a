#include "ui/markdown/text_selection.h"

#include <QQmlEngine>

#include "platform/clipboard.h"
#include "ui/markdown/flow_text.h"

namespace vebo {

TextSelection &TextSelection::around(const FlowText &text) {
    static const int type = qmlTypeId("Vebo", 1, 0, "TextSelection");
    return *qmlEngine(&text)->singletonInstance<TextSelection *>(type);
}

void TextSelection::begin(FlowText &text) {
    if (text_ && text_ != &text)
        text_->clearSelection();
    text_ = &text;
    connect(&text, &QObject::destroyed, this, &TextSelection::textEnded, Qt::UniqueConnection);
    setIsReady(false);
}

void TextSelection::finish() {
    // The desktop's own selection stays where it is: what the user has marked in their program may
    // be about to be replaced.
    setIsReady(text_ && !text_->selectedText().isEmpty());
}

void TextSelection::clear() {
    if (text_)
        text_->clearSelection();
    setIsReady(false);
}

void TextSelection::copy() {
    if (text_)
        copy(text_->selectedText());
    clear();
}

void TextSelection::copy(const QString &text) {
    copyText(text);
}

void TextSelection::textEnded() {
    if (!text_)
        setIsReady(false);
}

void TextSelection::setIsReady(bool isReady) {
    if (isReady == isReady_)
        return;
    isReady_ = isReady;
    Q_EMIT changed();
}

} // namespace vebo
