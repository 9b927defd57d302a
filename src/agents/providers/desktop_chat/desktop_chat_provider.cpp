/*
 * Connects a chat target with the installed application that serves it. The provider finds that
 * application at each start, creates a run for the prompt and hands it back while it is working.
 * Failures to find it, or to be allowed to operate the desktop, come back as errors before a run
 * exists.
 */
#include "agents/providers/desktop_chat/desktop_chat_provider.h"

#include <QFileInfo>

#include "agents/providers/desktop_chat/desktop_chat_run.h"
#include "base/text.h"
#include "platform/desktop.h"
#include "platform/desktop_limits.h"

namespace vebo {

std::optional<AppEntry> chatApplication(AITarget target, const QList<AppEntry> &installed) {
    const QString entry = agentEntry(target).application;
    const auto found = std::ranges::find_if(
        installed, [&](const AppEntry &app) { return QFileInfo(app.path).fileName() == entry; });
    // The file name in the application's path must equal the entry exactly. A CLI target has no
    // application here, whatever is installed.
    return isCLI(target) || found == installed.end() ? std::nullopt : std::optional(*found);
}

static Task<Result<std::shared_ptr<AIRun>>> start(AITarget target, std::shared_ptr<ChatTools> tools,
                                                  QString prompt, RunOptions options,
                                                  AIEvents events) {
    CO_TRY(DesktopLimits::require(DesktopLimits::Ability::operate));
    const auto found = chatApplication(target, co_await tools->desktop.applications->list());
    if (!found)
        co_return failure(Error::Code::notFound,
                          displayName(target) +
                              localized(" non è installato", " is not installed"));
    const auto run = std::make_shared<DesktopChatRun>(tools, *found, displayName(target),
                                                      std::move(prompt), std::move(events));
    // The run has to be owned by a shared_ptr before it begins, since reporting an event calls
    // shared_from_this.
    run->begin(options.newChat);
    co_return run;
}

AIProvider chatProvider(AITarget target, const std::shared_ptr<ChatTools> &tools) {
    // The bound copy of the pointer keeps the tools alive as long as the provider.
    return std::bind_front(start, target, tools);
}

} // namespace vebo
