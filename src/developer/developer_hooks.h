#pragma once

#include <QQuickWindow>

#include "model/app_model.h"
#include "model/notch/notch_page.h"

namespace vebo {

class DetailsWindow;

/// What a developer makes the running program do by environment variables: DEVELOPING.md lists
/// them. Each works by itself.
class DeveloperHooks {
public:
    DeveloperHooks(AppModel &model, QQuickWindow &notch, const DetailsWindow &details,
                   Clock &clock);

private:
    Task<> say(QStringList utterances);
    Task<> openPage(NotchPage page);
    Task<> startProviderSetup();
    Task<> takeSnapshots();

    AppModel &model_;
    QQuickWindow &notch_;
    const DetailsWindow &details_;
    Clock &clock_;
    TaskGroup tasks_;
};

} // namespace vebo
