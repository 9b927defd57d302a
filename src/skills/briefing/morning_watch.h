#pragma once

#include <QObject>

#include "base/clock.h"

namespace vebo {

class AppModel;
class Presence;

/// Knows whether the user has had today's briefing, and notices when they first come to the
/// computer in the morning.
class MorningWatch : public QObject {
public:
    MorningWatch(AppModel &model, Presence &presence);

    /// `onMorning` is to give the briefing.
    void start(std::function<void()> onMorning);

private:
    void userCame();
    void followTheDay();

    AppModel &model_;
    Clock &clock_;
    Presence &presence_;
    std::function<void()> onMorning_;
    DelayedCall afterWaking_;
    DelayedCall midnight_;
};

} // namespace vebo
