#pragma once

#include "skills/updates/update_checker.h"

namespace vebo {

class Applications;
class SkillIO;

/// Tells of a newer build, once. Vebo itself downloads and installs nothing.
class UpdateNotifier {
public:
    UpdateNotifier(SkillIO &io, Clock &clock, Applications &applications, QUrl feed);

    void start() { checker_.start(); }
    UpdateChecker &checker() { return checker_; }

    /// Opens the new build's address in the browser.
    Task<> downloadUpdate();

private:
    void announce(const UpdateInfo &update);

    SkillIO &io_;
    Applications &applications_;
    UpdateChecker checker_;
};

} // namespace vebo
