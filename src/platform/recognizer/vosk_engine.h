#pragma once

#include <QString>

#include "platform/recognizer/speech_engine.h"

namespace vebo {

/// Vosk, whose library and models ./run fetches. It understands many languages.
class VoskEngine : public SpeechEngine {
public:
    static std::unique_ptr<SpeechEngine> load(const QString &library, const QString &model);
    ~VoskEngine() override;

    void setHints(const QStringList &) override {} ///< its dictionary is fixed
    void start() override;
    void hear(std::span<const int16_t> sound) override;
    void end() override;
    Transcript transcript() override;

private:
    struct Library;
    VoskEngine(std::unique_ptr<Library> library, void *recognizer);
    void keep(const char *result);

    std::unique_ptr<Library> library_;
    void *recognizer_;

    // Vosk forgets at each pause what was said before it.
    QStringList beforePauses_;
    QString sincePause_;
    QList<double> confidences_; ///< of the words
    bool hasEnded_ = false;
};

} // namespace vebo
