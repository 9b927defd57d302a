#include <algorithm>
#include <optional>
#include <poll.h>
#include <unistd.h>
#include <utility>

#include "platform/recognizer/recognizer_link.h"
#include "platform/recognizer/speech_engine.h"

using namespace vebo;
using namespace vebo::RecognizerLink;

namespace {

class Worker {
public:
    explicit Worker(SpeechEngine &engine)
        : engine_(engine) {}

    /// Waits for orders. When none come for a while, the engine can tidy up.
    ssize_t readOrders(std::span<char> buffer) {
        constexpr int aMoment = 300, aWhile = 10'000; // ms
        if (newHints_ && !hasOrders(aMoment))
            learnHints();
        if (!hasOrders(aWhile))
            engine_.rest();
        return read(STDIN_FILENO, buffer.data(), buffer.size());
    }

    void carryOut(const Message &message) {
        switch (message.order) {
        case Order::prepare:
            newHints_ = message.hints;
            break;
        case Order::start:
            learnHints();
            engine_.start(message.namePlace, message.answers);
            break;
        case Order::hear:
            engine_.hear({reinterpret_cast<const int16_t *>(message.sound.constData()),
                          size_t(message.sound.size()) / sizeof(int16_t)});
            break;
        case Order::end:
            engine_.end();
            break;
        }
    }

    static bool hasOrders(int patience) {
        pollfd input{.fd = STDIN_FILENO, .events = POLLIN, .revents = 0};
        return poll(&input, 1, patience) != 0;
    }

private:
    void learnHints() {
        if (const auto hints = std::exchange(newHints_, std::nullopt))
            engine_.setHints(*hints);
    }

    SpeechEngine &engine_;
    std::optional<QStringList> newHints_; ///< they take seconds to learn, and others may follow
};

} // namespace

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

    Worker worker(*engine);
    QByteArray received;
    std::array<char, 65536> buffer;
    QList<Message> orders;
    for (;;) {
        if (orders.isEmpty() || Worker::hasOrders(0)) {
            const ssize_t count = worker.readOrders(buffer);
            if (count <= 0)
                return count < 0;
            received.append(buffer.data(), count);
            while (const auto order = takeFirst<Message>(received))
                orders.append(*order);
            continue;
        }
        const Message order = orders.takeFirst();
        // Nobody wants to know any more what was said before the last start.
        if (order.order == Order::prepare ||
            std::ranges::find(orders, Order::start, &Message::order) == orders.end())
            worker.carryOut(order);
        const Transcript heard = engine->transcript();
        const QByteArray answer =
            toBytes(Answer{heard.text, heard.isFinal, heard.confidence.value_or(-1)});
        if (write(output, answer.constData(), size_t(answer.size())) != answer.size())
            return 1;
    }
}
