#include "answers/conversation/question_joiner.h"

#include "language/vocabulary/overheard.h"
#include "language/words.h"

namespace vebo {

namespace {

using namespace V::Overheard;

constexpr milliseconds longestPause = 6s;

bool startsWithConnector(const QString &text) {
    return isOneOf(wordsWithVerb(text).value(0), connectors);
}

} // namespace

bool QuestionJoiner::isDangling(const QString &text) {
    const QStringList words = wordsWithVerb(text);
    return !words.isEmpty() &&
           (isOneOf(words.last(), connectors) || isOneOf(words.last(), V::articles));
}

QuestionJoiner::Joined QuestionJoiner::join(const QString &text, SpeakerOrigin origin,
                                            milliseconds now) {
    Joined result{text.trimmed()};
    if (last_ && last_->origin == origin && now - last_->at <= longestPause &&
        (isDangling(last_->text) || (!last_->text.endsWith('?') && startsWithConnector(text))))
        result = {trimmedOf(last_->text, u".,;:!?…") + ' ' + result.text, true};
    last_ = {result.text, origin, now};
    return result;
}

} // namespace vebo
