/*
 * Words the question whether a deed should be done, in the user's language. questionFor() visits
 * the deed with Questions, which has a wording for each type that has an effect. The sentence's
 * own quotation marks carry a tag while texts are filled in; all others are then replaced and the
 * tag is removed. So a text within the question can't seem to end its quotation and go on as part
 * of the sentence. An empty result means that there is nothing to ask.
 */
#include "assistant/deeds/deed_question.h"

#include <QDir>
#include <QRegularExpression>
#include <QUuid>

#include "base/characters.h"
#include "base/enum_names.h"
#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/agent_names.h"
#include "language/new_moment.h"
#include "language/web_address.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/media_toast.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

namespace {

template <typename Case, size_t count>
QString of(Case one, const std::pair<Case, Text> (&texts)[count]) {
    // A case that isn't listed gives an empty text. These texts aren't tagged like those in
    // Questions, so quotation marks written in them would end up as plain apostrophes.
    for (const auto &[known, text] : texts)
        if (known == one)
            return localized(text);
    return {};
}

/// Follows the quotation marks of a sentence itself, until those in a call's texts are replaced. No
/// text can know it.
const QString &ownMark() {
    // Made once and then kept, because the patterns that contain it are built only once too. In
    // this format it is all hex digits, which have no special meaning in a pattern.
    static const QString mark = QUuid::createUuid().toString(QUuid::Id128);
    return mark;
}

QString withOwnMarksAlone(QString sentence) {
    static const QRegularExpression others(quotationMark + ("(?!" + ownMark()) + ')');
    // The order matters: first every mark without the tag becomes an apostrophe, then the tags go.
    // A text like a” b comes out as “a' b”, still within one pair of marks. With the tags removed
    // first, the two sorts couldn't be told apart.
    return sentence.replace(others, "'").remove(ownMark());
}

struct Questions {
    const QDateTime &now;

    static QString localized(const auto &...texts) {
        static const QRegularExpression mark(QString("(%1)").arg(quotationMark));
        // Hides the function of the same name for this whole struct, so that each template is
        // tagged before arg() puts a text into it. Tagging after that would also mark the
        // quotation marks of the text.
        return vebo::localized(texts...).replace(mark, "\\1" + ownMark());
    }

    // What is written down
    QString operator()(const deed::AddEvent &d) const {
        // The deed counts minutes and the duration is worded from seconds: 90 minutes are passed
        // as 5400.
        const QString length =
            d.minutes ? localized(", per %1", ", for %1").arg(TimerTexts::duration(60 * *d.minutes))
                      : QString();
        return localized("Metto in calendario %1?", "Put on the calendar: %1?")
            .arg(described(d.title, d.start) + length);
    }
    QString operator()(const deed::AddReminder &d) const {
        // A reminder without a time says so, so that the user can notice it before agreeing.
        return localized("Ti ricordo %1?", "Remind you of %1?")
            .arg(described(d.title, d.due.value_or("")) +
                 (d.due ? "" : localized(", senza ora", ", without a time")));
    }
    QString operator()(const deed::Alarm &d) const {
        return localized("Metto una sveglia %1?", "Set an alarm for %1?")
            .arg(when(d.day, QTime(d.hour, d.minute)) + named(d.label));
    }
    QString operator()(const deed::ChangeAlarm &d) const {
        // Both texts go into a single arg() call. Two calls in a row would let a “%2” inside the
        // first text be filled with the second.
        return localized("Sposto %1 a %2?", "Move %1 to %2?")
            .arg(d.name.value_or(localized("la sveglia", "the alarm")), when(d.day, d.time));
    }
    QString operator()(const deed::Note &d) const {
        // A note found before is added to, and its identifier is also the name shown here. Without
        // one, a new note is written.
        if (!d.found.identifiers.isEmpty())
            return localized("Aggiungo alla nota «%1»: «%2»?", "Add to the note “%1”: “%2”?")
                .arg(d.found.identifiers.first(), d.text);
        return localized("Scrivo la nota «%1»?", "Write the note “%1”?")
            .arg((d.title ? *d.title + ": " : QString()) + d.text);
    }
    QString operator()(const deed::ReadNote &d) const {
        return localized("Leggo la nota «%1»?", "Read the note “%1”?").arg(d.name);
    }
    QString operator()(const deed::Remember &d) const {
        return localized("Tengo a mente il fatto «%1»?", "Remember the fact “%1”?").arg(d.fact);
    }
    QString operator()(const deed::Timer &d) const {
        return localized("Metto un timer di %1?", "Set a timer for %1?")
            .arg(TimerTexts::duration(d.seconds) + named(d.label));
    }
    QString operator()(const deed::ChangeTimer &d) const {
        // The seconds are the new length, or a signed difference if areMore is set: 300 makes the
        // timer five minutes longer, -300 five minutes shorter. The sign is told by the verb, so
        // the duration itself is shown without it.
        return (!d.areMore      ? localized("Cambio %2: %1?", "Change %2 to %1?")
                : d.seconds > 0 ? localized("Allungo %2 di %1?", "Make %2 %1 longer?")
                                : localized("Accorcio %2 di %1?", "Make %2 %1 shorter?"))
            .arg(TimerTexts::duration(std::abs(d.seconds)),
                 d.label.value_or(localized("il timer", "the timer")));
    }

    QString operator()(const deed::Write &d) const {
        // Writing over the latest text is asked differently from plain writing, as the user would
        // lose what stands there.
        return (d.place == WritePlace::latest
                    ? localized("Al posto di quel testo scrivo «%1»?", "Replace that text by “%1”?")
                    : localized("Scrivo «%1»?", "Write “%1”?"))
            .arg(d.text);
    }

    // What ends or changes
    QString operator()(const deed::RemoveEntry &d) const {
        // With a line given, only that line leaves the entry. Otherwise the whole entry goes, and
        // the question says that a note is moved to the trash while other kinds are removed.
        return d.line ? localized("Tolgo «%1» da «%2»?", "Take “%1” off “%2”?").arg(*d.line, d.name)
                      : (d.kind == EntryKind::note
                             ? localized("Sposto %1 nel cestino?", "Move %1 to the trash?")
                             : localized("Tolgo %1?", "Remove %1?"))
                            .arg(entry(d));
    }
    QString operator()(const deed::ChangeEntry &d) const {
        if (d.line)
            return localized("In «%3» «%1» diventa «%2»?", "Change “%1” to “%2” in “%3”?")
                .arg(*d.line, d.change, d.name);
        // Renaming is checked first, as it is worded alike for every kind. After that the change
        // is a text to add for a note, and a new time for the others.
        return (d.isName ? localized("%1 si chiama poi «%2»?", "Rename %1 to “%2”?")
                : d.kind == EntryKind::note ? localized("Completo %1 con «%2»?", "Add to %1: “%2”?")
                                            : localized("Sposto %1 a «%2»?", "Move %1 to “%2”?"))
            .arg(entry(d), d.change);
    }
    QString operator()(const deed::CancelTimer &d) const {
        // Without a label the question names the timers and alarms as a whole, so that the user
        // hears how far it reaches.
        return localized("Annullo %1?", "Cancel %1?")
            .arg(d.label.value_or(localized("i timer e le sveglie", "the timers and alarms")));
    }
    QString operator()(const deed::CompleteReminder &d) const {
        return localized("Segno come fatto «%1»?", "Mark “%1” as done?").arg(d.title);
    }
    QString operator()(const deed::Forget &d) const {
        return localized("Dimentico «%1»?", "Forget “%1”?").arg(d.fact);
    }
    QString operator()(const deed::TakeBack &d) const {
        // By now the search has replaced this with the history's own words. For a whole request
        // that is a list joined by semicolons.
        return localized("Annullo questo: «%1»?", "Undo this: “%1”?").arg(d.what.value_or(""));
    }

    // Programs, pages and windows
    QString operator()(const OneOf<deed::OpenApp, deed::SwitchToApp> auto &d) const {
        return opened(d.app);
    }
    QString operator()(const deed::QuitApp &d) const {
        // Each identifier stands for a window. One isn't worth telling, but three add “, with its
        // 3 windows”.
        const qsizetype windows = d.found.identifiers.size();
        return localized("Chiudo %1%2?", "Close %1%2?")
            .arg(d.app,
                 windows > 1
                     ? localized(", con le sue %1 finestre", ", with its %1 windows").arg(windows)
                     : QString());
    }
    QString operator()(const deed::HideApp &d) const {
        return localized("Nascondo %1?", "Hide %1?").arg(d.app);
    }
    QString operator()(const deed::OpenURL &d) const { return opened(WebAddress::shown(d.url)); }
    QString operator()(const OneOf<deed::WebSearch, deed::YoutubeSearch> auto &d) const {
        return localized("Cerco sul web «%1»?", "Search the web for “%1”?").arg(d.query);
    }
    QString operator()(const deed::Weather &d) const {
        // The same deed can also change the user's own city. That has to be asked as such, and not
        // as a question about the weather.
        return (d.isHome ? localized("«%1» diventa la tua città?", "Make “%1” your own city?")
                         : localized("Chiedo che tempo fa a «%1»?", "Ask for the weather in “%1”?"))
            .arg(d.city.value_or(localized("casa tua", "your city")));
    }
    QString operator()(const deed::Browser &d) const {
        using enum BrowserAction;
        return of(d.action, {{newTab, {"Apro una nuova scheda?", "Open a new tab?"}},
                             {closeTab, {"Chiudo la scheda?", "Close the tab?"}},
                             {reopenTab, {"Riapro l'ultima scheda?", "Reopen the last tab?"}},
                             {back, {"Torno alla pagina prima?", "Go back a page?"}},
                             {forward, {"Vado alla pagina dopo?", "Go forward a page?"}},
                             {reload, {"Ricarico la pagina?", "Reload the page?"}}});
    }
    QString operator()(const deed::Window &d) const {
        // All actions but minimizing share one wording.
        return d.action == WindowAction::minimize
                   ? localized("Riduco la finestra a icona?", "Minimize the window?")
                   : localized("Sposto o ridimensiono la finestra?", "Move or resize the window?");
    }
    QString operator()(const deed::FindFiles &d) const {
        return localized("Cerco i file «%1»?", "Look for the files “%1”?").arg(d.query);
    }
    QString operator()(const deed::OpenResult &d) const {
        // The file is named as the user asked for it, and the folder comes from the path that was
        // found. It is shown relative to home: Documents/a.pdf in the home folder gives
        // “Documents”.
        const QString folder = QFileInfo(d.found.identifiers.value(0)).path();
        return localized("Apro il file %1 in «%2»?", "Open the file %1 in “%2”?")
            .arg(d.query.value_or(""), QDir::home().relativeFilePath(folder));
    }

    // The computer
    QString operator()(const deed::Volume &d) const {
        using enum VolumeChange::Kind;
        // Setting the volume to 0 is the same as muting for the user, so both get the same
        // question and not “Volume to 0%?”.
        const bool silences = d.change.kind == mute || d.change == VolumeChange{set, 0};
        return silences ? localized("Tolgo l'audio?", "Turn the sound off?")
               : d.change.kind == set
                   ? localized("Volume al %1%?", "Volume to %1%?").arg(d.change.level)
                   : of(d.change.kind, {{up, {"Alzo il volume?", "Turn the volume up?"}},
                                        {down, {"Abbasso il volume?", "Turn the volume down?"}},
                                        {unmute, {"Riaccendo l'audio?", "Turn the sound on?"}}});
    }
    QString operator()(const deed::Brightness &d) const {
        return d.up ? localized("Schermo più luminoso?", "Make the screen brighter?")
                    : localized("Schermo meno luminoso?", "Make the screen darker?");
    }
    QString operator()(const deed::DarkMode &d) const {
        // A wish that doesn't say on or off is asked as turning it on.
        return switched(localized("il tema scuro", "dark mode"), d.on.value_or(true));
    }
    QString operator()(const deed::Wifi &d) const { return switched("Wi-Fi", d.on); }
    QString operator()(const deed::Bluetooth &d) const { return switched("Bluetooth", d.on); }
    QString operator()(const deed::Focus &d) const {
        return switched(localized("«Non disturbare»", "“Do not disturb”"), d.on);
    }
    QString operator()(const deed::RunShortcut &d) const {
        return localized("Eseguo «%1»?", "Run “%1”?").arg(d.name);
    }

    // Music
    QString operator()(const deed::PlayMusic &d) const {
        return localized("Cerco la musica «%1»?", "Look for the music “%1”?").arg(d.what);
    }
    QString operator()(const deed::Media &d) const {
        // The key is named by the text of its toast, so question and toast use the same words.
        return localized("Musica: %1?", "Music: %1?").arg(mediaToast(d.key).text);
    }

    // Agents and the screen
    QString operator()(const deed::Delegate &d) const {
        // Adds the project, and the session if an earlier one is to go on. An empty session or
        // “new” needs no mention.
        const QString place =
            (d.project.isEmpty() ? "" : " in " + d.project) +
            (d.session.isEmpty() || d.session == "new"
                 ? QString()
                 : localized(", nella sessione di prima", ", in its last session"));
        // With the task “fix the tests”, the project “site” and an unknown agent this reads: Hand
        // “fix the tests” to an agent in site?
        return localized("Affido a %3 «%1»%2?", "Hand “%1” to %3%2?")
            .arg(d.task, place, agentCalled(d.agent));
    }
    QString operator()(const deed::Orchestrate &d) const {
        QStringList jobs;
        // One question covers all jobs, so each is listed with its project, agent and task before
        // any of them starts.
        for (const deed::Orchestrate::Task &one : d.tasks)
            jobs += one.project + ", " + agentCalled(one.agent) + ": " + one.task;
        return localized("Faccio partire questi lavori? %1.", "Start these jobs? %1.")
            .arg(jobs.join("; "));
    }
    QString operator()(const deed::Git &d) const {
        using enum GitCommand;
        // Pushing and opening a pull request both make the changes public, so they share this
        // wording.
        constexpr Text publishing{"Pubblico le modifiche?", "Publish the changes?"};
        const QString text =
            of(d.command,
               {{commit, {"Faccio un commit?", "Commit the changes?"}},
                {commitAndPush,
                 {"Faccio un commit e lo pubblico?", "Commit the changes and publish them?"}},
                {push, publishing},
                {pr, publishing},
                {merge, {"Unisco le modifiche?", "Merge the changes?"}},
                {undo,
                 {"Un commit non lo annullo. Annullo quello che l'agente non ha "
                  "ancora committato?",
                  "I can't undo a commit. Undo what the agent hasn't committed "
                  "yet?"}}});
        if (text.isEmpty()) // it only tells what has changed
            return {};
        const auto agent = enumFromName<AITarget>(d.agent);
        const QString whose =
            agent ? localized(" (il lavoro di %1)", " (the work of %1)").arg(displayName(*agent))
                  : "";
        constexpr qsizetype most = 600;
        QString files = d.found.identifiers.join(", ");
        // Up to 600 characters of file names are shown in full. A longer list is cut, so the
        // number of files goes in front and the user still hears how many there are.
        if (files.size() > most)
            files = localized("%1 file, ", "%1 files, ").arg(d.found.identifiers.size()) +
                    shortened(files, most);
        // The question mark is taken off, the details follow and a new one ends it. “Commit the
        // changes?” for the project “site” with two files becomes “Commit the changes in site:
        // a.cpp, b.cpp?”.
        return in(text, d.project.value_or("")).chopped(1) + whose +
               (files.isEmpty() ? "" : ": " + files) + '?';
    }
    QString operator()(const deed::StopJob &d) const {
        // More than one identifier means that other jobs wait for this one and stop with it, which
        // the question has to say.
        return in(localized("Fermo %1%2?", "Stop %1%2?")
                      .arg(d.agent.isEmpty() ? localized("il lavoro dell'agente", "the agent's job")
                                             : d.agent,
                           d.found.identifiers.size() > 1
                               ? localized(" e ciò che lo aspetta", " and what waits for it")
                               : QString()),
                  d.project);
    }
    QString operator()(const deed::ShowMe &d) const {
        return localized("Guardo lo schermo per «%1»?", "Look at the screen for “%1”?")
            .arg(d.request);
    }
    QString operator()(const deed::Walkthrough &d) const {
        return localized("Guardo lo schermo e ti guido in «%1»?",
                         "Look at the screen and guide you through “%1”?")
            .arg(d.task);
    }
    QString operator()(const deed::Draw &d) const {
        return localized("Disegno «%1»?", "Draw “%1”?").arg(d.what);
    }

    // What names nothing
    QString operator()(const deed::OpenFolder &) const {
        return localized("Apro una cartella?", "Open a folder?");
    }
    QString operator()(const OneOf<deed::SettingsPane, deed::OwnSettings> auto &) const {
        return localized("Apro le impostazioni?", "Open the settings?");
    }
    QString operator()(const deed::NewFolder &) const {
        return localized("Creo una cartella?", "Make a new folder?");
    }
    QString operator()(const deed::LastDownload &) const {
        return localized("Apro l'ultimo file scaricato?", "Open the latest download?");
    }
    QString operator()(const deed::Screenshot &) const {
        return localized("Salvo una foto dello schermo?", "Save a picture of the screen?");
    }
    QString operator()(const deed::SpeakingSpeed &d) const {
        // The sign of the step gives the direction, and 0 stands for going back to the usual
        // speed.
        return d.step > 0   ? localized("Parlo più veloce?", "Speak faster?")
               : d.step < 0 ? localized("Parlo più lento?", "Speak slower?")
                            : localized("Parlo alla velocità di prima?", "Speak as fast as usual?");
    }
    QString operator()(const deed::LockScreen &) const {
        return localized("Blocco lo schermo?", "Lock the screen?");
    }
    QString operator()(const deed::SleepDisplay &) const {
        return localized("Spengo lo schermo?", "Turn the screen off?");
    }
    QString operator()(const deed::PlayMix &) const {
        return localized("Metto un po' di musica?", "Play some music?");
    }
    QString operator()(const deed::Music &) const {
        return localized("Cambio la coda o le playlist?", "Change the queue or the playlists?");
    }
    QString operator()(const deed::AgentTask &d) const {
        return localized("Uso mouse e tastiera per «%1»?", "Use the mouse and keyboard for “%1”?")
            .arg(d.task.value_or(""));
    }
    QString operator()(const deed::Look &d) const {
        return localized("Posso leggere %1?", "May I read %1?").arg(nameOf(d.source));
    }
    /// Whatever does something has its line here: a forgotten one does not compile.
    template <typename Case>
    QString operator()(const Case &) const {
        // The overloads for one type or a named group win over this open one, so only deeds
        // without a line of their own arrive here. They may have no effect, and their empty
        // question asks for nothing.
        static_assert(Case::effect == Effect::none);
        return {};
    }

private:
    static QString agentCalled(const QString &name) {
        // The name may be that of an agent or of the program it runs as, tried in this order. If
        // neither fits, the question speaks of “an agent” and doesn't repeat the unknown name.
        const auto agent =
            enumFromName<AITarget>(name).or_else([&] { return agentOfProgram(name); });
        return agent ? displayName(*agent) : localized("un agente", "an agent");
    }
    static QString quoted(const QString &name) { return localized("«%1»", "“%1”").arg(name); }
    static QString entry(const auto &deed) {
        using enum EntryKind;
        // The kind comes from of(), whose texts aren't tagged; the marks around the name come from
        // quoted(), whose marks are.
        return of(deed.kind, {{event, {"l'evento ", "the event "}},
                              {reminder, {"il promemoria ", "the reminder "}},
                              {note, {"la nota ", "the note "}}}) +
               quoted(deed.name);
    }
    static QString in(const QString &question, const QString &project) {
        // Counts on a question that ends in a question mark, as its last character is cut off:
        // “Stop the agent's job?” becomes “Stop the agent's job in site?”.
        return question.isEmpty() || project.isEmpty()
                   ? question
                   : question.chopped(1) + " in " + project + '?';
    }
    static QString opened(const QString &what) {
        return localized("Apro %1?", "Open %1?").arg(what);
    }
    static QString switched(const QString &what, bool on) {
        return (on ? localized("Accendo %1?", "Turn %1 on?")
                   : localized("Spengo %1?", "Turn %1 off?"))
            .arg(what);
    }
    static QString named(const std::optional<QString> &label) {
        return label ? localized(": «%1»", ": “%1”").arg(*label) : QString();
    }
    /// The title may look like a time.
    QString described(const QString &title, const QString &written) const {
        // The title stays within quotation marks and the moment comes after them, so the two can't
        // be confused.
        const QString moment = when(written);
        return quoted(title) + (moment.isEmpty() ? "" : ", " + moment);
    }
    QString when(const std::optional<QString> &day, QTime time) const {
        // Without a day only the time is left, and trimming removes the space in front: “06:30”.
        const QString written = (day.value_or("") + ' ' + time.toString("HH:mm")).trimmed();
        const QString read = when(written);
        return read.isEmpty() ? written : read; // "weekdays 06:00"
    }
    QString when(const QString &written) const {
        // Read as a new moment first. Only if that finds nothing is the more general reading
        // tried, and if both fail the caller gets an empty text.
        const auto moment = NewMoment::of(written, now);
        const auto past = moment ? std::nullopt : When::of(written, now);
        if (!moment && !past)
            return {};
        // A moment without a time of day stands for the whole day. In the second reading its start
        // is then taken from the day, which has to be there.
        const bool isWholeDay = moment ? moment->isWholeDay : !past->time;
        // This entry is never stored. It exists only so that the moment is worded just as the
        // calendar words its own; its length is the default one, or 24 hours for a whole day.
        const CalendarEntry entry{.start = moment       ? moment->at
                                           : isWholeDay ? past->day->startOfDay()
                                                        : past->moment(now),
                                  .isAllDay = isWholeDay,
                                  .minutes = isWholeDay ? 24 * 60 : CalendarEntry().minutes};
        return CalendarTexts::when(entry, now.date());
    }
};

} // namespace

QString nameOf(LookSource source) {
    using enum LookSource;
    return of(source, {{screen, {"quello che c'è sullo schermo", "what is on the screen"}},
                       {selection, {"il testo selezionato", "the selected text"}},
                       {clipboard, {"quello che hai copiato", "what you copied"}}});
}

QString questionFor(const Deed &deed, const QDateTime &now) {
    // Questions only refers to `now`, which is enough because the visit is over before this
    // returns. The marks are settled on the finished sentence, and visible() then has the last
    // word on all of it.
    return visible(withOwnMarksAlone(std::visit(Questions{now}, deed)));
}

} // namespace vebo
