#pragma once

#include "ui/settings/rows.h"

/// The pages of the settings, as rows.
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

} // namespace vebo
