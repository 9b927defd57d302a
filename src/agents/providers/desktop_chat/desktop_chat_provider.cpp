#include "agents/providers/desktop_chat/desktop_chat_provider.h"

#include <QFileInfo>

#include "agents/providers/desktop_chat/desktop_chat_run.h"
#include "base/text.h"
#include "platform/desktop.h"
#include "platform/desktop_limits.h"

namespace vebo {

std::optional<AppEntry> DesktopChatProvider::app(AITarget target,
                                                 const QList<AppEntry> &installed) {
    const QString entry = agentEntry(target).application;
    const auto found = std::ranges::find_if(
        installed, [&](const AppEntry &app) { return QFileInfo(app.path).fileName() == entry; });
    return isCLI(target) || found == installed.end() ? std::nullopt : std::optional(*found);
}

Task<Result<std::shared_ptr<AIRun>>> DesktopChatProvider::start(QString prompt, RunOptions options,
                                                                Events events) {
    CO_TRY(DesktopLimits::require(DesktopLimits::Ability::operate));
    const auto found = app(target_, co_await tools_->desktop.applications->list());
    if (!found)
        co_return failure(Error::Code::notFound,
                          displayName(target_) +
                              localized(" non è installato", " is not installed"));
    const auto run = std::make_shared<DesktopChatRun>(tools_, *found, displayName(target_),
                                                      std::move(prompt), std::move(events));
    run->begin(options.newChat);
    co_return run;
}

} // namespace vebo
