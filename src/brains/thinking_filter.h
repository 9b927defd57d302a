#pragma once

#include <QString>

namespace vebo {

/// Drops what a model thinks aloud, between <think> and </think>, from an answer that is still
/// being written.
class ThinkingFilter {
public:
    QString feed(const QString &piece);
    /// What was held back, once the answer has ended.
    QString flush();

private:
    QString heldBack_; ///< may turn out to begin a tag
    bool isThinking_ = false;
};

} // namespace vebo
