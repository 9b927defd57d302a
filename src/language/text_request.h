#pragma once

#include <QString>

/// What a request says about a text that Vebo writes for the user.
namespace vebo::TextRequest {

/// A new text is wanted: "write me a letter to the landlord".
bool asksForText(const QString &request);

/// One more of the same kind: "and one to Anna".
bool asksForAnother(const QString &request);

/// "Here", "in the document", before what a text shall say
bool namesPlace(const QString &request);

/// It is wanted there, where the user works: "put my address here". "What does she want here" and
/// "is there a bank around here" want nothing written.
bool namesItsPlace(const QString &request);

/// A text that is known shall change: "make it shorter", "no, less formal", "now in French".
bool change(const QString &request);

/// Whether a request may be about such a change, as far as it tells: "jazz this up".
bool mayBeChange(const QString &request);

/// A model may answer "add a line about the keys" with that line alone: then it stands below what
/// there was `before`.
QString whole(const QString &answer, const QString &before, const QString &request);

/// It is wanted on show again: "show me the text again".
bool showsAgain(const QString &request);

/// It is wanted on the clipboard: "perfect, copy it".
bool copies(const QString &request);

} // namespace vebo::TextRequest
