#pragma once

#include <optional>
#include <vector>

#include <QStringList>

#include "base/clock.h"

namespace vebo {

/// Decides from levels and transcripts when an utterance begins and ends, and which of its
/// sentences are complete before that. Whoever owns it says the time.
class SpeechGate {
public:
    enum class Action { none, start, finish };

    bool isSpeaking() const { return isSpeaking_; }

    Action audio(float level, milliseconds now);
    /// The whole text of the utterance so far. Gives the sentences that have become complete: all
    /// but the last, which may still grow.
    QStringList transcript(const QString &text, milliseconds now);

    static QStringList sentences(const QString &text);

private:
    bool isLoud(float level) const;

    bool isSpeaking_ = false;
    std::optional<milliseconds> loudSince_;
    milliseconds started_{};
    milliseconds lastActivity_{};
    QString text_;
    qsizetype sent_ = 0; ///< of its sentences

    std::vector<float> levels_; ///< of the utterance
    float noise_ = 0;
};

} // namespace vebo
