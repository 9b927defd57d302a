#pragma once

#include <optional>

#include <QString>

/// Words that are said to the screen guide.
namespace vebo::ScreenRequest {

enum class Kind { act, show };
/// By its first word that isn't mere politeness: only an order to do something is acted on.
Kind kind(const QString &text);

/// "fix this error"
bool isAboutTheScreen(const QString &text);

enum class FollowUp { advance, repeat, stop };
/// What the words, as a whole, ask of a walkthrough.
std::optional<FollowUp> followUp(const QString &text);

/// Without the word for its kind: "export" of "Export button". Empty when it has none.
QString controlName(const QString &label);

} // namespace vebo::ScreenRequest
