#pragma once

#include <QDateTime>
#include <QSet>

#include "base/clock.h"
#include "brains/online/brain_target.h"
#include "brains/online/upper_backend.h"
#include "model/providers/lane.h"

namespace vebo {

class TokenLedger;

/// What went wrong with each online brain, and for how long it is left alone therefore.
class BrainResilience {
public:
    void succeeded(const BrainTarget &target, Lane lane);

    /// `question` tells one refused question from another.
    void failed(const BrainTarget &target, const UpperError &error, const QString &question,
                const QDateTime &now);

    bool hasBadKey(const BrainTarget &target) const {
        return badKeys_.contains(target.providerKey());
    }
    /// Forgets what the provider's old key had brought about.
    void keyChanged(const QString &provider);

    /// Whether a target may be asked now, also by what its provider gives away in a day.
    bool isUsable(const BrainTarget &target, const QDateTime &now, const TokenLedger &ledger) const;
    /// From when on it may be asked again; the past when it may be now.
    QDateTime restsUntil(const BrainTarget &target) const;
    /// Whether it rests because nothing was heard of it. That may have changed at any time.
    bool isSilent(const BrainTarget &target, const QDateTime &now) const;
    /// How many providers have been silent since anybody answered. With each it is more likely the
    /// network's fault.
    qsizetype silentProviders() const { return silent_.size(); }

    /// The free provider that last answered in this lane, or an empty text.
    QString lastGood(Lane lane) const { return lastGood_.value(lane); }

private:
    struct Rest {
        int failures = 0; ///< in a row
        QDateTime until = QDateTime::fromSecsSinceEpoch(0);
    };

    void noteAnswer(const QString &provider);
    void letProviderRest(const QString &provider, const QDateTime &now);

    QMap<Lane, QString> lastGood_;
    QSet<QString> badKeys_;          ///< providers
    QMap<QString, Rest> models_;     ///< those that were busy or refused, by the targets' keys
    QMap<QString, Rest> providers_;  ///< those whose server failed
    QMap<QString, Rest> silences_;   ///< of providers
    QMap<QString, QString> refused_; ///< the question that a target refused last
    QSet<QString> silent_;           ///< providers, see above
};

} // namespace vebo
