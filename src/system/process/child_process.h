#pragma once

#include <functional>

#include <QMap>
#include <QObject>
#include <QProcessEnvironment>
#include <QSocketNotifier>

#include "base/clock.h"
#include "base/error.h"
#include "system/process/process_groups.h"

namespace vebo {

struct ChildCommand {
    QString program; ///< the file's path
    QStringList arguments;
    QString folder; ///< empty keeps the current one
    QProcessEnvironment environment;
    bool keepsInputOpen = false; ///< else the child reads end of file at once
    bool leavesNothing = false;  ///< at its end, what it started and left running is killed
    /// Variables of its environment, "NAME=value", by which its descendants are known when it was
    /// killed itself.
    QList<QByteArray> marks{};
};

/// A running program with its pipes.
///
/// It leads a process group of its own. Destroying this object asks the whole group to terminate
/// and kills, 2 seconds later, what is left of it; only quitting waits for that. Any callback may
/// destroy this object.
class ChildProcess : public QObject {
    Q_OBJECT

public:
    std::function<void(const QByteArray &)> onOutput;
    std::function<void(const QByteArray &)> onErrorOutput;
    /// Comes once, after all output: what the program returned, or the number of the signal that
    /// ended it. A grandchild that keeps the pipes open delays it by a second at most.
    std::function<void(int status)> onExit;

    ~ChildProcess() override;

    /// After a failure no callback comes.
    Result<> start(const ChildCommand &command);
    /// One of Vebo's own helpers, such as "vebo-ocr", or a program by its path. Its input is open.
    Result<> startHelper(const QString &program, const QStringList &arguments = {});
    bool isRunning() const { return processID_ > 0; }
    qint64 processID() const { return processID_; } ///< while it runs

    /// Never blocks: what the child doesn't read yet is kept. Does nothing once it has ended.
    void write(const QByteArray &bytes);
    void closeInput();

    /// Asks the whole group to end, and kills it 2 seconds later.
    void terminate();

private:
    struct Pipe {
        int file = -1;
        std::unique_ptr<QSocketNotifier> notifier;

        void open(int newFile, QSocketNotifier::Type type);
        void close();
    };

    void read(Pipe &pipe, const std::function<void(const QByteArray &)> &callback);
    void writePending();
    void askToEnd();
    void findOrphans();
    void leaderEnded();
    void finish();

    SystemClock clock_;
    qint64 processID_ = 0;
    ProcessGroups groups_;
    Pipe input_, output_, errorOutput_, end_;
    QByteArray unwritten_;
    bool leavesNothing_ = false;
    QList<QByteArray> marks_;
    bool closesInput_ = false;
    bool leaderHasEnded_ = false;
    DelayedCall killing_, lastReading_;
};

} // namespace vebo
