/*
 * Starts a program in a process group of its own, with pipes and a pidfd watched by the event
 * loop. Output goes straight to the callbacks, while input waits in unwritten_ until the pipe
 * takes it. The end has two parts that come in either order: the leader ends, and both output
 * pipes reach end of file. finish() runs when both have happened or the last reading time is up;
 * it reaps the process and calls onExit. An object destroyed earlier leaves the reaping to a
 * Farewell.
 */
#include "system/process/child_process.h"

#include <array>
#include <csignal>

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QDir>

namespace vebo {

namespace {

constexpr milliseconds graceTime = 2s;
constexpr milliseconds lastReadingTime = 1s;

/// A process that nobody waits for any more: sees to its end and frees its entry in the system.
class Farewell : public QObject {
public:
    // It belongs to the application object, so quitting destroys it if the process hasn't ended
    // before. It takes over endFile and closes it.
    Farewell(pid_t leader, ProcessGroups groups, int endFile)
        : QObject(QCoreApplication::instance())
        , leader_(leader)
        , groups_(std::move(groups))
        , endFile_(endFile)
        , notifier_(endFile, QSocketNotifier::Read) {
        connect(&notifier_, &QSocketNotifier::activated, this, [this] { delete this; });
        kill_ = SystemClock().after(graceTime, [this] { groups_.send(SIGKILL); });
    }
    ~Farewell() override {
        notifier_.setEnabled(false);
        // When Vebo quits the process gets its time all the same: an agent needs it to end the
        // command that it runs.
        pollfd end{endFile_, POLLIN, 0};
        // The wait takes only what is left of the 2 seconds, and no time when the process has
        // ended, since the pidfd is readable then. An interrupted wait starts again with the time
        // that remains.
        while (poll(&end, 1, int(grace_.remainingTime())) < 0 && errno == EINTR) {
        }
        groups_.send(SIGKILL); // also what outlived its leader
        // Reaping comes after the signal: until then the leader's number, which is also its
        // group's, can't be given to another process.
        waitpid(leader_, nullptr, 0);
        ::close(endFile_);
    }

private:
    pid_t leader_;
    ProcessGroups groups_;
    int endFile_;
    QDeadlineTimer grace_{graceTime};
    QSocketNotifier notifier_;
    DelayedCall kill_;
};

// The pointers lead into the texts themselves, so the list must outlive the result and stay
// unchanged. The null at the end is how posix_spawn knows where the array stops.
std::vector<char *> pointers(QList<QByteArray> &texts) {
    std::vector<char *> result;
    for (QByteArray &text : texts)
        result.push_back(text.data());
    result.push_back(nullptr);
    return result;
}

/// The two ends of a pipe; whichever isn't taken is closed.
struct PipeEnds {
    std::array<int, 2> files{-1, -1};
    // O_CLOEXEC keeps the pipes out of other children, which would otherwise hold them open and
    // delay the end of file; dup2 gives the child copies without the flag.
    PipeEnds() { (void)pipe2(files.data(), O_CLOEXEC); }
    ~PipeEnds() {
        for (const int file : files)
            if (file >= 0)
                ::close(file);
    }
    int reading() const { return files[0]; }
    int writing() const { return files[1]; }
    int takeReading() { return std::exchange(files[0], -1); }
    int takeWriting() { return std::exchange(files[1], -1); }
};

} // namespace

void ChildProcess::Pipe::open(int newFile, QSocketNotifier::Type type) {
    file = newFile;
    fcntl(file, F_SETFL, fcntl(file, F_GETFL) | O_NONBLOCK);
    notifier = std::make_unique<QSocketNotifier>(file, type);
}

void ChildProcess::Pipe::close() {
    if (file < 0)
        return;
    notifier->setEnabled(false);
    notifier.release()->deleteLater(); // it may be what calls us
    ::close(std::exchange(file, -1));
}

ChildProcess::~ChildProcess() {
    if (isRunning())
        askToEnd();
    for (Pipe *pipe : {&input_, &output_, &errorOutput_})
        pipe->close();
    if (!isRunning())
        return;
    const int endFile = dup(end_.file);
    end_.close();
    new Farewell(pid_t(processID_), groups_, endFile);
}

Result<> ChildProcess::startHelper(const QString &program, const QStringList &arguments) {
    return start({.program = QDir(QCoreApplication::applicationDirPath()).filePath(program),
                  .arguments = arguments,
                  .environment = QProcessEnvironment::systemEnvironment(),
                  .keepsInputOpen = true});
}

Result<> ChildProcess::start(const ChildCommand &command) {
    Q_ASSERT(processID_ == 0);
    // Writing to a child that has ended is an error to be told, not the end of Vebo.
    static const auto ignored = std::signal(SIGPIPE, SIG_IGN);
    Q_UNUSED(ignored)

    PipeEnds input, output, errorOutput;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    if (command.keepsInputOpen)
        posix_spawn_file_actions_adddup2(&files, input.reading(), STDIN_FILENO);
    else
        posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_adddup2(&files, output.writing(), STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&files, errorOutput.writing(), STDERR_FILENO);
    if (!command.folder.isEmpty())
        posix_spawn_file_actions_addchdir_np(&files, command.folder.toLocal8Bit().constData());

    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP | POSIX_SPAWN_SETSIGDEF |
                                              POSIX_SPAWN_SETSIGMASK);
    // Group 0 means a new group numbered like the child, so a child 4711 is reached, with the
    // descendants that stay in its group, through kill(-4711).
    posix_spawnattr_setpgroup(&attributes, 0);
    sigset_t signals;
    sigemptyset(&signals);
    posix_spawnattr_setsigmask(&attributes, &signals);
    // A child inherits ignored signals, so without this reset it would ignore SIGPIPE as Vebo
    // does.
    sigfillset(&signals);
    posix_spawnattr_setsigdefault(&attributes, &signals);

    QList<QByteArray> arguments{command.program.toLocal8Bit()};
    for (const QString &argument : command.arguments)
        arguments.append(argument.toLocal8Bit());
    QList<QByteArray> environment;
    for (const QString &variable : command.environment.toStringList())
        environment.append(variable.toLocal8Bit());

    pid_t started = 0;
    const int error = posix_spawn(&started, arguments.first().constData(), &files, &attributes,
                                  pointers(arguments).data(), pointers(environment).data());
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error)
        return failure(Error::Code::notFound, QString::fromLocal8Bit(strerror(error)),
                       command.program);

    processID_ = started;
    groups_ = ProcessGroups(started);
    leavesNothing_ = command.leavesNothing;
    marks_ = command.marks;
    if (command.keepsInputOpen) {
        input_.open(input.takeWriting(), QSocketNotifier::Write);
        // A pipe with room is always ready for writing and the notifier would fire without pause,
        // so it is on only while something is unwritten.
        input_.notifier->setEnabled(false);
        connect(input_.notifier.get(), &QSocketNotifier::activated, this,
                [this] { writePending(); });
    }
    output_.open(output.takeReading(), QSocketNotifier::Read);
    connect(output_.notifier.get(), &QSocketNotifier::activated, this,
            [this] { read(output_, onOutput); });
    errorOutput_.open(errorOutput.takeReading(), QSocketNotifier::Read);
    connect(errorOutput_.notifier.get(), &QSocketNotifier::activated, this,
            [this] { read(errorOutput_, onErrorOutput); });
    // A pidfd becomes readable when the process ends, so its end arrives through the event loop
    // like the output does.
    end_.open(int(syscall(SYS_pidfd_open, started, 0)), QSocketNotifier::Read);
    connect(end_.notifier.get(), &QSocketNotifier::activated, this, [this] { leaderEnded(); });
    return {};
}

void ChildProcess::read(Pipe &pipe, const std::function<void(const QByteArray &)> &callback) {
    QByteArray bytes(1 << 18, Qt::Uninitialized);
    const ssize_t count = ::read(pipe.file, bytes.data(), size_t(bytes.size()));
    if (count < 0)
        return; // nothing there, or interrupted: the notifier calls again
    // End of file comes only when no process holds the writing end any more, so it can come before
    // or after the leader's end.
    if (count == 0) {
        pipe.close();
        if (leaderHasEnded_ && output_.file < 0 && errorOutput_.file < 0)
            finish();
        return;
    }
    bytes.truncate(count);
    // The copy keeps the function alive when the callback destroys this object; no member may be
    // touched after the call.
    if (const auto call = callback)
        call(bytes);
}

void ChildProcess::write(const QByteArray &bytes) {
    if (input_.file < 0)
        return;
    unwritten_ += bytes;
    writePending();
}

void ChildProcess::closeInput() {
    closesInput_ = true;
    if (input_.file >= 0)
        writePending();
}

// Writes until the pipe is full. With 100000 bytes waiting and room for 65536, the first write
// takes those, the second fails with EAGAIN, and the notifier is turned on for the other 34464.
// Callers make sure that the input is open.
void ChildProcess::writePending() {
    while (!unwritten_.isEmpty()) {
        const ssize_t count =
            ::write(input_.file, unwritten_.constData(), size_t(unwritten_.size()));
        if (count < 0 && (errno == EAGAIN || errno == EINTR))
            break;
        if (count < 0) { // the child reads no more
            unwritten_.clear();
            closesInput_ = true;
            break;
        }
        unwritten_.remove(0, count);
    }
    if (unwritten_.isEmpty() && closesInput_)
        return input_.close();
    input_.notifier->setEnabled(!unwritten_.isEmpty());
}

void ChildProcess::terminate() {
    // The number is 0 before the start and -1 after the end. A second call must not give the group
    // another 2 seconds.
    if (processID_ <= 0 || killing_)
        return;
    askToEnd();
    killing_ = clock_.after(graceTime, [this] { groups_.send(SIGKILL); });
}

void ChildProcess::askToEnd() {
    if (leavesNothing_)
        groups_.findDescendants();
    groups_.send(SIGTERM);
}

/// A leader that was killed had no time to end what it has started.
void ChildProcess::findOrphans() {
    siginfo_t end{};
    // WNOWAIT leaves the ended leader unreaped, so that finish() can still fetch its status and
    // its number stays taken.
    waitid(P_PID, id_t(processID_), &end, WEXITED | WNOWAIT);
    if (end.si_code != CLD_EXITED)
        groups_.findMarked(marks_);
}

void ChildProcess::leaderEnded() {
    leaderHasEnded_ = true;
    // The pidfd stays readable from now on and would call this again and again; it is kept open
    // until finish().
    end_.notifier->setEnabled(false);
    input_.close();
    findOrphans();
    if (leavesNothing_)
        groups_.send(SIGTERM);
    if (output_.file < 0 && errorOutput_.file < 0)
        return finish();
    lastReading_ = clock_.after(lastReadingTime, [this] { finish(); });
}

void ChildProcess::finish() {
    output_.close();
    errorOutput_.close();
    lastReading_.reset();
    if (killing_ || leavesNothing_) { // was told to end: so was all that it started
        findOrphans();                // one may have made a group of its own in the meantime
        groups_.send(SIGKILL);
    }
    killing_.reset();

    int status = 0;
    waitpid(pid_t(processID_), &status, 0);
    // Set before the callback, so that isRunning() is false there and destroying this object makes
    // no Farewell.
    processID_ = -1;
    end_.close();
    // A program that returns 3 gives 3, one ended by SIGKILL gives 9.
    if (const auto call = onExit)
        call(WIFSIGNALED(status) ? WTERMSIG(status) : WEXITSTATUS(status));
}

} // namespace vebo
