/*
 * Starts the built program as a process of its own on the private desktop and watches it from
 * outside: when its notch turns up on the screen, and what processor time it uses at rest, with
 * music and in motion. A benchmark first asks hasDesktop, then writes its settings, and only then
 * makes a Vebo, whose constructor launches the program and waits for the notch. Settings stay as
 * the last benchmark left them. The pixel positions are fixed and suit a desktop whose notch
 * covers x 720 at the top edge.
 */
#include <benchmark/benchmark.h>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QProcess>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QThread>

#include "developer/benchmarks/process_use.h"
#include "model/settings.h"
#include "testing/desktop_user.h"
#include "testing/songs.h"

using namespace vebo;

namespace {

/// The running program on the private desktop.
class Vebo {
public:
    enum class Launch { first, later };

    explicit Vebo(Launch launch = Launch::later) {
        // The program has to find this setting when it starts, so it is written before the process
        // is launched.
        Settings::shared().setOnboarded(launch == Launch::later);
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("VEBO_FPS", "1");
        process_.setProcessEnvironment(environment);
        // Both channels go into one stream, so log() finds a line whichever of the two it was
        // printed to.
        process_.setProcessChannelMode(QProcess::MergedChannels);
        QElapsedTimer time;
        time.start();
        process_.start(QCoreApplication::applicationDirPath() + "/vebo", {});
        // Looks at the pixel with pauses of half a millisecond, so the figure is at best that
        // exact. A program that ends, or needs more than 10 seconds, leaves secondsToAppear_ at 0,
        // which isShown takes for a failure.
        while (!isNotchAt({720, 1})) {
            if (process_.waitForFinished(0) || time.hasExpired(10'000))
                return;
            QThread::usleep(500);
        }
        secondsToAppear_ = time.nsecsElapsed() / 1e9;
    }
    // Waits for the end, because a notch still on the screen would be taken at once for that of
    // the next Vebo.
    ~Vebo() {
        process_.terminate();
        process_.waitForFinished();
    }

    bool isShown() { return secondsToAppear_ > 0 && !process_.waitForFinished(0); }
    double secondsToAppear() const { return secondsToAppear_; }
    /// In megabytes.
    double privateMemory() const { return ProcessUse::privateMegabytes(process_.processId()); }
    /// In seconds.
    double processorTime() const { return ProcessUse::processorSeconds(process_.processId()); }
    // A colour of 0 counts as the notch, so what lies behind it must not read as 0 at the points
    // asked for.
    bool isNotchAt(QPoint point) { return user_.colorAt(point) == 0; }
    /// Rests there until the notch has widened: before that, clicks are for the programs below.
    void pointAtNotch() {
        user_.moveTo({720, 1});
        QThread::msleep(2000);
    }
    void click(QPoint point) { user_.click(point); }
    QString log() {
        // No event loop runs here, so waiting is what fetches the output from the pipe. Reading
        // takes it out: a second call returns only what came later.
        process_.waitForReadyRead(1);
        return process_.readAll();
    }

private:
    DesktopUser user_;
    QProcess process_;
    double secondsToAppear_ = 0;
};

bool hasDesktop(benchmark::State &state) {
    const bool has = qEnvironmentVariableIsSet("VEBO_DESKTOP");
    if (!has)
        state.SkipWithError("only in the private desktop: src/testing/with-desktop vebo-bench");
    return has;
}

/// From the start of the process until the notch is seen.
void notchAppears(benchmark::State &state) {
    if (!hasDesktop(state))
        return;
    for ([[maybe_unused]] auto _ : state) {
        // Lives for one iteration and quits after its time is set, so quitting is not counted.
        // With one iteration to a repetition, the eleven repetitions are eleven separate starts.
        Vebo vebo(state.range() == 1 ? Vebo::Launch::first : Vebo::Launch::later);
        if (!vebo.isShown())
            return state.SkipWithError("the notch didn't appear");
        state.SetIterationTime(vebo.secondsToAppear());
    }
}
BENCHMARK(notchAppears)
    ->ArgName("firstLaunch")
    ->Arg(0)
    ->Arg(1)
    ->UseManualTime()
    ->Iterations(1)
    ->Repetitions(11)
    ->Unit(benchmark::kMillisecond);

/// With the recogniser's process, which is there only for the wake word.
void notchRests(benchmark::State &state) {
    if (!hasDesktop(state))
        return;
    Settings::shared().setLocaleID("en-US");
    Settings::shared().setWakeWordEnabled(state.range() == 1);
    Vebo vebo;
    QThread::sleep(4);
    for ([[maybe_unused]] auto _ : state) {
        const double before = vebo.processorTime();
        QThread::sleep(5);
        // Half a second of processor time within the five gives 10.
        state.counters["processor%"] = (vebo.processorTime() - before) / 5 * 100;
        state.counters["privateMB"] = vebo.privateMemory();
    }
    if (!vebo.isShown())
        state.SkipWithError("Vebo isn't running");
}
BENCHMARK(notchRests)->ArgName("wakeWord")->Arg(0)->Arg(1)->Iterations(1);

/// Another player's track on the closed notch, which the pointer widens.
void notchShowsMusic(benchmark::State &state) {
    if (!hasDesktop(state))
        return;
    Settings::shared().setWakeWordEnabled(false); // which has its own figure
    const QTemporaryDir folder;
    // The 60 seconds of sound outlast the start with its limit of 10, the 10 of rest, the 2 at the
    // notch and the 10 that are measured.
    const OtherPlayer player({writeSong(folder.filePath("song.wav"), {}, 60)});
    Vebo vebo;
    QThread::sleep(10); // for the banner and the pet to leave
    vebo.pointAtNotch();
    // The point lies 110 pixels beside the middle, where only a widened notch reaches; without
    // this check a notch that shows no music could yield a figure.
    if (!vebo.isNotchAt({720 + 110, 1}))
        return state.SkipWithError("the notch has no wings");
    for ([[maybe_unused]] auto _ : state) {
        const double before = vebo.processorTime();
        QThread::sleep(10);
        state.counters["processor%"] = (vebo.processorTime() - before) / 10 * 100;
    }
}
BENCHMARK(notchShowsMusic)->Iterations(1);

/// Opens and closes all the time.
void notchMoves(benchmark::State &state) {
    if (!hasDesktop(state))
        return;
    Vebo vebo;
    QThread::sleep(4);
    constexpr int times = 10;
    for ([[maybe_unused]] auto _ : state) {
        const double before = vebo.processorTime();
        QElapsedTimer passed;
        passed.start();
        for (int time = 0; time < times; ++time) {
            vebo.pointAtNotch();
            vebo.click({720, 1}); // opens it
            QThread::msleep(650);
            vebo.click({100, 800}); // closes it
            QThread::msleep(650);
        }
        // Seconds divided by milliseconds, in percent: 6.6 s of processor time within 33,000 ms
        // give 20. Ten rounds take at least those 33 seconds, as each rests for 2,000 + 650 + 650
        // ms.
        state.counters["processor%"] =
            (vebo.processorTime() - before) * 1e5 / double(passed.elapsed());
    }
    // The output reaches back to the start of the program, so a low rate from before the loop
    // counts too.
    const QString log = vebo.log();
    double slowest = 1000;
    auto rates = QRegularExpression("= ([\\d.]+), longest").globalMatch(log);
    if (!rates.hasNext())
        return state.SkipWithError("no frame was drawn");
    while (rates.hasNext())
        slowest = std::min(slowest, rates.next().captured(1).toDouble());
    state.counters["slowestFPS"] = slowest;
}
BENCHMARK(notchMoves)->Iterations(1);

} // namespace
