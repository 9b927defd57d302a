#include "platform/recognizer/speech_engine.h"

#include "platform/recognizer/sphinx_engine.h"
#include "platform/recognizer/vosk_engine.h"

namespace vebo {

std::unique_ptr<SpeechEngine> SpeechEngine::load(const QStringList &arguments) {
    if (arguments.size() == 2 && arguments[0] == "pocketsphinx")
        return SphinxEngine::load(arguments[1]);
    if (arguments.size() == 3 && arguments[0] == "vosk")
        return VoskEngine::load(arguments[1], arguments[2]);
    return nullptr;
}

} // namespace vebo
