#pragma once

#include <QDateTime>
#include <QSet>

#include "base/clock.h"
#include "brains/online/brain_target.h"
#include "model/providers/lane.h"

namespace vebo {

class TokenLedger;

/// What went wrong with each online brain, and for how long it is left alone therefore.
class BrainResilience {
public:
    void succeeded(const BrainTarget &target, Lane lane);

    /// `status` is what an HTTP server answered, or 0.
    void failed(const BrainTarget &target, int status, std::optional<milliseconds> retryAfter,
                const QDateTime &now);

    bool hasBadKey(const BrainTarget &target) const {
        return badKeys_.contains(target.providerKey());
    }
    /// Forgets what the provider's old key had brought about.
    void keyChanged(const QString &provider);

    /// Whether a target may be asked now, also by what its provider gives away in a day.
    bool isUsable(const BrainTarget &target, const QDateTime &now, const TokenLedger &ledger) const;

    /// The free provider that last answered in this lane, or an empty text.
    QString lastGood(Lane lane) const { return lastGood_.value(lane); }

private:
    void letProviderRest(const QString &provider, const QDateTime &now);

    QMap<Lane, QString> lastGood_;
    QSet<QString> badKeys_;                  ///< providers
    QMap<QString, QDateTime> modelUntil_;    ///< targets that rest, by their key
    QMap<QString, int> strikes_;             ///< how often a target was busy in a row
    QMap<QString, QDateTime> providerUntil_; ///< providers that rest
    QMap<QString, int> serverFailures_;      ///< in a row, by provider
};

} // namespace vebo
