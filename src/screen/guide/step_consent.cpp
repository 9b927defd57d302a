/*
 * Decides whether a step may be done: by its rule, by a judge who knows what the user has said, or
 * by asking the user. refusal() returns nothing if the step may go on, and otherwise the sentence
 * that tells why not. It leaves the step's description in now_, and note(), called once the step
 * is done, moves it to done_, which the judge gets for later steps. agreed_ holds what the user
 * has just allowed, so that a second try needs no second question.
 */
#include "screen/guide/step_consent.h"

#include <QLineF>
#include <QPolygonF>

#include "base/enum_names.h"
#include "base/log.h"
#include "model/judge.h"
#include "platform/desktop.h"
#include "screen/guide/left_menu.h"
#include "screen/guide/sight.h"
#include "screen/operate/input_guard.h"
#include "screen/perceive/perception.h"

namespace vebo {

Task<std::optional<QString>> StepConsent::refusal(Step step) {
    const StepRule rule = ruleFor(step);
    now_ = tell(step);
    // Whoever writes the answer closes an open menu. Opened again, it may cover other texts.
    const bool isInMenu = touchedBy(step).value_or(UIControl()).kind == UIControl::Kind::menuItem;
    const QStringList held = isInMenu ? step.chosen + step.entered : QStringList();
    // An agreement holds for this deed among these texts: if they change, the step is decided
    // anew. A menu item with nothing chosen or entered is also known by what stands around it.
    const QString known = now_ + '\n' + (held.isEmpty() ? step.around : held.join('\n'));
    const bool isJudged = rule == StepRule::judged || rule == StepRule::types;
    // Under rules such as final it stays empty unless the user has agreed already, so no judge can
    // wave the step through.
    auto isWanted = rule == StepRule::moves || agreed_ == known ? std::optional(true)
                    : isJudged                                  ? co_await this->isWanted(step)
                                                                : std::nullopt;
    // Only a missing answer becomes a yes; a clear no still leads to the question.
    if (rule == StepRule::types) // it can be taken away again: no answer is no objection
        isWanted = isWanted.value_or(true);
    qCInfo(screenLog, "step: %s (%s)%s", qPrintable(enumName(rule)), rowFor(step),
           !isWanted   ? ", unclear"
           : *isWanted ? ""
                       : ", unwanted");
    // With now_ empty, note() returns early and agreed_ outlives the move. So the user can say
    // yes, the menu can be opened again, and its item passes without another question.
    if (rule == StepRule::moves) // which tells a judge nothing later on
        now_.clear();
    if (isWanted == true)
        co_return std::nullopt;
    // Comes before the question, so the user can't agree to such a step.
    if (rule == StepRule::refused)
        co_return localized("Non apro gli strumenti per sviluppatori né i file nel browser: quello "
                            "fallo tu.",
                            "I don't open developer tools or files in a browser: that one's "
                            "yours.");
    const bool isFinal = rule == StepRule::final;
    const QString question =
        localized("Sto per fare: %1. Di' «%2» o «no».", "About to: %1. Say “%2” or “no”.")
            .arg(now_ + tellPasted(step) + tellPlace(step),
                 isFinal ? localized("confermo", "confirm") : localized("sì", "yes"));
    using enum GuideQuestion::Yes;
    // No answer counts as a no. A final step needs the stricter kind of yes.
    if (co_await ask(question, isFinal ? confirm : any) != true)
        co_return localized("Ok, non lo faccio.", "Okay, I won't.");
    // Lasts until note() clears it.
    agreed_ = known;
    co_return std::nullopt;
}

void StepConsent::note() {
    if (now_.isEmpty()) // a menu that the answer has closed has to be opened again
        return;
    // Doing the step uses the agreement up: the same deed a second time is decided anew.
    agreed_.clear();
    done_ += std::exchange(now_, {});
}

Task<std::optional<bool>> StepConsent::isWanted(Step step) const {
    constexpr qsizetype most = 40;
    // After 55 deeds the judge gets the 16th to the 55th. The picture is passed as a function, so
    // it is taken only when called for.
    co_return co_await Judge(tools_.brain)
        .wants({.today = tools_.clock.now().date(),
                .done = done_.last(std::min(most, done_.size())),
                .said = talk_,
                .deed = now_,
                .place = tellPlace(step),
                .around = step.around,
                .picture = [=, this] { return pictureOf(step); }},
               20s); // else each step would be asked about
}

Task<QString> StepConsent::pictureOf(Step step) const {
    const auto ringAround = [&step](const std::optional<ComputerTarget> &target) {
        constexpr double size = 14; // points
        const auto place = target ? step.look.point(*target) : std::nullopt;
        QPolygonF ring;
        // Steps of 15 degrees give 25 points, the last on the first, which closes the ring.
        // Without a place the ring stays empty.
        for (int angle = 0; place && angle <= 360; angle += 15)
            ring += *place + QLineF::fromPolar(size, angle).p2();
        return ring;
    };
    const auto *drag = std::get_if<act::Drag>(&step.action);
    // A drag puts both rings into one stroke, its start first.
    const QPolygonF clicked =
        ringAround(targetOf(step.action)) + (drag ? ringAround(drag->to) : QPolygonF());
    // The first point of the ring chooses the display; without a ring it is the middle of the
    // front window.
    const auto sight = co_await Sight::ofPicture(
        tools_.eyes, clicked, clicked.value(0, step.app.frontWindow().frame.center()));
    co_return sight ? sight->jpeg : QString();
}

/// The user may go to the notch with the answer, which is no takeover.
Task<std::optional<bool>> StepConsent::ask(QString question, GuideQuestion::Yes yes) {
    guard_.questionBegins();
    // Lives as long as the question: a menu that an earlier step has opened would otherwise keep
    // the user's keys from Vebo.
    LeftMenu menu(tools_.clock, *tools_.eyes.desktop.keyboard);
    menu.watch();
    const auto grant = co_await tools_.question.ask(question, yes);
    guard_.questionEnds(true);
    // Empty if no grant came, false for notNow, true for any other grant.
    co_return grant ? std::optional(grant != GuideQuestion::Grant::notNow) : std::nullopt;
}

} // namespace vebo
