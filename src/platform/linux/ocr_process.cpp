/*
 * Finds the text in pictures through the helper vebo-ocr, which is kept running between them. read
 * sends a header and grey pixels, queues a completion and awaits it; receive gives the answers out
 * by their order alone. The one timer ending_ has two uses: while answers are due it gives up on a
 * silent helper, and afterwards it lets an idle one go. giveUp fails all who wait and drops the
 * process, so that the next picture starts a new one.
 */
#include "platform/text_recognizer.h"

#include <QCoreApplication>

#include "base/clock.h"
#include "base/worker.h"
#include "platform/ocr/ocr_link.h"
#include "platform/recognizer/recognizer_link.h"
#include "system/process/child_process.h"

namespace vebo {

namespace {

constexpr milliseconds patience = 30s; // a large screen full of text, on a slow computer
constexpr milliseconds restAfter = 3min;

QByteArray toMessage(const QImage &picture, double pixelsPerPoint) {
    const QImage colors = picture.convertToFormat(QImage::Format_RGB32);
    const OcrLink::Header header{colors.size(), pixelsPerPoint};
    // This format has 4 bytes a pixel and no padding between rows, so the picture can be read as
    // one run. At 1920 by 1080, 8,294,400 bytes of colour become 2,073,600 of grey.
    const qsizetype count = colors.sizeInBytes() / 4;
    QByteArray message(reinterpret_cast<const char *>(&header), sizeof header);
    message.resize(message.size() + count);
    const auto *const pixels = reinterpret_cast<const QRgb *>(colors.constBits());
    std::transform(pixels, pixels + count, message.data() + sizeof header,
                   [](QRgb pixel) { return char(qGray(pixel)); });
    return message;
}

/// Lets vebo-ocr do it, which starts with the first picture and ends some minutes after the last.
class OcrProcess : public TextRecognizer {
public:
    explicit OcrProcess(Clock &clock)
        : clock_(clock) {}

    void prepare() override {
        // A process that already runs has its own timer, which may be guarding an answer and must
        // not be replaced.
        if (!process_ && start())
            ending_ = clock_.after(restAfter, [this] { process_.reset(); });
    }

    Task<Result<QList<TextBox>>> read(QImage picture, QRectF area) override {
        const double scale = picture.width() / area.width();
        const QByteArray message =
            co_await inThread([picture, scale] { return toMessage(picture, scale); });
        // Looked at only after the wait for the message, during which the process may have come or
        // gone.
        if (!process_)
            CO_TRY(start());
        // Nothing is awaited between here and the write, so the queue and the helper get the
        // pictures in the same order.
        const Completion<Lines> answer = waiting_.emplace_back();
        ending_ = clock_.after(
            patience, [this] { giveUp({Error::Code::timedOut, {}, "vebo-ocr doesn't answer"}); });
        process_->write(message);

        QList<TextBox> boxes;
        // Turns pixels counted down from the picture's top into points counted up. With a scale of
        // 2 and an area at 100, 50 of 1500 by 1000, a line at 200, 100 of 400 by 40 pixels gets x
        // 100 + 100 = 200, y 1050 - 70 = 980, width 200 and height 20.
        for (const auto &[text, place] : CO_TRY(co_await answer))
            boxes +=
                {text, QRectF(area.x() + place.x() / scale, area.bottom() - place.bottom() / scale,
                              place.width() / scale, place.height() / scale)};
        co_return boxes;
    }

private:
    using Lines = Result<QList<OcrLink::Line>>;

    Result<> start() {
        auto environment = QProcessEnvironment::systemEnvironment();
        environment.insert("OMP_THREAD_LIMIT", "1"); // Tesseract's own threads only slow it down
        auto process = std::make_unique<ChildProcess>();
        process->onOutput = [this](const QByteArray &bytes) { receive(bytes); };
        process->onExit = [this](int status) {
            giveUp({Error::Code::unavailable, {}, QString("vebo-ocr ended with %1").arg(status)});
        };
        TRY(process->start({.program = QCoreApplication::applicationDirPath() + "/vebo-ocr",
                            .environment = environment,
                            .keepsInputOpen = true}));
        // Kept only once it has started, so that a failed start leaves process_ empty and the next
        // picture tries again.
        process_ = std::move(process);
        return {};
    }

    void receive(const QByteArray &bytes) {
        received_ += bytes;
        // Output comes in pieces of any size: one may complete several answers, or leave part of
        // one in received_ for the next.
        while (!waiting_.empty()) {
            const auto lines = RecognizerLink::takeFirst<QList<OcrLink::Line>>(received_);
            if (!lines)
                return;
            waiting_.front().complete(*lines);
            waiting_.pop_front();
        }
        // Reached only when nobody waits any more. While answers are due, the 30 s from the last
        // picture sent go on running.
        ending_ = clock_.after(restAfter, [this] { process_.reset(); });
    }

    void giveUp(const Error &error) {
        // The queue is emptied first, so that nothing an answer sets off can change the list under
        // this loop.
        for (const Completion<Lines> &answer : std::exchange(waiting_, {}))
            answer.complete(std::unexpected(error));
        // Part of an answer from this process must not be joined to the output of the next.
        received_.clear();
        process_.reset();
    }

    Clock &clock_;
    std::unique_ptr<ChildProcess> process_;
    QByteArray received_;
    std::deque<Completion<Lines>> waiting_; ///< in the order of their pictures
    DelayedCall ending_;
};

} // namespace

std::unique_ptr<TextRecognizer> TextRecognizer::ofSystem(Clock &clock) {
    return std::make_unique<OcrProcess>(clock);
}

} // namespace vebo
