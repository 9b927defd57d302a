#pragma once

#include <optional>

#include "platform/presence.h"

namespace vebo {

/// Why the microphone sleeps.
struct MicSleepReason {
    enum class Kind { away, locked, displayAsleep };

    Kind kind;
    int minutes = 0; ///< without a sign of the user, when away

    bool operator==(const MicSleepReason &) const = default;
};

/// Finds out whether the user is at the computer.
class PresenceMonitor : public QObject {
    Q_OBJECT

public:
    explicit PresenceMonitor(Clock &clock)
        : PresenceMonitor(clock, Presence::ofSystem()) {}
    PresenceMonitor(Clock &clock, std::unique_ptr<Presence> presence);

    /// From now on it looks every 2 seconds, twice as often for the user's return, and whenever the
    /// screen is locked or unlocked.
    void start();

    /// The user has said something.
    void noteVoice();

    /// After so long without a sign of the user the microphone sleeps; never when 0.
    void setAwayMinutes(int minutes);

    /// While a timer rings the user may call from afar, however long they have been away.
    void setRinging(bool isRinging);

    /// Locked, dark, or without a sign of the user for 90 seconds.
    bool isAway() const { return isAway_; }
    const std::optional<MicSleepReason> &reason() const { return reason_; }

    const Presence &presence() const { return *presence_; }

    Q_SIGNAL void awayChanged(bool isAway);
    Q_SIGNAL void reasonChanged(const std::optional<vebo::MicSleepReason> &reason);

private:
    Task<> watch();
    void evaluate();
    std::optional<MicSleepReason> reasonAfter(milliseconds idle) const;

    Clock &clock_;
    std::unique_ptr<Presence> presence_;
    int awayMinutes_ = 5;
    milliseconds lastVoice_;
    bool isRinging_ = false;
    bool isAway_ = false;
    std::optional<MicSleepReason> reason_;
    TaskSlot watching_;
};

} // namespace vebo
