#include <unistd.h>

#include "platform/recognizer/recognizer_link.h"
#include "platform/recognizer/speech_engine.h"

using namespace vebo;
using namespace vebo::RecognizerLink;

/// vebo-recognizer ENGINE PATHS…, see SpeechModel. Recognises speech for Vebo, which starts it, and
/// ends with its input. It is a process of its own so that a library that hangs or crashes, or a
/// damaged model, harms nobody.
int main(int argc, char *argv[]) {
    // Only answers go to the output, whatever a library writes there.
    const int output = dup(STDOUT_FILENO);
    dup2(STDERR_FILENO, STDOUT_FILENO);

    const std::unique_ptr<SpeechEngine> engine =
        SpeechEngine::load(QStringList(argv + 1, argv + argc));
    if (!engine)
        return 1;

    QByteArray received;
    std::array<char, 65536> buffer;
    while (const ssize_t count = read(STDIN_FILENO, buffer.data(), buffer.size())) {
        if (count < 0)
            return 1;
        received.append(buffer.data(), count);
        while (const auto message = takeFirst<Message>(received)) {
            switch (message->order) {
            case Order::prepare:
                engine->setHints(message->hints);
                break;
            case Order::start:
                engine->start();
                break;
            case Order::hear:
                engine->hear({reinterpret_cast<const int16_t *>(message->sound.constData()),
                              size_t(message->sound.size()) / sizeof(int16_t)});
                break;
            case Order::end:
                engine->end();
                break;
            }
            const Transcript heard = engine->transcript();
            const QByteArray answer =
                toBytes(Answer{heard.text, heard.isFinal, heard.confidence.value_or(-1)});
            if (write(output, answer.constData(), size_t(answer.size())) != answer.size())
                return 1;
        }
    }
    return 0;
}
