#pragma once

#include <QStringList>

#include "model/notch_actions.h"

namespace vebo {

/// Remembers what the views asked for.
class AskedActions : public NotchActions {
public:
    void talk() override { asked += "talk"; }
    void openHistory(const QString &project) override { asked += "history of " + project; }
    void stopShownRun() override { asked += "stop"; }
    bool openChatApp() override {
        asked += "open";
        return true;
    }
    void closeBand() override { asked += "close band"; }
    void toggleDetails() override { asked += "details"; }
    bool isGranted(PermissionKind) const override { return false; }
    void grant(PermissionKind) override {}

    QStringList asked;
};

} // namespace vebo
