#include "language/second_thought.h"

#include "language/clause.h"
#include "language/duration_words.h"
#include "language/sentences/phrasing.h"
#include "language/text_language.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"

namespace vebo::SecondThought {

Words without(const Words &request) {
    return request.skip(V::secondThoughts);
}

bool wantsOneMore(const Words &wish) {
    constexpr V::Phrase adding[] = {"also",       "another",    "as well",    "a second",
                                    "a third",    "again on",   "again next", "once more",
                                    "same again", "same thing", "same for",   "altra",
                                    "altro",      "anche",      "uguale"};
    constexpr V::Phrase too[] = {"too"};                 // and not "too early"
    constexpr V::Phrase again[] = {"again", "di nuovo"}; // and not "spostalo di nuovo"
    return wish.holds(adding) || wish.suffix(too) || wish.prefix(again);
}

/// "No need", "no alarm tomorrow", and neither "no eleven" nor "no Friday". In Italian it is none.
static bool wantsNone(const Words &request, const Words &said) {
    constexpr V::Phrase leading[] = {"alle", "all", "at", "it"};
    const int before = request.count() - said.count();
    return before > 0 && request[before - 1] == "no" &&
           languageOf(request.written()).value_or(userLanguage()) == Language::english &&
           !request.from(before - 1).first(1).written().endsWith(',') &&
           !isOneOf(said[0], V::linking) && !isOneOf(said[0], V::dayWords) &&
           !isOneOf(said[0], leading) && !DurationWords::number(said.word(0));
}

bool contradicts(const Words &request) {
    const Words said = without(request);
    return said && !wantsNone(request, said) &&
           request.first(request.count() - said.count()).containsAnyOf(V::contradictions);
}

bool instead(const Words &request, const Accept &accept, bool isOpen) {
    constexpr int plain = compared + 1;
    static const sentences::Phrasings<int> wishes{
        {named, "<chiamalo> {text}", "<call it> {text} [instead|rather]"},
        {ordered, "<mettilo> {text} [invece]|{text} (intendevo|volevo dire)",
         "<make it> {text} [instead|rather]|{text} (i meant|i mean)"},
        {hinted,
         "{text} (va bene|vanno bene|va meglio|e meglio|basta|bastano|scusa|scusami)|"
         "(solo|meglio|[ne] servono|ne bastano) {text}",
         "{text} (is|s|are|will be|would be) (better|enough|fine|good|ok|okay|plenty)|"
         "{text} (will do|ll do|sorry)|{text} (works|suits) [better|best|me]|just {text}"},
        {compared, "{text} invece", "{text} (instead|rather)"},
        {plain, "{text}", ""},
    };
    const Words said = without(request);
    const bool isCorrection = said.count() < request.count();
    return said && !wantsNone(request, said) &&
           wishes.match(said, {}, [&](int kind, const sentences::Found &found) {
               const bool saysIt = isOpen && !isCorrection;
               const Wish wish = kind <= ordered        ? Wish(kind)
                                 : saysIt               ? ordered
                                 : contradicts(request) ? ordered
                                 : kind == compared     ? compared
                                                        : hinted;
               return (isCorrection || isOpen || kind != plain) && accept(found["text"], wish);
           });
}

bool correctsLast(const QString &words) {
    const Request request(words);
    const Words wish = request.wish();
    constexpr V::Phrase denying[] = {"non", "not"}; // "sorry, not Olga, Oksana"
    const Words said = without(wish);
    return said && !wantsOneMore(wish) &&
           (contradicts(wish) || (said.count() < wish.count() && said.prefix(denying)));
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
