#include "assistant/turns/deed_requests.h"

#include <QRegularExpression>

#include "assistant/services.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "model/state/music_state.h"

namespace vebo {

Task<DeedOutcome> DeedRequests::perform(Deed deed, DeedOrder order) {
    if (order.isByBrain) {
        const auto doubt = examine(deed, order);
        const auto question = co_await questionBefore(deed, doubt);
        if (!question)
            co_return question.error();
        if (*question)
            co_return putOff(**question, deed, order);
        if (isWaiting(order) && effectOf(deed) != Effect::none)
            co_return putOff({}, deed, order);
    }
    if (const auto *forget = std::get_if<deed::Forget>(&deed))
        if (const auto fact = services_.memory.doubtful(*forget))
            co_return putOff(localized("Dimentico «%1»?", "Forget “%1”?").arg(*fact),
                             deed::Forget{*fact}, order);
    const bool isNext = turn_ != order.hints.turn;
    if (effectOf(deed) != Effect::none)
        turn_ = order.hints.turn;
    if (const auto *former =
            order.isByBrain && isNext ? formerOf(deed, order.hints.said()) : nullptr) {
        const QString before = former->about;
        const DeedOutcome outcome = co_await services_.history.replace(
            former->number, [=, this] { return performer_.perform(deed, order); });
        if (outcome.kind == DeedOutcome::Kind::done && outcome.text != before &&
            !correctsLast(order.hints.said()))
            services_.io.speak(localized("Annullato: «%1»", "Undone: “%1”").arg(before),
                               SpeechKind::answer);
        co_return outcome;
    }
    co_return co_await performer_.perform(std::move(deed), std::move(order));
}

/// A brain makes anew what the user only wants to be different: "no, the milk", "too early, at 8",
/// "the florist has moved". Whoever says again what it is, or what it is called, wants another one.
const History::Entry *DeedRequests::formerOf(Deed deed, const QString &said) const {
    constexpr auto options =
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::MultilineOption;
    static const QRegularExpression another(R"(\b(?:also|another|as well|altr[ao]|anche)\b|\btoo$)",
                                            options);
    static const QRegularExpression goingOn(R"(^(?:(?:ah|eh|oh)\W+)?(?:and|e)\s)", options);
    constexpr const char *changing[] = {"cambia", "rimandato", "sposta",    "spostato",
                                        "change", "moved",     "postponed", "rang"};
    const QString *const name = nameIn(deed);
    const bool isAlarm = isOneOf<deed::Alarm>(deed);
    const auto *last = services_.history.newest({History::Kind::deed}, History::aWhile);
    if (!last || (!name && !isAlarm))
        return nullptr;
    if (last->undo && last->sort == int(deed.index()) && correctsLast(said))
        return isAlarm || OwnWords(*name).tellOf(last->thing) || OwnWords(last->thing).tellOf(*name)
                   ? last
                   : nullptr;
    const auto *same = services_.history.lastOf(int(deed.index()), name ? *name : QString());
    const OwnWords own(said), title(name ? *name : QString());
    const bool isNamed = name ? own.addedBy(*name).isEmpty() : IntentParser::wantsAlarm(said);
    const bool isChanged =
        name ? std::ranges::any_of(
                   changing, [&](const char *word) { return own.say(word) && !title.say(word); })
             : !isNamed && own.say("alarm|sveglia");
    const bool isAnother = said.contains(another) || // "and the milk" goes on the same list
                           (!isOneOf<deed::Note>(deed) && said.contains(goingOn));
    return (isChanged || (same == last && !isNamed)) && !isAnother ? same : nullptr;
}

/// What a brain mixes up or leaves open stands in the user's own words.
void DeedRequests::settle(Deed &deed, const QString &said) const {
    if (auto *entry = std::get_if<deed::RemoveEntry>(&deed);
        entry && entry->kind == EntryKind::note && entry->line)
        services_.notes.settle(entry->name, *entry->line);
    if (auto *entry = std::get_if<deed::ChangeEntry>(&deed);
        entry && entry->kind == EntryKind::note)
        services_.notes.settle(entry->name, entry->change);
    if (auto *file = std::get_if<deed::OpenResult>(&deed); file && !file->query)
        file->query = services_.files.nameOf(file->index.value_or(0));
    if (auto *timer = std::get_if<deed::CancelTimer>(&deed)) {
        static const QRegularExpression both(
            R"(\b(?:timer (?:e|and) (?:\w+ )?(?:sveglia|alarm)|(?:sveglia|alarm) (?:e|and) (?:\w+ )?timer)\b)"
            R"((?=$|\W+(?:$|ma\b|but\b|please\b|per favore\b)))",
            QRegularExpression::CaseInsensitiveOption);
        timer->isOne = IntentParser::namesOneTimer(said);
        if (const auto match = both.match(said); match.hasMatch())
            timer->label = match.captured();
    }
    if (auto *alarm = std::get_if<deed::Alarm>(&deed); alarm && alarm->day) {
        constexpr V::Phrase tomorrow[] = {"domani", "tomorrow"}; // a date would be beyond doubt
        const auto date = services_.clock.now().date().addDays(1).toString(Qt::ISODate);
        if (alarm->day == date && Request(said).words().containsAnyOf(tomorrow))
            alarm->day = "tomorrow";
    }
}

Consent::Wish DeedRequests::wishIn(const DeedOrder &order) const {
    const auto playing = services_.model.music().nowPlaying();
    return {.mayBeMisled = order.mayBeMisled,
            .said = order.hints.said(),
            .pasted = order.hints.pasted.join('\n'),
            .namesProgram =
                [this](const QString &program, const QString &words) {
                    return services_.commands.isNamed(program, words);
                },
            .agreedTo = order.hints.agreedTo,
            .agreed = order.hints.agreed,
            .told = order.told + services_.memory.rendered(),
            .playing = playing ? playing->line() : QString(),
            .justDone = services_.history.things(),
            .hasRead = order.hasRead,
            .isAnother = turn_ == order.hints.turn};
}

bool DeedRequests::isDoubtful(const Deed &deed, DeedOrder order) const {
    order.mayBeMisled = order.hasRead = true;
    return Consent::question(deed, wishIn(order)).has_value();
}

std::optional<QString> DeedRequests::examine(Deed &deed, DeedOrder &order) {
    settle(deed, order.hints.said());
    const Consent::Wish wish = wishIn(order);
    Consent::keepToOwnWords(deed, wish);
    return Consent::question(deed, wish);
}

/// Only the calendar knows what a change would replace, and only the timers which would go.
Task<CalendarSkill::Question> DeedRequests::questionBefore(Deed deed,
                                                           std::optional<QString> doubt) {
    if (const auto *removed = std::get_if<deed::RemoveEntry>(&deed);
        removed && removed->kind != EntryKind::note)
        co_return co_await services_.calendar.question(*removed, doubt.has_value());
    if (const auto *changed = std::get_if<deed::ChangeEntry>(&deed);
        changed && changed->kind != EntryKind::note)
        co_return co_await services_.calendar.question(*changed, doubt.has_value());
    if (const auto *timer = std::get_if<deed::CancelTimer>(&deed); timer && doubt) {
        const QString names = services_.timers.namesOf(*timer);
        co_return names.isEmpty()
            ? std::nullopt
            : std::optional(localized("Annullo %1?", "Cancel %1?").arg(names));
    }
    co_return doubt;
}

bool DeedRequests::isWaiting(const DeedOrder &order) const {
    return putOff_.request == order.hints.turn && services_.confirmations.isOpen();
}

DeedOutcome DeedRequests::putOff(const QString &question, const Deed &deed,
                                 const DeedOrder &order) {
    if (!services_.confirmations.isOpen() || order.hints.turn > putOff_.lastRequest)
        putOff_ = {.lastRequest = services_.turn.turn};
    putOff_.request = order.hints.turn;
    putOff_.deeds.append(deed);
    if (!question.isEmpty()) {
        putOff_.questions.append(question);
        services_.confirmations.requestYes(
            putOff_.questions.join(' '),
            [=, this] { return doAfterAll(std::exchange(putOff_.deeds, {}), order); }, nullptr);
    }
    return {.text = question.isEmpty() ? "not done yet: it follows once the user has said yes"
                                       : "not done yet, the user was asked: " + question,
            .kind = DeedOutcome::Kind::askedBack};
}

/// What a brain would have told the user, Vebo tells now.
Task<> DeedRequests::doAfterAll(QList<Deed> deeds, DeedOrder order) {
    order.isByBrain = false;
    order.announce = Announce::yes;
    for (const Deed &deed : std::as_const(deeds))
        co_await performer_.perform(deed, order);
}

} // namespace vebo
