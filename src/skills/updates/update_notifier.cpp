#include "skills/updates/update_notifier.h"

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/skill_io.h"
#include "model/state/setup_state.h"
#include "platform/applications.h"

namespace vebo {

UpdateNotifier::UpdateNotifier(SkillIO &io, Clock &clock, Applications &applications, QUrl feed)
    : io_(io)
    , applications_(applications)
    , checker_(clock, std::move(feed)) {
    checker_.onUpdate = [this](const UpdateInfo &update) { announce(update); };
}

void UpdateNotifier::announce(const UpdateInfo &update) {
    io_.model().setup().setUpdate(update);
    const int build = int(std::min<qint64>(update.build, std::numeric_limits<int>::max()));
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
    if (update && !co_await applications_.open(update->url))
        io_.fail(localized("Non riesco ad aprire il browser.", "I can't open the browser."));
}

} // namespace vebo
