#include "platform/recognizer/name_spotter.h"

#include <pocketsphinx.h>

#include <QTemporaryFile>

#include "platform/audio_buffer.h"
#include "platform/recognizer/pronunciation.h"

namespace vebo {

namespace {

constexpr size_t frameSize = audioRate / 100;

struct CallWord {
    const char *sounds;
    const char *threshold; ///< the smaller, the more readily it is heard
};
constexpr CallWord englishCalls[] = {{"HH EY", "1e-20"}, {"OW K EY", "1e-20"}};
/// The model knows no Italian sounds, so "ehi" needs more leeway; "ok" and "ciao" are said too
/// often for that.
constexpr CallWord italianCalls[] = {
    {"EY", "1e-30"}, {"EH IY", "1e-30"}, {"OW K EY", "1e-20"}, {"CH AW", "1e-20"}};

/// Puts each way to call Vebo into the dictionary as one word, and lists these for the search.
QByteArray learnCalls(ps_decoder_t *decoder, std::span<const CallWord> callWords) {
    QByteArray list;
    for (const CallWord &call : callWords) {
        for (const char *name : namePronunciations) {
            const QByteArray sounds = QByteArray(call.sounds) + ' ' + name;
            const QByteArray word = QByteArray(sounds).replace(' ', '-');
            ps_add_word(decoder, word.constData(), sounds.constData(), false);
            list += word + " /" + call.threshold + "/\n";
        }
    }
    return list;
}

} // namespace

std::unique_ptr<NameSpotter> NameSpotter::load(const QString &modelFolder, Language language) {
    // With the silence left in, frames tell the time.
    cmd_ln_t *const settings =
        cmd_ln_init(nullptr, ps_args(), true, "-hmm", qPrintable(modelFolder + "/en-us"),
                    "-remove_silence", "no", "-logfn", "/dev/null", nullptr);
    ps_decoder_t *const decoder = settings ? ps_init(settings) : nullptr;
    cmd_ln_free_r(settings);
    if (!decoder)
        return nullptr;
    std::unique_ptr<NameSpotter> spotter(new NameSpotter(decoder));

    const QByteArray calls = language == Language::italian ? learnCalls(decoder, italianCalls)
                                                           : learnCalls(decoder, englishCalls);
    QTemporaryFile file;
    if (!file.open() || file.write(calls) < 0 || !file.flush() ||
        ps_set_kws(decoder, "calls", qPrintable(file.fileName())) < 0 ||
        ps_set_search(decoder, "calls") < 0)
        return nullptr;
    return spotter;
}

NameSpotter::~NameSpotter() {
    ps_free(decoder_);
}

void NameSpotter::start() {
    ps_end_utt(decoder_);
    ps_start_stream(decoder_);
    ps_start_utt(decoder_);
    told_ = 0;
}

std::optional<NameSpotter::Call> NameSpotter::hear(std::span<const int16_t> sound) {
    ps_process_raw(decoder_, sound.data(), sound.size(), false, false);
    std::optional<Call> call;
    for (ps_seg_t *segment = ps_seg_iter(decoder_); segment; segment = ps_seg_next(segment)) {
        int first = 0;
        int last = 0;
        ps_seg_frames(segment, &first, &last);
        if (!call && size_t(first) * frameSize >= told_)
            call = {size_t(first) * frameSize, size_t(last + 1) * frameSize};
    }
    if (call)
        told_ = call->end;
    return call;
}

} // namespace vebo
