#include "voice/answer_sound.h"

namespace vebo {

namespace {

// All in pieces of sound, some 30 milliseconds each.
constexpr qsizetype neighbours = 2; ///< with them, one voice is about as loud all the time
constexpr qsizetype softEnd = 5;    ///< of a word, which others may cover
constexpr qsizetype silence = 40;
constexpr qsizetype mostHeard = 400;
constexpr qsizetype loudMoments = mostHeard / 4;

constexpr float talk = 0.004F;
/// Of two people who talk to each other, with music or without, something is so much louder than
/// their loud moments about once in a minute, and so are nearly all answers.
constexpr float standsOut = 1.75F;

float loudLevel(QList<float> levels) {
    if (levels.size() <= loudMoments) // it was silent before
        return 0;
    std::ranges::nth_element(levels, levels.begin() + loudMoments, std::greater());
    return levels[loudMoments];
}

} // namespace

void AnswerSound::hear(const AudioBuffer &sound) {
    heard_.append(sound);
    levels_.push_back(level(sound));
    if (levels_.size() <= mostHeard)
        return;
    heard_.takeFirst();
    levels_.removeFirst();
    begin_ = std::max(begin_ - 1, 0LL);
}

std::optional<AnswerSound::Part> AnswerSound::standingOut() const {
    const float least = std::max(loudLevel(levels_) * standsOut, talk);
    std::optional<Part> part;
    for (auto i = begin_; i < levels_.size() && (!part || i - part->last <= silence); ++i) {
        const auto around = levels_.mid(std::max(i - neighbours, begin_), 2 * neighbours + 1);
        if (std::reduce(around.begin(), around.end()) < least * float(around.size()))
            continue;
        part = {part ? part->first : i, i};
    }
    return part;
}

bool AnswerSound::isOver() const {
    const auto part = standingOut();
    return part && part->last + silence < levels_.size();
}

Recording AnswerSound::take() {
    Recording answer;
    if (const auto part = standingOut()) {
        const auto end = std::min(part->last + softEnd + 1, levels_.size());
        for (auto i = std::max(part->first - softEnd, begin_); i < end; ++i)
            answer.append(heard_.pieces[i]);
        begin_ = end;
    }
    return answer;
}

} // namespace vebo
