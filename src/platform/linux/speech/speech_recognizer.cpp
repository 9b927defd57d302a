/*
 * Recognizes speech in a helper process, which gets orders and answers each in turn. start begins
 * a recognition, append and endAudio feed it, and receive turns the answers into transcripts for
 * onText_, which is set while a recognition runs. Counting orders and answers shows which answers
 * are old, how much sound still waits and whether the model has loaded. The sound is kept until
 * cancel, so that repeat can send it to another process.
 */
#include "platform/speech_recognizer.h"

#include <csignal>

#include <QLoggingCategory>

#include "base/clock.h"
#include "platform/linux/speech/speech_models.h"
#include "platform/recognizer/recognizer_link.h"
#include "system/process/child_process.h"

namespace vebo {

namespace {

using namespace RecognizerLink;

Q_LOGGING_CATEGORY(recognizerLog, "vebo.recognizer", QtInfoMsg)

constexpr milliseconds loadingPatience = 180s; // large models take long
constexpr milliseconds patience = 15s;

/// How long a process has had the processor: on a busy computer that is far less than the time that
/// has passed.
milliseconds workOf(qint64 processID) {
    // Gives 0 when the process's clock can't be read, which expectAnswer takes for no progress.
    // Otherwise 2 s and 345,678,901 ns give 2345 ms.
    clockid_t work = 0;
    timespec time{};
    if (clock_getcpuclockid(pid_t(processID), &work) != 0 || clock_gettime(work, &time) != 0)
        return 0ms;
    return milliseconds(time.tv_sec * 1000 + time.tv_nsec / 1'000'000);
}

QByteArray toSamples(const AudioBuffer &sound) {
    QByteArray bytes(sound.size() * qsizetype(sizeof(qint16)), Qt::Uninitialized);
    std::ranges::transform(sound, reinterpret_cast<qint16 *>(bytes.data()), [](float sample) {
        // 0.5 becomes 16384. 1.0 would become 32768, one more than 16 bits can hold, hence the
        // limit.
        return qint16(std::clamp(sample * 32768, -32768.0F, 32767.0F));
    });
    return bytes;
}

/// Lets vebo-recognizer do it. When that crashes or hangs, the next process hears the same sound
/// again, so that nothing of what is being said is lost.
class RecognizerProcess : public SpeechRecognizer {
public:
    explicit RecognizerProcess(Clock &clock)
        : clock_(clock) {}

    Result<> understands(const QString &localeID) const override {
        const QList<SpeechModel> models = SpeechModel::forLanguage(localeID);
        if (models.isEmpty())
            return std::unexpected(SpeechModel::missing(localeID));
        // Models exist, but each has failed to load; the error names the one that would be
        // preferred.
        if (!usableModel(localeID))
            return std::unexpected(models.first().damaged(localeID));
        return {};
    }

    void prepare(const Request &request) override {
        // During a recognition the process is left alone, since replacing it would lose what it
        // has heard.
        if (!onText_)
            getReady(request);
    }

    void unload() override {
        if (!onText_)
            endProcess();
    }

    void start(const Request &request, std::function<void(const Transcript &)> onText) override {
        // Clears the sound and state of the recognition before, but leaves the process running for
        // this one.
        cancel();
        getReady(request);
        onText_ = std::move(onText);
        crashes_ = 0;
        begin();
    }

    void append(const AudioBuffer &sound) override {
        if (!onText_)
            return;
        sound_.append(toSamples(sound));
        send({.order = Order::hear, .sound = sound_.last()});
    }

    void endAudio() override {
        if (!onText_)
            return;
        hasEnded_ = true;
        send({.order = Order::end});
    }

    // The process isn't told. Answers still on their way are dropped by tell while onText_ is
    // empty, and by their number once another recognition has begun.
    void cancel() override {
        onText_ = nullptr;
        latest_ = {};
        sound_.clear();
        hasEnded_ = false;
    }

    // The latest orders are pieces of sound, followed by the end if it was sent, which is
    // subtracted. With 10 sent, 6 answered and the end among them, the last 3 pieces wait. The
    // upper limit leaves out unanswered orders from before the sound; the lower one covers an end
    // that has been answered.
    milliseconds backlog() const override {
        const qsizetype unanswered =
            std::clamp(sent_ - answered_ - hasEnded_, qint64(0), qint64(sound_.size()));
        qsizetype size = 0;
        for (const QByteArray &sound : sound_.last(unanswered))
            size += sound.size();
        return milliseconds(size * 1000 / qsizetype(sizeof(qint16)) / audioRate);
    }

private:
    /// A process that somebody has killed, as for want of memory, says nothing about its model.
    enum class End { brokeDown, killed };

    std::optional<SpeechModel> usableModel(const QString &localeID) const {
        for (const SpeechModel &model : SpeechModel::forLanguage(localeID))
            if (!damaged_.contains(model.arguments))
                return model;
        return std::nullopt;
    }

    void getReady(const Request &request) {
        const std::optional<SpeechModel> model = usableModel(request.localeID);
        if (!model)
            return endProcess();
        // Another model or kind of speech needs a new process, whereas new hints only need an
        // order to the one that runs.
        const bool isOther =
            !process_ || model->arguments != arguments_ || request.speech != request_.speech;
        if (isOther)
            launch(model->arguments, request.speech);
        if (isOther || request.hints != request_.hints)
            send({.order = Order::prepare, .hints = request.hints});
        // Stored last, because the comparisons above need the request before it. begin and repeat
        // read it later.
        request_ = request;
    }

    void launch(const QStringList &arguments, Speech speech) {
        // Also sets the counters to 0, so that they count the new process's orders alone.
        endProcess();
        process_ = std::make_unique<ChildProcess>();
        process_->onOutput = [this](const QByteArray &bytes) { receive(bytes); };
        process_->onExit = [this](int status) {
            replaceProcess(status == SIGKILL || status == SIGTERM ? End::killed : End::brokeDown);
        };
        arguments_ = arguments;
        const Result<> started =
            process_->startHelper("vebo-recognizer", QStringList(argumentFor(speech)) + arguments);
        if (started)
            return;
        qCWarning(recognizerLog) << "can't be started:" << started.error().message;
        // Counts as damaged, so that the next getReady picks another model. Without process_, send
        // does nothing.
        damaged_.insert(arguments);
        process_.reset();
    }

    // Half an answer, a running time limit or old counts would be taken for the next process's, so
    // all of them go with it.
    void endProcess() {
        process_.reset();
        received_.clear();
        impatience_.reset();
        sent_ = answered_ = 0;
    }

    void send(const Message &message) {
        if (!process_)
            return;
        ++sent_;
        process_->write(toBytes(message));
        // A limit that already runs isn't renewed; otherwise a steady flow of sound would put it
        // off again and again.
        if (!impatience_)
            expectAnswer();
    }

    // Until the first answer the model may still be loading, which gets the longer limit. When the
    // time is up, a process that has worked, but for less than the limit in all, gets another
    // round. With 15 s, 4 s of work allow a second round; 12 s more make 16, and it counts as
    // hanging. No work at all counts as hanging at once.
    void expectAnswer(milliseconds worked = 0ms) {
        const milliseconds limit = answered_ == 0 ? loadingPatience : patience;
        const milliseconds before = workOf(process_->processID());
        impatience_ = clock_.after(limit, [=, this] {
            const milliseconds work = workOf(process_->processID()) - before;
            if (work > 0ms && worked + work < limit)
                return expectAnswer(worked + work);
            qCWarning(recognizerLog) << "hangs";
            replaceProcess(End::brokeDown);
        });
    }

    void begin() {
        // Taken before send counts the order: after 7 orders the start is number 8, so answers 1
        // to 7 belong to what came before.
        firstAnswer_ = sent_ + 1;
        send({.order = Order::start, .namePlace = request_.namePlace, .answers = request_.answers});
    }

    void receive(const QByteArray &bytes) {
        received_ += bytes;
        // Output may arrive in pieces or hold several answers; what is incomplete stays in
        // received_ for the next call.
        while (const auto answer = takeFirst<Answer>(received_)) {
            ++answered_;
            // The limit holds for one answer, so it begins anew if others are still due.
            impatience_.reset();
            if (answered_ < sent_)
                expectAnswer();
            if (answered_ >= firstAnswer_)
                tell({answer->text, answer->isFinal,
                      answer->confidence >= 0 ? std::optional(answer->confidence) : std::nullopt});
        }
    }

    void tell(const Transcript &transcript) {
        // An unchanged text is told again only when it is final.
        if (!onText_ || (transcript.text == latest_.text && !transcript.isFinal))
            return;
        latest_ = transcript;
        // A copy, because the callee may replace onText_ while it is being called.
        const auto call = onText_; // which may start or cancel
        call(transcript);
    }

    void replaceProcess(End end) {
        // Has to be worked out before endProcess sets answered_ to 0. Breaking down without a
        // single answer is blamed on the model; otherwise it counts as a crash, and the same model
        // may be used again.
        const bool isDamaged = answered_ == 0 && end == End::brokeDown;
        qCWarning(recognizerLog) << (isDamaged ? "can't load" : "has ended with") << arguments_;
        endProcess();
        if (isDamaged)
            damaged_.insert(arguments_);
        else
            ++crashes_;
        if (onText_)
            repeat();
        if (isDamaged && onChange)
            onChange();
    }

    /// What breaks two processes would break a third.
    void repeat() {
        // After the first crash a new process is made ready. After the second none is, so the
        // latest text is told as final. Damaged models don't count as crashes: each leads to the
        // next usable one, until none is left.
        if (crashes_ < 2)
            getReady(request_);
        if (!process_) {
            tell({latest_.text, true});
            return;
        }
        // The new process gets the start, the sound and the end in the order in which the old one
        // did.
        begin();
        for (const QByteArray &sound : std::as_const(sound_))
            send({.order = Order::hear, .sound = sound});
        if (hasEnded_)
            send({.order = Order::end});
    }

    Clock &clock_;
    std::unique_ptr<ChildProcess> process_;
    QStringList arguments_;
    QSet<QStringList> damaged_; ///< models that can't be loaded
    Request request_;
    QByteArray received_;

    qint64 sent_ = 0;        ///< orders, each of which is answered
    qint64 answered_ = 0;    ///< so many of them
    qint64 firstAnswer_ = 0; ///< of the recognition that runs; earlier ones are old
    DelayedCall impatience_;

    std::function<void(const Transcript &)> onText_;
    Transcript latest_;
    QList<QByteArray> sound_; ///< of this recognition
    bool hasEnded_ = false;
    int crashes_ = 0; ///< while it ran
};

} // namespace

std::unique_ptr<SpeechRecognizer> SpeechRecognizer::ofSystem(Clock &clock) {
    return std::make_unique<RecognizerProcess>(clock);
}

} // namespace vebo
