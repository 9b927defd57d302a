#include "voice/answer_sound.h"

namespace vebo {

namespace {

// All in pieces of sound, some 30 milliseconds each.
constexpr qsizetype neighbours = 4; ///< with them, one voice is about as loud all the time
constexpr qsizetype longestGap = 6; ///< between the loud sounds of one voice
constexpr qsizetype fewestOthers = 15;
constexpr qsizetype silence = 40;
constexpr qsizetype mostHeard = 400;

constexpr float talk = 0.004F;
constexpr float sameVoice = 0.55F; ///< of its loudest moment
/// Of what people say to each other in some seconds hardly anything is so much louder than the
/// rest, while answers are.
constexpr float standsOut = 1.5F;

QList<float> smooth(const QList<float> &levels) {
    QList<float> result;
    const auto count = levels.size();
    for (qsizetype i = 0; i < count; ++i) {
        const auto first = levels.begin() + std::max(i - neighbours, 0LL);
        const auto end = levels.begin() + std::min(i + neighbours + 1, count);
        result.push_back(std::reduce(first, end) / float(end - first));
    }
    return result;
}

float loudLevel(QList<float> levels) {
    const auto loud = levels.end() - 1 - levels.size() / 20;
    std::ranges::nth_element(levels, loud);
    return *loud;
}

} // namespace

void AnswerSound::hear(const AudioBuffer &sound) {
    heard_.append(sound);
    levels_.push_back(level(sound));
    if (levels_.size() <= mostHeard)
        return;
    heard_.takeFirst();
    levels_.removeFirst();
}

/// That may be several words with pauses, or a short one among the talk of others.
std::optional<AnswerSound::Part> AnswerSound::standingOut() const {
    const QList<float> levels = smooth(levels_);
    const auto count = levels.size();
    const auto loudest = std::ranges::max_element(levels);
    if (loudest == levels.end() || *loudest < talk)
        return std::nullopt;
    Part part;
    const auto grow = [&](float least, qsizetype gap) {
        for (auto i = part.first; i >= 0 && part.first - i <= gap; --i)
            if (levels[i] > least)
                part.first = i;
        for (auto i = part.last; i < count && i - part.last <= gap; ++i)
            if (levels[i] > least)
                part.last = i;
    };
    for (const qsizetype gap : {count, longestGap}) {
        part.first = part.last = loudest - levels.begin();
        grow(*loudest * sameVoice, gap);
        const QList<float> others = levels.first(std::max(part.first - longestGap, 0LL)) +
                                    levels.mid(std::min(part.last + longestGap, count));
        if (others.size() < fewestOthers || loudLevel(others) * standsOut >= *loudest)
            continue;
        grow(loudLevel(others) * standsOut, longestGap); // its softer sounds, in a quiet room
        return part;
    }
    return std::nullopt;
}

bool AnswerSound::isOver() const {
    const auto part = standingOut();
    return part && part->last + silence < levels_.size();
}

Recording AnswerSound::take() {
    Recording answer;
    if (const auto part = standingOut())
        for (auto i = std::max(part->first - neighbours, 0LL);
             i <= std::min(part->last + neighbours, levels_.size() - 1); ++i)
            answer.append(heard_.pieces[i]);
    *this = {};
    return answer;
}

} // namespace vebo
