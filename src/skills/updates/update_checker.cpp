/*
 * Fetches the update feed in a daily loop and passes a build with a higher number than the running
 * one to onUpdate. start() puts the loop into daily_, and each round goes through check(), which
 * leaves the reading of the document to UpdateFeed.
 */
#include "skills/updates/update_checker.h"

#include "skills/updates/update_feed.h"

namespace vebo {

void UpdateChecker::start() {
    if (hasFeed())
        daily_.start(checkDaily());
}

Task<> UpdateChecker::checkDaily() {
    while (true) {
        // Fixed before the look, so that the time it takes doesn't push back the next one.
        const milliseconds next = clock_.uptime() + 24h;
        co_await check();
        while (clock_.uptime() < next) // a single pause wouldn't count the computer's sleep
            co_await clock_.pause(std::min<milliseconds>(next - clock_.uptime(), 1h));
    }
}

Task<> UpdateChecker::check() {
    const auto document = co_await withTimeLimit(clock_, 15s, fetch());
    // Either the time limit or the fetch itself may have failed, so there are two layers to unwrap
    // before parsing.
    const auto newest = document && *document ? UpdateFeed::parse(**document) : std::nullopt;
    if (newest && newest->build > UpdateFeed::currentBuild() && onUpdate)
        onUpdate(*newest);
}

Task<Result<QByteArray>> UpdateChecker::fetch() {
    HttpReply reply = http_.send({.url = feed_});
    // Any other status counts as a failure, so the body of an error page is never parsed.
    if (CO_TRY(co_await reply.status()) != 200)
        co_return failure(Error::Code::unavailable, {});
    co_return co_await reply.readAll();
}

} // namespace vebo
