#include "language/second_thought.h"

#include "language/vocabulary/small_words.h"

namespace vebo::SecondThought {

Words without(const Words &request) {
    return request.skip(V::secondThoughts);
}

bool correctsLast(const QString &words) {
    const Request request(words);
    const Words wish = request.wish(), said = without(wish);
    return said && wish.first(wish.count() - said.count()).containsAnyOf(V::contradictions);
}

} // namespace vebo::SecondThought
