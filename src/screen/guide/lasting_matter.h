#pragma once

#include <functional>

#include "model/questions/open_matter.h"

namespace vebo {

/// Something on the screen that can be steered or changed in words, whatever else goes on.
class LastingMatter : public OpenMatter {
public:
    using Take = std::function<bool(const UserWords &)>;
    explicit LastingMatter(Take take)
        : take_(std::move(take)) {}

    bool isOpen() const override { return true; }
    bool waitsOn() const override { return true; }
    void end() override {}
    Reception take(const UserWords &words) override {
        return take_(words) ? Reception::answered : Reception::notMine;
    }

private:
    Take take_;
};

} // namespace vebo
