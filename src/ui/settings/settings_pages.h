#pragma once

#include "ui/settings/rows.h"

/// The pages that are made of rows: the settings, and what leads the user through setting Vebo up.
namespace vebo {

PageRows settingsHomePage(const PageState &page);
PageRows agentsPage(const PageState &page);
PageRows voiceSettingsPage(const PageState &page);
PageRows aiSettingsPage(const PageState &page);
PageRows generalSettingsPage(const PageState &page);
PageRows permissionsPage(const PageState &page);
PageRows memoryPage(const PageState &page);
PageRows privacyPage(const PageState &page);

Row languageChoice();
Row permissions(AppModel &model);
Rows::Chip quitChip(AppModel &model, const QString &name);

/// The five steps of the first launch.
PageRows onboardingPage(const PageState &page);
/// The card of the provider whose key is awaited.
PageRows setupPage(const PageState &page);

/// Every brain with its health, and the ways to get more of them.
QList<Row> brainsPanel(const PageState &page);
/// What the model on this computer lacks and how to get it; nothing when it lacks nothing.
QList<Row> localModelRemedy(AppModel &model);

} // namespace vebo
