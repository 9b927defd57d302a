#pragma once

#include <QString>

namespace vebo {

/// Lets through what is to be spoken of an answer that is still being written: all but code, tables
/// and JSON. Nothing is spoken after words and their actions, where a model can only make up what
/// came of them.
class SpeechFilter {
public:
    /// What can be spoken now, often less than was given, sometimes more.
    QString feed(QStringView piece);
    /// What was held back, once the answer has ended.
    QString end();

    /// It has left out code or a table, which are there to be read.
    bool hasLeftOut() const { return hasLeftOut_ || isHoldingCode(); }

private:
    bool isHoldingCode() const; ///< or a table, without its end
    QStringView held() const { return QStringView(text_).sliced(read_); }

    QString text_;
    qsizetype read_ = 0; ///< so much of it was spoken or left out
    bool hasWords_ = false;
    bool hasLeftOut_ = false;
    bool isOver_ = false;
};

} // namespace vebo
