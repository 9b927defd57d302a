#pragma once

#include <optional>
#include <QStringList>

#include "language/ai_target.h"

namespace vebo {

/// What is known about a request for a brain or an agent.
struct RouteHints {
    std::optional<AITarget> agent;
    std::optional<QString> project; ///< its name
    bool newSession = false;
    bool resumeLatest = false;
    QString utterance;
    QString completes = {};  ///< what the user had said before a brain asked back
    QString follows = {};    ///< the question from which "and the Tiber" goes on
    QStringList pasted = {}; ///< parts of the utterance that others may have written
    QString offer = {};      ///< of Vebo's, which they answer
    QString agreedTo = {};   ///< the same, when they have said yes
    std::optional<int> turn; ///< the number of the request that it came with
    QString ownWord;         ///< for small talk that no brain answers

    /// In the user's own words.
    QString said() const { return ownOf(completes + '\n' + utterance); }
    /// Without what was pasted.
    QString ownOf(QString words) const {
        for (const QString &part : pasted)
            words.replace(part, " ");
        return words;
    }
};

} // namespace vebo
