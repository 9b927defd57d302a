#include "language/screen_request.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/screen.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

namespace vebo::ScreenRequest {

/// "apri", and "aprilo" too.
static bool isActionVerb(std::string_view word) {
    return isOneOf(word, V::screenVerbs) || std::ranges::any_of(V::clitics, [word](V::Phrase end) {
               return word.size() > end.size() + 2 && word.ends_with(end) &&
                      isOneOf(word.substr(0, word.size() - end.size()), V::screenVerbs);
           });
}

Kind kind(const QString &text) {
    const Request request(text);
    const Words words = request.wish(V::joints);
    return words && !isOneOf(words[0], V::questionWords) && isActionVerb(words[0]) ? Kind::act
                                                                                   : Kind::show;
}

bool isAboutTheScreen(const QString &text) {
    return containsOneOf(TextNormalizer::normalize(text), V::aboutTheScreen);
}

std::optional<FollowUp> followUp(const QString &text) {
    const Request request(text);
    if (request.words().isOneOf(V::nextStep))
        return FollowUp::advance;
    if (request.words().isOneOf(V::repeatStep))
        return FollowUp::repeat;
    if (request.words().isOneOf(V::endWalkthrough))
        return FollowUp::stop;
    return std::nullopt;
}

QString controlName(const QString &label) {
    const Request request(label);
    const Words before = request.words().before(V::uiWords);
    return (before ? before : request.words().after(V::uiWords)).normalized();
}

} // namespace vebo::ScreenRequest
