#pragma once

#include <QString>

namespace vebo {

/// A text from outside as it is to be judged: characters that nobody sees, such as those that turn
/// the direction of what follows, or that look like others, stand there by their numbers, as
/// ⟨202E⟩.
QString visible(const QString &text);

/// As a regular expression, of all scripts
inline constexpr char quotationMark[] = "[\"«»‹›“”„‟ʺ″‶〝〞〟❝❞＂]";

/// The same, to stand between quotation marks: it can't end them and go on as somebody else.
QString quotable(const QString &text);

/// A text that was made up, without the characters in which others could hide a message. Flags and
/// other signs that are made of several stay.
QString withoutHidden(QString text);

inline bool hidesSomething(const QString &text) {
    return visible(text) != text;
}

} // namespace vebo
