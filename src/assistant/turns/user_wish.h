#pragma once

#include "language/clause.h"
#include "language/deed_wish.h"
#include "model/jobs/route_hints.h"

namespace vebo {

class History;

/// What a request wants, as far as its words alone tell.
struct UserWish {
    QString said;
    bool holdsForeignText; ///< which may mislead the brain
    bool mayAnswer;        ///< a question about an earlier wish; or else it is another one
    DeedWish::Kind kind = DeedWish::none;
    QList<Clause> parts; ///< "the tea needs four minutes, and the eggs ten"

    explicit UserWish(const RouteHints &hints);

    /// Whether they also want to hear something: "…, and tell me a joke"
    bool asks() const;
    /// Its parts for which something is to be done
    QString deeds() const;
    /// How many things they want, at least: "the fonts are done, the sitter too", "both",
    /// "it's off so wake me at eight".
    qsizetype count() const;
    /// What an answer says before it calls a tool would be a claim or a guess. `history` tells what
    /// "is there rice on it?" may be about.
    bool mayNeedTool(const History &history) const;
};

} // namespace vebo
