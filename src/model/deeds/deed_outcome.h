#pragma once

#include <optional>

#include <QString>

#include "base/error.h"

namespace vebo {

/// What came of a deed. Whoever performed it has told the user of anything that went wrong.
struct DeedOutcome {
    enum class Kind {
        done,
        notFound,  ///< there is no such program, project, file …
        refused,   ///< the system or the user doesn't allow it
        askedBack, ///< nothing yet: the user was asked something
        failed,
    };

    QString text; ///< for the brain that wanted it: a short note, or what it wanted to know
    /// What it wanted to know, as the user hears it when no brain tells them.
    std::optional<QString> answer = {};
    Kind kind = Kind::done;

    /// The user has been told this sentence.
    static DeedOutcome failed(const QString &sentence, Kind kind = Kind::failed) {
        return {"error: " + sentence, {}, kind};
    }
    static Kind kindOf(Error::Code code) {
        return code == Error::Code::notFound  ? Kind::notFound
               : code == Error::Code::refused ? Kind::refused
                                              : Kind::failed;
    }

    bool hasAnswer() const { return answer.has_value(); }
    bool operator==(const DeedOutcome &) const = default;
};

} // namespace vebo
