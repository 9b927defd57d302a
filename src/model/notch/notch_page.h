/*
 * Names the pages of the open notch and declares the look-ups that need nothing but the page.
 */
#pragma once

#include <optional>

#include <QString>

namespace vebo {

/// The pages of the open notch.
enum class NotchPage {
    home,
    jobs,
    settings,
    voice,
    ai,
    general,
    permissions,
    onboarding,
    files,
    memory,
    agents,
    diff,
    privacy,
    reply,
    result,
    setup,
    history,
    conversation,
    music,
};

enum class NavDirection { push, pop };

double height(NotchPage page);
QString title(NotchPage page);
// Empty for a page without a way back, such as home or reply.
std::optional<NotchPage> parentOf(NotchPage page);
bool isSettings(NotchPage page);
bool isReading(NotchPage page);

} // namespace vebo
