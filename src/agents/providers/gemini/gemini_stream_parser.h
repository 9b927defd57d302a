#pragma once

#include <QJsonValue>

#include "model/jobs/ai_event.h"

/// Reads what `gemini --output-format stream-json` writes.
namespace vebo::GeminiStreamParser {

/// What a line says, often nothing.
QList<AIEvent> parse(const QString &line);

/// A use of a tool, which has the name that other agents have for it.
ai::Tool tool(const QJsonValue &name, const QJsonValue &parameters);

} // namespace vebo::GeminiStreamParser
