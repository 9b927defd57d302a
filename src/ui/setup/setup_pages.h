#pragma once

#include "ui/kit/row.h"

/// What leads the user through setting Vebo up, as rows.
namespace vebo {

/// The five steps of the first launch.
PageRows onboardingPage(const PageState &page);
/// The card of the provider whose key is awaited.
PageRows setupPage(const PageState &page);

/// Every brain with its health, and the ways to get more of them.
QList<Row> brainsPanel(const PageState &page);
/// What the model on this computer lacks and how to get it; nothing when it lacks nothing.
QList<Row> localModelRemedy(AppModel &model);

} // namespace vebo
