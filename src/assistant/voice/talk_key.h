#pragma once

#include "platform/hot_key.h"
#include "platform/portal_key.h"

namespace vebo {

class Announcer;
class AppModel;
class Clock;

/// The key that makes Vebo listen, taken in the way that this desktop allows. Its name stands in
/// the model. On Wayland the user is also told, once for all, what doesn't work there.
class TalkKey {
public:
    TalkKey(Clock &clock, AppModel &model, Announcer &announcer,
            const std::function<void()> &pressed);

private:
    void showLabel();
    Task<> startOnWayland();

    Clock &clock_;
    AppModel &model_;
    Announcer &announcer_;
    std::unique_ptr<HotKey> grabbed_;
    PortalKey portal_;
    TaskSlot starting_;
};

} // namespace vebo
