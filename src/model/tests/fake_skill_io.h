#pragma once

#include "model/notch/notch.h"
#include "model/skill_io.h"

namespace vebo {

/// An assistant that only remembers what skills asked of it.
class FakeSkillIO : public SkillIO {
public:
    explicit FakeSkillIO(Clock &clock)
        : model_(clock) {}

    AppModel &model() override { return model_; }
    void speak(const QString &text, SpeechKind, std::function<void()> then,
               OpenMatter *about) override {
        spoken += text;
        matter = about;
        if (then)
            then();
    }
    void earcon(const QString &name) override { earcons += name; }
    void toggleListening() override {}
    History &history() override { return history_; }

    QString toast() const {
        return model_.notch().toast() ? model_.notch().toast()->text : QString();
    }

    QStringList spoken;
    QStringList earcons;
    OpenMatter *matter = nullptr; ///< what the last line was about

private:
    AppModel model_;
    History history_{model_.clock()};
};

} // namespace vebo
