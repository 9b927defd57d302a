#pragma once

#include <QStringList>

namespace vebo {

/// Who said an overheard sentence.
enum class SpeakerOrigin {
    them, ///< the other party of a call
    you,  ///< the user
    room, ///< somebody else near the microphone
};

/// Whether the two say the same: four fifths of the shorter one's words stand in the other.
bool isSameSentence(const QString &one, const QString &other);

/// Whether they ask the same: "the capital of Sweden" and "the capital of Norway" do not, since
/// each has a word of its own that counts.
bool isSameQuestion(const QString &one, const QString &other);

/// The words of the normal form, but for the Italian verb "è", which is not the "e" that it would
/// become there.
QStringList wordsWithVerb(const QString &text);

/// Without white space and these characters at either end.
QString trimmedOf(const QString &text, QStringView characters);

} // namespace vebo
