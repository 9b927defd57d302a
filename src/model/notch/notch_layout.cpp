/*
 * Turns the phase of the notch into the sizes of the black shape. layout() takes the phase once,
 * sets a body for it, with wings in some phases, and at the end hangs the drip under it with the
 * line from dripText(). Nothing is stored: each call works from the notch's own fields and the
 * voice, music and stealth parts of the model. The order counts, since placeDrip() reads the
 * wingSpread that spreadWings() has set.
 */
#include <algorithm>

#include "base/text.h"
#include "model/app_model.h"
#include "model/notch/band_metrics.h"
#include "model/notch/notch.h"
#include "model/notch/text_measure.h"
#include "model/state/music_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

static constexpr double above = 8; ///< far enough above the screen's edge to leave nothing on it

static void placeDrip(NotchLayout &layout, const std::optional<QString> &text, NotchPhase phase) {
    if (!text)
        return;
    // right() keeps the end of a long text, so a growing transcript goes on showing its newest
    // words.
    layout.dripText = text->right(TextMeasure::longestText);
    const double textWidth = TextMeasure::width(*layout.dripText, 13, QFont::Medium);
    // With a notch 190 wide and wings of 44, wingSpread is 117, so a text wider than 204 is too
    // long to hang between the wings.
    const bool reachesWings = textWidth > 2 * layout.wingSpread - 30; // and stands below them
    const double height = textWidth > 470 ? 54 : reachesWings ? 44 : 34;
    layout.dripSize = {std::clamp(textWidth + 40, 120.0, 520.0), height};
    // The music body is 10 taller than the notch, so its drip starts 10 lower: for a notch 32 high
    // at 5 + 15 = 20, otherwise at 10.
    layout.dripTop += phase == NotchPhase::music ? 15 : 5;
    layout.dripVisible = true;
}

/// The notch with a wing on each side.
static void spreadWings(NotchLayout &layout, QSizeF notch, double wing, double extraHeight = 0) {
    // The centre of a wing lies half the notch and half the wing away from the middle: 190 and 44
    // give a body 278 wide and a spread of 117.
    layout.bodySize = {notch.width() + 2 * wing, notch.height() + extraHeight};
    layout.bottomRadius = 14;
    layout.shoulders = 12;
    layout.wingSize = {wing - 8, notch.height()};
    layout.wingSpread = (notch.width() + wing) / 2;
}

std::optional<QString> Notch::dripText(NotchPhase phase) const {
    switch (phase) {
    case NotchPhase::listening:
        // Until the first words are heard a hint takes their place, so the drip is on show all the
        // time the notch listens.
        if (!model_.voice().transcript().isEmpty())
            return model_.voice().transcript();
        return model_.voice().isDictating() ? localized("Detta pure…", "Dictate…")
                                            : localized("Ti ascolto…", "Listening…");
    case NotchPhase::speaking:
        return model_.voice().speechCaption();
    case NotchPhase::toast:
        // Read without a check: the toast phase must imply that there is a toast or a notice.
        return shownToast()->text;
    case NotchPhase::music:
        return model_.music().musicBanner();
    default:
        return std::nullopt;
    }
}

NotchLayout Notch::layout(QSizeF canvas) const {
    const NotchPhase now = phase();
    // What wings and drip measure while they are not out. For a notch 32 high the drip reaches
    // from 5 to 25, which the resting body, 29 high, still hides.
    NotchLayout layout{
        .wingSize = {size_.height() - 6, size_.height() - 5},
        .dripSize = {28, 20},
        .dripTop = std::max(size_.height() - 27, 0.0),
    };
    const auto setBody = [&](double width, double height, double radius, double shoulders) {
        layout.bodySize = {width, height};
        layout.bottomRadius = radius;
        layout.shoulders = shoulders;
    };
    // Only the band and the open page are held within the canvas; the other phases follow from the
    // size of the notch.
    const double widest = canvas.width() - 40;
    const double tallest = canvas.height() - 40;

    switch (now) {
    case NotchPhase::idle:
        // A covered screen puts the notch away even with the pet on stage, while the thin strip
        // gives way to the pet.
        if (isCovered_ || (restsThin_ && !petOnStage_)) {
            layout.wingSize = layout.dripSize = {1, 1}; // which else would hang under it
            layout.dripTop = 0;
            setBody(size_.width() - 6, isCovered_ ? -above : NotchLayout::strip, 2, 0);
        } else if (petOnStage_) // it comes out from behind the whole notch, and hangs from that
            setBody(size_.width(), size_.height(), 10, 0);
        else
            setBody(size_.width() - 6, size_.height() - 3, 10, 0);
        break;
    case NotchPhase::hover:
        setBody(size_.width() + 18, size_.height() + 5, 13, 10);
        break;
    case NotchPhase::listening:
        spreadWings(layout, size_, 58);
        break;
    case NotchPhase::speaking:
    case NotchPhase::compact:
    case NotchPhase::toast:
        spreadWings(layout, size_, 44);
        break;
    case NotchPhase::music:
        spreadWings(layout, size_, isHovering_ ? 142 : 84, 10);
        break;
    case NotchPhase::band: {
        // The width comes first because the height of the band's text depends on it.
        const double width = std::min(widest, 680.0);
        const double height = size_.height() + BandMetrics::height(*model_.stealth().band(), width);
        setBody(width, std::min(tallest, height), 22, 14);
        break;
    }
    case NotchPhase::expanded:
        setBody(std::min(widest, 620.0), std::min(tallest, pageHeight()), 28, 14);
        break;
    }
    placeDrip(layout, dripText(now), now);
    return layout;
}

} // namespace vebo
