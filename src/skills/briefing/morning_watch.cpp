/*
 * Decides when the morning briefing is due. A change of the lock, or five seconds after waking,
 * leads to userCame, which calls onMorning_ if all conditions hold. followTheDay keeps the flag
 * for today's briefing up to date, also when the stored time changes and at midnight.
 */
#include "skills/briefing/morning_watch.h"

#include "model/app_model.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "platform/presence.h"

namespace vebo {

MorningWatch::MorningWatch(AppModel &model, Presence &presence)
    : model_(model)
    , clock_(model.clock())
    , presence_(presence) {}

void MorningWatch::start(std::function<void()> onMorning) {
    onMorning_ = std::move(onMorning);
    connect(&presence_, &Presence::lockChanged, this, &MorningWatch::userCame);
    connect(&presence_, &Presence::woke, this, [this] {
        followTheDay();
        // The screen may be about to lock, and the network isn't back yet.
        afterWaking_ = clock_.after(5s, [this] { userCame(); });
    });
    connect(&Settings::shared(), &Settings::lastBriefingChanged, this, &MorningWatch::followTheDay);
    followTheDay();
}

void MorningWatch::userCame() {
    // Brings the flag up to date first, as the condition below relies on it.
    followTheDay();
    const int hour = clock_.now().time().hour();
    if (!presence_.isLocked() && hour >= 5 && hour < 12 && !model_.everyday().briefedToday() &&
        Settings::shared().morningBriefing() && !model_.stealth().isOn())
        onMorning_();
}

void MorningWatch::followTheDay() {
    const QDateTime now = clock_.now();
    const std::optional<QDateTime> last = Settings::shared().lastBriefing();
    model_.everyday().setBriefedToday(last && last->toLocalTime().date() == now.date());
    // Measured to the real start of tomorrow, so days of 23 or 25 hours come out right. At 22:00
    // that is usually two hours.
    const milliseconds left(now.msecsTo(now.date().addDays(1).startOfDay()));
    midnight_ = clock_.after(left, [this] { followTheDay(); });
}

} // namespace vebo
