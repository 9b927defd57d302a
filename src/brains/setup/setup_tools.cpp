/*
 * Opens web pages for the setup and shows its errors in the notch.
 */
#include "brains/setup/setup_tools.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"
#include "platform/desktop.h"

namespace vebo {

Task<> SetupTools::openPage(QString address) const {
    // The address is put into the message, so the user can still type it in by hand; it stays for
    // 10 s for that.
    if (!co_await desktop.applications->open(QUrl(address)))
        showError(localized("Non riesco ad aprire il browser: vai su %1",
                            "I can't open the browser: go to %1")
                      .arg(address),
                  10s);
}

void SetupTools::showError(const QString &text, milliseconds duration) const {
    io.model().notch().showToast({.text = text, .symbol = "xmark", .isError = true}, duration);
}

} // namespace vebo
