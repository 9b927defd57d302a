#pragma once

#include <QString>

namespace vebo {

/// Lets through what is to be spoken of an answer that is still being written: all that stands
/// before its first JSON object or code block.
class UpperSpeechFilter {
public:
    /// What can be spoken now, often less than was given, sometimes more.
    QString feed(const QString &piece);

private:
    QString heldBack_; ///< may turn out to begin a code block or a list of objects
    bool done_ = false;
};

} // namespace vebo
