#pragma once

#include "base/clock.h"
#include "platform/ocr/ocr_link.h"
#include "platform/text_recognizer.h"

namespace vebo {

class ChildProcess;

/// Lets vebo-ocr do it, which starts with the first picture and ends some minutes after the last.
class OcrProcess : public TextRecognizer {
public:
    explicit OcrProcess(Clock &clock);
    ~OcrProcess() override;

    void prepare() override;
    Task<Result<QList<TextBox>>> read(QImage picture, QRectF area) override;

private:
    using Lines = Result<QList<OcrLink::Line>>;

    Result<> start();
    void receive(const QByteArray &bytes);
    void giveUp(const Error &error);

    Clock &clock_;
    std::unique_ptr<ChildProcess> process_;
    QByteArray received_;
    std::deque<Completion<Lines>> waiting_; ///< in the order of their pictures
    DelayedCall ending_;
};

} // namespace vebo
