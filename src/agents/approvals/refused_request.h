#pragma once

#include "agents/approvals/request_turn.h"
#include "model/questions/open_matter.h"

namespace vebo {

class SkillIO;

/// What the user has refused last. Until they ask for something else, "actually, allow it" is for
/// that.
class RefusedRequest : public OpenMatter {
public:
    explicit RefusedRequest(SkillIO &io)
        : io_(io) {}

    void note(const Asker &asker);

    bool isOpen() const override { return asker_ && refusedAfter_ == lastWish(); }
    bool waitsOn() const override { return true; }
    Reception take(const UserWords &words) override;
    void end() override {}

private:
    int lastWish() const;

    SkillIO &io_;
    std::optional<Asker> asker_;
    int refusedAfter_ = 0; ///< the last thing that the user had asked for by then
};

} // namespace vebo
