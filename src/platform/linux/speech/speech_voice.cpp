#include "platform/speech_voice.h"

#include <QRegularExpression>
#include <QStandardPaths>

#include "platform/sound.h"
#include "system/process/child_process.h"
#include "system/process/process_runner.h"

namespace vebo {

namespace {

constexpr int samplesPerSecond = 22050;
constexpr qsizetype headerSize = 44; // of the WAV file that the program writes
constexpr milliseconds patience = 5s;

struct Voice {
    QString name;
    QString locale;
    QString program; ///< the program's name for it: a language with one of its variants

    QString language() const { return locale.first(2); }
    QString displayName() const { return name.section(" (", 0, 0); }
};

/// A recogniser of speech understands these variants best. The first of a language is its own
/// voice.
const QList<Voice> voices{
    {"Dario (Italiano)", "it_IT", "it+benjamin"},
    {"Marta (Italiano)", "it_IT", "it+f5"},
    {"Ben (English)", "en_US", "en-us+benjamin"},
    {"Emma (English)", "en_US", "en-us+f5"},
};

const Voice &voiceFor(const SpeechRequest &request) {
    const auto named = std::ranges::find(voices, request.voice, &Voice::name);
    if (named != voices.end())
        return *named;
    const auto own = std::ranges::find(voices, request.language.left(2), &Voice::language);
    return own != voices.end() ? *own : voices.last();
}

/// Double brackets would be read as phonemes, control characters as commands.
QByteArray readable(QString text) {
    static const QRegularExpression bracket(R"(\[(?=\[))");
    static const QRegularExpression control(R"([\x00-\x1F\x7F])");
    return text.replace(bracket, "[ ").replace(control, " ").toUtf8();
}

/// espeak-ng, one process for each text. It only makes the samples, in a few milliseconds; since
/// we play them ourselves, nothing is left in its buffers when it has to be silent.
class SpeechProgram : public SpeechVoice {
public:
    explicit SpeechProgram(Clock &clock)
        : clock_(clock) {}

    Task<Result<>> speak(SpeechRequest request, std::function<void()> started) override {
        ChildProcess program;
        const Channel<QByteArray> samples;
        const Completion<Result<>> end;

        DelayedCall standstill;
        qsizetype received = 0;
        const auto expectMore = [&] {
            const milliseconds heard(received * 1000 / (samplesPerSecond * 2));
            standstill = clock_.after(heard + patience, [&] {
                end.complete(program.isRunning()
                                 ? failure(Error::Code::timedOut, "the speech program hangs")
                                 : failure(Error::Code::unavailable, "the sound server hangs"));
            });
        };
        program.onOutput = [&](const QByteArray &bytes) {
            const qsizetype header = std::clamp(headerSize - received, 0ll, bytes.size());
            const bool isFirst = received <= headerSize && bytes.size() > header;
            received += bytes.size();
            samples.push(bytes.sliced(header));
            expectMore();
            if (isFirst) {
                const auto call = started; // it may drop this task
                call();
            }
        };
        program.onExit = [&](int status) {
            samples.close();
            if (status != 0)
                end.complete(failure(Error::Code::invalid, "the speech program broke down",
                                     QString("status %1").arg(status)));
        };

        const Voice &voice = voiceFor(request);
        CO_TRY(program.start({path(),
                              {"--stdin", "--stdout", "-v", voice.program, "-s",
                               QString::number(request.wordsPerMinute)},
                              {},
                              QProcessEnvironment::systemEnvironment(),
                              true}));
        program.write(readable(request.text));
        program.closeInput();
        expectMore();
        const TaskSlot playing(play(samples, end));
        co_return co_await end;
    }

    Task<Result<QString>> listVoices() override {
        const ProcessResult listing =
            co_await ProcessRunner::run(path(), {"--voices=variant"}, {}, patience);
        if (listing.status != 0)
            co_return failure(Error::Code::notFound, listing.error);
        QString lines;
        for (const Voice &voice : voices) {
            const QString sample = voice.language() == "it" ? "Ciao, io sono %1." : "Hi, I'm %1.";
            if (listing.output.contains("!v/" + voice.program.section('+', 1) + ' '))
                lines += voice.name + ' ' + voice.locale + " # " + sample.arg(voice.displayName()) +
                         '\n';
        }
        co_return lines;
    }

    QVariantList languageVoices() const override {
        QVariantList result;
        for (const Voice &voice : voices)
            if (!result.contains(voice.language()))
                result << voice.language()
                       << QVariantMap{{"voiceId", "espeak-ng." + voice.displayName()}};
        return result;
    }

private:
    static QString path() { return QStandardPaths::findExecutable("espeak-ng"); }

    static Task<> play(Channel<QByteArray> samples, Completion<Result<>> end) {
        end.complete(co_await playSound(samples, samplesPerSecond));
    }

    Clock &clock_;
};

} // namespace

std::unique_ptr<SpeechVoice> SpeechVoice::ofSystem(Clock &clock) {
    return std::make_unique<SpeechProgram>(clock);
}

} // namespace vebo
