/*
 * Holds the handle of one suspended coroutine and resumes it through the application's event
 * queue, unless the waiter has left by then.
 */
#include "base/completion.h"

#include <QCoreApplication>

namespace vebo::detail {

void Parking::park(std::coroutine_handle<> frame, std::shared_ptr<TaskRun> run) {
    Q_ASSERT_X(!frame_, "Parking", "two coroutines wait in one place");
    frame_ = frame;
    run_ = std::move(run);
    ++visit_;
}

void Parking::leave() {
    frame_ = {};
    run_.reset();
}

void Parking::wake() {
    if (!frame_)
        return;
    // The call holds the place weakly and notes the visit: if the waiter of visit 3 leaves and
    // another parks as visit 4 before the call runs, the numbers differ and it does nothing. After
    // two wakes in a row, the second call finds frame_ already emptied by the first.
    const auto goOn = [parking = weak_from_this(), visit = visit_] {
        const auto self = parking.lock();
        if (!self || !self->frame_ || self->visit_ != visit)
            return;
        const auto run = std::exchange(self->run_, nullptr);
        TaskRun::go(run, std::exchange(self->frame_, {}));
    };
    QMetaObject::invokeMethod(QCoreApplication::instance(), goOn, Qt::QueuedConnection);
}

} // namespace vebo::detail
