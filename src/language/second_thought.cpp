#include "language/second_thought.h"

#include "language/clause.h"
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

QStringList correctionsIn(const QString &request) {
    QStringList corrections;
    const QList<QStringView> parts = Clause::cut(request);
    for (qsizetype i = 1; i < parts.size(); ++i) {
        const auto correcting = [&](qsizetype last) {
            return request.sliced(parts[i].begin() - QStringView(request).begin(),
                                  parts[last].end() - parts[i].begin());
        };
        if (correctsLast(correcting(parts.size() - 1)))
            corrections += correcting(i);
    }
    return corrections;
}

bool isAll(const QString &words) {
    const Request request(words);
    return request.words().count() > 1 && !without(request.words());
}

} // namespace vebo::SecondThought
