#pragma once

#include <optional>

#include <QStringList>

namespace vebo {

/// What the conversation is about, such as "Biology · the cell".
struct StealthTopic {
    std::optional<QString> subject;
    bool setByUser = false;

    /// The user has named it. Here and below, a text without a subject in it changes nothing.
    void set(const QString &text);
    /// Somebody has announced it, or a model has guessed it; the user's own stays.
    void suggest(const QString &text);

    /// What stands between the dots.
    QStringList parts() const;
};

} // namespace vebo
