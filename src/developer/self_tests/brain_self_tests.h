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
