#include "ui/pet/pet_stage_layout.h"

namespace vebo {

/// Around a black shape of this size. Of the drip only the part below it is in the way: the rest
/// lies behind the wings, where the pet is welcome to sit.
static PetSpace around(QSizeF shape, double corner, const NotchLayout &layout) {
    PetSpace space{.halfWidth = shape.width() / 2, .height = shape.height(), .corner = corner};
    const QSizeF drip = layout.dripSize;
    if (const double depth = layout.dripTop + drip.height() - shape.height();
        layout.dripVisible && depth > 0)
        space.obstacles += {-drip.width() / 2, 0, drip.width(), depth};
    return space;
}

/// Without a real notch the light has nothing to run round but what is drawn.
static PetSpace aroundTheDrawing(const NotchLayout &layout) {
    if (layout.dripVisible && layout.dripSize.width() > layout.bodySize.width())
        return around(layout.dripSize + QSizeF(0, layout.dripTop), 22, layout);
    return around(layout.bodySize, layout.bottomRadius + 2, layout); // its blur rounds it further
}

PetStageLayout PetStageLayout::measure(const NotchGeometry &notch, const NotchLayout &layout) {
    const PetSpace real = around(notch.notchSize, 9, layout);
    PetStageLayout measured{real, notch.hasNotch ? real : aroundTheDrawing(layout),
                            layout.dripVisible};
    const QSizeF body = layout.bodySize;
    if (body.height() > real.height + 1)
        measured.space.obstacles +=
            {-body.width() / 2, 0, body.width(), body.height() - real.height};
    return measured;
}

PetEvent leftBehindOn(NotchPage page, QSizeF notch) {
    const bool isHome = page == NotchPage::home;
    return {.kind = PetEventKind::panelClosed,
            .from = isHome ? QPointF(-266, 34) : QPointF(-278, -notch.height() / 2),
            .size = isHome ? 52. : 20.};
}

} // namespace vebo
