// How well Vebo hears, with the speech models of this data folder. The clock follows the
// recogniser, so a busy computer gives the same figures.

#include <numeric>

#include <benchmark/benchmark.h>
#include <QProcess>
#include <QRegularExpression>
#include <QStringList>

#include "platform/audio_buffer.h"
#include "platform/audio_file.h"
#include "platform/fake/fake_microphone.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/speech_recording.h"
#include "voice/voice_controller.h"

using namespace vebo;

namespace {

struct SpokenSentence {
    QString text;
    AudioBuffer sound;
};

QByteArray outputOf(const QString &program, const QStringList &arguments) {
    QProcess process;
    process.start(program, arguments);
    process.waitForFinished();
    return process.readAllStandardOutput();
}

AudioBuffer recording(const QString &name) {
    const QString path = "/usr/share/asterisk/sounds/en_US_f_Allison/" + name + ".g722";
    const QByteArray bytes = outputOf("ffmpeg", {"-i", path, "-f", "f32le", "-"});
    const auto *const samples = reinterpret_cast<const float *>(bytes.constData());
    return {samples, samples + size_t(bytes.size()) / sizeof(float)};
}

QStringList wordsOf(const QString &text) {
    static const QRegularExpression between("[^a-z']+");
    return text.toLower().split(between, Qt::SkipEmptyParts);
}

QList<SpokenSentence> readSentences() {
    const QString listing = QString::fromUtf8(
        outputOf("zcat", {"/usr/share/doc/asterisk-core-sounds-en/core-sounds-en.txt.gz"}));
    const QRegularExpression line(R"(^([\w-]+): ([A-Z][A-Za-z ,.'?]+[.?]) *$)",
                                  QRegularExpression::MultilineOption);
    QList<SpokenSentence> sentences;
    for (const QRegularExpressionMatch &match : line.globalMatch(listing)) {
        const QString text = match.captured(2);
        const qsizetype length = wordsOf(text).size();
        if (sentences.size() == 60 || length < 5 || length > 20 || text.contains("..."))
            continue;
        if (const AudioBuffer sound = recording(match.captured(1)); !sound.isEmpty())
            sentences.append({text, sound});
    }
    return sentences;
}

/// Sixty whole sentences, from Debian's asterisk-core-sounds-en and its -g722; none without these
/// packages and ffmpeg. They measure the recogniser, so they must never be put into its phrase
/// model.
const QList<SpokenSentence> &sentencesOfAPerson() {
    static const QList<SpokenSentence> sentences = readSentences();
    return sentences;
}

/// The words that must be changed, added or dropped to make the one text the other.
qsizetype wrongWords(const QString &heard, const QString &said) {
    const QStringList right = wordsOf(said);
    QList<qsizetype> costs(right.size() + 1);
    std::iota(costs.begin(), costs.end(), 0);
    for (const QString &word : wordsOf(heard)) {
        qsizetype diagonal = costs[0]++;
        for (qsizetype i = 1; i < costs.size(); ++i) {
            const qsizetype cost =
                std::min({costs[i] + 1, costs[i - 1] + 1, diagonal + (word != right[i - 1])});
            diagonal = std::exchange(costs[i], cost);
        }
    }
    return costs.last();
}

class Listener {
public:
    Listener() {
        QObject::connect(&voice_, &VoiceController::commandHeard,
                         [this](const QString &text) { commands_.append(text); });
        QObject::connect(&voice_, &VoiceController::listeningChanged,
                         [this](bool on) { isListening_ = on; });
        voice_.setLocale("en-US");
        voice_.setContextualStrings(
            {"Vebo", "Ehi Vebo", "Hey Vebo", "Claude", "Claude Code", "ChatGPT", "Codex"});
        voice_.start();
    }

    VoiceController &voice() { return voice_; }

    /// The commands in it. The recogniser gets nothing of its first `stall` until that is over.
    QStringList hear(const AudioBuffer &sound, milliseconds stall = 0ms) {
        constexpr milliseconds length = 20ms;
        constexpr qsizetype size = audioRate * length / 1s;
        const qsizetype end = sound.size() + 2 * audioRate;
        for (qsizetype i = 0; i < end || stall > 0ms || voice_.isTakingCommand(); i += size) {
            AudioBuffer piece = sound.mid(i, size);
            piece.resize(size);
            clock_.advance(length);
            microphone_.hear(piece);
            if ((stall -= length) <= 0ms)
                waitUntil([this] { return recognizer_.backlog() == 0ms; }, 60s);
        }
        QCoreApplication::processEvents();
        waitUntil([this] { return !isListening_; }, 60s);
        return std::exchange(commands_, {});
    }

private:
    ManualClock clock_;
    FakeMicrophone &microphone_ = *new FakeMicrophone;
    SpeechRecognizer &recognizer_ = *SpeechRecognizer::ofSystem(clock_).release();
    QStringList commands_;
    bool isListening_ = false;
    VoiceController voice_{clock_, std::unique_ptr<AudioCapture>(&microphone_),
                           std::unique_ptr<SpeechRecognizer>(&recognizer_)};
};

bool hasRecordings(benchmark::State &state) {
    if (sentencesOfAPerson().isEmpty())
        state.SkipWithError("needs the packages under [measure], with their /usr/share/doc");
    return !sentencesOfAPerson().isEmpty();
}

void sentencesThatWakeVebo(benchmark::State &state) {
    if (!hasRecordings(state))
        return;
    Listener listener;
    listener.voice().setWakeWordEnabled(true);
    for (auto _ : state) {
        double wakes = 0;
        for (const SpokenSentence &sentence : sentencesOfAPerson())
            wakes += !listener.hear(sentence.sound).isEmpty();
        state.counters["wakes"] = wakes;
        state.counters["of"] = double(sentencesOfAPerson().size());
    }
}
BENCHMARK(sentencesThatWakeVebo)->Iterations(1)->Unit(benchmark::kSecond);

/// After the talk key. Each sentence meets a new recogniser, which isn't used to the voice yet.
void wordsThatAreWrong(benchmark::State &state) {
    if (!hasRecordings(state))
        return;
    for (auto _ : state) {
        double wrong = 0;
        double all = 0;
        for (const SpokenSentence &sentence : sentencesOfAPerson()) {
            Listener listener;
            listener.voice().toggleCommand();
            wrong += double(wrongWords(listener.hear(sentence.sound).join(' '), sentence.text));
            all += double(wordsOf(sentence.text).size());
        }
        state.counters["wrong%"] = 100 * wrong / all;
    }
}
BENCHMARK(wordsThatAreWrong)->Iterations(1)->Unit(benchmark::kSecond);

/// The argument is the seconds for which the recogniser stalls at the start of each call.
void callsThatWakeVebo(benchmark::State &state) {
    const QStringList commands{"what time is it",    "set a timer for ten minutes",
                               "open the browser",   "turn on bluetooth",
                               "turn off bluetooth", "turn on the wifi",
                               "turn off the wifi",  "stealth mode on",
                               "play some music",    "who wrote hamlet"};
    Listener listener;
    listener.voice().setWakeWordEnabled(true);
    for (auto _ : state) {
        for (const char *voice : {"rms", "slt", "awb"}) {
            for (const QString &command : commands) {
                const QStringList heard = listener.hear(
                    readAudioFile(speechRecording("Hey Vebo, " + command, voice)).value(),
                    state.range() * 1s);
                state.counters["wakes"] += !heard.isEmpty();
                state.counters["exact"] += heard == QStringList(command);
                state.counters["of"] += 1;
            }
        }
    }
}
BENCHMARK(callsThatWakeVebo)->Arg(0)->Arg(3)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
