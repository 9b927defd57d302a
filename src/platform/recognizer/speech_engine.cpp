#include "platform/recognizer/speech_engine.h"

#include "platform/recognizer/name_spotting_engine.h"
#include "platform/recognizer/sphinx_engine.h"
#include "platform/recognizer/vosk_engine.h"

namespace vebo {

std::unique_ptr<SpeechEngine> SpeechEngine::load(const QStringList &arguments, Speech speech) {
    // pocketsphinx MODEL
    if (arguments.size() == 2 && arguments[0] == "pocketsphinx")
        return SphinxEngine::load(arguments[1], speech);

    // vosk LIBRARY MODEL LANGUAGE POCKETSPHINX-MODEL
    if (arguments.size() != 5 || arguments[0] != "vosk")
        return nullptr;
    std::unique_ptr<SpeechEngine> vosk = VoskEngine::load(arguments[1], arguments[2], speech);
    if (!vosk || speech == Speech::free)
        return vosk;
    const Language language = arguments[3] == "it" ? Language::italian : Language::english;
    std::unique_ptr<NameSpotter> spotter = NameSpotter::load(arguments[4], language);
    std::unique_ptr<CallCheck> check = CallCheck::load(arguments[4]);
    if (!spotter || !check)
        return vosk;
    return std::make_unique<NameSpottingEngine>(std::move(vosk), std::move(spotter),
                                                std::move(check), language);
}

} // namespace vebo
