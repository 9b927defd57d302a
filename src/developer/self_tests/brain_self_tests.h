#pragma once

#include <QStringList>

#include "base/clock.h"

namespace vebo {

class Assistant;
class BrainContext;
class Brains;
struct BrainTarget;
struct Services;

/// Puts requests to the brains and writes what comes of them into VEBO_SNAPSHOT_DIR. Nothing is
/// carried out, and nothing is said.
///
///     VEBO_ROUTETEST="a|b"    route-test.txt: the way of each request through rules and brains
///     VEBO_PROVIDERTEST=1     provider-test.txt: which online models answer, and how fast
///     VEBO_BRAINTEST=1        brain-test.txt: how often the local model picks the right tool
class BrainSelfTests {
public:
    explicit BrainSelfTests(Assistant &assistant);

private:
    Task<> testRoutes(QStringList requests, QString file);
    /// The lines for a request that the rules leave to the brains.
    Task<QString> wayThroughBrains(QString request);

    Task<> testProviders(QString file);
    Task<QString> answerOf(BrainTarget target);

    Task<> testLocalBrain(QString file);

    QString timeSince(milliseconds start) const;

    Services &services_;
    Clock &clock_;
    Brains &brains_;
    const BrainContext &context_;
    TaskGroup tasks_;
};

} // namespace vebo
