#pragma once

#include "model/jobs/ai_event.h"

namespace vebo {

/// What an agent has written and done in one run. Rows are only ever appended, and only the last
/// one still changes.
struct ReplyTranscript {
    struct Item {
        enum class Kind { text, tool, note };

        int id = 0;
        Kind kind = Kind::text;
        QString text; ///< of a tool: what it is used on
        QString tool; ///< the tool's name

        bool operator==(const Item &) const = default;
    };

    QList<Item> items;
    bool isGrowing = false; ///< the last row is a text that is still being written

    /// False when it changes nothing.
    bool apply(const AIEvent &event);

    /// All that the agent wrote, without tools and notes.
    QString plainText() const;
    bool hasText() const;
    bool hasTool() const;

    bool operator==(const ReplyTranscript &) const = default;

private:
    void write(const QString &text);
    void append(Item::Kind kind, const QString &text, const QString &tool = {});
};

} // namespace vebo
