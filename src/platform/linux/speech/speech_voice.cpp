/*
 * Speaks a text by running a speech engine as a child process and playing the samples from its
 * standard output. The request picks a voice, which decides the program, its arguments, the
 * rewriting of the text and the output format. The output goes through a channel to the player,
 * while playback, a failing exit and a standstill timer all report to the one completion that the
 * task awaits.
 */
#include "platform/speech_voice.h"

#include <QRegularExpression>
#include <QStandardPaths>

#include "platform/sound.h"
#include "system/process/child_process.h"
#include "system/process/process_runner.h"

namespace vebo {

namespace {

constexpr milliseconds patience = 5s;

enum class Engine { flite, espeak };

struct Voice {
    QString name;
    QString locale;
    Engine engine;
    QString program; ///< the engine's name for it

    QString language() const { return locale.first(2); }
};

/// A recogniser of speech understands these best: flite's by far, but it has no Italian. The first
/// of a language is its own voice.
const QList<Voice> voices{
    {"Sam (English)", "en_US", Engine::flite, "rms"},
    {"Lucy (English)", "en_US", Engine::flite, "slt"},
    {"Dario (Italiano)", "it_IT", Engine::espeak, "it+benjamin"},
    {"Marta (Italiano)", "it_IT", Engine::espeak, "it+f5"},
    {"Ben (English)", "en_US", Engine::espeak, "en-us+benjamin"},
    {"Emma (English)", "en_US", Engine::espeak, "en-us+f5"},
};

// The named voice counts only if it fits the requested language or none is requested; then comes
// the first of the language, then the first of all. "Sam (English)" with "it_IT" gives Dario, an
// unknown name with "de" gives Sam.
const Voice &voiceFor(const SpeechRequest &request) {
    const auto named = std::ranges::find(voices, request.voice, &Voice::name);
    const QString language = request.language.left(2);
    if (named != voices.end() && (language.isEmpty() || named->language() == language))
        return *named;
    const auto own = std::ranges::find(voices, language, &Voice::language);
    return own != voices.end() ? *own : voices.first();
}

QString espeakPath() {
    return QStandardPaths::findExecutable("espeak-ng");
}

/// Double brackets would be read as phonemes, control characters as commands.
QByteArray forEspeak(QString text) {
    // The lookahead leaves the second bracket to be matched itself, so "[[[" becomes "[ [ [".
    static const QRegularExpression bracket(R"(\[(?=\[))");
    static const QRegularExpression control(R"([\x00-\x1F\x7F])");
    return text.replace(bracket, "[ ").replace(control, " ").toUtf8();
}

/// flite reads ASCII alone.
QByteArray forFlite(QString text) {
    // The order matters: amounts come before the lone sign, so "€5" becomes "5 euros"; the last
    // pattern blanks whatever is still not printable ASCII and would swallow the signs if it came
    // earlier.
    static const std::pair<QRegularExpression, QString> replacements[] = {
        {QRegularExpression("[‘’]"), "'"},
        {QRegularExpression(R"(\s*[—–·→]\s*)"), ", "},
        {QRegularExpression(R"((?<![\w.])[-−](?=\d))"), "minus "},
        {QRegularExpression(R"(°[CF]?)"), " degrees"},
        {QRegularExpression(R"(€\s?([\d.,]*\d))"), "\\1 euros"},
        {QRegularExpression(R"(£\s?([\d.,]*\d))"), "\\1 pounds"},
        {QRegularExpression("€"), " euros"},
        {QRegularExpression("×"), " times "},
        {QRegularExpression("÷"), " divided by "},
        {QRegularExpression(R"(\p{M})"), ""},
        {QRegularExpression("[^ -~]"), " "},
    };
    // Splits "é" into "e" and a combining accent, which the pattern for marks then drops, so the
    // letter itself survives.
    text = text.normalized(QString::NormalizationForm_KD);
    for (const auto &[pattern, spoken] : replacements)
        text.replace(pattern, spoken);
    return text.toLatin1();
}

/// How a program is made to say something, and what comes out of it.
struct Synthesis {
    QString program;
    QStringList arguments;
    QByteArray input;
    int samplesPerSecond;
    qsizetype headerSize; ///< the bytes before the samples
};

Synthesis synthesisOf(const SpeechRequest &request) {
    const Voice &voice = voiceFor(request);
    const QString rate = QString::number(request.wordsPerMinute);
    if (voice.engine == Engine::flite)
        return {.program = "vebo-flite",
                .arguments = {voice.program, rate},
                .input = forFlite(request.text),
                .samplesPerSecond = 16000,
                .headerSize = 0};
    // The WAV header that espeak-ng writes first must be cut off, or it would be played as sound.
    return {.program = espeakPath(),
            .arguments = {"--stdin", "--stdout", "-v", voice.program, "-s", rate},
            .input = forEspeak(request.text),
            .samplesPerSecond = 22050,
            .headerSize = 44};
}

/// One process for each text. It only makes the samples, much faster than they are heard; since we
/// play them ourselves, nothing is left in its buffers when it has to be silent.
class SpeechProgram : public SpeechVoice {
public:
    explicit SpeechProgram(Clock &clock)
        : clock_(clock) {}

    Task<Result<>> speak(SpeechRequest request, std::function<void()> started) override {
        const Synthesis synthesis = synthesisOf(request);
        const qsizetype headerSize = synthesis.headerSize;
        ChildProcess program;
        const Channel<QByteArray> samples;
        const Completion<Result<>> end;

        DelayedCall standstill;
        qsizetype received = 0;
        // Sets the deadline anew, to the length of all sound received plus the patience. A sample
        // has two bytes, so 64000 bytes at 16000 samples per second last 2000 ms, and the timer
        // runs 7 s from now.
        const auto expectMore = [&] {
            const milliseconds heard(received * 1000 / (synthesis.samplesPerSecond * 2));
            standstill = clock_.after(heard + patience, [&] {
                // If the process has ended, all its samples are here, so it must be the playback
                // that doesn't finish.
                end.complete(program.isRunning()
                                 ? failure(Error::Code::timedOut, "the speech program hangs")
                                 : failure(Error::Code::unavailable, "the sound server hangs"));
            });
        };
        program.onOutput = [&](const QByteArray &bytes) {
            // The header may be spread over several pieces: after 30 bytes of 44, a piece of 100
            // loses 14 and passes on 86. Later the difference is negative and clamped to 0.
            const qsizetype header = std::clamp(headerSize - received, 0ll, bytes.size());
            // True for the piece with the first sample. Equality is needed without a header (0 <=
            // 0) and after exactly 44 bytes.
            const bool isFirst = received <= headerSize && bytes.size() > header;
            received += bytes.size();
            samples.push(bytes.sliced(header));
            expectMore();
            // Must stay the last step, since the locals that this callback refers to go with the
            // task.
            if (isFirst) {
                const auto call = started; // it may drop this task
                call();
            }
        };
        // Closing the channel tells the player that nothing more comes. Success isn't reported
        // here, because the sound may still be playing.
        program.onExit = [&](int status) {
            samples.close();
            if (status != 0)
                end.complete(failure(Error::Code::invalid, "the speech program broke down",
                                     QString("status %1").arg(status)));
        };

        CO_TRY(program.startHelper(synthesis.program, synthesis.arguments));
        program.write(synthesis.input);
        program.closeInput();
        // Starts the timer before any output, so that a program that never writes is noticed too.
        expectMore();
        const TaskSlot playing(complete(end, playSound(samples, synthesis.samplesPerSecond)));
        co_return co_await end;
    }

    Task<QList<VoiceInfo>> installed() override {
        const ProcessResult listing =
            co_await ProcessRunner::run(espeakPath(), {"--voices=variant"}, {}, patience);
        QList<VoiceInfo> all;
        for (const Voice &voice : voices) {
            const QString name = voice.name.section(" (", 0, 0);
            const QString sample = voice.language() == "it" ? "Ciao, io sono %1." : "Hi, I'm %1.";
            // For "it+f5" this looks for "!v/f5 "; the space at the end keeps a longer name that
            // begins alike from matching.
            if (voice.engine == Engine::flite ||
                listing.output.contains("!v/" + voice.program.section('+', 1) + ' '))
                all += {voice.name, name, voice.locale, sample.arg(name)};
        }
        co_return all;
    }

private:
    Clock &clock_;
};

} // namespace

std::unique_ptr<SpeechVoice> SpeechVoice::ofSystem(Clock &clock) {
    return std::make_unique<SpeechProgram>(clock);
}

} // namespace vebo
