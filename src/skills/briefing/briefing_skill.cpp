/*
 * Gathers what matters today and has it spoken as one short talk. morningBriefing collects a
 * greeting, events, weather, reminders and jobs one after another, drops what is empty, and asks a
 * brain to tell them as a story. Without an answer the facts are spoken as they are, so each
 * source returns whole sentences. The time of the briefing is stored before the first wait and put
 * back if the screen is locked by the end.
 */
#include "skills/briefing/briefing_skill.h"

#include "base/characters.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "language/calendar_formatting.h"
#include "language/sentence_splitter.h"
#include "model/settings.h"
#include "model/skill_io.h"
#include "skills/calendar/calendar_service.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/weather/weather_texts.h"

namespace vebo {

static QString greeting(const QDateTime &now) {
    const QString date = CalendarFormatting::fullDay(now.date(), userLanguage());
    return (now.time().hour() < 12 ? localized("Buongiorno.", "Good morning.")
                                   : localized("Ciao.", "Hello.")) +
           localized(" Oggi è %1.", " Today is %1.").arg(date);
}

// The time goes ahead of the facts, which are fenced off as a block of their own because titles of
// events are text from elsewhere. The rule to add nothing keeps the brain from inventing
// appointments.
static BrainQuestion question(const QDateTime &now, const QStringList &facts) {
    return {
        .system = localized(
            "Sei Vebo, un assistente vocale. Racconta all'utente la sua giornata in italiano, "
            "con calore e in poche frasi da leggere ad alta voce: niente elenchi, niente "
            "Markdown. Usa tutti i fatti che ricevi, con i titoli e gli orari degli impegni, e "
            "non aggiungerne.",
            "You are Vebo, a voice assistant. Tell the user their day in English, warmly and in "
            "a few sentences to be read aloud: no lists, no Markdown. Use all the facts that "
            "you get, with the titles and times of events, and add none."),
        .request = capitalized(CalendarFormatting::itIs(now.time(), userLanguage())) + ".\n" +
                   fenced(facts.join('\n')),
        .patience = 15s};
}

// The calendar and the weather are held by reference and used after waits, so they have to outlive
// a running briefing, as does the skill itself.
BriefingSkill::BriefingSkill(SkillIO &io, Brain &brain, Sources sources)
    : io_(io)
    , brain_(brain)
    , sources_(std::move(sources)) {}

Task<> BriefingSkill::morningBriefing() {
    const QDateTime now = io_.clock().now();
    // Kept so that a briefing nobody heard can be undone below.
    const auto last = Settings::shared().lastBriefing();
    // Before any wait, or a second unlock would give another.
    Settings::shared().setLastBriefing(now);
    // The greeting is never empty, so there is something to say even when all the other sources
    // fail.
    QStringList facts{greeting(now)};
    facts += co_await agenda();
    facts += co_await weather();
    facts += co_await reminders();
    facts += jobs();
    facts.removeAll(QString());
    const auto told = co_await brain_.ask(question(now, facts));
    // Asked only after the last wait, since the user may lock the screen while the brain is
    // thinking. Nothing is spoken then.
    if (sources_.isLocked()) // the user has left again, and gets it on coming back
        co_return Settings::shared().setLastBriefing(last);

    SentenceSplitter splitter;
    QStringList sentences = splitter.feed(told ? told->text : facts.join(' '));
    // The splitter holds back a sentence that may still go on; without the flush the last one
    // could be lost.
    sentences += splitter.flush();
    sentences.removeAll(QString());
    io_.speakAnswer(sentences);
}

Task<QString> BriefingSkill::agenda() {
    const QDate today = io_.clock().now().date();
    const auto events = co_await sources_.calendar.events(today, today);
    co_return events ? CalendarTexts::agenda(*events, {today, today}, today) : QString();
}

Task<QString> BriefingSkill::weather() {
    const QString city = Settings::shared().weatherCity().trimmed();
    // No city means no request, and no word about the weather.
    if (city.isEmpty())
        co_return QString();
    const Result<Forecast> forecast = co_await sources_.weather.forecast(city);
    co_return forecast ? WeatherTexts::now(*forecast) : QString();
}

/// Few people tick off what is done: all but today's are only counted.
Task<QString> BriefingSkill::reminders() {
    const QDate today = io_.clock().now().date();
    // A calendar that can't be read counts as one without reminders.
    QList<CalendarEntry> due =
        (co_await sources_.calendar.reminders()).value_or(QList<CalendarEntry>());
    due.removeIf([today](const CalendarEntry &one) { return one.day() > today; });
    // Counts and removes in one go. Of two from yesterday, one for today and one for tomorrow, the
    // line above drops tomorrow's, this one returns 2, and today's is left to be read out.
    const qsizetype others =
        due.removeIf([today](const CalendarEntry &one) { return one.day() != today; });
    QStringList sentences;
    if (!due.isEmpty())
        sentences += CalendarTexts::reminders(due, today);
    if (others == 1)
        sentences += localized("C'è anche un altro promemoria ancora aperto.",
                               "There is also one other reminder still open.");
    else if (others > 1)
        sentences += localized("Ci sono anche altri %1 promemoria ancora aperti.",
                               "There are also %1 other reminders still open.")
                         .arg(others);
    co_return sentences.join(' ');
}

QString BriefingSkill::jobs() const {
    QStringList lines;
    for (const JobSummary &job : sources_.jobs()) {
        const QString place = job.project ? localized(" su ", " on ") + *job.project : QString();
        lines += displayName(job.agent) + place + ": " + job.state + '.';
    }
    // Two jobs of one agent with the same place and state give the same sentence, which is told
    // once.
    lines.removeDuplicates();
    return lines.join(' ');
}

} // namespace vebo
