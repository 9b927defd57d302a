#pragma once

#include <QJsonObject>

#include "base/text.h"
#include "model/jobs/ai_event.h"

namespace vebo {

/// What the coding agents have used, day by day, and how much their subscriptions still allow.
class UsageLedger {
public:
    struct Day {
        qint64 jobs = 0;
        qint64 inputTokens = 0;
        qint64 outputTokens = 0;
        double costUSD = 0;

        bool operator==(const Day &) const = default;
    };

    void countJob(QDate day);
    void record(const JobUsage &usage, QDate day);
    void setLimit(const UsageLimit &limit) { limits_[limit.agent] = limit; }

    Day on(QDate day) const;

    /// "Today: 3 jobs, 48k tokens (41k in, 7k out), estimated cost $0.42. Codex: 37% of the 5-hour
    /// limit, resets today at 16:05."
    QString render(const QDateTime &now, Language language) const;

    QJsonObject toJson() const;
    /// Nothing when a part of it is missing.
    static std::optional<UsageLedger> fromJson(const QJsonObject &json);

    bool operator==(const UsageLedger &) const = default;

private:
    Day &dayAt(QDate day);

    QMap<QString, Day> days_;          ///< by their keys, such as "2026-03-05"
    QMap<QString, UsageLimit> limits_; ///< the latest of each agent
};

} // namespace vebo
