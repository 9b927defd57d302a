/*
 * Picks the library by the number of arguments, then wraps its engine in others that add to it for
 * commands.
 */
#include "platform/recognizer/speech_engine.h"

namespace vebo {

std::unique_ptr<SpeechEngine> SpeechEngine::load(const QStringList &arguments, Speech speech) {
    // LANGUAGE POCKETSPHINX-MODEL [VOSK-LIBRARY VOSK-MODEL]
    const QString english = arguments.value(1);
    auto engine = arguments.size() == 2 ? sphinx(english, speech)
                                        : vosk(arguments.value(2), arguments.value(3), speech);
    // Free speech gets the bare engine, and a model that can't be read gives null before anything
    // is wrapped.
    if (!engine || speech == Speech::free)
        return engine;
    const bool isItalian = arguments[0] == "it";
    engine = spottingNames(std::move(engine), english,
                           isItalian ? Language::italian : Language::english);
    return isItalian ? std::move(engine) : expectingAnswers(std::move(engine), english);
}

} // namespace vebo
