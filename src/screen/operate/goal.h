#pragma once

#include <QString>

namespace vebo {

/// What Vebo is to reach on the screen.
struct Goal {
    Goal(const QString &said = {})
        : text(said)
        , said(said) {}

    QString text; ///< as a model reads it, which may hold a question of a model's
    QString said; ///< the user's own words in it: only these allow something
};

} // namespace vebo
