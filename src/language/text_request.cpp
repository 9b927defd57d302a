#include "language/text_request.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/own_words.h"
#include "language/sentences/phrasing.h"
#include "language/vocabulary/request_kinds.h"
#include "language/vocabulary/selection.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/wishes.h"
#include "language/words.h"

namespace vebo::TextRequest {

namespace {

// clang-format off

constexpr V::Phrase writeVerbs[] = {
    "scrivi", "scrivimi", "scrivere", "scrivermi", "prepara", "preparami", "componi",
    "write", "draft", "compose",
};

constexpr V::Phrase needVerbs[] = {
    "fammi", "crea", "creami", "genera", "dammi", "serve", "servirebbe", "voglio", "vorrei",
    "create", "generate", "make", "give", "need", "want",
};

constexpr V::Phrase textKinds[] = {
    "lettera", "mail", "messaggio", "sms", "testo", "post", "poesia", "discorso", "articolo",
    "saggio", "invito", "annuncio", "biglietto", "didascalia", "recensione", "tema", "disdetta", "reclamo",
    "scuse", "auguri", "saluto", "righe", "risposta",
    "letter", "email", "message", "text", "poem", "speech", "article", "invitation", "apology",
    "complaint", "cancellation", "greeting", "greetings", "toast", "caption", "tweet", "review",
    "essay", "lines", "note", "reply", "wish", "wishes", "haiku", "verse", "rhyme",
};

constexpr V::Phrase receiver[] = {"me", "us"};

constexpr V::Phrase writeTo[] = {"write to"};
constexpr V::Phrase scrivere[] = {"scrivi", "scrivere"};
constexpr V::Phrase toSomebody[] = {"a", "ad", "agli", "ai", "al", "all", "alla", "alle", "allo"};

constexpr V::Phrase writeToUser[] = {"scrivimi", "componimi"};

/// What follows is what the text shall say.
constexpr V::Phrase contentStarters[] = {"che", "dicendo", "that", "saying"};

constexpr V::Phrase here[] = {
    "qui", "qua", "sotto", "al cursore", "dove c e il cursore",
    "here", "below", "underneath", "at the cursor", "where the cursor is",
};
constexpr V::Phrase inside[] = {"nel", "nell", "nella", "in", "into"};
constexpr V::Phrase itsOwn[] = {"questo", "questa", "the", "this", "my"};
constexpr V::Phrase placesOfText[] = {
    "documento", "pagina", "editor", "campo", "finestra", "nota", "mail", "chat",
    "document", "page", "field", "window", "note", "email",
};

/// Stand before what another version is to be like: "make the first paragraph …", "it's …"
constexpr V::Phrase around[] = {
    "me", "lo", "la", "voglio", "vorrei", "rendi", "fai", "scrivi", "metti", "di", "il", "questa", "questo", "primo",
    "prima", "secondo", "seconda", "ultimo", "ultima", "testo", "frase", "paragrafo", "parte", "lettera", "mail",
    "messaggio",
    "i", "want", "make", "turn", "write", "put", "say", "can", "could", "should", "it", "this", "that", "these",
    "them", "the", "my", "first", "second", "last", "text", "sentence", "paragraph", "part", "letter", "email",
    "message", "one", "s", "is", "be", "sound", "change", "all",
};

constexpr V::Phrase degrees[] = {
    "un", "po", "pochino", "molto", "ancora", "a", "bit", "little", "lot", "much", "even", "far",
};

constexpr V::Phrase comparisons[] = {
    "piu", "meno", "troppo", "troppa", "come", "senza", "more", "less", "too", "like", "as", "without",
};
constexpr V::Phrase comparatives[] = {
    "shorter", "longer", "briefer", "simpler", "clearer", "friendlier", "warmer", "politer",
    "kinder", "nicer", "funnier", "firmer", "sadder",
};
/// "Too bad", "più tardi", "more than that"
constexpr V::Phrase otherThanManners[] = {
    "tardi", "altro", "che", "piano", "forte", "bad", "late", "later", "better", "of", "than", "like", "about", "louder", "quieter",
    "brighter", "darker", "faster", "slower", "bigger", "smaller", "higher", "lower",
};
/// "In due righe", "in a warmer tone"
constexpr auto forms = V::joined(V::languages, {
    "modo", "tono", "stile", "rima", "righe", "parole", "frasi",
    "way", "tone", "style", "verse", "lines", "words", "sentences",
});

constexpr V::Phrase edits[] = {
    "aggiungi", "aggiungici", "inserisci", "mettici", "togli", "leva", "elimina", "cancella",
    "cambia", "sostituisci", "correggi", "sistema",
    "add", "insert", "include", "mention", "fix", "correct", "remove", "delete", "drop", "cut",
    "change", "replace",
};

constexpr V::Phrase textParts[] = {
    "frase", "riga", "paragrafo", "saluto", "saluti", "firma", "oggetto", "titolo", "parola",
    "inizio", "ps", "errori", "refusi", "ortografia", "grammatica", "punteggiatura",
    "mistakes", "typos", "errors", "spelling", "grammar", "punctuation",
    "sentence", "line", "paragraph", "greeting", "signature", "subject", "title", "word",
    "beginning", "ending",
};

constexpr V::Phrase elsewhere[] = {
    "that to", "that from", "calendario", "promemoria", "nota", "note", "lista", "timer", "sveglia",
    "calendar", "reminder", "reminders", "notes", "list", "alarm", "playlist",
};

// clang-format on

/// "Accorcia", "traducimelo", "rephrase": they say all that is wanted of a text.
bool rewords(QStringView verb) {
    static const QRegularExpression form(
        "^(accorci|allung|corregg|semplific|traduc|tradur|riscriv|riformul|miglior|sistem|"
        "sintetizz|shorten|lengthen|correct|simplify|translate|rewrite|rephrase|reword|proofread|"
        "polish|improve|condense|fix)([ai]|[aei]r)?(me|ce)?(l[aeio])?$");
    return form.match(verb).hasMatch();
}

/// "Rendila", "fammelo", "mettimelo"
bool shapesIt(QStringView verb) {
    static const QRegularExpression form(
        R"(^(fa[lmr]?|di[lmr]?|(rend|scriv|mett)(i|er))(me)?l[aeio]$)");
    return form.match(verb).hasMatch();
}

bool isManner(const Words &words);

/// Somebody, then "a …": "Anna a card", and neither "it a bit shorter" nor "it in a new way"
bool isForSomebody(const Words &written) {
    constexpr int longestName = 4;
    const int article = written.indexOf(V::indefiniteArticles);
    return article > 0 && article <= longestName && article + 1 < written.count() &&
           !isOneOf(written[article - 1], V::prepositions) && !isManner(written.from(article)) &&
           !written.first(article).containsAnyOf(contentStarters);
}

/// "Più breve", "in French", "a bit sadder"
bool isManner(const Words &words) {
    const Words manner = words.skip(degrees);
    const Words compared = manner.after(comparisons);
    const Words form = manner.after(inside).first(4);
    const int before = words.count() - manner.count(); // "even sadder", and not "a hairdresser"
    const bool isGraded = before > 1 || (before == 1 && words[0] != "a");
    const bool isComparative = manner.count() == 1 && (isOneOf(manner[0], comparatives) ||
                                                       (isGraded && manner[0].ends_with("er")));
    const Words telling = compared ? compared : manner;
    return (compared || isComparative || form.containsAnyOf(forms)) &&
           !isOneOf(telling[0], otherThanManners);
}

/// "Shorten it", "rendi questa frase più chiara", "now in French"
bool asksForVersion(const Words &wish) {
    constexpr int longest = 8; // else it is about more than that
    if (!wish || wish.count() > longest || wish[0] == "is" || isOneOf(wish[0], V::questionStarts))
        return false;
    const bool isWork = rewords(wish.word(0));
    const Words how = wish.from(isWork || shapesIt(wish.word(0))).skip(around);
    const bool isMadeSo = // "make it sweeter"
        wish.count() > 2 && wish[1] == "it" && how.count() == 1 && how[0].ends_with("er") &&
        !isOneOf(how[0], otherThanManners);
    return how ? isMadeSo || isManner(how) || (isWork && isOneOf(how[0], V::instructionStarters))
               : isWork;
}

bool asksForEdit(const Words &wish) {
    const Words edit = wish.after(edits);
    const bool isContent = edit && (edit[0] == "che" || edit[0] == "that"); // "add that I'm late"
    return (isContent || edit.first(4).containsAnyOf(textParts)) && !edit.holds(elsewhere);
}

} // namespace

bool asksForText(const QString &request) {
    const Request text(request);
    const Words words = text.wish(V::joints);
    constexpr V::Phrase noting[] = {"make a note", "make note", "take a note", "take note"};
    if (!words || isOneOf(words[0], V::questionStarts) || // "how do I write a good letter?"
        words.prefix(noting))
        return false;
    const Words wish = words.from(words.indexOf(writeVerbs));
    const Words need = words.from(words.indexOf(needVerbs) + 1).skip(receiver);
    const Words toUser = words.after(writeToUser); // "write me a haiku"
    return wish.containsAnyOf(textKinds) || wish.prefix(writeTo) ||
           isForSomebody(wish.after(writeVerbs)) || wish.after(scrivere).prefix(toSomebody) ||
           (toUser && isOneOf(toUser[0], V::indefiniteArticles)) ||
           (need && isOneOf(need[0], V::indefiniteArticles) &&
            need.first(4).containsAnyOf(textKinds));
}

/// What comes before the content itself: "write here that I'm late", and all of "type that in here"
static Words withoutContent(const Words &request) {
    const int place = request.indexOf(contentStarters);
    const Words next = request.from(place + 1);
    const bool isThing =
        request.from(place).first(1).text() == "that" && (next.prefix(here) || next.prefix(inside));
    return isThing ? request : request.first(place);
}

bool namesPlace(const QString &request) {
    const Request text(request);
    const Words words = withoutContent(text.words());
    for (int place = 0; place < words.count(); ++place)
        if (const Words inIt = words.from(place).after(inside).skip(itsOwn);
            inIt && isOneOf(inIt[0], placesOfText))
            return true;
    return words.holds(here);
}

bool change(const QString &request) {
    static const QRegularExpression endOfSentence(R"([.!?;]+(\s|$))");
    const auto parts = request.split(endOfSentence, Qt::SkipEmptyParts);
    return std::ranges::any_of(parts, [](const QString &part) {
        const Request read(part); // "are there mistakes? fix them"
        const Words wish = read.wish(V::joints);
        return asksForVersion(wish) || asksForEdit(wish);
    });
}

bool showsAgain(const QString &request) {
    static const sentences::Phrasing phrasing(
        "(fammelo|fammela) (rivedere|vedere (di nuovo|ancora))|(mostramelo|mostramela) (di "
        "nuovo|ancora)|(riaprilo|riaprila|rimostramelo|rimostramela)|(fammi rivedere|"
        "rimostrami|riapri|dov e [finito|finita]) [l] [il|la] [ultimo|ultima] (testo|"
        "risultato|riassunto|traduzione|lettera|mail)|(mostrami|fammi vedere) (di nuovo|"
        "ancora) [il|la] (testo|risultato|riassunto|traduzione|lettera|mail)",
        "(show|open) [me] (it|that|[the|that|my] [last] (text|result|summary|translation|"
        "letter|email)) (again|once more)|(reopen|bring back|where s|where is) [the|that|"
        "my] [last] (text|result|summary|translation|letter|email)|(bring (it|that)|bring "
        "[the|that] [last] (text|result|summary|translation|letter|email)) back|reopen it");
    return phrasing.fits(Request(request).wish(V::joints));
}

bool copies(const QString &request) {
    static const sentences::Phrasing phrasing(
        "[perfetto|bene|bella|bello] (copia|copialo|copiala|copiamelo|copiamela|copia (il testo|"
        "la risposta)) [negli appunti]",
        "[perfect|great|good|nice] copy [it|that|this|the text|the answer] [to [the|my] "
        "clipboard]");
    return phrasing.fits(Request(request).wish(V::joints));
}

} // namespace vebo::TextRequest
