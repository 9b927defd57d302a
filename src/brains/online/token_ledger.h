#pragma once

#include "base/json_values.h"
#include "base/text.h"
#include "brains/online/brain_target.h"
#include "brains/online/token_usage.h"

namespace vebo {

/// What the online brains have used, day by day. Providers count in tokens, free ones also in
/// requests.
class TokenLedger {
public:
    struct Entry {
        qint64 input = 0;
        qint64 output = 0;
        qint64 requests = 0;
        bool free = true;

        qint64 tokens() const { return input + output; }
        bool operator==(const Entry &) const = default;

        static constexpr auto json =
            std::tuple(JsonMember{"input", &Entry::input}, JsonMember{"output", &Entry::output},
                       JsonMember{"requests", &Entry::requests}, JsonMember{"free", &Entry::free});
    };
    using Day = QMap<QString, Entry>; ///< by the key of the target

    /// Adds one answer. Without a reported usage, four characters count as a token.
    void record(const BrainTarget &target, const std::optional<TokenUsage> &usage,
                qsizetype charactersSent, qsizetype charactersReceived, QDate day);

    Day on(QDate day) const;
    qint64 tokens(const BrainTarget &target, QDate day) const;

    struct Used {
        qint64 tokens = 0;
        qint64 requests = 0;
    };
    /// What all models of a free provider have used together.
    Used usedOf(const QString &provider, QDate day) const;

    /// "Today 12,345 tokens: 10,000 free (81%), 2,345 on paid models."
    QString spoken(Language language, QDate day) const;

    bool operator==(const TokenLedger &) const = default;

private:
    QMap<QString, Day> days_;

public:
    static constexpr auto json = std::tuple(JsonMember{"days", &TokenLedger::days_});
};

} // namespace vebo
