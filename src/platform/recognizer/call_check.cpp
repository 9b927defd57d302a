#include "platform/recognizer/call_check.h"

#include <pocketsphinx.h>

#include "platform/audio_buffer.h"

namespace vebo {

namespace {

constexpr size_t frameSize = audioRate / 100;

/// So much before a call tells whether something else was being said.
constexpr size_t timeBefore = audioRate * 6 / 10;

/// The name's last vowel, which also fades out a little after the word's end.
constexpr size_t vowel = audioRate * 8 / 100;
constexpr size_t fading = audioRate * 4 / 100;

/// The search takes no more than this for the next word's.
constexpr size_t longestRest = audioRate * 35 / 100;

/// The name is rarely said. Otherwise it would stand for all that sounds like it.
constexpr float shareOfCalls = 0.001F;
constexpr double surely = 0.4;
/// Before a silence, the probability is shared among many ways to end.
constexpr double surelyAtTheEnd = 0.01;

PhraseModel calls() {
    PhraseModel model;
    for (const char *callWord : {"hey", "okay", "hi"})
        model.add({callWord, "vebo"});
    model.add({"vebo"});
    return model;
}

struct Word {
    std::string_view text;
    size_t begin, end;
    double probability;

    bool isSpoken() const { return isalpha(text.front()); } ///< silence and noise are in brackets
    QString spelling() const { ///< without the number of its pronunciation
        return QString::fromUtf8(text.substr(0, text.find('(')));
    }
};

std::vector<Word> wordsOf(ps_decoder_t *decoder) {
    std::vector<Word> words;
    for (ps_seg_t *segment = ps_seg_iter(decoder); segment; segment = ps_seg_next(segment)) {
        int first = 0;
        int last = 0;
        ps_seg_frames(segment, &first, &last);
        words.push_back({ps_seg_word(segment), size_t(first) * frameSize,
                         size_t(last + 1) * frameSize,
                         logmath_exp(ps_get_logmath(decoder),
                                     ps_seg_prob(segment, nullptr, nullptr, nullptr))});
    }
    std::erase_if(words, [](const Word &word) { return !word.isSpoken(); });
    return words;
}

bool isSilent(std::span<const int16_t> part, std::span<const int16_t> speech) {
    const auto peak = [](std::span<const int16_t> sound) {
        int highest = 0;
        for (const int sample : sound)
            highest = std::max(highest, std::abs(sample));
        return highest;
    };
    return peak(part) * 10 < peak(speech);
}

} // namespace

std::unique_ptr<CallCheck> CallCheck::load(const QString &modelFolder) {
    auto decoder = SphinxDecoder::load(modelFolder.toStdString(), SphinxDecoder::Silence::kept);
    if (!decoder)
        return nullptr;
    decoder->expect(calls(), shareOfCalls);
    return std::unique_ptr<CallCheck>(new CallCheck(std::move(decoder)));
}

CallCheck::Result CallCheck::check(std::span<const int16_t> sound, const NameSpotter::Call &call) {
    const size_t start = call.begin - std::min(call.begin, timeBefore);
    sound = sound.subspan(start);
    ps_decoder_t *const decoder = decoder_->get();
    ps_start_stream(decoder);
    voice_.expect();
    ps_start_utt(decoder);
    ps_process_raw(decoder, sound.data(), sound.size(), false, false);
    ps_end_utt(decoder);
    const std::vector<Word> words = wordsOf(decoder);

    const size_t spotted = call.end - start;
    const auto name =
        std::ranges::find_if(words, [&](const Word &word) { return word.end + vowel > spotted; });
    if (name == words.end() || name->begin + vowel >= spotted)
        return {.end = call.end + fading};

    const bool isLast = isSilent(sound.subspan(std::min(name->end + vowel, sound.size())), sound);
    const bool isName =
        name->spelling() == "vebo" && name->probability >= (isLast ? surelyAtTheEnd : surely);
    // The call word isn't looked at: at the very start of a sound it is rarely heard well.
    const size_t begin = call.begin - start;
    const bool isOpening =
        std::ranges::none_of(words, [&](const Word &word) { return word.end < begin + vowel; });
    return {.hasName = isName && (call.hasCallWord || isOpening),
            .isOpening = isOpening,
            .end = start + std::clamp(name->end, spotted, spotted + longestRest) + fading};
}

} // namespace vebo
