#include "voice/answer_sound.h"

namespace vebo {

namespace {

constexpr qsizetype pieceSize = audioRate * 3 / 100;

// All in pieces of sound.
constexpr qsizetype neighbours = 2;    ///< with them, one voice is about as loud all the time
constexpr qsizetype softBeginning = 4; ///< of an answer, as in "confirm"
constexpr qsizetype softEnd = 4;
constexpr qsizetype silence = 40;
constexpr qsizetype shortest = 3; ///< else somebody stresses a syllable
constexpr qsizetype aWord = 16;   ///< more that follows: then it was the part of a sentence
constexpr qsizetype mostHeard = 400;

constexpr float talk = 0.004F;
/// Of two people who talk to each other, with music or without, something is so much louder than
/// their loud moments about once in a minute, and so are nearly all answers.
constexpr float standsOut = 1.75F;

bool isQuiet(const QList<float> &levels) {
    return std::ranges::all_of(levels, [](float level) { return level < talk; });
}

/// That of the room's loud moments.
float loudLevel(QList<float> levels) {
    // Who hasn't heard the room before takes an answer in a quiet one for its noise.
    if (levels.size() < mostHeard && isQuiet(levels.last(std::min(silence, levels.size()))))
        return 0;
    const auto loud = levels.begin() + levels.size() / 4;
    std::ranges::nth_element(levels, loud, std::greater());
    return *loud;
}

} // namespace

/// The microphone's pieces are of any length, and those that are kept are all alike.
void AnswerSound::hear(const AudioBuffer &sound) {
    for (qsizetype at = 0; at < sound.size();) {
        if (levels_.isEmpty() || heard_.pieces.last().size() >= pieceSize) {
            heard_.append({});
            levels_.push_back(0);
        }
        AudioBuffer &piece = heard_.pieces.last();
        const auto count = std::min(pieceSize - piece.size(), sound.size() - at);
        piece += sound.mid(at, count);
        levels_.last() = level(piece);
        heard_.length += count;
        at += count;
    }
    while (levels_.size() > mostHeard) {
        heard_.takeFirst();
        levels_.removeFirst();
        begin_ = std::max(begin_ - 1, 0LL);
    }
}

std::optional<AnswerSound::Part> AnswerSound::standingOut() const {
    if (levels_.isEmpty())
        return std::nullopt;
    const float least = std::max(loudLevel(levels_) * standsOut, talk);
    std::optional<Part> part;
    float loudest = 0;
    const auto isAnswer = [&] {
        return part && part->last - part->first + 1 >= shortest &&
               std::ranges::count_if(levels_.mid(part->last + softEnd + 1, aWord),
                                     [&](float level) { return level >= loudest / 2; }) < aWord / 3;
    };
    for (auto i = begin_; i < levels_.size(); ++i) {
        const auto around = levels_.mid(std::max(i - neighbours, begin_), 2 * neighbours + 1);
        const float level = std::reduce(around.begin(), around.end()) / float(around.size());
        if (level < least)
            continue;
        const bool goesOn = part && i - part->last <= silence;
        if (!goesOn && isAnswer())
            break;
        part = {goesOn ? part->first : i, i};
        loudest = std::max(goesOn ? loudest : 0, level);
    }
    return isAnswer() ? part : std::nullopt;
}

bool AnswerSound::isOver() const {
    const auto part = standingOut();
    return part && part->last + silence < levels_.size();
}

bool AnswerSound::hasCallInTalk(std::chrono::milliseconds backlog) const {
    constexpr qsizetype callAndTalk = 60;
    constexpr qsizetype pause = 10;
    const auto end = levels_.size() - backlog / soundLength(pieceSize);
    if (end < callAndTalk)
        return false;
    const QList<float> levels = levels_.sliced(end - callAndTalk, callAndTalk);
    const float quiet = std::ranges::max(levels) / 4;
    return std::ranges::search_n(levels, pause, quiet, std::ranges::less()).empty();
}

Recording AnswerSound::take() {
    Recording answer;
    if (const auto part = standingOut()) {
        const auto end = std::min(part->last + softEnd + 1, levels_.size());
        for (auto i = std::max(part->first - softBeginning, begin_); i < end; ++i)
            answer.append(heard_.pieces[i]);
        begin_ = end;
    }
    return answer;
}

} // namespace vebo
