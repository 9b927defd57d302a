/*
 * Weighs a model's claim to be done against what its actions have led to. note() sorts each action
 * into the deeds of the history or into vain_, the ones without visible success. When the model
 * says that it is done, about() takes the first doubt that find() has: nothing was done, a
 * question still waits, something had no effect, or a goal of several parts hasn't been looked
 * over. A doubt carries a text for the model and may carry another for the user.
 */
#include "screen/operate/agent_doubts.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "base/text.h"
#include "language/clause.h"
#include "language/own_words.h"
#include "language/screen_request.h"
#include "screen/operate/key_combo.h"

namespace vebo {

namespace {

/// The last three
QString told(const Text &text, const QStringList &names) {
    // Of five names, mid() starts at 2 and keeps three; of two, the start would be -1 and is
    // raised to 0. Without names the result is empty, and find() takes that as "no deeds".
    return names.isEmpty() ? QString()
                           : localized(text).arg(
                                 names.mid(std::max<qsizetype>(names.size() - 3, 0)).join(", "));
}

/// "I've sent it", "I pressed Save", "L'ho inviato"; not "It had been sent"
bool tellsOwnDeed(const QString &summary) {
    // Bound to the start, so a deed told later in the summary doesn't count. Regular English forms
    // match by their "ed"; irregular ones must be listed.
    static const QRegularExpression beginning(
        R"(^(I['’]ve|I have|I (\w+ed|sent|wrote|put|made|set|did)|)"
        R"((\w+ |\w['’])?ho)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return summary.contains(beginning);
}

/// To go somewhere, and to mark or copy something, may change nothing in sight.
bool neverShows(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    // In Qt's numbering the range from Home to PageDown also takes in End, the four arrows and
    // PageUp. Modifiers don't matter for it.
    return key && (KeyCombo::isOneOf(key->keys, "Ctrl+A Ctrl+C Esc") ||
                   (key->keys.key() >= Qt::Key_Home && key->keys.key() <= Qt::Key_PageDown));
}

} // namespace

void AgentDoubts::note(const ComputerAction &action, const StepOutcome &outcome,
                       const ScreenLook &look, AgentHistory &history) {
    using enum StepOutcome::Kind;
    if (isOneOf<act::Wait>(action))
        return;
    const QString name = forUser(action, look);
    // Such a deed also clears vain_: a click that did nothing no longer counts against the model
    // once a later action has worked. Blocked, failed and outdated actions go to the other branch,
    // as does a click that changed nothing.
    if (outcome.kind == changed || (outcome.kind == unchanged && neverShows(action))) {
        history.deeds += name;
        vain_.clear();
    } else if (!vain_.contains(name)) {
        vain_ += name;
    }
}

std::optional<AgentDoubts::Doubt> AgentDoubts::about(const QString &summary, const Goal &goal,
                                                     const ScreenLook &look) {
    auto doubt = find(summary, goal, look);
    if (doubt)
        doubt->isRepeated =
            std::exchange(askedBack_, goal.history.deeds.size()) == goal.history.deeds.size();
    return doubt;
}

std::optional<AgentDoubts::Doubt> AgentDoubts::find(const QString &summary, const Goal &goal,
                                                    const ScreenLook &look) const {
    const QList<Clause> parts = Clause::of(goal.said);
    const bool wantsAnswer = // which is no mere claim
        ScreenRequest::kind(goal.said) == ScreenRequest::Kind::show &&
        std::ranges::any_of(parts, &Clause::asks);
    const QString soFar = told({"Fatto finora: %1. ", "Done so far: %1. "}, goal.history.deeds);
    // Both empty means that no action but waiting has been noted.
    if (soFar.isEmpty() && vain_.isEmpty()) {
        const QString forUser =
            wantsAnswer ? summary
            : tellsOwnDeed(summary)
                ? localized("Non ho cliccato né scritto niente: non è fatto.",
                            "I haven't clicked or typed anything: it isn't done.")
                : localized("Non ho cliccato né scritto niente. ",
                            "I haven't clicked or typed anything. ") +
                      summary;
        return Doubt{localized("(finora non hai fatto nulla: fai ciò che è stato chiesto. Usa done "
                               "solo se era già fatto, e allora di' questo)",
                               "(you haven't done anything yet: do what was asked. Use done only "
                               "if it had been done before, and then say that)"),
                     forUser};
    }
    const auto question = question_.in(look);
    // A window that the user's own words name raises no doubt, as it may be what they wanted to
    // see.
    if (question && !OwnWords(goal.said).hold(question->window))
        return Doubt{localized("(«%1» aspetta ancora una risposta: non è finito)",
                               "(“%1” still waits for an answer: it isn't done)")
                         .arg(question->window),
                     soFar +
                         localized("Ma «%1» aspetta ancora una risposta",
                                   "But “%1” still waits for an answer")
                             .arg(question->window) +
                         (question->text.isEmpty() ? QString(".") : ": " + question->text)};
    // Comes after the open question, which is the more exact reason when both hold. The user hears
    // the model's answer first if they asked for one, and else the deeds so far.
    if (!vain_.isEmpty())
        return Doubt{
            told({"(senza effetto: %1. Guarda se è fatto davvero, e se no continua)",
                  "(without effect: %1. Look whether it is really done, and go on if it "
                  "isn't)"},
                 vain_),
            (wantsAnswer ? summary + ' ' : soFar) +
                told({"Non vedo se è riuscito: %1.", "I can't see whether this worked: %1."},
                     vain_)};
    // The mildest doubt, so it comes last. Once a doubt has followed a deed, askedBack_ is set and
    // this one stays away, so that a model which has looked again can finish. It has no sentence
    // for the user.
    if (parts.size() > 1 && !askedBack_)
        return Doubt{
            localized("(guarda se è fatto tutto ciò che è stato chiesto, e se no continua)",
                      "(look whether all that was asked is done, and go on if it isn't)"),
            {}};
    return std::nullopt;
}

} // namespace vebo
