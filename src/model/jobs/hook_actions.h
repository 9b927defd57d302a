#pragma once

namespace vebo {

/// Whether Vebo follows the sessions that the user starts in a terminal.
class HookActions {
public:
    virtual ~HookActions() = default;

    virtual void connectHooks() = 0;
    virtual void disconnectHooks() = 0;
};

} // namespace vebo
