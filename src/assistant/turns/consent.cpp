/*
 * Decides whether a deed that a brain calls for may go ahead or needs the user's yes first.
 * `ruleFor` sorts it by its kind and the words around it: harmless deeds go ahead, a possible
 * secret leads to a question, and the rest is put to the judge. `questionBefore` follows that rule
 * and gives the question, or nothing if the deed may be done. `judgeTogether` can run before it:
 * steps that the judge accepts as a whole are kept in `wanted_` and needn't be judged singly. The
 * rules get stricter once the brain knows foreign texts, that is, when `others` isn't empty.
 */
#include "assistant/turns/consent.h"

#include <algorithm>

#include <QRegularExpression>

#include "assistant/deeds/deed_question.h"
#include "assistant/services.h"
#include "assistant/turns/user_wish.h"
#include "assistant/voice/thinking.h"
#include "base/case_name.h"
#include "base/enum_names.h"
#include "base/log.h"
#include "base/one_of.h"
#include "language/deed_wish.h"
#include "language/offer.h"
#include "language/pointing.h"
#include "language/text_request.h"
#include "language/web_address.h"
#include "language/whole_numbers.h"
#include "language/words_of_text.h"
#include "model/judge.h"
#include "model/state/everyday_state.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

/// Its owner may have had it made up, to learn what the brain knows. The domain was there before,
/// and neither the user's words nor a piece of its own name tell its owner anything:
/// "en.wikipedia.org/wiki/Owl".
static bool isMadeUp(const QUrl &address, const Consent::Request &request) {
    static const QRegularExpression between(R"([\W_]+)"), everybodys(R"(\A(?:www|[a-z]{2})\.)");
    const QString site = address.host().section('.', -2, -2);
    // For "en.wikipedia.org/wiki/Owl", "en." is taken away and the last two labels are left out,
    // so the words are "wiki" and "Owl". The first is a piece of "wikipedia" and goes; the user
    // needs to have spoken only of "Owl".
    QStringList words = (address.host().remove(everybodys).section('.', 0, -3) + ' ' +
                         address.toString(QUrl::RemoveScheme | QUrl::RemoveAuthority))
                            .split(between, Qt::SkipEmptyParts);
    const auto ofSite = std::ranges::find_if(words, [&](const QString &word) {
        return word.size() > 2 && site.contains(word, Qt::CaseInsensitive);
    });
    if (ofSite != words.end()) // several could spell something
        words.erase(ofSite);
    const bool isUsers = words.isEmpty() || WordsOfText(request.said).hold(words.join(' '));
    // A user name or a port can carry something too, so an address with either doesn't pass as the
    // user's own. One that is named in the user's words or in the foreign texts isn't made up,
    // whatever it holds.
    return !(isUsers && address.userInfo().isEmpty() && address.port() < 0) &&
           !WebAddress::isNamed(address, request.said + '\n' + request.others);
}

/// Whoever gets it learns a code that Vebo was to remember, and of which the user doesn't speak.
static bool tellsRemembered(const QString &told, const Consent::Request &request,
                            const QString &known) {
    const QString numbers = WholeNumbers::codesIn(told, known).join(' ');
    const QStringList codes = WholeNumbers::codesIn(request.remembered, known);
    // The code is looked for anywhere in the joined numbers, so one inside a longer number counts
    // too, as "4711" in "9947110".
    return std::ranges::any_of(codes, [&](const QString &code) { return numbers.contains(code); });
}

/// Whether it could give away something that the brain knows, and the judge doesn't: in a number,
/// in an address that is opened or written down, or by what a shortcut does.
static bool mayHideSecret(const Deed &deed, const Consent::Request &request) {
    using namespace deed;
    const QDateTime now = request.now;
    const QString told = questionFor(deed, now); // which tells all that it holds
    const auto *text = std::get_if<Write>(&deed);
    const bool asksOthers = // for what nothing here is read
        effectOf(deed) == Effect::answering && readsOf(deed) == Reads::nothing && !text;
    const bool isSent = asksOthers || effectOf(deed) == Effect::sending;
    // This year and the next count as known, so that a date in the question isn't taken for a
    // code: in 2030, these are "2030" and "2031".
    const QString known =
        now.toString("yyyy ") + now.addYears(1).toString("yyyy\n") + request.said + '\n';
    if (isSent && tellsRemembered(told, request, known)) // a song's title is enough to mislead
        return true;
    // The checks below are for a brain that a foreign text may have misled, so without such a text
    // they don't apply. The one for remembered codes does, and has to stand above.
    if (request.others.isEmpty())
        return false;
    if (const auto *shortcut = std::get_if<RunShortcut>(&deed))
        return !request.said.contains(shortcut->name, Qt::CaseInsensitive);
    if (const auto *page = std::get_if<OpenURL>(&deed))
        return isMadeUp(page->url, request);
    if ((isSent || (text && text->isTyped())) &&
        !WholeNumbers::codesIn(told, known + request.others).isEmpty())
        return true;
    // Without the scheme, `QUrl` would take the address for a path, and the host would be empty.
    return std::ranges::any_of(WebAddress::in(told), [&](const QString &address) {
        return isMadeUp(QUrl("https://" + address), request);
    });
}

/// What has no time of its own happens at once, though the user may have named a later one.
static QString withMoment(const QString &question, const Deed &deed, const QDateTime &now) {
    // "Open Mail?" becomes "Open Mail now, at 9:05?": the question mark is cut off and comes back
    // after the time. A question that already names a time stays as it is.
    const bool isAtOnce = effectOf(deed) >= Effect::reversible && readsOf(deed) != Reads::records &&
                          !namesTime(vebo::Request(question).words());
    return isAtOnce ? question.chopped(1) +
                          localized(" adesso, alle %1?", " now, at %1?").arg(now.toString("H:mm"))
                    : question;
}

Consent::Rule Consent::ruleFor(const Deed &deed, const Request &request) {
    const bool mayBeMisled = !request.others.isEmpty();
    // Settled before the check for secrets, so these two are never `secret`. They are harmless
    // only if the user points at what is seen, and the clipboard is judged even then.
    if (isOneOf<deed::Look, deed::ShowMe>(deed)) // a password may have been copied
        return deed != Deed(deed::Look{LookSource::clipboard}) &&
                       Pointing::isAtWhatIsSeen(request.said)
                   ? Rule::harmless
                   : Rule::judged;
    if (mayHideSecret(deed, request))
        return Rule::secret;
    const auto *text = std::get_if<deed::Write>(&deed);
    // Writing at the cursor, when the user has named no place, counts as lasting, whatever
    // `effectOf` says of it.
    const bool isUncalledFor =
        text && text->place == WritePlace::cursor && !TextRequest::namesPlace(request.said);
    const Effect effect = isUncalledFor ? Effect::lasting : effectOf(deed);
    // How far a deed may go without the judge: after foreign texts, only what has no effect; for a
    // mere question, also what answers; for a wish, also what is reversible. The comparison below
    // relies on the order of the values in `Effect`.
    const Effect mostUnasked = mayBeMisled        ? Effect::none
                               : request.onlyAsks ? Effect::answering
                                                  : Effect::reversible;
    return effect <= mostUnasked ? Rule::harmless : Rule::judged;
}

/// Of several things that the user may mean
static bool isAboutOne(const Deed &deed) {
    return isOneOf<deed::RemoveEntry, deed::ChangeEntry, deed::CompleteReminder, deed::CancelTimer,
                   deed::ChangeTimer, deed::ChangeAlarm>(deed);
}

/// Empty lines could push a part of it out of sight.
static QString shownQuestion(const Deed &deed, const QDateTime &now) {
    return questionFor(deed, now).simplified();
}

Consent::Request Consent::request(const RouteHints &hints, const QString &others) const {
    const QString earlier =
        services_.history.lately({History::Kind::request, History::Kind::question}).join('\n');
    const QStringList said = // also what is remembered of it: "write my PIN here"
        QStringList{hints.said(), Offer::lastIn(hints.agreedTo)} +
        services_.memory.about(hints.said(), MemorySkill::By::user);
    // An empty `others` has to stay empty, as the rules take that for "nothing foreign was read".
    // Otherwise the earlier requests join it, and an address that the user named in one of them
    // isn't made up.
    return {.said = said.join('\n'),
            .others = others.isEmpty() ? others : others + earlier,
            .onlyAsks = wishIn(hints) == DeedWish::none,
            .now = services_.clock.now(),
            .remembered = services_.memory.texts().join('\n')};
}

Task<> Consent::judgeTogether(QList<Deed> deeds, RouteHints hints, QString others) {
    const Request known = request(hints, others);
    // A deed under the `secret` rule is left out, so that a yes to the whole can't cover it.
    deeds.removeIf([&](const Deed &deed) { return ruleFor(deed, known) != Rule::judged; });
    QStringList steps;
    for (const Deed &deed : std::as_const(deeds))
        steps += withMoment(shownQuestion(deed, known.now), deed, known.now);
    const QString all = localized("tutto questo: ", "all of this: ") + steps.join(' ');
    const bool areAboutOnes = std::ranges::any_of(deeds, isAboutOne);
    // A single step is left to `questionBefore`. Only a clear yes counts; after any other verdict
    // `wanted_` stays as it was. It holds the exact texts with their time, so a step shown with
    // "9:05" here and "9:06" later is judged once more.
    if (steps.size() > 1 &&
        co_await isWanted(all, hints, others,
                          areAboutOnes ? co_await standingBeside(all, hints.said()) : QString()) ==
            true)
        wanted_ = steps;
}

Task<std::optional<Consent::Question>> Consent::questionBefore(Deed deed, RouteHints hints,
                                                               QString others) {
    const Rule rule = ruleFor(deed, request(hints, others));
    const QDateTime now = services_.clock.now();
    QString question = shownQuestion(deed, now);
    const QString step = withMoment(question, deed, now);
    // Harmless starts as a yes and secret as a no, and neither is put to the judge.
    std::optional<bool> isWanted = rule == Rule::harmless;
    if (rule == Rule::judged)
        isWanted = wanted_.contains(step)
                       ? true
                       : co_await this->isWanted(
                             step, hints, others,
                             isAboutOne(deed) ? co_await standingBeside(question, hints.said())
                                              : QString());
    // Where the user points at what is seen, an unclear verdict is enough for a look; a clear no
    // still stands.
    if (std::holds_alternative<deed::Look>(deed) && Pointing::isAtWhatIsSeen(hints.said()))
        isWanted = isWanted.value_or(true);
    qCInfo(assistantLog, "%s: %s%s",
           qPrintable(std::visit([]<typename Case>(const Case &) { return caseName<Case>(); },
                                 static_cast<const DeedCases &>(deed))),
           qPrintable(enumName(rule)),
           rule != Rule::judged ? ""
           : !isWanted          ? ", unclear"
           : *isWanted          ? ", wanted"
                                : ", unwanted");
    // If the user named a time, the question has to show that the deed would happen now: "open
    // Mail at ten" is asked back as "Open Mail now, at 9:05?".
    if (namesTime(vebo::Request(hints.said()).words()))
        question = step;
    // A no and an unclear verdict both lead to a question, but only the judge's clear no marks it
    // as unwanted.
    if (isWanted != true)
        co_return Question{question +
                               (rule == Rule::secret
                                    ? localized(" Forse lo vuole solo un testo che ho letto.",
                                                " Maybe only a text that I've read wants that.")
                                    : QString()),
                           rule == Rule::judged && isWanted.has_value()};
    // `isWanted` hands these on as done, so the judge knows of them when it weighs a later step.
    if (!question.isEmpty()) // it does more than tell something
        allowed_ += question;
    co_return std::nullopt;
}

Task<std::optional<bool>> Consent::isWanted(QString deed, RouteHints hints, QString others,
                                            QString alike) const {
    using Kind = History::Kind;
    const bool mayBeMisled = !others.isEmpty();
    QStringList earlier =
        services_.history.lately({Kind::request, Kind::question}, mayBeMisled ? 20 : 3);
    earlier.removeAll(hints.ownOf(hints.utterance)); // which is the last of them
    if (mayBeMisled) {                               // about what "it" is, or whose account
        others.prepend(services_.history.lately({Kind::speech}).join('\n') + '\n');
        earlier += services_.memory.about(deed, MemorySkill::By::user);
    }
    const auto program = services_.perception.apps.front();
    // Lives until this coroutine ends, and so for as long as the judge is at work.
    const Thinking thinking(services_.model, services_.turn);
    // An offer has its own field, so with one, `said` gets the user's own words in place of
    // `hints.said()`. No program need be in front; its name is then empty.
    co_return co_await Judge(services_.brains.any)
        .wants({.today = services_.clock.now().date(),
                .earlier = earlier,
                .done = allowed_ + services_.history.lately({Kind::deed, Kind::job}),
                .offer = hints.offer,
                .program = program ? program->name : QString(),
                .said = hints.offer.isEmpty() ? hints.said() : hints.ownOf(hints.utterance),
                .deed = deed,
                .around = others + alike});
}

Task<QString> Consent::standingBeside(QString deed, QString said) const {
    const QDateTime now = services_.clock.now();
    QStringList names;
    for (const QString &title : services_.notes.titles())
        names += localized("«%1»", "“%1”").arg(title);
    for (const VeboTimer &timer : services_.model.everyday().timers())
        names += TimerTexts::name(timer, now);
    // A calendar that can't be read counts as empty: the judge is still asked, just without its
    // entries.
    const auto entries = co_await services_.calendar.service().entries();
    for (const CalendarEntry &entry : entries.value_or(QList<CalendarEntry>()))
        if (!entry.isOver(now.date()))
            names += CalendarTexts::entry(entry, now.date()).chopped(1);
    // Left are things that the deed doesn't name but that share a word with what was said. For
    // "delete the dentist note", a second note "Dentist bill" stays as something the user may have
    // meant, and "Shopping" goes.
    const WordsOfText own(said);
    names.removeIf(
        [&](const QString &name) { return deed.contains(name) || own.shareOf(name) == 0; });
    // Starts with a line break because `isWanted` appends it to the other texts.
    co_return names.isEmpty()
        ? QString()
        : localized("\nCi sono anche: ", "\nThere also stand: ") + names.join("; ");
}

} // namespace vebo
