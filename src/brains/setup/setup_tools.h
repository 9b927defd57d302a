#pragma once

#include "base/clock.h"
#include "brains/online/online_services.h"

namespace vebo {

class BrainHealth;
class ChainRunner;
class KeychainStore;
class LocalBrain;
class SkillIO;
struct Desktop;

/// What the setting up of brains works with.
struct SetupTools {
    SkillIO &io;
    Desktop &desktop;
    OnlineServices online;
    KeychainStore &keys;
    BrainHealth &health;
    ChainRunner &runner;
    LocalBrain &local;
    /// Looks for the local model anew.
    std::function<Task<>()> checkLocal;
    /// Has the screen guide lead the user to a goal.
    std::function<void(const QString &goal)> walkthrough;
    std::function<void()> endWalkthrough;

    /// Opens a web page. Where that fails, the user gets its address to read.
    Task<> openPage(QString address) const;
    void showError(const QString &text, milliseconds duration) const;
};

} // namespace vebo
