#include "platform/recognizer/name_spotter.h"

#include <QTemporaryFile>

#include "platform/audio_buffer.h"
#include "platform/recognizer/pronunciation.h"

namespace vebo {

namespace {

/// What follows the name tells it from words that begin like it.
constexpr size_t timeAfterName = audioRate * 4 / 10;

struct CallWord {
    const char *sounds;
    const char *threshold; ///< the smaller, the more readily it is heard
};
constexpr CallWord englishCalls[] = {{"HH EY", "1e-40"}, {"OW K EY", "1e-20"}, {"", "1e-3"}};
/// The model knows no Italian sounds, so they need more leeway.
constexpr CallWord italianCalls[] = {
    {"EH IY", "1e-24"}, {"EY", "1e-30"}, {"OW K EY", "1e-20"}, {"CH AA OW", "1e-28"}};

/// The search's word for it. The name alone has no call word, and in "e vivo" there is one sound
/// where "ehi" has two.
QByteArray wordFor(const CallWord &call, const char *name) {
    const bool isCall = std::string_view(call.sounds).contains(' ');
    return (isCall ? "call " : "name ") + QByteArray(call.sounds) + name;
}
bool isCall(std::string_view word) {
    return word.starts_with("call");
}

/// Puts each way to call Vebo into the dictionary as one word, and lists these for the search.
QByteArray learnCalls(ps_decoder_t *decoder, std::span<const CallWord> callWords) {
    QByteArray list;
    for (const CallWord &call : callWords) {
        for (const char *name : namePronunciations) {
            const QByteArray sounds = (QByteArray(call.sounds) + ' ' + name).trimmed();
            const QByteArray word = wordFor(call, name).replace(' ', '-');
            ps_add_word(decoder, word.constData(), sounds.constData(), false);
            list += word + " /" + call.threshold + "/\n";
        }
    }
    return list;
}

} // namespace

std::unique_ptr<NameSpotter> NameSpotter::load(const QString &modelFolder, Language language) {
    // With the silence left in, frames tell the time.
    auto decoder = SphinxDecoder::load(modelFolder, "-remove_silence", "no");
    if (!decoder)
        return nullptr;
    const QByteArray calls = language == Language::italian ? learnCalls(*decoder, italianCalls)
                                                           : learnCalls(*decoder, englishCalls);
    QTemporaryFile file;
    if (!file.open() || file.write(calls) < 0 || !file.flush() ||
        ps_set_kws(*decoder, "calls", qPrintable(file.fileName())) < 0 ||
        ps_set_search(*decoder, "calls") < 0)
        return nullptr;
    return std::unique_ptr<NameSpotter>(new NameSpotter(*std::move(decoder)));
}

void NameSpotter::start() {
    decoder_.startWithUnknownVoice();
    heard_ = told_ = 0;
}

std::optional<NameSpotter::Call> NameSpotter::hear(std::span<const int16_t> sound) {
    ps_process_raw(decoder_, sound.data(), sound.size(), false, false);
    heard_ += sound.size();
    return callBefore(heard_ - std::min(heard_, timeAfterName));
}

std::optional<NameSpotter::Call> NameSpotter::end() {
    return callBefore(heard_);
}

/// The search finds the same call in several of its words, one of which fits best.
std::optional<NameSpotter::Call> NameSpotter::callBefore(size_t limit) {
    struct Find {
        Call call;
        double probability;
    };
    std::vector<Find> finds;
    for (const SphinxDecoder::Word &word : decoder_.words())
        if (word.begin >= told_)
            finds.push_back({{word.begin, word.end, isCall(word.text)}, word.probability});
    if (finds.empty())
        return std::nullopt;
    const size_t firstEnd =
        std::ranges::min(finds, {}, [](const Find &find) { return find.call.end; }).call.end;
    std::erase_if(finds, [&](const Find &find) { return find.call.begin >= firstEnd; });
    Call call = std::ranges::max(finds, {}, &Find::probability).call;
    call.isComplete = call.end <= limit;
    if (call.isComplete)
        told_ = call.end;
    return call;
}

} // namespace vebo
