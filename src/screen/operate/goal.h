#pragma once

#include "base/fenced_text.h"
#include "base/text.h"
#include "screen/operate/hand_history.h"

namespace vebo {

/// What Vebo is to reach on the screen.
struct Goal {
    /// `pasted` are the parts of the wish that others may have written.
    Goal(const QString &wish = {}, const QStringList &pasted = {})
        : text(withFenced(wish, pasted))
        , said(wish) {
        for (const QString &part : pasted)
            said.remove(part);
        talk = said;
    }

    /// A brain has chosen the words of the wish. The user's `own` may be missing.
    static Goal ofBrain(const QString &wish, const QString &own) {
        Goal goal(own.isEmpty() ? wish : own);
        goal.text = wish;
        return goal;
    }

    /// What the user has told when a model asked for it
    void add(const QString &question, const QString &answer) {
        const QString told =
            localized(" (hai chiesto: «%1» Risposta: «%2»)", " (you asked: “%1” Answer: “%2”)")
                .arg(question, answer);
        text += told;
        talk += told;
        said += '\n' + answer;
    }

    QString text;        ///< as a model reads it, which may hold a question of a model's
    QString said;        ///< the user's own words in it: only these allow something
    QString talk;        ///< the same with the questions that they answer
    HandHistory history; ///< which a question to the user doesn't end
};

} // namespace vebo
