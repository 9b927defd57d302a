#pragma once

#include <functional>

#include "model/jobs/route_hints.h"
#include "model/questions/question.h"

namespace vebo {

/// "Which project?", and what else isn't clear about a coding job. The names of a project and an
/// agent complete it; a request with a task of its own is a new one.
class ProjectQuestion : public Question {
public:
    using GoOn = std::function<void(const RouteHints &hints)>;
    ProjectQuestion(SkillIO &io, GoOn goOn)
        : Question(io)
        , goOn_(std::move(goOn)) {}

    void ask(const QString &line, const RouteHints &hints);

private:
    Reception answer(const UserWords &words) override;

    GoOn goOn_;
    RouteHints hints_;
};

} // namespace vebo
