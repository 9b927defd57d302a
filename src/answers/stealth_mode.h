#pragma once

#include "answers/conversation/stealth_topic.h"
#include "answers/listening/stealth_listener.h"
#include "answers/stealth_host.h"

namespace vebo {

/// While it is on, Vebo listens to the call or the room and answers the questions that it hears in
/// the band under the notch. Whoever makes a sound, or waits for the wake word, minds the model's
/// `stealth`.
class StealthMode {
public:
    StealthMode(Clock &clock, StealthHost host, StealthListener::Devices devices);
    ~StealthMode();

    void setStealth(bool on);
    /// The applications that use the microphone, one of which is the call.
    void micUsersChanged(const QStringList &users);
    /// Nobody is there to whom an answer could be shown: the room isn't overheard. A call goes on.
    void setMicrophoneAsleep(bool isAsleep);
    /// The user says what the conversation is about, now or for the next time the mode is on.
    void setTopic(const QString &topic);

    bool isAnswering() const;

    void toggleDetails();

    /// For developers: answers what is said in this sound, without the key and the announcement.
    void replay(std::unique_ptr<AudioCapture> sound, StealthBand::Source source);

private:
    struct Session;

    void begin();
    void end();
    void listen();
    Task<> followConversation();
    void sayLost();
    void tell(const QString &text, milliseconds duration);
    QString earsLine() const;
    QString wayOut() const;
    std::optional<QString> callName() const;

    Clock &clock_;
    StealthHost host_;
    StealthListener::Devices devices_;
    QString callApp_; ///< empty while there is no call
    bool isMicrophoneAsleep_ = false;
    StealthTopic topic_;
    std::unique_ptr<Session> session_;
};

} // namespace vebo
