#pragma once

#include <QJsonValue>

#include "agents/providers/ai_provider.h"

/// Reads what `gemini --output-format stream-json` writes.
namespace vebo::GeminiStreamParser {

/// How it is started for that. It never asks for a permission: what it may do is settled then.
QStringList arguments(const RunOptions &options);

/// What a line says, often nothing.
QList<AIEvent> parse(const QString &line);

/// A use of a tool, which has the name that other agents have for it.
ai::Tool tool(const QJsonValue &name, const QJsonValue &parameters);

} // namespace vebo::GeminiStreamParser
