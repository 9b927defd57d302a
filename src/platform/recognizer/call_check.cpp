#include "platform/recognizer/call_check.h"

#include "language/wake_word_matcher.h"
#include "platform/audio_buffer.h"
#include "platform/recognizer/pronunciation.h"

namespace vebo {

namespace {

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

using Word = SphinxDecoder::Word;

/// Without the number of its pronunciation.
QString spelling(const Word &word) {
    return QString::fromStdString(word.text.substr(0, word.text.find('(')));
}
bool isName(const Word &word) {
    return word.text == italianName || (spelling(word) == "vebo" && word.probability >= surely);
}

} // namespace

std::unique_ptr<CallCheck> CallCheck::load(const QString &modelFolder) {
    auto decoder = SphinxDecoder::loadWithWords(modelFolder, SphinxDecoder::Silence::kept);
    if (!decoder)
        return nullptr;
    const char *const spellings[] = {"vebo", "vebo(2)", "vebo(3)"};
    for (size_t i = 0; i < std::size(spellings); ++i)
        ps_add_word(*decoder, spellings[i], namePronunciations[i], false);
    decoder->expect(calls(), shareOfCalls);
    return std::unique_ptr<CallCheck>(new CallCheck(*std::move(decoder)));
}

void CallCheck::listen(std::span<const int16_t> sound, const NameSpotter::Call &call) {
    const size_t start = call.begin - std::min(call.begin, timeBefore);
    if (!start_ || std::max(*start_, start) - std::min(*start_, start) > sameStart) {
        start_ = heard_ = start;
        decoder_.startWithUnknownVoice();
    }
    sound = sound.subspan(heard_);
    ps_process_raw(decoder_, sound.data(), sound.size(), false, false);
    heard_ += sound.size();
}

CallCheck::Result CallCheck::check(std::span<const int16_t> sound, const NameSpotter::Call &call) {
    listen(sound, call);
    const size_t start = *std::exchange(start_, std::nullopt);
    ps_end_utt(decoder_);
    const std::vector<Word> words = decoder_.words();

    const size_t spotted = call.end - start;
    const auto name =
        std::ranges::find_if(words, [&](const Word &word) { return word.end + vowel > spotted; });
    if (name == words.end() || name->begin + vowel >= spotted)
        return {.hasCallWord = call.hasCallWord, .end = call.end + fading};

    // In the middle of talk the call word must be heard here too: the spotter finds one in much. At
    // the very start of a sound it is rarely heard well, so either may have missed it.
    const bool followsCallWord =
        name != words.begin() && WakeWordMatcher::isCallWord(spelling(*std::prev(name)));
    size_t begin = std::max(call.begin, start) - start;
    if (followsCallWord)
        begin = std::min(begin, std::prev(name)->begin);
    const bool isOpening =
        std::ranges::none_of(words, [&](const Word &word) { return word.end < begin + vowel; });
    return {.hasName = isName(*name) && (followsCallWord || isOpening),
            .hasCallWord = call.hasCallWord || followsCallWord,
            .isOpening = isOpening,
            .end = start + std::clamp(name->end, spotted, spotted + longestRest) + fading};
}

} // namespace vebo
