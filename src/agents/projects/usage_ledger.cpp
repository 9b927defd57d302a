/*
 * Adds up jobs, tokens and cost for each day, keeps the latest limit of each agent, and puts both
 * into sentences. Every change ends in changed(), which saves the whole ledger and then tells the
 * listener. Counts go to the day that the clock shows when they arrive, so a job that runs past
 * midnight may be counted on one day and its tokens on the next. render() only reads.
 */
#include "agents/projects/usage_ledger.h"

#include "base/text.h"
#include "base/vebo_files.h"
#include "language/calendar_formatting.h"

namespace vebo {

namespace {

constexpr qsizetype keptDays = 31;

/// "999", "48k", "1.2M"
QString shortCount(qint64 count, Language language) {
    if (count <= 999)
        return QString::number(count);
    if (count <= 999'999)
        return QString::number(qRound64(double(count) / 1000)) + 'k';
    // Rounds to tenths of a million: 1,249,000 gives 12 tenths, thus "1.2M".
    const double millions = double(qRound64(double(count) / 100'000)) / 10;
    return QString::number(millions, 'f', 1)
               .replace('.', language == Language::italian ? ',' : '.') +
           'M';
}

QString renderDay(const UsageLedger::Day &day, Language language) {
    const qint64 tokens = day.inputTokens + day.outputTokens;
    // A day with tokens but no job still gets the full sentence.
    if (day.jobs == 0 && tokens == 0)
        return Text{"Oggi nessun lavoro degli agenti.", "No agent jobs today."}.in(language);
    const char *jobs = language == Language::italian ? (day.jobs == 1 ? "lavoro" : "lavori")
                                                     : (day.jobs == 1 ? "job" : "jobs");
    const QString text = Text{"Oggi: %1 %2, %3 token (%4 in entrata, %5 in uscita)",
                              "Today: %1 %2, %3 tokens (%4 in, %5 out)"}
                             .in(language);
    QString cost;
    // A cost of zero is left out, which is also the case when no usage came with a cost.
    if (day.costUSD > 0) {
        const QString dollars = QString::number(day.costUSD, 'f', 2);
        cost = language == Language::italian
                   ? ", costo stimato " + QString(dollars).replace('.', ',') + " $"
                   : ", estimated cost $" + dollars;
    }
    // The total is rounded by itself and may differ from the sum of the rounded parts: 1,400 in
    // and 1,400 out read "3k tokens (1k in, 1k out)".
    return text.arg(QString::number(day.jobs), jobs, shortCount(tokens, language),
                    shortCount(day.inputTokens, language), shortCount(day.outputTokens, language)) +
           cost + '.';
}

Text windowPhrase(int minutes) {
    // 300 and 10,080 minutes; a window of another length is named without it.
    constexpr int fiveHours = 5 * 60, week = 7 * 24 * 60;
    return minutes == fiveHours ? Text{"del limite di 5 ore", "of the 5-hour limit"}
           : minutes == week    ? Text{"del limite settimanale", "of the weekly limit"}
                                : Text{"del limite", "of the limit"};
}

QString renderLimit(const UsageLimit &limit, const QDateTime &now, Language language) {
    QString text = limit.agent + ": " + QString::number(limit.usedPercent) + "% " +
                   windowPhrase(limit.windowMinutes).in(language);
    // The limit stays until the agent reports a new one, so its reset may have passed by now. Then
    // only the percentage is shown.
    if (limit.resetsAt && *limit.resetsAt > now) {
        const QDateTime reset = limit.resetsAt->toLocalTime();
        text += Text{", si azzera ", ", resets "}.in(language) +
                CalendarFormatting::relativeDay(reset.date(), now.date(), language) + ' ' +
                CalendarFormatting::at(reset.time(), language);
    }
    return text + '.';
}

} // namespace

UsageLedger::UsageLedger(const QString &path, Clock &clock)
    : path_(path)
    , clock_(clock)
    , kept_(VeboFiles::loadAs<Kept>(path)) {}

// today() has to come before changed(), as it creates the day that is then saved.
void UsageLedger::countJob() {
    ++today().jobs;
    changed();
}

void UsageLedger::record(const JobUsage &usage) {
    Day &total = today();
    total.inputTokens += usage.inputTokens;
    total.outputTokens += usage.outputTokens;
    // Usage without a cost still counts its tokens.
    total.costUSD += usage.costUSD.value_or(0);
    changed();
}

void UsageLedger::update(const UsageLimit &limit) {
    kept_.limits[limit.agent] = limit;
    changed();
}

// Gives the current day's counts, creating them if needed, and drops the oldest days beyond the
// limit. The reference points into the map, so use it before the days change again.
UsageLedger::Day &UsageLedger::today() {
    const QString key = VeboFiles::dayKey(clock_.now().date());
    // Leaves an existing day as it is and adds a new one with zeros. It must be there before the
    // loop counts: with 31 older days it makes 32, and the oldest goes. The keys sort as text in
    // the order of the dates, so the first is the oldest.
    kept_.days.insert(key, kept_.days.value(key));
    // This day stays, even when the clock was set back and it is the oldest.
    while (kept_.days.size() > keptDays && kept_.days.firstKey() != key)
        kept_.days.erase(kept_.days.begin());
    return kept_.days[key];
}

// A day without an entry gives zeros, and none is added for it.
UsageLedger::Day UsageLedger::on(QDate day) const {
    return kept_.days.value(VeboFiles::dayKey(day));
}

QString UsageLedger::render(Language language) const {
    // Read once, so that the day and the limits refer to the same moment.
    const QDateTime now = clock_.now();
    QStringList sentences{renderDay(on(now.date()), language)};
    for (const UsageLimit &limit : kept_.limits)
        sentences.append(renderLimit(limit, now, language));
    return sentences.join(' ');
}

void UsageLedger::changed() {
    // A failure is logged there; the counts stay in memory for the next time.
    (void)VeboFiles::save(kept_, path_);
    // Comes after the attempt to save, whether that worked or not.
    if (onChange)
        onChange();
}

} // namespace vebo
