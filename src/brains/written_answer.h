#pragma once

#include <QString>

namespace vebo::WrittenAnswer {

/// A model's answer in Markdown, without its actions, when it holds what is there to be read: code,
/// a table or a list. Else an empty text.
QString of(const QString &answer);

} // namespace vebo::WrittenAnswer
