#include "language/deed_wish.h"

#include <QRegularExpression>

#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/time.h"
#include "language/words.h"

namespace vebo {

namespace {

// clang-format off

/// They ask for words, unless a time follows: "give me a minute more".
constexpr V::Phrase asking[] = {
    "cerca", "cercami", "dammi", "fammi", "trova", "trovami",
    "can", "give me", "google", "look up", "make me", "search",
};

/// "Shall I remind you?", to which the user says yes
constexpr auto leads = V::joined(V::joints, {
    "vuoi che", "do you want me to", "shall i", "would you like me to",
});

/// With a subject at its beginning or a "to be" near it, a sentence states something.
constexpr auto subjects = V::joined(V::definiteArticles, V::indefiniteArticles, V::possessives, {
    "io", "tu", "lui", "lei", "noi", "voi", "loro", "questo", "questa", "quello", "quella",
    "i", "you", "he", "she", "it", "we", "they", "this", "that", "these", "those", "there",
});
constexpr V::Phrase being[] = {
    "e", "era", "sei", "siamo", "sono", "am", "are", "is", "m", "re", "s", "was", "were",
};

constexpr V::Phrase needs[] = {
    "bisogna", "deve", "devo", "favore", "serve", "troppa", "troppo", "vorrei",
    "d like", "have to", "must", "need", "needs", "please", "should", "too", "want",
};

// clang-format on

/// "Penso", "mangio", but neither "mettilo" nor "undo"
bool isFirstPerson(const QString &verb) {
    return verb.size() > 2 && verb.endsWith('o') && !verb.endsWith("lo") && !verb.endsWith("do");
}

bool namesTime(const Request &request) {
    return DurationParser::seconds(request.text()) || DurationParser::clockTime(request.text()) ||
           request.words().containsAnyOf(V::dayWords);
}

} // namespace

DeedWish::Kind DeedWish::of(const QString &request) {
    const Request read(request);
    const Words wish = read.wish(leads);
    const bool isPolite = read.words().prefix(V::politeBeginnings) > 0; // "could you wake me?"
    const bool mayAsk = wish.prefix(asking) > 0 || (read.text().endsWith('?') && !isPolite);
    if (OwnWords(wish.written()).onlyAsk() || (mayAsk && !namesTime(read)))
        return none;
    const bool isStatement = wish.prefix(subjects) > 0 || wish.first(3).containsAnyOf(being) ||
                             isFirstPerson(wish.first(1).normalized());
    return isStatement && !wish.holds(needs) && !namesTime(read) ? talk : deed;
}

bool DeedWish::isRefusal(const QString &answer) {
    static const QRegularExpression form(
        R"(\b(?:can(?:no|['’])t|could(?: not|n['’]t)|not able|unable|(?:do|have)(?: not|n['’]t)|)"
        R"(unfortunately|non (?:posso|riesco|sono (?:riuscit|in grado)|ho|trovo)|purtroppo)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return answer.contains(form);
}

bool DeedWish::isAskedBackOrRefused(const QString &answer) {
    static const QRegularExpression question(R"(\A[^.!?]*\?)");
    return answer.contains(question) || isRefusal(answer);
}

} // namespace vebo
