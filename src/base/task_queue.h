#pragma once

#include "base/completion.h"

namespace vebo {

/// Lets one task through at a time, in the order in which they came:
///
///     const TaskQueue::Place place(queue); // given up with the frame, also while it waits
///     co_await place.first();
class TaskQueue {
    using Line = std::list<Completion<>>;

public:
    class Place {
    public:
        explicit Place(const TaskQueue &queue)
            : line_(queue.line_)
            , self_(line_->emplace(line_->end())) {
            callFirst();
        }
        Place(const Place &) = delete;
        Place &operator=(const Place &) = delete;
        ~Place() {
            line_->erase(self_);
            callFirst();
        }

        /// Waits until all who came before are gone.
        const Completion<> &first() const { return *self_; }

    private:
        void callFirst() {
            if (!line_->empty())
                line_->front().complete();
        }

        std::shared_ptr<Line> line_;
        Line::iterator self_;
    };

private:
    std::shared_ptr<Line> line_ = std::make_shared<Line>();
};

} // namespace vebo
