#pragma once

#include <memory>
#include <span>

#include <QStringList>

#include "base/text.h"
#include "platform/speech_recognizer.h"

namespace vebo {

/// A library that recognises speech. It may take its time, hang or crash: it has a process of its
/// own.
class SpeechEngine {
public:
    /// Takes the program's arguments, see SpeechModel; gives nothing when the model can't be read.
    static std::unique_ptr<SpeechEngine> load(const QStringList &arguments, Speech speech) {
        // LANGUAGE POCKETSPHINX-MODEL [VOSK-LIBRARY VOSK-MODEL]
        const QString english = arguments.value(1);
        auto engine = arguments.size() == 2 ? sphinx(english, speech)
                                            : vosk(arguments.value(2), arguments.value(3), speech);
        if (!engine || speech == Speech::free)
            return engine;
        const Language language = arguments[0] == "it" ? Language::italian : Language::english;
        return spottingNames(checkingAnswers(std::move(engine), english, language), english,
                             language);
    }
    static std::unique_ptr<SpeechEngine> sphinx(const QString &model, Speech speech);
    static std::unique_ptr<SpeechEngine> vosk(const QString &library, const QString &model,
                                              Speech speech);
    /// Hears Vebo's name, where there is pocketsphinx's model: engines either can't learn it or
    /// take many a word for it.
    static std::unique_ptr<SpeechEngine> spottingNames(std::unique_ptr<SpeechEngine> engine,
                                                       const QString &model, Language language);
    /// Listens to each yes, and to each answer that is expected, in a second way, and tells how
    /// certain that makes it.
    static std::unique_ptr<SpeechEngine> checkingAnswers(std::unique_ptr<SpeechEngine> engine,
                                                         const QString &model, Language language);

    virtual ~SpeechEngine() = default;

    virtual void setHints(const QStringList &hints) = 0;
    /// With the ways to say each answer, if one is expected.
    virtual void start(NamePlace namePlace, const QList<QStringList> &answers) = 0;
    /// 16,000 samples a second.
    virtual void hear(std::span<const int16_t> sound) = 0;
    virtual void end() = 0;
    /// All that was said since the start, also before pauses.
    virtual Transcript transcript() = 0;
    /// Nothing is being said, so there is time to tidy up.
    virtual void rest() {}
};

} // namespace vebo
