#pragma once

#include <optional>

#include "language/deed_wish.h"

#include <QString>

namespace vebo {

/// What becomes of a sentence that a brain says. Vebo tells of deeds itself.
enum class Fate {
    heard,
    held, ///< until more is known: what is done, or whether it is true
    dropped,
};

/// What is known of a request when one of its brain's sentences is weighed.
struct TurnSoFar {
    enum class Deeds {
        open,   ///< the brain is still speaking, and may call some
        none,   ///< nothing was done
        read,   ///< nothing but what the brain had to know
        left,   ///< one of them wasn't wanted, says the user or the judge
        done,   ///< all
        failed, ///< at least one
    };
    DeedWish::Kind wish = DeedWish::none;
    Deeds deeds = Deeds::open;
    QString known = {};              ///< the user's words, and what was done
    bool isTold = false;             ///< the user has heard or seen what was done
    bool alsoAsks = false;           ///< they want to know something besides
    QString answer = {};             ///< all that the brain has said, the sentence among it
    QString heard = {};              ///< what of that was heard
    bool isAnswer = false;           ///< the user waits for it, says the brain when it is asked
    bool isUnchecked = false;        ///< the brain was asked, and has given no answer
    bool mayLack = false;            ///< not all that the user wants may be done
    std::optional<bool> isTrue = {}; ///< says the judge

    static constexpr qsizetype longestWord = 8; ///< "Done.", which tells nothing
};

/// Refusals, warnings and answers are heard once; a claim only where it is true and Vebo hasn't
/// told the same.
Fate fateOf(const QString &sentence, const TurnSoFar &turn);

/// Whether it tells more than is known, and than that something is done: "you have tea at five".
bool tellsMore(const QString &sentence, const QString &known);
bool tellsFurtherNumber(const QString &text, const QString &known);

} // namespace vebo
