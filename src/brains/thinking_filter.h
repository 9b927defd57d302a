#pragma once

#include <optional>

#include <QString>

namespace vebo {

/// Drops from an answer that is still being written what a model thinks aloud, and the marks by
/// which models part their answers, such as <|im_end|>, when their provider lets them through.
class ThinkingFilter {
public:
    QString feed(const QString &piece);
    /// What was held back, once the answer has ended.
    QString flush();

private:
    QString release();
    QString take(const QString &mark);

    QString heldBack_; ///< may turn out to begin a mark
    bool isThinking_ = false;
    /// The name of what follows, as in <|channel|>final<|message|>.
    std::optional<QString> name_;
};

} // namespace vebo
