/*
 * Tells whether a remark asks for the reading to end, by one Italian and one English pattern. The
 * remark is first freed of the assistant's names and of small words around the wish, so the
 * patterns need to list little more than the core.
 */
#include "language/heard_enough.h"

#include "language/sentences/phrasing.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/wake_names.h"

namespace vebo {

bool hasHeardEnough(const Words &said) {
    static const sentences::Phrasing phrasing(
        "[basta] (silenzio|zitto|zitta|sh|shh|basta|[ho|l ho] (capito|sentito)|(lo so|la so|so) "
        "[gia]|smettila|"
        "smetti|smettere|(smettila|smetti|smettere|finiscila) di (leggere|parlare)|leggere|parlare|"
        "non (leggere|parlare|continuare) [piu|oltre]|fermati|fermarti|aspetta|non mi interessa "
        "[piu]|(mi|puo) (basta|bastare) [cosi]|chiudi il becco|non (serve|importa) [altro]) "
        "[un (attimo|momento|secondo)|cosi|ora|adesso|basta|dai]",
        "[you can] (silence|quiet|sh|shh|shush|hush|"
        "(i|i ve) (got|get|have|heard) (it|that|enough)|got (it|that)|i (know|understand|"
        "see) [that|it|already]|that s (all|it|enough|plenty|fine)|(that|this|it) (will|ll) do|"
        "stop [it|that|stop|now|reading|talking|speaking]|(no more|enough) [already|"
        "of (that|this|it)]|cut it out|knock it off|i don t care|not interested|hold on|wait) "
        "[a (second|moment|minute)|already|now|stop]");
    return phrasing.fits(said.trim(V::wakeNames).wish(V::joints));
}

} // namespace vebo
