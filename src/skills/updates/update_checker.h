#pragma once

#include "model/values/update_info.h"
#include "system/http/http_client.h"

namespace vebo {

/// Reads the update feed at the start and once a day. A look that fails leaves no trace.
class UpdateChecker {
public:
    UpdateChecker(Clock &clock, QUrl feed)
        : clock_(clock)
        , feed_(std::move(feed)) {}

    /// Gets a build that is newer than this one, at each look.
    std::function<void(const UpdateInfo &)> onUpdate;

    bool hasFeed() const { return !feed_.isEmpty(); }
    /// Does nothing without a feed.
    void start();
    Task<> check();

private:
    Task<> checkDaily();
    Task<Result<QByteArray>> fetch();

    Clock &clock_;
    QUrl feed_;
    HttpClient http_;
    TaskSlot daily_;
};

} // namespace vebo
