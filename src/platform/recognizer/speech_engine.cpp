#include "platform/recognizer/speech_engine.h"

namespace vebo {

std::unique_ptr<SpeechEngine> SpeechEngine::load(const QStringList &arguments, Speech speech) {
    // pocketsphinx MODEL
    if (arguments.size() == 2 && arguments[0] == "pocketsphinx")
        return sphinx(arguments[1], speech);

    // vosk LIBRARY MODEL LANGUAGE POCKETSPHINX-MODEL
    if (arguments.size() != 5 || arguments[0] != "vosk")
        return nullptr;
    auto engine = vosk(arguments[1], arguments[2], speech);
    if (!engine || speech == Speech::free)
        return engine;
    return spottingNames(std::move(engine), arguments[4],
                         arguments[3] == "it" ? Language::italian : Language::english);
}

} // namespace vebo
