#include "answers/listening/stealth_listener.h"

namespace vebo {

static bool isUnderstood(const SpeechSession &session) {
    return session.recognizer().understands(session.request.localeID).has_value();
}

StealthListener::Devices StealthListener::Devices::ofSystem(Clock &clock) {
    return {.recognizer = [&clock] { return SpeechRecognizer::ofSystem(clock); },
            .microphone = [&clock] { return AudioCapture::ofSystem(clock); },
            .program = [&clock](const QString &id) { return AudioCapture::ofProgram(clock, id); }};
}

StealthListener::StealthListener(Clock &clock, Devices devices, const QString &localeID)
    : clock_(clock)
    , devices_(std::move(devices))
    , first_(clock, devices_.recognizer())
    , second_(clock, devices_.recognizer()) {
    first_.request = {.localeID = localeID, .speech = Speech::free};
    second_.request = {.localeID = localeID.startsWith("en") ? "it-IT" : "en-US",
                       .speech = Speech::free};
    if (!isUnderstood(first_))
        std::swap(first_.request, second_.request);
}

void StealthListener::listen(const QString &callApp) {
    if (!callApp.isEmpty())
        listen(devices_.program(callApp), StealthBand::Source::call);
    else
        listen(devices_.microphone(), StealthBand::Source::room);
}

void StealthListener::listen(std::unique_ptr<AudioCapture> capture, StealthBand::Source source) {
    if (!isUnderstood(first_))
        return;
    source_ = source;
    channel_.emplace(clock_, source, first_, second_, onHeard);
    for (SpeechSession *session : {&first_, &second_})
        session->recognizer().prepare(session->request);

    capture_ = std::move(capture);
    capture_->onBuffer = [this](const AudioBuffer &sound) {
        const bool isDeaf = source_ == StealthBand::Source::room && isVeboAddressed();
        channel_->feed(isDeaf ? AudioBuffer(sound.size()) : sound);
    };
    capture_->onLost = onLost;
    capture_->start();
}

void StealthListener::stop() {
    capture_.reset();
    channel_.reset();
}

std::optional<StealthBand::Source> StealthListener::source() const {
    return capture_ && capture_->hasMicrophone() ? std::optional(source_) : std::nullopt;
}

void StealthListener::setContextualStrings(const QStringList &strings) {
    first_.request.hints = second_.request.hints = strings;
}

} // namespace vebo
