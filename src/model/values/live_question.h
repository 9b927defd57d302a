#pragma once

#include <optional>

#include <QList>
#include <QString>

#include "base/text.h"

namespace vebo {

/// A question that others asked the user, in a call or in the room.
struct LiveQuestion {
    QString question;
    Language language = Language::english; ///< the answer's language
    QString context;                       ///< what was said before, or empty
    bool judging = false;                  ///< it may not be a question at all
    std::optional<QString> topic;          ///< of the conversation so far
    bool topicFixed = false;               ///< by the user

    struct Answered {
        QString question;
        QString answer;
    };
    QList<Answered> recent = {}; ///< the oldest first
};

} // namespace vebo
