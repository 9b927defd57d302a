#include "screen/operate/hand_doubts.h"

#include "base/one_of.h"
#include "base/text.h"
#include "language/clause.h"
#include "language/screen_request.h"
#include "language/text_normalizer.h"
#include "language/words_of_text.h"
#include "model/judge.h"
#include "platform/desktop.h"
#include "screen/operate/key_combo.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

/// The last three
QString told(const Text &text, const QStringList &names) {
    return names.isEmpty() ? QString()
                           : localized(text).arg(
                                 names.mid(std::max<qsizetype>(names.size() - 3, 0)).join(", "));
}

/// To go somewhere, and to mark or copy something, may change nothing in sight.
bool neverShows(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    return key && (KeyCombo::isOneOf(key->keys, "Ctrl+A Ctrl+C Esc") ||
                   (key->keys.key() >= Qt::Key_Home && key->keys.key() <= Qt::Key_PageDown));
}

QString nothingDone() {
    return localized("Non ho cliccato né scritto niente: forse era già così, altrimenti non è "
                     "fatto.",
                     "I haven't clicked or typed anything: unless it was so before, it isn't "
                     "done.");
}

/// "It costs 40 euros": the user hasn't said that, and it stands there. A mere claim only says
/// again what was wanted.
bool tellsWhatIsSeen(const QString &summary, const Goal &goal, const ScreenLook &look) {
    QStringList texts = textsOf(look.text, &TextBox::text) + textsOf(look.shown, &UIControl::label);
    const WordsOfText seen(texts.join(' ')), said(goal.said);
    return std::ranges::any_of(TextNormalizer::words(summary), [&](const QString &word) {
        const bool isTelling = word.size() > 2 || word[0].isDigit();
        return isTelling && !isSmall(word) && seen.contain(word) && !said.contain(word);
    });
}

} // namespace

HandDoubts::HandDoubts(Perception &eyes, Brain &brain)
    : eyes_(eyes)
    , brain_(brain) {
    for (const AppWindow &window : eyes.desktop.windows->list())
        oldWindows_ += window.id;
}

void HandDoubts::note(const ComputerAction &action, const StepOutcome &outcome,
                      const ScreenLook &look, HandHistory &history) {
    using enum StepOutcome::Kind;
    if (isOneOf<act::Wait>(action))
        return;
    const QString name = forUser(action, look);
    if (outcome.kind == changed || outcome.kind == unchanged)
        history.steps += name + outcome.reason;
    if (outcome.kind == changed || (outcome.kind == unchanged && neverShows(action))) {
        history.deeds += name + outcome.reason;
        vain_.clear();
    } else if (!vain_.contains(name)) {
        vain_ += name;
    }
}

Task<std::optional<HandDoubts::Doubt>> HandDoubts::about(QString summary, Goal goal,
                                                         ScreenLook look, QString picture) {
    const QStringList &deeds = goal.history.deeds;
    const QString dialog = openDialog(look);
    auto doubt = find(summary, goal, look, dialog);
    if (!doubt && co_await isUntrue(summary, goal, dialog, picture))
        doubt = {localized("(hai fatto solo questo: %1. Fai ciò che manca ancora, o di' che non è "
                           "fatto)",
                           "(you have only done this: %1. Do what is still missing, or say that it "
                           "isn't done)")
                     .arg(deeds.join(", ")),
                 deeds.isEmpty() ? nothingDone()
                                 : told({"Fatto finora: %1. Non vedo che il resto sia fatto.",
                                         "Done so far: %1. I can't see that the rest is done."},
                                        deeds)};
    if (doubt)
        doubt->isRepeated = std::exchange(askedBack_, deeds.size()) == deeds.size();
    co_return doubt;
}

/// One that has come up since, with a choice
QString HandDoubts::openDialog(const ScreenLook &look) const {
    const auto app = eyes_.apps.front();
    if (!app || !app->frontWindow().isDialog || oldWindows_.contains(app->frontWindow().id))
        return {};
    const AppWindow &window = app->frontWindow();
    const auto buttons = std::ranges::count_if(look.shown, [&](const UIControl &one) {
        return one.kind == UIControl::Kind::button && window.frame.contains(one.frame->center());
    });
    return buttons < 2 ? QString() : app->title();
}

/// What stands on the screen may take in whoever sees it, so somebody is asked, too, who doesn't.
Task<bool> HandDoubts::isUntrue(QString summary, Goal goal, QString openDialog,
                                QString picture) const {
    const Judge judge(brain_);
    const Judge::Claim claim{.said = goal.talk, .done = goal.history.steps, .answer = summary};
    Judge::Claim atSight = claim, open = claim;
    atSight.picture = picture;
    atSight.seen =
        localized("\nL'immagine è lo schermo adesso. NO, se mostra che non è vero, per esempio con "
                  "un errore o una domanda.",
                  "\nThe picture is the screen now. NO, if it shows that this isn't true, for "
                  "instance by an error or a question.");
    if (!openDialog.isEmpty())
        open.seen = localized("\n«%1» è ancora al lavoro, o aspetta una risposta.",
                              "\n“%1” is still busy, or waits for an answer.")
                        .arg(openDialog);
    const Completion<std::optional<bool>> isTrueAtSight;
    const TaskSlot looking(complete(isTrueAtSight, judge.isTrue(atSight, 10s)));
    co_return co_await judge.isTrue(open, 10s) == false || co_await isTrueAtSight == false;
}

std::optional<HandDoubts::Doubt> HandDoubts::find(const QString &summary, const Goal &goal,
                                                  const ScreenLook &look,
                                                  const QString &openDialog) const {
    const bool isAnswer = // and no mere claim
        (ScreenRequest::kind(goal.said) == ScreenRequest::Kind::show &&
         std::ranges::any_of(Clause::of(goal.said), &Clause::asks)) ||
        tellsWhatIsSeen(summary, goal, look);
    const QString soFar = told({"Fatto finora: %1. ", "Done so far: %1. "}, goal.history.deeds);
    if (soFar.isEmpty() && vain_.isEmpty() && !(isAnswer && askedBack_)) // not even a step
        return Doubt{localized("(finora non hai fatto nulla: fai ciò che è stato chiesto. Usa done "
                               "solo se era già fatto, e allora di' questo)",
                               "(you haven't done anything yet: do what was asked. Use done only "
                               "if it had been done before, and then say that)"),
                     nothingDone()};
    if (!openDialog.isEmpty() && !WordsOfText(goal.said).hold(openDialog))
        return Doubt{localized("(«%1» aspetta ancora una risposta: non è finito)",
                               "(“%1” still waits for an answer: it isn't done)")
                         .arg(openDialog),
                     soFar + localized("Ma «%1» aspetta ancora una risposta.",
                                       "But “%1” still waits for an answer.")
                                 .arg(openDialog)};
    if (!vain_.isEmpty())
        return Doubt{
            told({"(senza effetto: %1. Guarda se è fatto davvero, e se no continua)",
                  "(without effect: %1. Look whether it is really done, and go on if it "
                  "isn't)"},
                 vain_),
            (isAnswer ? summary + ' ' : soFar) +
                told({"Non vedo se è riuscito: %1.", "I can't see whether this worked: %1."},
                     vain_)};
    return std::nullopt;
}

} // namespace vebo
