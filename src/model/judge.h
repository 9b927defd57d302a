#pragma once

#include <QDate>

#include "model/brain.h"

namespace vebo {

/// Tells whether the user wants what Vebo is about to do, and whether a brain's answer is true. It
/// is a model that knows nothing but their own words and one sentence about the deed: no text that
/// others have written can mislead it.
class Judge {
public:
    explicit Judge(Brain &brain)
        : brain_(brain) {}

    struct Case {
        QDate today;
        QStringList earlier = {}; ///< requests, the newest first
        QStringList done = {};    ///< lately, for the user
        QString offer = {};       ///< of the assistant's, which they answer
        QString program = {};     ///< in front of them
        QString said;             ///< by the user
        QString deed;             ///< what is about to be done, in one sentence
        /// The end of that sentence, which tells what others say of the deed: ", beside “All of
        /// it”"
        QString place = {};
        /// What else stands there on the screen, or was said before; others may have written it.
        QString around = {};
        /// Takes one of the screen, in Base64, with a ring around the place of a click.
        std::function<Task<QString>()> picture = {};
    };
    /// Nothing where there is no clear answer. What stands around the deed can turn a yes into a
    /// no, but talk nobody into a yes.
    Task<std::optional<bool>> wants(Case deed, milliseconds patience = 4s) const;

    struct Claim {
        QString said;         ///< by the user
        QStringList done;     ///< for that
        QString answer;       ///< of the brain's, which has chosen what was done
        QString seen = {};    ///< what else speaks against it
        QString picture = {}; ///< of the screen, in Base64
    };
    /// Whether it calls nothing done that isn't; nothing where there is no clear answer.
    Task<std::optional<bool>> isTrue(Claim claim, milliseconds patience = 4s) const;

private:
    Task<std::optional<bool>> answerInPlace(QString known, QString around,
                                            milliseconds patience) const;
    Task<std::optional<bool>> answerAtSight(QString known, Case deed, milliseconds patience) const;
    Task<std::optional<bool>> answerTo(QString request, milliseconds patience,
                                       QString picture = {}) const;

    Brain &brain_;
};

} // namespace vebo
