#include "language/tips.h"

#include "language/text_normalizer.h"
#include "language/word_table.h"

namespace vebo {

bool Tips::isCapabilityQuestion(QStringView text) {
    static constexpr QStringView phrases[] = {
        u"cosa sai fare",     u"che sai fare",       u"cosa puoi fare",  u"che puoi fare",
        u"che cosa sai fare", u"che cosa puoi fare", u"what can you do", u"what do you do",
    };
    return containsPhrase(TextNormalizer::normalize(text), phrases);
}

} // namespace vebo
