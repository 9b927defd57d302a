/*
 * Drives coroutine frames for their slots: a slot makes a run for its task, go() resumes a frame
 * until the next wait, and the frames are destroyed either there or by drop(), depending on
 * whether a line of the task is running.
 */
#include "base/task.h"

namespace vebo {

void detail::TaskRun::go(const std::shared_ptr<TaskRun> &self, std::coroutine_handle<> frame) {
    // NOLINTNEXTLINE(performance-*): the frame may hold the last other reference
    const std::shared_ptr<TaskRun> kept = self;
    kept->running_ = true;
    {
        const Purpose own(kept->purpose_);
        frame.resume();
        // The task may have changed its purpose with Purpose::change(), so the value is kept for
        // the next resume before `own` puts the caller's back.
        kept->purpose_ = Purpose::now();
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

// The handle is emptied before the frame goes, so while the locals' destructors run, isOver() is
// true and a second call does nothing.
void detail::TaskRun::destroy() {
    const Purpose own(purpose_); // which its locals may put back
    if (outermost_)
        std::exchange(outermost_, {}).destroy();
}

void TaskSlot::start(Task<> task) {
    stop();
    const auto frame = std::exchange(task.frame_, {});
    const auto run = std::make_shared<detail::TaskRun>(frame);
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
