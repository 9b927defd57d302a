/*
 * Offers one narrow interface to the model, the history, speech and listening, and forwards its
 * calls to objects that it holds by reference and that must outlive it. Its only state of its own
 * is the counter that tells one spoken answer from the next.
 */
#pragma once

#include "assistant/voice/announcer.h"
#include "model/skill_io.h"
#include "model/values/speech_kind.h"
#include "voice/voice_controller.h"

namespace vebo {

class VoiceController;

/// Lets the areas outside this folder speak, show and listen.
class AssistantIO : public SkillIO {
public:
    AssistantIO(AppModel &model, History &history, Announcer &announcer, VoiceController &voice)
        : model_(model)
        , history_(history)
        , announcer_(announcer)
        , voice_(voice) {}

    AppModel &model() override { return model_; }
    void speak(const QString &text, SpeechKind kind, std::function<void()> then = {},
               OpenMatter *about = nullptr) override {
        announcer_.speak(text, kind, std::move(then), about);
    }
    void tellResult(std::function<QString()> text, std::function<void()> heard,
                    OpenMatter *about) override {
        // The text is built once to be spoken now, and its builder goes along too, so the
        // announcer gets both.
        announcer_.speak(text(), SpeechKind::jobResult, {}, about, 0, std::move(heard), text);
    }
    void speakAnswer(const QStringList &sentences) override {
        // The first answer gets -1, the next -2, so they never meet a positive number. An empty
        // list still uses one up.
        --answers_;
        for (const QString &sentence : sentences)
            announcer_.speakAnswer(sentence, answers_);
    }
    void earcon(const QString &name) override { announcer_.earcon(name); }
    void toggleListening() override {
        if (voice_.isListening())
            voice_.finishCommand();
        else
            voice_.startCommand(false);
    }
    History &history() override { return history_; }

private:
    AppModel &model_;
    History &history_;
    Announcer &announcer_;
    VoiceController &voice_;
    int answers_ = 0; ///< counted downwards, apart from those to numbered requests
};

} // namespace vebo
