#pragma once

#include <optional>

#include "base/task.h"
#include "model/deeds/deed.h"
#include "model/jobs/route_hints.h"

namespace vebo {

struct Services;

/// What a brain wants may not be what the user wants: it may have misunderstood them, or a text
/// that others have written may have misled it. All that decides about it stands here. Make one for
/// each request.
class Consent {
public:
    explicit Consent(Services &services)
        : services_(services) {}

    /// What is known of a request.
    struct Request {
        QString said;          ///< by the user
        QString others = {};   ///< what others have written, and the brain knows
        bool onlyAsks = false; ///< they want to know something, and nothing done
        QDateTime now = QDateTime::currentDateTime(); ///< the year is no secret
        QString remembered = {};                      ///< by Vebo, of the user
    };
    enum class Rule {
        harmless, ///< it is done and told, for it can be taken back
        judged,   ///< it is done if the judge says that the user wants it; else they are asked
        secret,   ///< the user is asked: something may be hidden in it that the judge can't see
    };
    static Rule ruleFor(const Deed &deed, const Request &request);

    struct Question {
        QString text;
        bool isUnwanted = false; ///< says the judge
    };
    /// What the user is asked before that; nothing where it can be done at once. `others` is what
    /// others have written.
    Task<std::optional<Question>> questionBefore(Deed deed, RouteHints hints, QString others);
    /// Asks the judge about all of them at once, for its questions cost time and are counted. Where
    /// the user may not want one, each is judged in its turn.
    Task<> judgeTogether(QList<Deed> deeds, RouteHints hints, QString others);

private:
    Request request(const RouteHints &hints, const QString &others) const;
    Task<std::optional<bool>> isWanted(QString deed, RouteHints hints, QString others,
                                       QString alike = {}) const;
    /// What else the user's words may mean: a brain picks one, where Vebo would ask which.
    Task<QString> standingBeside(QString deed, QString said) const;

    Services &services_;
    QStringList allowed_; ///< for this request
    QStringList wanted_;  ///< says the judge, of deeds to come
};

} // namespace vebo
