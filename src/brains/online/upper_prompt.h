#pragma once

#include <QJsonObject>

/// What online models are told about their task.
namespace vebo::UpperPrompt {

/// `tools` are definitions for models that know tools; `facts` and `projects` may be empty.
QString system(bool italian, const QList<QJsonObject> &tools, const QString &facts,
               const QString &projects);

} // namespace vebo::UpperPrompt
