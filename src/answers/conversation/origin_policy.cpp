#include "answers/conversation/origin_policy.h"

namespace vebo {

std::optional<SpeakerOrigin> OriginPolicy::decide(StealthBand::Source source, const QString &text,
                                                  milliseconds now, StealthBand::Source listenedTo,
                                                  VoiceVerdict voice) {
    using enum StealthBand::Source;
    constexpr milliseconds echoWindow = 4s;
    recentCall_.removeIf([&](const Sentence &said) { return now - said.at > echoWindow; });
    if (source == call) {
        recentCall_.append({text, now});
        return SpeakerOrigin::them;
    }
    const auto isEchoed = [&](const Sentence &said) { return isSameSentence(text, said.text); };
    if (source == vebo || std::ranges::any_of(recentCall_, isEchoed))
        return std::nullopt;
    return voice == VoiceVerdict::you || listenedTo == call ? SpeakerOrigin::you
                                                            : SpeakerOrigin::room;
}

} // namespace vebo
