#include "developer/developer_hook_server.h"

#include "agents/hooks/hook_server.h"
#include "assistant/assistant_log.h"
#include "assistant/services.h"
#include "base/random_token.h"
#include "base/vebo_files.h"

namespace vebo {

DeveloperHookServer::DeveloperHookServer(Services &services) {
    if (qEnvironmentVariable("VEBO_HOOK_SERVER") != "1")
        return;
    const QString token = randomToken();
    server_ = std::make_unique<HookServer>(
        services.clock, token, HookServer::runtimePath("vebo-dev-hooks.sock"),
        std::bind_front(&ExternalSessions::handle, &services.external));
    const bool listens =
        server_->start() &&
        VeboFiles::write(token.toUtf8(), HookServer::runtimePath("vebo-dev-hooks.token"));
    qCInfo(assistantLog, "hook dev server on %s: %s", qPrintable(server_->socketPath()),
           listens ? "true" : "false");
}

DeveloperHookServer::~DeveloperHookServer() = default;

} // namespace vebo
