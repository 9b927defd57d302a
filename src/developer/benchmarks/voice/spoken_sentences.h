#pragma once

#include <QStringList>

#include "platform/audio_buffer.h"

namespace vebo {

struct SpokenSentence {
    QString text;
    AudioBuffer sound;
};

/// Sixty whole sentences that a person says, from Debian's asterisk-core-sounds-en and its -g722;
/// none without these packages and ffmpeg. They measure the recogniser, so they must never be put
/// into its phrase model.
const QList<SpokenSentence> &sentencesOfAPerson();

/// The words that must be changed, added or dropped to make the one text the other.
qsizetype wrongWords(const QString &heard, const QString &said);
QStringList wordsOf(const QString &text);

} // namespace vebo
