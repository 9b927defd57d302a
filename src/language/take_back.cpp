/*
 * Decides whether a remark, taken as a whole, asks to undo the last deed. The wording lives in one
 * Italian and one English pattern, built on the first call and kept for later ones.
 */
#include "language/take_back.h"

#include "language/sentences/phrasing.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/wake_names.h"

namespace vebo {

bool asksToTakeBack(const Words &said) {
    static const sentences::Phrasing phrasing(
        "[<anzi>|ok] (come non detto|ho cambiato idea|non (fa niente|fa nulla|importa)|[non (mi "
        "serve|serve|lo voglio|la voglio) piu] (annullalo|annullala|toglilo|toglila|cancellalo|"
        "cancellala|levalo|levala)|non (mi serve|serve|lo voglio|la voglio) piu|(annulla|disfa) "
        "(quello che hai [appena] fatto|l ultima (cosa|azione))|torna indietro)",
        "[<oh no>|ok] (undo [that|it|this]|(take|put|change) (that|it) back|revert [that|it]|get "
        "rid of (that|it)|i [ve] changed my mind|(scratch that|cancel (that|it)|never mind|forget "
        "(it|that)|no) i don t (need|want) (it|that) [anymore|any more|after all]|i don t (need|"
        "want) (it|that) (anymore|any more|after all))");
    // Wake names go first and trailing fillers second, so that neither keeps the rest from
    // fitting. The fillers are counted from the end of the words already trimmed.
    const Words words = said.trim(V::wakeNames);
    return phrasing.fits(words.first(words.count() - words.suffix(V::trailingFillers)));
}

} // namespace vebo
