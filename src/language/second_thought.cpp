#include "language/second_thought.h"

#include "language/sentences/phrasing.h"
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

QString meantIn(const QString &words) {
    enum Way { replaced, mere };
    static const sentences::Phrasings<Way> ways{
        {replaced, "<mettilo> {text} [<invece>]|{text} <invece>",
         "<make it> {text} [<invece>]|{text} <invece>"},
        {mere, "{text}", "{text}"},
    };
    const Request request(words);
    const auto meant = ways.in(without(request.wish()));
    return meant ? meant->second.written() : words;
}

} // namespace vebo::SecondThought
