#include "language/once_more.h"

#include "language/sentences/phrasing.h"
#include "language/vocabulary/wake_names.h"

namespace vebo {

bool asksOnceMore(const Words &said) {
    static const sentences::Phrasing phrasing(
        "[scusa|scusami|aspetta|no|eh] [per favore|puoi|potresti] "
        "(come|cosa|che cosa|(ripeti|ripetere) [la domanda|le opzioni|tutto]|ripetilo|"
        "ripetimelo|ripeterlo|ripetermelo|ridimmelo|ridillo|(dillo|dimmelo|dirlo|"
        "dirmelo|ripeti|ripetilo) (di nuovo|ancora|un altra volta|ancora una volta)|"
        "ripeti (quello che|cosa) hai detto|(che cosa|che|cosa|come) hai (detto|chiesto)|"
        "non ho (capito|sentito) [bene|niente|nulla|la domanda]) [per favore|scusa|scusami|grazie]",
        "[sorry|excuse me|wait|no] [please|can you|could you|would you] [please] "
        "(what|pardon [me]|i beg your pardon|repeat [that|it|yourself|the question|the options|"
        "everything|what you [just] (said|asked)]|((say|tell me|repeat) (that|it|the question)|"
        "say what you said) (again|once more|one more time)|say again|come again|"
        "what (did you [just] (say|ask)|was (that|the question))|i (didn t|did not|"
        "couldn t) [quite] (hear|catch|get|understand) [you|that|it|the question|what you said]|"
        "(once more|one more time)) [again|please|sorry|thanks]");
    return phrasing.fits(said.trim(V::wakeNames));
}

} // namespace vebo
