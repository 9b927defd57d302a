/*
 * Looks for a newer build in a daily loop, keeps it in the setup state and shows a toast for it.
 * check() hands a newer build to announce(), and downloadUpdate() later takes the address from
 * that same state, so it depends on an earlier look having found something.
 */
#include "skills/updates/update_notifier.h"

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/skill_io.h"
#include "model/state/setup_state.h"
#include "platform/applications.h"
#include "skills/updates/update_feed.h"

namespace vebo {

void UpdateNotifier::start() {
    if (hasFeed())
        daily_.start(checkDaily());
}

Task<> UpdateNotifier::checkDaily() {
    while (true) {
        // Fixed before the look, so that a slow answer doesn't shift the daily rhythm.
        const milliseconds next = io_.clock().uptime() + 24h;
        co_await check();
        while (io_.clock().uptime() < next) // a single pause wouldn't count the computer's sleep
            co_await io_.clock().pause(std::min<milliseconds>(next - io_.clock().uptime(), 1h));
    }
}

Task<> UpdateNotifier::check() {
    const auto document = co_await withTimeLimit(io_.clock(), 15s, http_.get(feed_));
    const auto newest = document && *document ? UpdateFeed::parse(**document) : std::nullopt;
    if (newest && newest->build > UpdateFeed::currentBuild())
        announce(*newest);
}

// The state is set at each look, even when the toast was shown before. Otherwise downloadUpdate()
// would have nothing to open after a restart.
void UpdateNotifier::announce(const UpdateInfo &update) {
    io_.model().setup().setUpdate(update);
    // The setting holds an int. A larger number is capped at the maximum instead of wrapping round
    // to a wrong, perhaps negative, one.
    const int build = int(std::min<qint64>(update.build, std::numeric_limits<int>::max()));
    // A lower number than the one last announced stays quiet too, even if it is newer than the
    // running build.
    if (Settings::shared().announcedBuild() >= build)
        return;
    Settings::shared().setAnnouncedBuild(build);
    io_.model().notch().showToast(
        {localized("Vebo %1 è disponibile: lo scarichi da Impostazioni → Generale.",
                   "Vebo %1 is available: download it from Settings → General.")
             .arg(update.version),
         "key.fill"},
        4s);
}

Task<> UpdateNotifier::downloadUpdate() {
    const std::optional<UpdateInfo> update = io_.model().setup().update();
    // Without a known update nothing is opened and no error is told. The update is a copy, so it
    // stays the same while the browser is being opened.
    if (update && !co_await applications_.open(update->url))
        io_.fail(localized("Non riesco ad aprire il browser.", "I can't open the browser."));
}

} // namespace vebo
