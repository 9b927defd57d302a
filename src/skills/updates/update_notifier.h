#pragma once

#include "model/values/update_info.h"
#include "system/http/http_client.h"

namespace vebo {

class Applications;
class SkillIO;

/// Reads the update feed at the start and once a day, and tells of a newer build, once. Vebo itself
/// downloads and installs nothing.
class UpdateNotifier {
public:
    UpdateNotifier(SkillIO &io, Applications &applications, QUrl feed)
        : io_(io)
        , applications_(applications)
        , feed_(std::move(feed)) {}

    bool hasFeed() const { return !feed_.isEmpty(); }
    /// Does nothing without a feed.
    void start();
    /// A look that fails leaves no trace.
    Task<> check();

    /// Opens the new build's address in the browser.
    Task<> downloadUpdate();

private:
    Task<> checkDaily();
    void announce(const UpdateInfo &update);

    SkillIO &io_;
    Applications &applications_;
    QUrl feed_;
    HttpClient http_;
    TaskSlot daily_;
};

} // namespace vebo
