#pragma once

#include <QString>

/// What a request says about a text that Vebo writes for the user.
namespace vebo::TextRequest {

/// A new text is wanted: "write me a letter to the landlord".
bool asksForText(const QString &request);

/// Its rest is wanted: "go on with the letter".
bool goesOn(const QString &request);

/// "Here", "in the document", before what a text shall say
bool namesPlace(const QString &request);

/// A text that is known shall change: "make it shorter", "no, less formal", "now in French".
bool change(const QString &request);

/// It is wanted on show again: "show me the text again".
bool showsAgain(const QString &request);

/// It is wanted on the clipboard: "perfect, copy it".
bool copies(const QString &request);
/// "Copy this": what is marked, or else the same.
bool copiesMarked(const QString &request);

/// It is to be read out: "read it to me".
bool reads(const QString &request);

} // namespace vebo::TextRequest
