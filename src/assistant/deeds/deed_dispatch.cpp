/*
 * Carries out one deed by visiting it with Handlers, which picks the service for its type.
 * Commands to the desktop come back as a toast or an error, which show() turns into an outcome.
 * Questions pass through told(), which speaks the answer unless a brain is going to. What may take
 * a while is wrapped in inSight(). The DeedOrder that comes along settles who speaks: a brain that
 * is still answering, or Vebo itself.
 */
#include "assistant/deeds/deed_dispatch.h"

#include <QLocale>
#include <QRegularExpression>

#include "assistant/jobs/agent_router.h"
#include "assistant/services.h"
#include "assistant/voice/thinking.h"
#include "base/characters.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/calculator.h"
#include "language/words_of_text.h"
#include "model/notch/notch.h"

namespace vebo {

/// "12 miles are 19.3 km" tells that it is 19.308.
static bool tells(const QString &said, double value) {
    static const QRegularExpression number(R"(\d+(?:[.,]\d+)*)");
    for (auto numbers = number.globalMatch(said); numbers.hasNext();) {
        const QString written = numbers.next().captured();
        // Read in the user's way and in the C way, as a brain may write either. In Italian “19,3”
        // is understood by the first and “19.3” by the second; one fitting reading is enough.
        for (const QLocale &locale : {localeOf(userLanguage()), QLocale::c()}) {
            bool isNumber = false;
            const double told = locale.toDouble(written, &isNumber);
            // Half a percent off is still the same number. For 19.308 that is about 0.097, so 19.3
            // counts and 19 doesn't. For a value of 0 only 0 itself will do.
            if (isNumber && std::abs(told - value) <= std::abs(value) / 200)
                return true;
        }
    }
    return false;
}

/// One line for each deed. A forgotten one does not compile.
struct DeedDispatch::Handlers {
    using Outcome = Task<DeedOutcome>;

    DeedDispatch &self;
    const DeedOrder &order;
    // Only the first two members are given when this is built. This one and the next are derived
    // from them, so they have to be declared after them.
    Services &services = self.services_;
    Announce announce = order.announce;

    // The desktop
    Outcome operator()(const deed::OpenApp &d) const { return self.open(d, order); }
    Outcome
    operator()(const OneOf<deed::QuitApp, deed::SwitchToApp, deed::HideApp, deed::OpenURL,
                           deed::WebSearch, deed::YoutubeSearch, deed::Browser, deed::Window,
                           deed::OpenFolder, deed::NewFolder, deed::LastDownload, deed::Screenshot,
                           deed::SettingsPane> auto &d) const {
        return self.shown(services.commands.perform(d), order);
    }
    Outcome operator()(const deed::LockScreen &d) const {
        // The sentence is for a screen that goes dark at a brain's wish. When the user ordered it,
        // darkened() shows the plain outcome of the command instead.
        return self.darkened(services.commands.perform(d),
                             localized("Ho bloccato lo schermo.", "I've locked the screen."),
                             order);
    }
    Outcome operator()(const deed::SleepDisplay &d) const {
        return self.darkened(services.commands.perform(d),
                             localized("Ho spento lo schermo.", "I've turned the screen off."),
                             order);
    }
    Outcome operator()(
        const OneOf<deed::Volume, deed::Brightness, deed::DarkMode, deed::Wifi, deed::Bluetooth,
                    deed::Focus, deed::SpeakingSpeed, deed::RunShortcut> auto &d) const {
        return services.computer.perform(d, announce);
    }
    Outcome operator()(const deed::OwnSettings &d) const {
        // A name that is no page of the notch opens the settings page.
        services.model.notch().open(enumFromName<NotchPage>(d.page).value_or(NotchPage::settings));
        // What is known at once is wrapped as a finished task, so that every handler returns the
        // same type.
        return ready<DeedOutcome>({"shown"});
    }
    Outcome operator()(const deed::Battery &) const {
        return self.told(services.computer.battery(), "bolt.fill", order);
    }

    // Music
    Outcome operator()(const OneOf<deed::PlayMusic, deed::PlayMix, deed::Music> auto &d) const {
        return self.inSight(services.music.perform(d));
    }
    Outcome operator()(const deed::Media &d) const { return self.press(d.key, order); }

    // Time and weather
    Outcome operator()(const OneOf<deed::Timer, deed::Alarm, deed::ChangeAlarm, deed::ChangeTimer,
                                   deed::CancelTimer> auto &d) const {
        return ready(services.timers.perform(d, announce));
    }
    Outcome operator()(const deed::TimerStatus &) const {
        return self.told(
            ready(services.timers.status(order.isByBrain ? QString() : order.hints.utterance)),
            "timer", order);
    }
    Outcome operator()(const deed::Agenda &d) const {
        return self.told(services.calendar.agenda(d), "calendar", order);
    }
    Outcome operator()(const deed::Reminders &d) const {
        return self.told(services.calendar.reminders(d), "checklist", order);
    }
    Outcome operator()(
        const OneOf<deed::AddEvent, deed::AddReminder, deed::CompleteReminder> auto &d) const {
        return services.calendar.perform(d, announce);
    }
    Outcome operator()(const OneOf<deed::RemoveEntry, deed::ChangeEntry> auto &d) const {
        // Both deeds serve several kinds of entry: notes belong to the notes skill, all other
        // kinds to the calendar.
        return d.kind == EntryKind::note ? services.notes.perform(d)
                                         : services.calendar.perform(d, announce);
    }
    Outcome operator()(const deed::Weather &d) const {
        // The order of wrapping matters: inSight() ends with the search itself, so the sign of
        // thinking is gone before told() speaks the answer.
        return self.told(self.inSight(services.weather.tell(d, order.isToldByBrain())),
                         "cloud.sun.fill", order);
    }

    // Texts, files, facts and sums
    Outcome operator()(const deed::Look &d) const { return services.text.look(d.source); }
    Outcome operator()(const deed::Write &d) const {
        // A brain's text is put by the result service, while the user's own words are dictated.
        return order.isByBrain ? services.result.put(d) : services.text.dictate(d.text);
    }
    Outcome operator()(const deed::Note &d) const { return services.notes.perform(d, announce); }
    Outcome operator()(const deed::ReadNote &d) const { return ready(services.notes.perform(d)); }
    Outcome operator()(const deed::FindFiles &d) const {
        return self.told(self.inSight(services.files.find(d.query, d.kind)), "text.magnifyingglass",
                         order);
    }
    Outcome operator()(const deed::OpenResult &d) const { return services.files.open(d); }
    Outcome operator()(const deed::Remember &d) const {
        using enum MemorySkill::Wording;
        // Settles whose wording the fact counts as. From a brain it is that of others if foreign
        // texts are at hand and the user's own words don't hold the fact, else the brain's. From
        // the user it is that of others as soon as something was pasted, else their own.
        const bool isRead = order.isByBrain ? !services.brains.upper.foreignTexts().isEmpty() &&
                                                  !WordsOfText(order.hints.said()).hold(d.fact)
                                            : !services.turn.pasted.isEmpty();
        return ready(services.memory.perform(d, isRead            ? others
                                                : order.isByBrain ? brains
                                                                  : users));
    }
    Outcome operator()(const deed::Forget &d) const { return ready(services.memory.perform(d)); }
    Outcome operator()(const deed::Calculate &d) const {
        return self.told(ready(self.calculate(d.expression, order)), "equal", order);
    }
    Outcome operator()(const deed::TakeBack &d) const {
        using enum History::Extent;
        // The identifier is the number of a history entry, put there when the deed was looked up.
        // The entry is looked for again here, because it may have gone since; then the pointer is
        // null.
        const auto *done = services.history.entry(d.found.identifiers.value(0).toInt());
        // The entry is passed as a copy, so the coroutine doesn't depend on the history keeping it
        // in place. A whole take-back covers the request, otherwise just this one entry.
        return done ? self.takeBack(*done, d.isWhole ? request : one)
                    : ready(DeedOutcome::failed("that was taken back meanwhile"));
    }

    // Agents
    Outcome operator()(const deed::Delegate &d) const {
        return self.router_.delegate(d, order.hints, announce);
    }
    Outcome operator()(const deed::Orchestrate &d) const {
        return self.router_.orchestrate(d, order.hints, announce);
    }
    Outcome operator()(const deed::Status &d) const {
        return ready(services.agents.reports().speakStatus(d.project));
    }
    Outcome operator()(const deed::StopJob &d) const {
        return ready(services.agents.stopper().stop(d));
    }
    Outcome operator()(const deed::JobReport &d) const {
        return self.told(ready(services.agents.reports().report(d.id)), "doc.text", order);
    }
    Outcome operator()(const deed::Git &d) const { // a summary is the brain's to tell
        return services.git.handle(d, order.isToldByBrain() ? Announce::no : Announce::yes);
    }
    Outcome operator()(const deed::Usage &) const {
        return self.told(ready(self.usage()), "chart.bar.fill", order);
    }

    // The screen
    Outcome operator()(const deed::ShowMe &d) const {
        return begun([&] { services.guide.showMe(d.request, ownWords()); });
    }
    Outcome operator()(const deed::Walkthrough &d) const {
        return begun([&] { services.guide.walkthrough(d.task, ownWords()); });
    }
    Outcome operator()(const deed::AgentTask &d) const {
        services.guide.operate(d.task, order.hints.pasted);
        return ready<DeedOutcome>({"begun on the screen: " + d.task.value_or("")});
    }
    Outcome operator()(const deed::Draw &d) const {
        return begun([&] { services.guide.draw(d.what); });
    }

private:
    // What the user really said goes along where a brain has phrased the deed. For the user's own
    // order the guide gets an empty string.
    QString ownWords() const { return order.isByBrain ? order.hints.said().trimmed() : QString(); }
    /// The guide tells by itself how it goes on.
    static Outcome begun(const auto &begin) {
        // The outcome tells only that it has started. Nobody waits here for the guide to finish.
        begin();
        return ready<DeedOutcome>({"begun"});
    }
};

Task<DeedOutcome> DeedDispatch::begin(const Deed &deed, const DeedOrder &order) {
    // This is no coroutine: Handlers is gone when it returns, while the task may still run. So the
    // helpers that wait take their order by value, and a new one must do the same instead of
    // keeping a reference.
    return std::visit(Handlers{*this, order}, deed);
}

/// Enough to tell which text it is.
static QString firstWords(const QString &text) {
    constexpr qsizetype told = 6;
    // Line breaks and runs of spaces become single spaces first, so each piece is a word. Eight
    // words give the first six and an ellipsis; six or fewer come back whole.
    const QStringList words = text.simplified().split(' ');
    return words.first(std::min(words.size(), told)).join(' ') + (words.size() > told ? "…" : "");
}

Task<DeedOutcome> DeedDispatch::takeBack(History::Entry done, History::Extent extent) {
    // Taking back what is already undone does it again, so the same deed works both ways. The
    // extent plays no part then.
    if (done.isUndone)
        co_return co_await services_.history.doAgain(done.number);
    const auto undone = co_await services_.history.takeBack(done.number, extent);
    // The history's own reason is told if it gives one, else a general sentence. The error code is
    // passed on in both cases.
    if (!undone)
        co_return services_.io.failed(
            undone.error().message.isEmpty()
                ? localized("Questo non lo posso annullare.", "I can't take that back.")
                : undone.error().message,
            undone.error().code);
    constexpr int longestTold = 200;
    // The wording follows the effect noted with the entry: something removed is “put back”,
    // everything else is “undone”.
    const QString told = done.effect == History::Effect::removed
                             ? localized("Rimesso: «%1»", "Put back: “%1”")
                             : localized("Annullato: «%1»", "Undone: “%1”");
    const bool isText = done.kind == History::Kind::text;
    // Empty unless the history knows what stood there before; then the sentence ends with it.
    const QString now =
        undone->before.isEmpty()
            ? QString()
            : localized(" Ora di nuovo: %1.", " Now again: %1.").arg(undone->before);
    // The second sentence is appended only after arg() has filled the first. Joined earlier, a
    // “%1” within the old text would be taken for a place to fill.
    co_return services_.io.done(
        told.arg(isText ? firstWords(undone->about) : shortened(undone->about, longestTold)) + now,
        "arrow.uturn.backward", Announce::yes);
}

Task<DeedOutcome> DeedDispatch::shown(Task<Result<Toast>> command, DeedOrder order) {
    co_return show(co_await command, order);
}

Task<DeedOutcome> DeedDispatch::darkened(Task<Result<Toast>> command, QString told,
                                         DeedOrder order) {
    const Result<Toast> outcome = co_await command;
    // A failure is never covered by the sentence: it goes to show() like that of any other
    // command, whoever gave the order.
    const bool isTold = outcome && order.isByBrain;
    co_return isTold ? services_.io.done(told, "moon.fill", Announce::yes) : show(outcome, order);
}

DeedOutcome DeedDispatch::show(const Result<Toast> &outcome, const DeedOrder &order) {
    if (!outcome)
        return services_.io.failed(outcome.error().message, outcome.error().code);
    // A command that worked but has nothing to say ends quietly, without a report.
    if (outcome->text.isEmpty())
        return {"ok"};
    return services_.io.report(*outcome, order.announce);
}

Task<DeedOutcome> DeedDispatch::inSight(Task<DeedOutcome> deed) {
    std::optional<Thinking> thinking;
    // A deed that ends within 300 ms shows no sign at all, which spares the user a flicker. The
    // call is declared after `thinking` and so destroyed before it, as its lambda refers to that
    // variable. Both end with this coroutine.
    const DelayedCall begins =
        services_.clock.after(300ms, [&] { thinking.emplace(services_.model, services_.turn); });
    co_return co_await deed;
}

Task<DeedOutcome> DeedDispatch::told(Task<DeedOutcome> question, QString symbol, DeedOrder order) {
    DeedOutcome outcome = co_await question;
    // The outcome goes back untouched if a brain will tell it or there is no answer to tell. A
    // late order from a brain isn't held back here: its answer has ended, so Vebo has to speak.
    if (order.isToldByBrain() || !outcome.answer)
        co_return outcome;
    // An answer to a question is announced whatever the order says about announcing. One that
    // isn't done is told as a failure.
    if (outcome.kind == DeedOutcome::Kind::done)
        services_.io.confirm(*outcome.answer, symbol, Announce::yes);
    else
        services_.io.fail(*outcome.answer);
    co_return outcome;
}

Task<DeedOutcome> DeedDispatch::open(deed::OpenApp program, DeedOrder order) {
    // The result is shown before the wait for the window, so the user isn't kept waiting for it.
    const DeedOutcome outcome = show(co_await services_.commands.perform(program), order);
    co_await services_.commands.openedWindow(); // the next deed may write into it
    if (services_.model.notch().takesTyping())  // the user has begun to, and it took the keyboard
        services_.model.notch().openForTyping();
    co_return outcome;
}

Task<DeedOutcome> DeedDispatch::press(MediaKey key, DeedOrder order) {
    // Vebo's own player comes first if it gets this key; only otherwise does the key go to the
    // desktop.
    if (services_.player.getsKey(key))
        co_return co_await services_.musicControls.press(key);
    const Result<Toast> pressed = co_await services_.commands.perform(deed::Media{key});
    // Only “play” has this way out: when the desktop finds nothing to play, a mix is started. Any
    // other key, or any other error, is shown as it came.
    if (!pressed && pressed.error().code == Error::Code::notFound && key == MediaKey::play)
        co_return co_await services_.music.perform(deed::PlayMix{}); // "play music"
    co_return show(pressed, order);
}

DeedOutcome DeedDispatch::calculate(const QString &expression, const DeedOrder &order) {
    // The spoken sentence belongs to the turn of the request, with 0 where the order has none.
    const int request = order.hints.turn.value_or(0);
    const auto value = Calculator::evaluate(expression, order.hints.utterance, userLanguage());
    if (!value) {
        const QString sentence =
            localized("Non riesco a fare questo calcolo.", "I can't work that out.");
        services_.announcer.speakAnswer(sentence, request);
        return DeedOutcome::failed(sentence);
    }
    const QString number = Calculator::format(*value, userLanguage());
    const QString equation = expression + " = " + number;
    services_.model.notch().showToast({equation, "equal"}, 4s);
    // The brain may have given the result in its own sentence. The outcome then carries no answer,
    // and told() has nothing to add; otherwise the second field is what it speaks. The toast above
    // appears either way.
    if (tells(order.said, *value))
        return {equation};
    return {equation, localized("Fa %1.", "That's %1.").arg(number)}; // the brain knows the unit
}

DeedOutcome DeedDispatch::usage() const {
    const QString text = services_.agents.usage() + ' ' +
                         services_.brains.upper.runner().ledger().spoken(
                             userLanguage(), services_.clock.now().date());
    // The same text serves twice: as what the outcome says and as the answer that told() speaks.
    return {text, text};
}

} // namespace vebo
