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

/// They ask for words, unless a time follows.
constexpr V::Phrase asking[] = {"can", "cerca", "cercami", "google", "look up", "search"};

/// It depends on what is wanted: a joke or a taxi.
constexpr V::Phrase giving[] = {
    "dammi", "fammi", "trova", "trovami",
    "can i get", "can i have", "could i get", "could i have", "find", "get me", "give", "make me",
};
constexpr V::Phrase ofWords[] = {
    "barzelletta", "battuta", "consiglio", "esempio", "esempi", "idea", "idee", "indovinello", "nome",
    "numero", "parola", "ricetta", "sinonimo", "storia",
    "advice", "answer", "example", "examples", "fact", "hint", "idea", "ideas", "joke", "name", "number",
    "quote", "reason", "recipe", "riddle", "story", "synonym", "tip", "tips", "word",
};

/// "Shall I remind you?", to which the user says yes
constexpr auto leads = V::joined(V::joints, {
    "vuoi che", "be so kind as to", "do you want me to", "shall i", "would you like me to",
});

/// Of sentences that order nothing, yet want something: "the shopping list should know"
constexpr V::Phrase needs[] = {
    "bisogna", "deve", "devo", "dovrebbe", "serve", "servono", "voglio un", "voglio una", "vorrei un",
    "vorrei una",
    "have to", "i d like a", "i want a", "must", "need", "needs", "should",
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

/// "Get rid of the old ones", "order me a coffee": a verb stands before its thing.
bool isImperative(const Words &wish) {
    constexpr V::Phrase behind[] = {"me",     "it",  "them", "him",  "her", "that", "quello",
                                    "quella", "rid", "up",   "down", "off", "out"};
    constexpr V::Phrase behindNames[] = {"che", "for", "that"}; // "thank anna for the dinner"
    const QString verb = wish.first(1).normalized();
    const QString thing = wish.from(1).first(1).written();
    const bool isOwn = verb.endsWith('o') && !verb.endsWith("lo"); // "ho un cane"
    return wish.count() > 1 && verb.size() > 2 && !isOwn && !isOneOf(wish[0], V::linking) &&
           !isOneOf(wish[0], V::onlyEnglish) && !DurationWords::number(verb) && // "sei un grande"
           (isOneOf(wish[1], V::beforeThings) || isOneOf(wish[1], behind) ||
            (thing.size() > 1 && thing[0].isUpper()) ||
            (wish.count() > 2 && isOneOf(wish[1], V::functionWords) && // "look after the eggs"
             isOneOf(wish[2], V::beforeThings)) ||
            (wish.count() > 3 && isOneOf(wish[2], behindNames)));
}

} // namespace

DeedWish::Kind DeedWish::of(const QString &request) {
    const Request read(request);
    const Words wish = read.wish(leads);
    const bool isGiving = wish.prefix(giving) > 0;
    const bool isPolite = read.words().prefix(V::politeBeginnings) > 0 ||
                          read.words().first(1).text() == "mi"; // "mi prenoti un tavolo?"
    const bool mayAsk = isGiving
                            ? wish.containsAnyOf(ofWords)
                            : wish.prefix(asking) > 0 || (read.text().endsWith('?') && !isPolite);
    const OwnWords own(wish.written().remove('?'));
    const QList<Clause> clauses = Clause::of(request);
    const bool endsAsking = !isPolite && !clauses.isEmpty() && clauses.last().asks &&
                            clauses.last().words.size() > 2; // unlike "… okay?"
    if (own.onlyAsk() || (mayAsk && !namesTime(read)) || (endsAsking && !own.order()))
        return none;
    return own.order() || isGiving || isImperative(wish)  ? order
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
