#pragma once

#include <memory>

namespace vebo {

class HookServer;
struct Services;

/// With VEBO_HOOK_SERVER=1, a second socket for the events of terminal sessions, which needs no
/// hooks in anybody's settings. Its token is new at each start:
///
///     cd $XDG_RUNTIME_DIR/vebo
///     curl --unix-socket vebo-dev-hooks.sock -d @event.json \
///         "http://localhost/vebo/$(cat vebo-dev-hooks.token)/Stop"
class DeveloperHookServer {
public:
    explicit DeveloperHookServer(Services &services);
    ~DeveloperHookServer();

private:
    std::unique_ptr<HookServer> server_;
};

} // namespace vebo
