#include <poll.h>
#include <unistd.h>

#include "platform/recognizer/recognizer_link.h"
#include "platform/recognizer/speech_engine.h"

using namespace vebo;
using namespace vebo::RecognizerLink;

static void carryOut(const Message &message, SpeechEngine &engine) {
    switch (message.order) {
    case Order::prepare:
        engine.setHints(message.hints);
        break;
    case Order::start:
        engine.start(message.namePlace);
        break;
    case Order::hear:
        engine.hear({reinterpret_cast<const int16_t *>(message.sound.constData()),
                     size_t(message.sound.size()) / sizeof(int16_t)});
        break;
    case Order::end:
        engine.end();
        break;
    }
}

/// Waits for orders. When none come for a while, the engine can tidy up.
static ssize_t readOrders(std::span<char> buffer, SpeechEngine &engine) {
    constexpr int aWhile = 10'000; // ms
    pollfd input{.fd = STDIN_FILENO, .events = POLLIN, .revents = 0};
    if (poll(&input, 1, aWhile) == 0)
        engine.rest();
    return read(STDIN_FILENO, buffer.data(), buffer.size());
}

/// vebo-recognizer commands|free LANGUAGE PATHS…, see SpeechModel. Recognises speech for Vebo,
/// which starts it, and ends with its input. It is a process of its own so that a library that
/// hangs or crashes, or a damaged model, harms nobody.
int main(int argc, char *argv[]) {
    // Only answers go to the output, whatever a library writes there.
    const int output = dup(STDOUT_FILENO);
    dup2(STDERR_FILENO, STDOUT_FILENO);

    const QStringList arguments(argv, argv + argc);
    const Speech speech =
        arguments.value(1) == argumentFor(Speech::free) ? Speech::free : Speech::commands;
    const std::unique_ptr<SpeechEngine> engine = SpeechEngine::load(arguments.mid(2), speech);
    if (!engine)
        return 1;

    QByteArray received;
    std::array<char, 65536> buffer;
    while (const ssize_t count = readOrders(buffer, *engine)) {
        if (count < 0)
            return 1;
        received.append(buffer.data(), count);
        QList<Message> messages;
        while (const auto message = takeFirst<Message>(received))
            messages.append(*message);

        qsizetype lastStart = 0;
        for (qsizetype i = 0; i < messages.size(); ++i)
            if (messages[i].order == Order::start)
                lastStart = i;
        for (qsizetype i = 0; i < messages.size(); ++i) {
            // Nobody wants to know any more what was said before the last start.
            if (i >= lastStart || messages[i].order == Order::prepare)
                carryOut(messages[i], *engine);
            const Transcript heard = engine->transcript();
            const QByteArray answer =
                toBytes(Answer{heard.text, heard.isFinal, heard.confidence.value_or(-1)});
            if (write(output, answer.constData(), size_t(answer.size())) != answer.size())
                return 1;
        }
    }
    return 0;
}
