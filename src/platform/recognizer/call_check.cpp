#include "platform/recognizer/call_check.h"

#include <pocketsphinx.h>

#include "language/wake_word_matcher.h"
#include "platform/audio_buffer.h"
#include "platform/recognizer/pronunciation.h"

namespace vebo {

namespace {

constexpr size_t frameSize = audioRate / 100;

/// So much before a call tells whether something else was being said.
constexpr size_t timeBefore = audioRate * 6 / 10;
/// The more is heard of a call, the better its beginning is known.
constexpr size_t sameStart = audioRate * 2 / 10;

/// The name's last vowel, which also fades out a little after the word's end.
constexpr size_t vowel = audioRate * 8 / 100;
constexpr size_t fading = audioRate * 4 / 100;

/// The search takes no more than this for the next word's.
constexpr size_t longestRest = audioRate * 35 / 100;

/// The name is rarely said. Otherwise it would stand for all that sounds like it.
constexpr float shareOfCalls = 0.001F;

/// Said in the Italian way the name is like no English word, however unsure of it what follows
/// makes the search. In the other ways it begins like "people" or "baby".
constexpr std::string_view italianName = "vebo";
constexpr double surely = 0.6;

PhraseModel calls() {
    PhraseModel model;
    for (const char *call : {"hey vebo", "okay vebo", "hi vebo", "vebo"})
        model.add(call);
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
    bool isName() const {
        return text == italianName || (spelling() == "vebo" && probability >= surely);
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

} // namespace

std::unique_ptr<CallCheck> CallCheck::load(const QString &modelFolder) {
    auto decoder = SphinxDecoder::load(modelFolder.toStdString(), SphinxDecoder::Silence::kept);
    if (!decoder)
        return nullptr;
    const char *const spellings[] = {"vebo", "vebo(2)", "vebo(3)"};
    for (size_t i = 0; i < std::size(spellings); ++i)
        ps_add_word(decoder->get(), spellings[i], namePronunciations[i], false);
    decoder->expect(calls(), shareOfCalls);
    return std::unique_ptr<CallCheck>(new CallCheck(std::move(decoder)));
}

void CallCheck::listen(std::span<const int16_t> sound, const NameSpotter::Call &call) {
    ps_decoder_t *const decoder = decoder_->get();
    const size_t start = call.begin - std::min(call.begin, timeBefore);
    if (!start_ || std::max(*start_, start) - std::min(*start_, start) > sameStart) {
        start_ = heard_ = start;
        ps_end_utt(decoder);
        ps_start_stream(decoder);
        voice_.expect();
        ps_start_utt(decoder);
    }
    sound = sound.subspan(heard_);
    ps_process_raw(decoder, sound.data(), sound.size(), false, false);
    heard_ += sound.size();
}

CallCheck::Result CallCheck::check(std::span<const int16_t> sound, const NameSpotter::Call &call) {
    listen(sound, call);
    const size_t start = *std::exchange(start_, std::nullopt);
    ps_decoder_t *const decoder = decoder_->get();
    ps_end_utt(decoder);
    const std::vector<Word> words = wordsOf(decoder);

    const size_t spotted = call.end - start;
    const auto name =
        std::ranges::find_if(words, [&](const Word &word) { return word.end + vowel > spotted; });
    if (name == words.end() || name->begin + vowel >= spotted)
        return {.hasCallWord = call.hasCallWord, .end = call.end + fading};

    // In the middle of talk the call word must be heard here too: the spotter finds one in much. At
    // the very start of a sound it is rarely heard well, so either may have missed it.
    const bool followsCallWord =
        name != words.begin() && WakeWordMatcher::isCallWord(std::prev(name)->spelling());
    size_t begin = std::max(call.begin, start) - start;
    if (followsCallWord)
        begin = std::min(begin, std::prev(name)->begin);
    const bool isOpening =
        std::ranges::none_of(words, [&](const Word &word) { return word.end < begin + vowel; });
    return {.hasName = name->isName() && (followsCallWord || isOpening),
            .hasCallWord = call.hasCallWord || followsCallWord,
            .isOpening = isOpening,
            .end = start + std::clamp(name->end, spotted, spotted + longestRest) + fading};
}

} // namespace vebo
