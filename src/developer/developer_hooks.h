#pragma once

#include <QQuickWindow>

#include "assistant/assistant.h"
#include "model/notch/notch_page.h"

namespace vebo {

class BuddyPanels;
class DetailsWindow;
class HookServer;

/// What a developer makes the running program do by environment variables: DEVELOPING.md lists
/// them. Each works by itself.
class DeveloperHooks {
public:
    struct Windows {
        QQuickWindow &notch;
        const DetailsWindow &details;
        const BuddyPanels &buddy;
    };

    DeveloperHooks(Assistant &assistant, Windows windows);
    ~DeveloperHooks();

private:
    void later(milliseconds pause, std::function<void()> action);
    Task<> say(QStringList utterances);
    void openPage(NotchPage page);
    Task<> takeSnapshots();
    Task<> tour();
    Task<> filmTour();
    void hear(const QString &file);
    void listenForSessions();

    Services &services_;
    AppModel &model_;
    Clock &clock_;
    const Windows windows_;
    TaskGroup tasks_;
    std::vector<DelayedCall> delayed_;
    std::unique_ptr<HookServer> hookServer_;
};

} // namespace vebo
