#pragma once

#include <functional>

#include "base/clock.h"
#include "base/text.h"
#include "model/jobs/ai_event.h"

namespace vebo {

/// What the coding agents have used, day by day, and how much their subscriptions still allow. It
/// is kept in a file of its own; one that makes no sense is set aside, and the ledger starts empty.
class UsageLedger {
public:
    struct Day {
        qint64 jobs = 0;
        qint64 inputTokens = 0;
        qint64 outputTokens = 0;
        double costUSD = 0;

        static constexpr auto json = std::tuple(
            JsonMember{"jobs", &Day::jobs}, JsonMember{"inputTokens", &Day::inputTokens},
            JsonMember{"outputTokens", &Day::outputTokens}, JsonMember{"costUSD", &Day::costUSD});
    };

    UsageLedger(const QString &path, Clock &clock);

    /// Called after each change.
    std::function<void()> onChange;

    void countJob();
    void record(const JobUsage &usage);
    void update(const UsageLimit &limit);
    Day on(QDate day) const;

    /// "Today: 3 jobs, 48k tokens (41k in, 7k out), estimated cost $0.42. Codex: 37% of the 5-hour
    /// limit, resets today at 16:05."
    QString render(Language language) const;

private:
    Day &today();
    void changed();

    QString path_;
    Clock &clock_;
    struct Kept {
        QMap<QString, Day> days;          ///< by their keys, such as "2026-03-05"
        QMap<QString, UsageLimit> limits; ///< the latest of each agent

        static constexpr auto json =
            std::tuple(JsonMember{"days", &Kept::days}, JsonMember{"limits", &Kept::limits});
    } kept_;
};

} // namespace vebo
