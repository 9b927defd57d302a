/*
 * Counts tokens and requests for each day and target, and sums them up for limits and for a spoken
 * report. record is the one method here that changes the counts, and it also drops old days. The
 * others read a day through on, where an unknown day is empty and so counts as zero.
 */
#include "brains/online/token_ledger.h"

#include <QLocale>

#include "base/vebo_files.h"

namespace vebo {

static constexpr int keptDays = 30;

// Rounds down, but a text that isn't empty costs at least one token: 10 characters give 2, 3 give
// 1 and 0 give 0.
static qint64 estimatedTokens(qsizetype characters) {
    return characters > 0 ? std::max<qint64>(characters / 4, 1) : 0;
}

void TokenLedger::record(const BrainTarget &target, const std::optional<TokenUsage> &usage,
                         qsizetype charactersSent, qsizetype charactersReceived, QDate day) {
    using Kind = BrainTarget::Kind;
    Day &targets = days_[VeboFiles::dayKey(day)];
    Entry &entry = targets[target.key()];
    entry.free = target.kind != Kind::claude && target.kind != Kind::codex;
    // A reported usage is taken as it is, even if it is zero. The estimate stands in only when
    // there is no report.
    entry.input += usage ? usage->input : estimatedTokens(charactersSent);
    entry.output += usage ? usage->output : estimatedTokens(charactersReceived);
    ++entry.requests;

    // The current day is one of the 30, so on 30 June the oldest day kept is 1 June.
    const QString oldest = VeboFiles::dayKey(day.addDays(1 - keptDays));
    const QString newest = VeboFiles::dayKey(day);
    // Days after the recorded one go too, as can happen when the clock was set back. The
    // comparison needs day keys whose order as texts is that of the dates.
    days_.removeIf([&](const std::pair<const QString &, Day &> &kept) {
        return kept.first < oldest || kept.first > newest;
    });
}

TokenLedger::Day TokenLedger::on(QDate day) const {
    return days_.value(VeboFiles::dayKey(day));
}

qint64 TokenLedger::tokens(const BrainTarget &target, QDate day) const {
    return on(day).value(target.key()).tokens();
}

TokenLedger::Used TokenLedger::usedOf(const QString &provider, QDate day) const {
    // The closing slash keeps a provider from matching another whose name merely begins with its
    // own.
    const QString prefix = "free/" + provider + '/';
    const Day targets = on(day);
    Used used;
    // The map is sorted by key, so all targets with the prefix lie next to each other, and the
    // first key without it ends the sum.
    for (auto entry = targets.lowerBound(prefix);
         entry != targets.end() && entry.key().startsWith(prefix); ++entry) {
        used.tokens += entry->tokens();
        used.requests += entry->requests;
    }
    return used;
}

QString TokenLedger::spoken(Language language, QDate day) const {
    qint64 free = 0, paid = 0;
    for (const Entry &entry : on(day))
        (entry.free ? free : paid) += entry.tokens();
    const qint64 total = free + paid;
    // Also keeps the share below from dividing by zero.
    if (total < 1)
        return Text{"Oggi non ho ancora usato token online.", "No online tokens used yet today."}
            .in(language);
    const QLocale locale = localeOf(language);
    const QString text = Text{"Oggi %1 token: %2 gratis (%3%), %4 sui modelli a pagamento.",
                              "Today %1 tokens: %2 free (%3%), %4 on paid models."}
                             .in(language);
    // The share is rounded to a whole percent, so 999 free tokens and 1 paid one are told as 100%.
    return text.arg(locale.toString(total), locale.toString(free),
                    QString::number(qRound(double(free) / double(total) * 100)),
                    locale.toString(paid));
}

} // namespace vebo
