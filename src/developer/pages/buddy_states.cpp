#include "developer/pages/buddy_states.h"

#include "base/text.h"

namespace vebo {

static void listening(BuddyController &buddy) {
    buddy.ride({520, 250});
    buddy.model().setPhase(BuddyModel::Phase::listening);
    QList<QPointF> stroke;
    for (double angle = 0; angle < 6; angle += 0.1)
        stroke += QPointF(420 + 100 * std::cos(angle), 270 + (50 + 3 * angle) * std::sin(angle));
    buddy.model().setStroke(stroke);
}

static void pointing(BuddyController &buddy) {
    buddy.ride({450, 280});
    buddy.model().setPhase(BuddyModel::Phase::pointing);
    buddy.model().setRing(QRectF(400, 258, 100, 44));
    buddy.model().setLabel(localized("Esporta", "Export"));
}

static void marks(BuddyController &buddy) {
    QList<BuddyStop> stops = madeUpStops({450, 280});
    stops += {{200, 100}, {}, localized("Più in basso", "Further down"), StepAction::scroll};
    stops += {{30, 535}, {}, {}, StepAction::look};
    for (int number = 1; const BuddyStop &stop : stops)
        buddy.addMark(number++, stop);
}

QList<BuddyStop> madeUpStops(QPointF middle) {
    return {
        {middle + QPointF(-320, 160), {}, "File", StepAction::click},
        {middle + QPointF(-120, 40), {}, "Esporta come…", StepAction::move},
        {middle + QPointF(140, -60), {}, localized("Nome del file", "File name"), StepAction::type},
        {middle + QPointF(330, -200), {}, "PDF", StepAction::click},
    };
}

QList<BuddyState> buddyStates() {
    return {
        {"buddy-leaving", [](BuddyController &buddy) { buddy.ride({440, 536}); }},
        {"buddy-listening", listening},
        {"buddy-pointing", pointing},
        {"buddy-marks", marks},
    };
}

} // namespace vebo
