#pragma once

#include <QString>

/// What language models are told about their task, in the user's language.
namespace vebo::BrainPrompt {

/// For picking the tool of a simple action without a word.
QString dispatcher(bool italian);

/// For answering any request; `facts` and `projects` may be empty.
QString system(bool italian, const QString &facts, const QString &projects);

/// For a question about a picture of the screen. With `controls` the request ends with a numbered
/// list of what can be clicked.
QString screenGuide(bool italian, bool controls);

} // namespace vebo::BrainPrompt
