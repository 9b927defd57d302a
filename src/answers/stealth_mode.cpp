#include "answers/stealth_mode.h"

#include <QLoggingCategory>

#include "answers/answer_details.h"
#include "answers/heard_lines.h"
#include "base/enum_names.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "platform/hot_key.h"

namespace vebo {

namespace {

Q_LOGGING_CATEGORY(stealthLog, "vebo.stealth", QtInfoMsg)

using Source = StealthBand::Source;

} // namespace

/// All that is there only while the mode is on. With it the listening ends, and everything that was
/// heard is forgotten.
struct StealthMode::Session {
    explicit Session(StealthMode &mode)
        : answers(mode.clock_, mode.host_, mode.topic_)
        , details(mode.host_)
        , lines(mode.clock_, mode.topic_, answers)
        , listener(mode.clock_, mode.devices_, Settings::shared().localeID()) {}

    LiveAnswers answers;
    AnswerDetails details;
    HeardLines lines;
    Channel<StealthHeard> heard;
    StealthListener listener;
    std::unique_ptr<HotKey> detailsKey;
    TaskGroup tasks;
};

StealthMode::StealthMode(Clock &clock, StealthHost host, StealthListener::Devices devices)
    : clock_(clock)
    , host_(std::move(host))
    , devices_(std::move(devices)) {}

StealthMode::~StealthMode() = default;

void StealthMode::setStealth(bool on) {
    if (on == bool(session_))
        return;
    if (!on)
        return end();
    host_.model.notch().collapse();
    begin();
    session_->detailsKey =
        HotKey::take({{Qt::ALT | Qt::SHIFT | Qt::Key_D, localized("Alt+Maiusc+D", "Alt+Shift+D")}},
                     [this] { toggleDetails(); });
    host_.model.stealth().setDetailsKey(session_->detailsKey ? session_->detailsKey->label()
                                                             : QString());
    listen();
    tell(earsLine() + localized(". Niente voce. ", ". No voice. ") + wayOut(), 8s);
}

void StealthMode::replay(std::unique_ptr<AudioCapture> sound, Source source) {
    if (!session_)
        begin();
    session_->listener.listen(std::move(sound), source);
}

void StealthMode::begin() {
    host_.model.stealth().setIsOn(true);
    session_ = std::make_unique<Session>(*this);
    StealthListener &listener = session_->listener;
    listener.onHeard = [this](const StealthHeard &heard) { session_->heard.push(heard); };
    listener.onLost = [this] { sayLost(); };
    listener.isVeboAddressed = [this] { return host_.model.voice().isListening(); };
    listener.setContextualStrings(session_->lines.vocabulary());
    session_->tasks.start(followConversation());
    session_->tasks.start(host_.prepareBrain());
}

void StealthMode::end() {
    session_.reset();
    topic_ = {};
    AppModel &model = host_.model;
    model.stealth().setDetails({});
    model.stealth().setBand({});
    model.stealth().setIsOn(false);
    model.notch().showToast({localized("Stealth disattivato", "Stealth off"), "eye"}, 2s);
}

void StealthMode::setMicrophoneAsleep(bool isAsleep) {
    if (std::exchange(isMicrophoneAsleep_, isAsleep) != isAsleep && session_ && callApp_.isEmpty())
        listen();
}

void StealthMode::listen() {
    if (isMicrophoneAsleep_ && callApp_.isEmpty())
        return session_->listener.stop();
    session_->listener.listen(callApp_);
    qCInfo(stealthLog) << "listens to" << (callApp_.isEmpty() ? "the room" : callApp_);
}

void StealthMode::micUsersChanged(const QStringList &users) {
    const QString app = users.value(0);
    if (std::exchange(callApp_, app) == app || !session_)
        return;
    listen();
    const bool isCall = session_->listener.source() == Source::call;
    host_.model.notch().showToast({earsLine(), isCall ? "phone.fill" : "person.wave.2.fill"},
                                  2500ms);
}

/// One sentence after the other, though it takes a moment to tell whose voice one is in.
Task<> StealthMode::followConversation() {
    while (const std::optional<StealthHeard> heard = co_await session_->heard.next()) {
        const VoiceVerdict voice = co_await host_.whoseVoice(heard->voice);
        const std::optional<SpeakerOrigin> origin = session_->lines.speakerOf(
            *heard, session_->listener.source().value_or(Source::room), voice);
        qCDebug(stealthLog) << heard->text.size() << "characters in" << heard->localeID << "by"
                            << (origin ? enumName(*origin) : "an echo");
        if (!origin)
            continue;
        session_->lines.hear(*heard, *origin,
                             heard->source == Source::call
                                 ? callName().value_or(localized("Chiamata", "Call"))
                                 : localized("Stanza", "Room"));
        session_->listener.setContextualStrings(session_->lines.vocabulary());
    }
}

void StealthMode::setTopic(const QString &topic) {
    topic_.set(topic);
    const QString text = localized("Argomento: ", "Topic: ") + topic_.subject.value_or(topic);
    if (!session_)
        return host_.model.notch().showToast({text, "books.vertical.fill"}, 2500ms);
    session_->listener.setContextualStrings(session_->lines.vocabulary());
    tell(text, 3s);
}

bool StealthMode::isAnswering() const {
    return session_ && session_->answers.isAnswering();
}

void StealthMode::toggleDetails() {
    if (host_.model.stealth().details())
        host_.model.stealth().setDetails({});
    else if (session_ && session_->answers.lastAnswered())
        session_->details.open(*session_->answers.lastAnswered());
    else
        host_.model.notch().showToast(
            {localized("Nessuna risposta da approfondire", "No answer to expand"),
             "text.magnifyingglass"},
            2s);
}

void StealthMode::sayLost() {
    if (session_->listener.source() != Source::call)
        return tell(earsLine() + '.', 30s);
    tell(localized("Non sento più l'audio delle chiamate: il server audio non risponde.",
                   "Lost the call audio: the sound server doesn't answer."),
         30s);
}

void StealthMode::tell(const QString &text, milliseconds duration) {
    host_.showBand({.answer = text});
    host_.hideBandAfter(duration);
}

/// Nobody who is silent would think of saying it.
QString StealthMode::wayOut() const {
    const QString key = host_.model.voice().hotKeyLabel();
    return key.isEmpty()
               ? localized("Per uscire scrivimi «stealth off».", "To end it, type “stealth off”.")
               : localized("Per uscire premi %1 e di' «stealth off».",
                           "To end it, press %1 and say “stealth off”.")
                     .arg(key);
}

QString StealthMode::earsLine() const {
    const std::optional<Source> source = session_->listener.source();
    if (!source)
        return localized("Stealth: non riesco ad ascoltare", "Stealth: I can't listen");
    return localized("Stealth: ascolto ", "Stealth: listening to ") +
           callName().value_or(localized("la stanza", "the room"));
}

std::optional<QString> StealthMode::callName() const {
    if (callApp_.isEmpty())
        return std::nullopt;
    for (const AppEntry &program : host_.programs())
        if (program.windowClasses.contains(callApp_, Qt::CaseInsensitive))
            return program.name;
    return callApp_;
}

} // namespace vebo
