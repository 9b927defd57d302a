#pragma once

#include <optional>

#include <QRectF>
#include <QStringList>

#include "base/case_table.h"
#include "base/text.h"

namespace vebo {

/// What came of an action.
struct StepOutcome {
    enum class Kind {
        changed,
        blocked, ///< it would have typed into a password field
        failed,
        unchanged,
        outdated, ///< the screen wasn't any more what the model had seen, so nothing was done
    };

    Kind kind = Kind::changed;
    QString reason;               ///< why it was blocked, or failed; or what else has come of it
    std::optional<QRectF> region; ///< that changed, in fractions of the display; if it is known

    /// What can't be seen may have been done all the same.
    bool hasActed() const { return kind == Kind::changed || kind == Kind::unchanged; }

    /// "the screen changed", "failed: element not found".
    QString describe() const {
        static constexpr CaseTable<Kind, Text> beginnings({
            {Kind::changed, {"lo schermo è cambiato", "the screen changed"}},
            {Kind::blocked, {"bloccato: ", "blocked: "}},
            {Kind::failed, {"non riuscito: ", "failed: "}},
            {Kind::unchanged, {"nessun cambiamento visibile", "no visible change"}},
            {Kind::outdated, {"non fatto: ", "not done: "}},
        });
        return localized(beginnings[kind]) + reason;
    }
};

/// What was done so far, for a model that sees only the screen as it is now.
class HandHistory {
public:
    /// What wasn't done matters only until something is.
    void add(const QString &action, const StepOutcome &outcome) {
        const bool isDone = outcome.kind != StepOutcome::Kind::outdated;
        if (isDone)
            undone_.clear();
        (isDone ? lines_ : undone_) += action + " → " + outcome.describe();
    }
    void note(const QString &line) { lines_ += line; }
    int size() const { return int(lines_.size()); }

    /// The last twelve, numbered, and then what wasn't done.
    QString render() const {
        QStringList last;
        for (int index = std::max(size() - 12, 0); index < size(); ++index)
            last += QString::number(index + 1) + ". " + lines_[index];
        last += undone_;
        return last.isEmpty() ? localized("nessuna", "none") : last.join('\n');
    }

    QStringList deeds; ///< what was really done, in words for the user: "click “Save”"
    QStringList steps; ///< all that were taken, also without a change in sight

private:
    QStringList lines_, undone_;
};

} // namespace vebo
