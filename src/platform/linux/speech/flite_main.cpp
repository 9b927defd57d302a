#include <algorithm>
#include <iostream>
#include <iterator>
#include <span>
#include <string>

#include <flite/flite.h>

extern "C" {
cst_voice *register_cmu_us_rms(const char *folder);
cst_voice *register_cmu_us_slt(const char *folder);
}

/// Leaves out the fifth of a second of silence with which flite begins.
static int writeSamples(const cst_wave *wave, int start, int size, int,
                        cst_audio_streaming_info *) {
    static bool hasBegun = false;
    const std::span samples(wave->samples + start, size_t(size));
    hasBegun |= std::ranges::any_of(samples, [](short sample) { return std::abs(sample) > 100; });
    if (hasBegun)
        std::cout.write(reinterpret_cast<const char *>(samples.data()),
                        std::streamsize(samples.size_bytes()));
    return std::cout.flush() ? CST_AUDIO_STREAM_CONT : CST_AUDIO_STREAM_STOP;
}

/// vebo-flite rms|slt WORDS-PER-MINUTE. Reads English text, and writes its sound: 16,000 samples of
/// 16 bits a second. flite's own program can't write into a pipe while it is still speaking.
int main(int argc, char *argv[]) {
    if (argc != 3)
        return 2;
    const bool isMan = std::string(argv[1]) == "rms";
    const float ownRate = isMan ? 165 : 185;
    const float rate = std::max(std::strtof(argv[2], nullptr), 60.0F);
    const std::string text(std::istreambuf_iterator<char>(std::cin), {});

    flite_init();
    cst_voice *const voice = isMan ? register_cmu_us_rms(nullptr) : register_cmu_us_slt(nullptr);
    cst_audio_streaming_info *const streaming = new_audio_streaming_info();
    streaming->asc = writeSamples;
    feat_set(voice->features, "streaming_info", audio_streaming_info_val(streaming));
    feat_set_float(voice->features, "duration_stretch", ownRate / rate);

    // As a stream of words it is spoken sentence by sentence.
    const auto symbols = [voice](const char *name) {
        return get_param_string(voice->features, name, nullptr);
    };
    cst_tokenstream *const words =
        ts_open_string(text.c_str(), symbols("text_whitespace"), symbols("text_singlecharsymbols"),
                       symbols("text_prepunctuation"), symbols("text_postpunctuation"));
    flite_ts_to_speech(words, voice, "none");
    return 0;
}
