#include "platform/linux/ocr_process.h"

#include <QCoreApplication>

#include "base/worker.h"
#include "platform/recognizer/recognizer_link.h"
#include "system/process/child_process.h"

namespace vebo {

namespace {

constexpr milliseconds patience = 30s; // a large screen full of text, on a slow computer
constexpr milliseconds restAfter = 3min;

QByteArray toMessage(const QImage &picture, double pixelsPerPoint) {
    const QImage colors = picture.convertToFormat(QImage::Format_RGB32);
    const OcrLink::Header header{colors.size(), pixelsPerPoint};
    const qsizetype count = colors.sizeInBytes() / 4;
    QByteArray message(reinterpret_cast<const char *>(&header), sizeof header);
    message.resize(message.size() + count);
    const auto *const pixels = reinterpret_cast<const QRgb *>(colors.constBits());
    std::transform(pixels, pixels + count, message.data() + sizeof header,
                   [](QRgb pixel) { return char(qGray(pixel)); });
    return message;
}

} // namespace

OcrProcess::OcrProcess(Clock &clock)
    : clock_(clock) {}

OcrProcess::~OcrProcess() = default;

void OcrProcess::prepare() {
    if (!process_ && start())
        ending_ = clock_.after(restAfter, [this] { process_.reset(); });
}

Task<Result<QList<TextBox>>> OcrProcess::read(QImage picture, QRectF area) {
    const double scale = picture.width() / area.width();
    const QByteArray message =
        co_await inThread([picture, scale] { return toMessage(picture, scale); });
    if (!process_)
        CO_TRY(start());
    const Completion<Lines> answer = waiting_.emplace_back();
    ending_ = clock_.after(
        patience, [this] { giveUp({Error::Code::timedOut, {}, "vebo-ocr doesn't answer"}); });
    process_->write(message);

    QList<TextBox> boxes;
    for (const auto &[text, place] : CO_TRY(co_await answer))
        boxes += {text, QRectF(area.x() + place.x() / scale, area.bottom() - place.bottom() / scale,
                               place.width() / scale, place.height() / scale)};
    co_return boxes;
}

Result<> OcrProcess::start() {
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
    process_ = std::move(process);
    return {};
}

void OcrProcess::receive(const QByteArray &bytes) {
    received_ += bytes;
    while (!waiting_.empty()) {
        const auto lines = RecognizerLink::takeFirst<QList<OcrLink::Line>>(received_);
        if (!lines)
            return;
        waiting_.front().complete(*lines);
        waiting_.pop_front();
    }
    ending_ = clock_.after(restAfter, [this] { process_.reset(); });
}

void OcrProcess::giveUp(const Error &error) {
    for (const Completion<Lines> &answer : std::exchange(waiting_, {}))
        answer.complete(std::unexpected(error));
    received_.clear();
    process_.reset();
}

} // namespace vebo
