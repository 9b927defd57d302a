#include "screen/guide/step_consent.h"

#include "base/characters.h"
#include "base/fenced_text.h"
#include "base/visible_text.h"
#include "language/calendar_formatting.h"
#include "platform/desktop.h"
#include "screen/guide/left_menu.h"
#include "screen/operate/input_guard.h"
#include "screen/perceive/perception.h"

namespace vebo {

using PressRisk::Need;

/// "Look at my last call with Anna" has all the words of "Call Anna", and "Next" means what is said
/// around it: somebody who knows only the user's words tells whether that is part of them.
Task<bool> StepConsent::seemsWanted(AgentRisk::Question step) {
    if (step.need > Need::unlikely)
        co_return false;
    // What stands around it may turn a yes into a no, but talk nobody into a yes.
    if (step.need == Need::unlikely && !step.around.isEmpty() &&
        co_await opinionOf(step.what) != Brain::Opinion::yes)
        co_return false;
    const Brain::Opinion opinion = co_await opinionOf(step.what, step.around);
    co_return opinion == Brain::Opinion::yes ||
        (opinion == Brain::Opinion::unclear && step.need == Need::likely);
}

/// For a model that knows nothing else
QString StepConsent::toldOf(const QString &step, const QString &around) const {
    const QString there =
        localized("Intorno c'è scritto, dal più vicino: ", "Around it stands, the nearest first: ");
    constexpr qsizetype most = 6;
    const QStringList before = done_.last(std::min(most, done_.size()));
    const QString today = CalendarFormatting::fullDay(tools_.clock.now().date(), userLanguage());
    return localized("Oggi è %1. L'utente ha chiesto a un assistente di fare questo al computer: "
                     "«%2»\n",
                     "Today is %1. The user has asked an assistant to do this on their computer: "
                     "“%2”\n")
               .arg(today, visible(talk_)) +
           (before.isEmpty() ? QString()
                             : localized("Finora ha fatto: %1\n", "So far it has done: %1\n")
                                   .arg(before.join("; "))) +
           localized("Il suo prossimo passo: %1\n", "Its next step: %1\n").arg(step) +
           (around.isEmpty() ? QString() : there + fenced(visible(around)) + '\n');
}

Task<Brain::Opinion> StepConsent::opinionOf(QString step, QString around) {
    constexpr milliseconds patience = 20s; // else each step would be asked about
    const QString request =
        toldOf(step, around) +
        localized("Può farlo senza chiedere prima all'utente? SÌ, se il passo fa parte di ciò che "
                  "vuole o non cambia nulla che gli importi. NO, se fa altro da quello che ha "
                  "chiesto, o lo fa con più cose. Rispondi SÌ o NO, e nient'altro.",
                  "May it do that without asking the user first? YES when the step is part of what "
                  "they want, or does nothing that could matter to them. NO when it does something "
                  "else than they asked for, or does it with more things. Answer YES or NO, and "
                  "nothing else.");
    co_return co_await tools_.brain.opinion({}, request, patience);
}

/// "Double click “Rossi”" doesn't tell that he is checked out by it.
Task<QString> StepConsent::effectOf(AgentRisk::Question step) {
    constexpr qsizetype longest = 150;
    const QString beginning = localized("Il passo ", "It would ");
    const QString request =
        toldOf(step.what, step.around) +
        localized("Di' all'utente, in al massimo quindici parole, che cosa succede con questo "
                  "passo. Comincia con «%1».",
                  "Tell the user, in at most fifteen words, what happens by this step. Begin with "
                  "“%1”.")
            .arg(beginning.trimmed());
    const auto told = co_await tools_.brain.line(
        {.request = request, .maxTokens = 50, .patience = milliseconds(4s)});
    co_return told && told->startsWith(beginning)
        ? ". " + shortened(visible(*told).chopped(told->endsWith('.')), longest)
        : QString();
}

Task<bool> StepConsent::allows(AgentRisk::Question step) {
    now_ = step.what;
    if (const qsizetype times = step.isOnce ? done_.count(step.what) : 0)
        step.what +=
            localized(", un'altra volta", ", once more") +
            (times > 1
                 ? localized(" (l'ha già fatto %1 volte)", " (it was done %1 times)").arg(times)
                 : QString());
    const QString known = step.what + '\n' + step.around;
    if (!step.isOnce && (agreed_.contains(step.what) || agreed_.contains(known)))
        co_return true;
    if (co_await seemsWanted(step)) {
        agreed_ += known;
        co_return true;
    }
    const bool isFinal = step.need == Need::confirm || step.isFinal;
    const QString question =
        localized("Sto per fare: %1. Di' «%2» o «no».", "About to: %1. Say “%2” or “no”.")
            .arg(step.what + co_await effectOf(step),
                 isFinal ? localized("confermo", "confirm") : localized("sì", "yes"));
    const bool isAgreed = co_await ask(question, isFinal ? Yes::confirm : Yes::any) == true;
    const bool mayBeAny = step.what.startsWith(localized(PressRisk::pressingUnnamed));
    if (isAgreed && !isFinal && !mayBeAny)
        agreed_ += step.what;
    co_return isAgreed;
}

/// The user may go to the notch with the answer, which is no takeover.
Task<std::optional<bool>> StepConsent::ask(QString question, Yes yes) {
    guard_.questionBegins();
    LeftMenu menu(tools_.clock, *tools_.eyes.desktop.keyboard);
    menu.watch();
    const auto grant = co_await tools_.question.ask(question, yes);
    guard_.questionEnds(true);
    co_return grant ? std::optional(grant != GuideQuestion::Grant::notNow) : std::nullopt;
}

} // namespace vebo
