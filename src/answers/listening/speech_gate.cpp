#include "answers/listening/speech_gate.h"

#include <QRegularExpression>

#include "platform/audio_buffer.h"

namespace vebo {

static constexpr float onset = 0.006F;
static constexpr milliseconds onsetDuration = 120ms;
static constexpr milliseconds endSilence = 1s;
static constexpr milliseconds maxDuration = 30s;

bool SpeechGate::isLoud(float level) const {
    return level > std::max(onset, 2 * noise_);
}

SpeechGate::Action SpeechGate::audio(float level, milliseconds now) {
    if (level < noise_)
        noise_ = 0.98F * noise_ + 0.02F * level;
    if (!isLoud(level))
        loudSince_.reset();
    else if (!loudSince_ || isSpeaking_)
        loudSince_ = now;

    if (!isSpeaking_) {
        if (!loudSince_ || now - *loudSince_ < onsetDuration)
            return Action::none;
        isSpeaking_ = true;
        started_ = lastActivity_ = now;
        text_.clear();
        sent_ = 0;
        levels_.clear();
        return Action::start;
    }

    levels_.push_back(level);
    if (isLoud(level))
        lastActivity_ = now;
    if (now - started_ >= maxDuration) // it is never quiet for a second: in a room, or on the line
        noise_ = quietLevel(levels_);
    else if (now - lastActivity_ < endSilence)
        return Action::none;
    isSpeaking_ = false;
    return Action::finish;
}

QStringList SpeechGate::transcript(const QString &text, milliseconds now) {
    if (!isSpeaking_ || std::exchange(text_, text) == text)
        return {};
    lastActivity_ = std::max(lastActivity_, now);
    const QStringList all = sentences(text);
    const qsizetype complete = std::max(all.size() - 1, sent_);
    const qsizetype first = std::exchange(sent_, complete);
    return all.mid(first, complete - first);
}

QStringList SpeechGate::sentences(const QString &text) {
    static const QRegularExpression end(R"((?<=[.?!])\s+)",
                                        QRegularExpression::UseUnicodePropertiesOption);
    return text.trimmed().split(end, Qt::SkipEmptyParts);
}

} // namespace vebo
