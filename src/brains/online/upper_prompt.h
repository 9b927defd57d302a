#pragma once

#include <QJsonObject>

#include "base/text.h"

/// What online models are told about their task.
namespace vebo::UpperPrompt {

/// `tools` are definitions for models that know tools; `facts` and `projects` may be empty.
QString system(Language language, const QList<QJsonObject> &tools, const QString &facts,
               const QString &projects);

} // namespace vebo::UpperPrompt
