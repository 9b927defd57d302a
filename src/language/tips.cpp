/*
 * Tells whether a text ends in a question about the assistant or in a wish to quit it. Both checks
 * hand their phrasing, built once on the first call, to endsWith(), which drops polite endings and
 * then tries what is left from each word on. It tries this with and without the wake names, since
 * a phrasing may itself contain a name.
 */
#include "language/tips.h"

#include "language/sentences/phrasing.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo {

/// Whatever stands before it: "ehi, dimmi …"
static bool endsWith(const sentences::Phrasing &phrasing, QStringView text) {
    const Request request(text.toString());
    const Words words = request.words().trim(V::politeEndings);
    const Words unnamed = words.trim(V::wakeNames);
    for (int start = 0; start < words.count(); ++start)
        if (phrasing.fits(words.from(start)) || phrasing.fits(unnamed.from(start)))
            return true;
    return false;
}

bool Tips::isCapabilityQuestion(QStringView text) {
    static const sentences::Phrasing phrasing("<cosa sai fare>", "<what you can do>");
    return endsWith(phrasing, text);
}

bool Tips::asksForTheEnd(QStringView text) {
    static const sentences::Phrasing phrasing("<chiudere vebo>", "<quit vebo>");
    return endsWith(phrasing, text);
}

} // namespace vebo
