#include "base/task.h"

#include "base/purpose.h"

namespace vebo {

namespace {

struct PurposefulRun : detail::TaskRun {
    using TaskRun::TaskRun;
    int purpose = Purpose::now();
};

/// Of a task, each of which TaskSlot::start has made
int &purposeOf(detail::TaskRun &run) {
    return static_cast<PurposefulRun &>(run).purpose;
}

} // namespace

void detail::TaskRun::go(const std::shared_ptr<TaskRun> &self, std::coroutine_handle<> frame) {
    // NOLINTNEXTLINE(performance-*): the frame may hold the last other reference
    const std::shared_ptr<TaskRun> kept = self;
    kept->running_ = true;
    {
        const Purpose own(purposeOf(*kept));
        frame.resume();
        purposeOf(*kept) = Purpose::now();
    }
    kept->running_ = false;
    if (kept->dropped_ || kept->outermost_.done())
        kept->destroy();
}

void detail::TaskRun::drop() {
    dropped_ = true;
    if (!running_)
        destroy();
}

void detail::TaskRun::destroy() {
    const Purpose own(purposeOf(*this)); // which its locals may put back
    if (outermost_)
        std::exchange(outermost_, {}).destroy();
}

void TaskSlot::start(Task<> task) {
    stop();
    const auto frame = std::exchange(task.frame_, {});
    const auto run = std::make_shared<PurposefulRun>(frame);
    frame.promise().run = run;
    run_ = run;
    detail::TaskRun::go(run, frame);
}

void TaskSlot::stop() {
    if (const auto run = std::exchange(run_, nullptr))
        run->drop();
}

void TaskGroup::start(Task<> task) {
    slots_.remove_if([](const TaskSlot &slot) { return !slot.isRunning(); });
    slots_.emplace_back().start(std::move(task));
}

} // namespace vebo
