#pragma once

#include <QString>

#include "platform/recognizer/paused_text.h"
#include "platform/recognizer/speech_engine.h"

namespace vebo {

/// Vosk, whose library and models ./run fetches. It understands many languages.
class VoskEngine : public SpeechEngine {
public:
    static std::unique_ptr<SpeechEngine> load(const QString &library, const QString &model,
                                              Speech speech);
    ~VoskEngine() override;

    void setHints(const QStringList &) override {} ///< its dictionary is fixed
    void start(NamePlace) override;
    void hear(std::span<const int16_t> sound) override;
    void end() override;
    Transcript transcript() override { return text_.transcript(); }
    void rest() override;

private:
    struct Library;
    VoskEngine(std::unique_ptr<Library> library, void *model, Speech speech);
    void makeRecognizer();
    void renewRecognizer();
    void keep(const char *result);

    std::unique_ptr<Library> library_;
    void *model_;
    void *recognizer_ = nullptr;
    size_t heard_ = 0; ///< by this recogniser
    PausedText text_;
};

} // namespace vebo
