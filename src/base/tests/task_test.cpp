/*
 * Checks tasks, and the clocks, channels, threads, errors and purposes they work with. In many
 * tests a coroutine writes lines to a log while a manual clock is advanced by hand, and the order
 * of the lines shows which code ran and when each frame was destroyed.
 */
#include "base/clock.h"
#include "base/error.h"
#include "base/purpose.h"
#include "base/worker.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct Log {
    QStringList lines;
    void operator()(const QString &line) { lines.append(line); }
};

/// Says when it dies, as the locals of a coroutine do.
struct Local {
    Log &log;
    QString name;
    ~Local() { log(name + " gone"); }
};

Task<int> inner(Clock &clock, Log &log) {
    const Local local{log, "inner"};
    co_await clock.pause(10ms);
    log("inner goes on");
    co_return 42;
}

// Takes 20ms in all: inner() waits for the first ten, this for the rest.
Task<> outer(Clock &clock, Log &log) {
    const Local local{log, "outer"};
    log(QString::number(co_await inner(clock, log)));
    co_await clock.pause(10ms);
    log("end");
}

} // namespace

TEST(Task, RunsToItsEnd) {
    ManualClock clock;
    Log log;
    TaskSlot slot(outer(clock, log));
    EXPECT_TRUE(slot.isRunning());
    clock.advance(20ms);
    EXPECT_FALSE(slot.isRunning());
    // "inner gone" comes before "42" because a coroutine's locals die at its co_return, before the
    // one that awaits it goes on.
    EXPECT_EQ(log.lines, QStringList({"inner goes on", "inner gone", "42", "end", "outer gone"}));
    slot.stop();
}

TEST(Task, EndsWhereItWaitsWithItsSlot) {
    ManualClock clock;
    Log log;
    {
        TaskSlot slot(outer(clock, log));
        clock.advance(5ms);
    }
    clock.advance(1s);
    // The awaited Task is a temporary in outer()'s frame, so it is destroyed, with inner()'s
    // local, before outer()'s own local.
    EXPECT_EQ(log.lines, QStringList({"inner gone", "outer gone"}));
}

TEST(Task, ThatWasNeverStartedRunsNoLine) {
    ManualClock clock;
    Log log;
    {
        // The frame is made but suspended before its first line, so no Local exists yet and
        // destroying the Task logs nothing.
        const Task<> task = outer(clock, log);
    }
    EXPECT_EQ(log.lines, QStringList());
}

namespace {
struct Owner {
    ManualClock clock;
    Log log;
    std::unique_ptr<TaskSlot> slot = std::make_unique<TaskSlot>();

    Task<> stopItself(bool awaitsReadyValue) {
        const Local local{log, "frame"};
        co_await clock.pause(1ms);
        // Destroys the slot while this line runs, so its stop() only marks the run as dropped; the
        // frame goes at the next wait.
        slot.reset();
        log("still here");
        if (awaitsReadyValue) {
            const Completion<> ready;
            ready.complete();
            co_await ready;
        } else {
            // The run is dropped by now, so awaiting outer() never starts it, and the log has no
            // "outer gone".
            co_await outer(clock, log);
        }
        log("never");
    }
};
} // namespace

TEST(Task, ThatEndsItselfRunsUntilItsNextWait) {
    for (const bool awaitsReadyValue : {false, true}) {
        Owner owner;
        owner.slot->start(owner.stopItself(awaitsReadyValue));
        owner.clock.advance(1s);
        EXPECT_EQ(owner.log.lines, QStringList({"still here", "frame gone"}));
    }
}

TEST(Task, IsReplacedByTheNextOneInItsSlot) {
    ManualClock clock;
    Log log;
    const auto say = [](Clock &time, Log &lines, QString text) -> Task<> {
        co_await time.pause(10ms);
        lines(text);
    };
    TaskSlot slot(say(clock, log, "first"));
    slot.start(say(clock, log, "second"));
    clock.advance(1s);
    EXPECT_EQ(log.lines, QStringList({"second"}));
}

TEST(Task, IsNotWokenByAValueThatComesAfterItsEnd) {
    Log log;
    const Completion<int> late;
    const auto wait = [](Completion<int> value, Log &lines) -> Task<> {
        lines(QString::number(co_await value));
    };
    {
        const TaskSlot slot(wait(late, log));
        late.complete(1); // the wake-up is on its way when the slot ends the task
    }
    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(log.lines, QStringList());
}

TEST(Task, ReadsAChannelToItsEnd) {
    Log log;
    const Channel<int> channel;
    const auto read = [](Channel<int> numbers, Log &lines) -> Task<> {
        while (const auto number = co_await numbers.next())
            lines(QString::number(*number));
        lines("closed");
    };
    const TaskSlot slot(read(channel, log));
    channel.push(1);
    channel.push(2);
    QCoreApplication::sendPostedEvents();
    channel.push(3);
    channel.close();
    // What is pushed after close() is lost, while the 3 pushed before it is still read.
    channel.push(4);
    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(log.lines, QStringList({"1", "2", "3", "closed"}));
}

TEST(Task, IsEndedAtItsTimeLimit) {
    ManualClock clock;
    Log log;
    const auto run = [](Clock &time, Log &lines, milliseconds limit) -> Task<> {
        const auto value = co_await withTimeLimit(time, limit, inner(time, lines));
        lines(value ? QString::number(*value) : "too late");
    };
    // inner() needs 10ms: a limit of 5ms destroys it before "too late" is logged, one of 15ms lets
    // its 42 through.
    TaskSlot slot(run(clock, log, 5ms));
    clock.advance(1s);
    slot.start(run(clock, log, 15ms));
    clock.advance(1s);
    EXPECT_EQ(log.lines,
              QStringList({"inner gone", "too late", "inner goes on", "inner gone", "42"}));
}

TEST(Task, WaitsForWorkInAnotherThread) {
    EXPECT_EQ(runTask(inThread([] { return QThread::currentThread(); })) !=
                  QThread::currentThread(),
              true);
    runTask(inThread([] {}));
}

TEST(Task, GroupKeepsWhatStillRuns) {
    ManualClock clock;
    Log log;
    TaskGroup group;
    group.start(outer(clock, log));
    clock.advance(10ms);
    group.start(outer(clock, log));
    // The first task has now had its 20ms and ended; the second has had ten and is in its last
    // pause, so stop() destroys it before "end".
    clock.advance(10ms);
    group.stop();
    clock.advance(1s);
    EXPECT_EQ(log.lines.count("end"), 1);
    EXPECT_EQ(log.lines.count("outer gone"), 2);
}

namespace {
Result<int> half(int number) {
    if (number % 2)
        return failure(Error::Code::invalid, "odd");
    return number / 2;
}
Result<int> quarter(int number) {
    // 8 gives 4 and then 2; 3 fails in the inner half(), and TRY returns that error at once.
    return half(TRY(half(number)));
}
Task<Result<int>> quarterLater(int number) {
    co_return half(CO_TRY(half(number)));
}
} // namespace

TEST(Error, IsPassedOnByTry) {
    EXPECT_EQ(quarter(8).value(), 2);
    EXPECT_EQ(quarter(3).error().message, "odd");
    EXPECT_EQ(runTask(quarterLater(8)).value(), 2);
    EXPECT_EQ(runTask(quarterLater(3)).error().message, "odd");
}

TEST(SystemClock, CallsOnceUnlessTheAlarmIsGone) {
    SystemClock clock;
    int calls = 0;
    DelayedCall kept;
    kept = clock.after(1ms, [&] {
        kept.reset();
        ++calls;
    });
    DelayedCall cancelled = clock.after(1ms, [&] { calls += 100; });
    cancelled.reset();
    runTask(clock.pause(20ms));
    EXPECT_EQ(calls, 1);
}

TEST(Purpose, StaysWithATaskAndWithWhatItStarts) {
    ManualClock clock;
    QList<int> seen;
    const auto look = [](Clock &time, QList<int> &numbers) -> Task<> {
        co_await time.pause(1ms);
        numbers += Purpose::now();
    };
    const auto work = [look](Clock &time, QList<int> &numbers, int own) -> Task<> {
        Purpose::change(own);
        co_await time.pause(1ms);
        const TaskSlot started(look(time, numbers));
        {
            const Purpose other(-own);
            // Waits with the purpose -own, which the run saves and brings back at the next resume;
            // `started` keeps the purpose it was started with.
            co_await look(time, numbers);
        }
        co_await time.pause(1ms);
        numbers += Purpose::now();
    };
    TaskSlot first(work(clock, seen, 1)), second(work(clock, seen, 2)), dropped;
    {
        const Purpose third(3);
        dropped.start(work(clock, seen, 3));
        EXPECT_EQ(Purpose::now(), 3);
    }
    clock.advance(1ms);
    // Destroying the frame runs the destructor of `other`, which sets the purpose to 3. The guard
    // in the run's destroy() then puts back 0.
    dropped.stop(); // where it has another purpose
    EXPECT_EQ(Purpose::now(), 0);
    clock.advance(1s);
    // First the started and the awaited look() of both remaining tasks add 1, -1 and 2, -2; a
    // millisecond later the tasks add their own 1 and 2, as `other` is gone.
    EXPECT_EQ(seen, QList<int>({1, -1, 2, -2, 1, 2}));
    EXPECT_EQ(Purpose::now(), 0);
}
