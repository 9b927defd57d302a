#pragma once

#include "model/jobs/ai_event.h"

/// Reads what `gemini --output-format stream-json` writes.
namespace vebo::GeminiStreamParser {

/// What a line says, often nothing.
QList<AIEvent> parse(const QString &line);

} // namespace vebo::GeminiStreamParser
