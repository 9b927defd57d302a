#pragma once

#include <QJsonObject>

#include "base/text.h"

/// What language models are told about their task, in the user's language.
namespace vebo::BrainPrompt {

/// For picking the tool of a simple action without a word.
QString dispatcher(Language language);

/// For answering any request; `facts` and `projects` may be empty.
QString system(Language language, const QString &facts, const QString &projects);

/// The same for a model that is only asked in plain text. `tools` are definitions for others.
QString withToolsInText(Language language, const QList<QJsonObject> &tools, const QString &facts,
                        const QString &projects);

/// For a model that takes no tools.
QString withoutTools(Language language, const QString &facts);

} // namespace vebo::BrainPrompt
