#pragma once

#include <QPointF>

#include "base/clock.h"
#include "base/task.h"
#include "model/brain.h"
#include "model/buddy/buddy_stop.h"
#include "screen/guide/left_menu.h"

namespace vebo {

struct GuideTools;

/// Answers one question about the screen, and points at what it speaks of.
class ShowMe {
public:
    explicit ShowMe(GuideTools &tools);

    /// Lasts until the answer has been said and all its places were shown. `stroke` is what the
    /// user has circled.
    Task<> answer(QString request, QList<QPointF> stroke);

    /// The buddy picks something on the screen and writes a remark beside it, without a sound.
    Task<> showOff();

private:
    void giveUp(const QString &why);
    Task<> present(QList<BuddyStop> stops, QString sentence);

    GuideTools &tools_;
    LeftMenu menu_;
    QList<BrainQuestion::Exchange> recent_; ///< the last three
};

} // namespace vebo
