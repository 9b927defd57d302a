/*
 * Declares the link between the agents' requests and the assistant's voice, which keeps only
 * references to its collaborators, so they must outlive it.
 */
#pragma once

#include <QObject>

#include "agents/approvals/asking_voice.h"

namespace vebo {

class Announcer;
class AppModel;
class OpenMatters;
class Speaker;
class VoiceController;
struct TurnState;

/// Lends Vebo's voice and its microphone to the agents' requests.
class AssistantAskingVoice : public QObject, public AskingVoice {
public:
    AssistantAskingVoice(AppModel &model, TurnState &turn, OpenMatters &matters,
                         Announcer &announcer, Speaker &speaker, VoiceController &voice);

    // False means that nothing is spoken, and then none of the callbacks in progress is called.
    bool announce(OpenMatter &about, const QString &line, SpeechKind kind,
                  Progress progress) override;
    void dropAnnouncement() override;
    void put(OpenMatter &matter, bool isSeen) override;
    void withdraw(OpenMatter &matter) override;
    void listen(const QList<QStringList> &answers) override;
    void stopListening() override;
    bool mayAsk() const override;

private:
    AppModel &model_;
    TurnState &turn_;
    OpenMatters &matters_;
    Announcer &announcer_;
    Speaker &speaker_;
    VoiceController &voice_;

    std::optional<int> line_; ///< the speaker's number of the announcement
    // Empty again once the announcement has ended, was dropped or was interrupted.
    std::function<void()> interrupted_;
    // True while the microphone is open on behalf of listen(); without it, stopListening() could
    // cancel a command of the user.
    bool listens_ = false;
};

} // namespace vebo
