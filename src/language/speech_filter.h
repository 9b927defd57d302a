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
    bool hasLeftOut() const { return hasLeftOut_; }

private:
    enum class Place { words, code, row, json, end };

    QString readWords(QChar character);
    void readCode(QChar character);
    void readJson(QChar character);

    Place place_ = Place::words;
    bool isLineStart_ = true;
    QString heldBack_; ///< may turn out to begin what isn't spoken; within that, what is skipped
    QString fence_;    ///< of the code
    int depth_ = 0;    ///< of the brackets in JSON
    bool isInString_ = false;
    bool isEscaped_ = false;
    bool hasWords_ = false;
    bool hasLeftOut_ = false;
};

} // namespace vebo
