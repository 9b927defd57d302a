#pragma once

#include <map>
#include <optional>

#include <QString>

#include "base/clock.h"
#include "base/text.h"

namespace vebo {

/// How long the current request has taken, up to each thing that the user notices.
class TurnTimeline {
public:
    enum class Mark { firstToken, firstAudio };

    void start(milliseconds now) { *this = {}, started_ = now; }
    std::optional<milliseconds> started() const { return started_; }

    /// Only the first time counts.
    void mark(Mark mark, milliseconds now);
    std::optional<double> seconds(Mark mark) const;

    /// "Last answer: 1.8 s to the first word (model 0.9 s)", or an empty text before the first
    /// word.
    QString render(Language language) const;

private:
    std::optional<milliseconds> started_;
    std::map<Mark, milliseconds> marks_;
};

} // namespace vebo
