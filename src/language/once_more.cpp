#include "language/once_more.h"

#include "language/sentences/phrasing.h"
#include "language/vocabulary/wake_names.h"

namespace vebo {

bool asksOnceMore(const Words &said) {
    static const sentences::Phrasing phrasing(
        "[scusa|scusami|aspetta|no] [per favore|puoi|potresti] (ripeti|ripetilo|ripetimelo|"
        "ripetere|ripeterlo|ripetermelo|(dillo|dimmelo|dirlo|dirmelo|ripeti|ripetilo) (di "
        "nuovo|ancora|un altra volta|ancora una volta)|ripeti (quello che|cosa) hai detto|[che] "
        "cosa hai detto|(che|come) hai detto|non ho (capito|sentito)) [per favore|scusa|grazie]",
        "[sorry|excuse me|wait|no] [please|can you|could you|would you] [please] (repeat|repeat "
        "(that|it|yourself|what you [just] said)|((say|tell me|repeat) (that|it)|say what you "
        "said) (again|once more|one more time)|say again|come again|what (did you [just] say|was "
        "that)|i (didn t|did not|couldn t) (hear|catch|get) (you|that|it)|(once more|one more "
        "time)) [please|sorry|thanks]");
    return phrasing.fits(said.trim(V::wakeNames));
}

} // namespace vebo
