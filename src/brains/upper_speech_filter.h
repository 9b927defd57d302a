#pragma once

#include <QString>

namespace vebo {

/// Lets through what is to be spoken of an answer that is still being written: all but code blocks
/// and JSON. Nothing is spoken after words and their actions, where a model can only make up what
/// came of them.
class UpperSpeechFilter {
public:
    /// What can be spoken now, often less than was given, sometimes more.
    QString feed(const QString &piece);

private:
    enum class Place { words, code, json, end };

    QString readWords(QChar character);
    void readCode(QChar character);
    void readJson(QChar character);

    Place place_ = Place::words;
    QString heldBack_; ///< may turn out to begin a code block or JSON; within them, what is skipped
    int depth_ = 0;    ///< of the brackets in JSON
    bool isInString_ = false;
    bool isEscaped_ = false;
    bool hasWords_ = false;
};

} // namespace vebo
