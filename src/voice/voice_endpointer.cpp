/*
 * Decides from sound levels and recognised text when a call or a command begins and ends. Enough
 * loud sound leads from gated to a wake check, an addressed text from there to a command, and
 * pauses or time limits lead back. Each step returns actions for the caller to carry out in order;
 * nothing here touches the recogniser or reads a clock.
 */
#include "voice/voice_endpointer.h"

#include <algorithm>

#include "language/heard_command.h"
#include "language/wake_word_matcher.h"
#include "platform/audio_buffer.h"

namespace vebo {

using namespace std::chrono_literals;

namespace {

constexpr float onsetFactor = 3.0F;
constexpr float minOnset = 0.006F;
/// From the first piece of sound to the last: 30 ms each, so 120 ms in all.
constexpr auto onsetDuration = 90ms;

constexpr auto wakeSilence = 1500ms;
constexpr auto wakeMax = 8s;

constexpr float speechFactor = 1.8F;
constexpr float minSpeech = 0.003F;
constexpr auto pauseAfterSpeech = 500ms;
constexpr auto noSpeechTimeout = 6s;

struct Patience {
    VoiceEndpointer::Time endSilence;
    VoiceEndpointer::Time commandMax;
};
constexpr Patience shortForm{1400ms, 12s};
constexpr Patience dictation{2600ms, 90s};

} // namespace

// The fixed minimum counts in a quiet room: at a noise floor of 0.001 the threshold is 0.006, and
// only a floor above 0.002 raises it.
bool VoiceEndpointer::isLoud(float level) const {
    return level > std::max(minOnset, noiseFloor_ * onsetFactor);
}

bool VoiceEndpointer::mayBeSpeech(float level) const {
    return level > std::max(noiseFloor_ * speechFactor, minSpeech);
}

// The noise floor outlives a change of mode, while texts, levels and timers start afresh.
void VoiceEndpointer::enter(Mode mode, Time now) {
    mode_ = mode;
    modeStart_ = lastLoud_ = lastChange_ = now;
    loudSince_.reset();
    command_.clear();
    text_.clear();
    levels_.clear();
}

/// A sound that doesn't end is noise, such as a fan.
void VoiceEndpointer::getUsedToNoise() {
    noiseFloor_ = std::max(noiseFloor_, quietLevel(levels_));
}

VoiceEndpointer::Actions VoiceEndpointer::audio(float level, Time now) {
    if ((muted_ || callPaused_) && mode_ != Mode::command)
        return {};
    switch (mode_) {
    case Mode::off:
        return {};

    case Mode::gated:
        if (!isLoud(level)) {
            loudSince_.reset();
            // Each quiet piece moves the floor by a fiftieth of the difference, so it follows the
            // room slowly. The lower bound keeps it from sinking to zero in digital silence.
            noiseFloor_ = std::max(0.98F * noiseFloor_ + 0.02F * level, 0.001F);
            return {};
        }
        if (!loudSince_)
            loudSince_ = now;
        if (now - *loudSince_ < onsetDuration)
            return {};
        enter(Mode::wakeCheck, now);
        return {StartRecognition{true}};

    case Mode::wakeCheck:
        levels_.push_back(level);
        if (isLoud(level))
            lastLoud_ = now;
        // Steady noise keeps lastLoud_ fresh, so only this limit ends the check. Raising the floor
        // first keeps the same noise from opening the next one so easily.
        if (now - modeStart_ > wakeMax)
            getUsedToNoise();
        else if (now - lastLoud_ <= wakeSilence)
            return {};
        enter(Mode::gated, now);
        return {StopRecognition{}};

    case Mode::command: {
        levels_.push_back(level);
        if (mayBeSpeech(level))
            lastLoud_ = now;
        const Patience &patience = longForm ? dictation : shortForm;
        // Both the words and the sound must have paused. In short form, with the last change at
        // 3.0 s and the last speech at 4.2 s, the command ends at 4.7 s, not at 4.4 s.
        const bool isComplete =
            now - lastChange_ >= patience.endSilence && now - lastLoud_ >= pauseAfterSpeech;
        // Without a command the wait is 6 s from the start, and longer if some text was heard that
        // may still grow into one.
        const bool hasEnded = command_.isEmpty() ? now - modeStart_ >= noSpeechTimeout &&
                                                       (text_.isEmpty() || isComplete)
                                                 : isComplete;
        const bool isTooLong = now - modeStart_ >= patience.commandMax;
        if (isTooLong)
            getUsedToNoise();
        return hasEnded || isTooLong ? finish() : Actions{};
    }
    }
}

VoiceEndpointer::Actions VoiceEndpointer::transcript(const QString &text, Time now) {
    if (mode_ == Mode::wakeCheck && WakeWordMatcher::isAddressed(text)) {
        // This must come before the assignments, as it clears both texts. The recognition that
        // heard the call simply runs on into the command.
        enter(Mode::command, now);
        text_ = text;
        viaHotKey_ = false;
        command_ = commandIn(text);
        return {Wake{command_}};
    }
    if (mode_ != Mode::command || text == text_)
        return {};
    text_ = text;
    const QString command = commandIn(text);
    const bool hasChanged = std::exchange(command_, command) != command;
    // A new text that leaves the same command, such as one with a breath added, doesn't prolong
    // the wait.
    if (hasChanged || command.isEmpty()) // it may be about to begin
        lastChange_ = now;
    return hasChanged ? Actions{CommandUpdate{command}} : Actions{};
}

QString VoiceEndpointer::commandIn(const QString &text) const {
    if (isDictation)
        return HeardCommand::withoutBreaths(text);
    const QString command =
        HeardCommand::withoutBreaths(viaHotKey_ ? WakeWordMatcher::stripLeading(text)
                                                : WakeWordMatcher::match(text).value_or(text));
    return HeardCommand::isDoubtful(command) && !isMeant(command) ? QString() : command;
}

VoiceEndpointer::Actions VoiceEndpointer::toggleCommand(Time now) {
    if (mode_ == Mode::command)
        return finish();
    // Cancelling first puts the stop of a running wake check ahead of the new start.
    Actions actions = cancel();
    enter(Mode::command, now);
    viaHotKey_ = true;
    actions.emplace_back(StartRecognition{false});
    return actions;
}

VoiceEndpointer::Actions VoiceEndpointer::startAnswer(Time now) {
    Actions actions = cancel();
    enter(Mode::command, now);
    viaHotKey_ = false;
    actions.emplace_back(StartRecognition{true});
    return actions;
}

bool VoiceEndpointer::giveTime(Time now) {
    const bool isSilent = mode_ == Mode::command && command_.isEmpty();
    // Both the wait for first words and the longest duration count from here again.
    if (isSilent)
        modeStart_ = now;
    return isSilent;
}

VoiceEndpointer::Actions VoiceEndpointer::finish() {
    // The stop action is dropped on purpose, because Finish lets the caller wait for the last
    // words. The command survives, as only enter() clears it.
    cancel();
    return {Finish{command_}};
}

VoiceEndpointer::Actions VoiceEndpointer::cancel() {
    const bool isRecognizing = mode_ == Mode::wakeCheck || mode_ == Mode::command;
    mode_ = wakeWordEnabled_ && !suspended_ ? Mode::gated : Mode::off;
    loudSince_.reset();
    return isRecognizing ? Actions{StopRecognition{}} : Actions{};
}

VoiceEndpointer::Actions VoiceEndpointer::afterFlag(bool endsWakeCheck) {
    // No flag interrupts a command; it takes effect on the mode once that ends. When idle,
    // cancel() works out the mode anew, so lifting a suspension leads from off back to gated if
    // the wake word is enabled.
    const bool goesOn = mode_ == Mode::command || (mode_ == Mode::wakeCheck && !endsWakeCheck);
    return goesOn ? Actions{} : cancel();
}

VoiceEndpointer::Actions VoiceEndpointer::setWakeWordEnabled(bool enabled) {
    wakeWordEnabled_ = enabled;
    return afterFlag(!enabled);
}

VoiceEndpointer::Actions VoiceEndpointer::setMuted(bool muted) {
    muted_ = muted;
    return afterFlag(muted);
}

VoiceEndpointer::Actions VoiceEndpointer::setCallPaused(bool paused) {
    callPaused_ = paused;
    return afterFlag(paused);
}

VoiceEndpointer::Actions VoiceEndpointer::setSuspended(bool suspended) {
    suspended_ = suspended;
    return afterFlag(suspended);
}

} // namespace vebo
