#include "language/deed_wish.h"

#include <QRegularExpression>

#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/own_words.h"
#include "language/vocabulary/everyday.h"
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

/// Of sentences that order nothing, yet want something: "the shopping list should know"
constexpr V::Phrase needs[] = {
    "bisogna", "deve", "devo", "dovrebbe", "serve", "servono",
    "have to", "must", "need", "needs", "should",
};

// clang-format on

bool namesTime(const Request &request) {
    const Words words = request.words();
    for (int i = 0; i < words.count(); ++i)
        if (const int *const days = meaningOf(words[i], V::daysFromToday);
            (days && *days > 0) || meaningOf(words[i], V::weekdays))
            return true;
    constexpr V::Phrase before[] = {"alle", "at", "by", "entro"}; // "sei un grande" names no hour
    return DurationParser::seconds(request.text().remove("more ")) || // "ten more minutes"
           (words.containsAnyOf(before) && DurationParser::clockTime(request.text()));
}

/// "Get rid of the old ones": a verb stands before things of the user's. "Flip a coin" is for
/// words.
bool isImperative(const Words &wish) {
    constexpr V::Phrase behind[] = {"it",  "them", "that", "quello", "quella",
                                    "rid", "up",   "down", "off",    "out"};
    return wish.count() > 1 && wish[0].size() > 2 && !isOneOf(wish[0], V::linking) &&
           !DurationWords::number(wish.first(1).normalized()) && // "sei un grande"
           (isOneOf(wish[1], V::definiteArticles) || isOneOf(wish[1], V::possessives) ||
            isOneOf(wish[1], behind));
}

} // namespace

DeedWish::Kind DeedWish::of(const QString &request) {
    const Request read(request);
    const Words wish = read.wish(leads);
    const bool isPolite = read.words().prefix(V::politeBeginnings) > 0; // "could you wake me?"
    const bool mayAsk = wish.prefix(asking) > 0 || (read.text().endsWith('?') && !isPolite);
    const OwnWords own(wish.written().remove('?'));
    if (own.onlyAsk() || (mayAsk && !namesTime(read)))
        return none;
    return own.order() || isImperative(wish)              ? order
           : read.words().holds(needs) || namesTime(read) ? deed
                                                          : talk;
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
