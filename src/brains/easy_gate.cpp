/*
 * Judges by word lists alone, without asking a model, whether a request is short and simple enough
 * for one.
 */
#include "brains/easy_gate.h"

#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words.h"

namespace vebo::EasyGate {

bool mightBeEasy(QStringView text) {
    constexpr qsizetype mostWords = 12;

    QStringList words = TextNormalizer::words(text);
    words.removeAll("vebo");
    if (words.isEmpty() || words.size() > mostWords)
        return false;
    const QString request = words.join(' ');
    // Sums are tested first, so that one put as a question still passes; other questions and
    // requests for a call don't.
    return containsOneOf(request, V::sumQuestions) ||
           (!isOneOf(words.first(), V::questionStarts) && containsOneOf(request, V::easyWords) &&
            !TextRequest::asksForCall(request));
}

} // namespace vebo::EasyGate
