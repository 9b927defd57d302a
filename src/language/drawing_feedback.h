#pragma once

#include <optional>

#include <QString>

/// Words that ask for a change of the drawing that was just made.
namespace vebo::DrawingFeedback {

/// The request as it was said, from its verb on. Nothing when the words ask for no change.
std::optional<QString> parse(const QString &utterance);

/// Whether it is the drawing of this subject that is to change.
bool refersToDrawing(const QString &request, const QString &subject);

} // namespace vebo::DrawingFeedback
