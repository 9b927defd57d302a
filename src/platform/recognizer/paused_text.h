#pragma once

#include "platform/speech_recognizer.h"

namespace vebo {

/// The text of a recognition, for an engine that begins anew after each pause. Engines write no
/// punctuation, so in free speech a pause ends a sentence.
class PausedText {
public:
    explicit PausedText(Speech speech)
        : speech_(speech) {}

    void clear() { *this = PausedText(speech_); }

    /// What has been said since the last pause, so far.
    void update(const QString &text);
    /// The same in the end, with the confidences of its words.
    void pause(const QString &text, const QList<double> &confidences);
    void end();

    Transcript transcript() const;

private:
    QString joined(const QString &last) const;

    Speech speech_;
    QStringList beforePauses_;
    QList<double> confidences_;
    QString text_;
    bool hasEnded_ = false;
};

} // namespace vebo
