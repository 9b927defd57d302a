#include "language/text_request.h"

#include "language/sentences/phrasing.h"
#include "language/vocabulary/request_kinds.h"
#include "language/vocabulary/small_words.h"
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
    "essay", "lines", "note", "reply",
};

constexpr V::Phrase receiver[] = {"me", "us"};

constexpr V::Phrase writeToSomebody[] = {
    "scrivi a", "scrivi ad", "scrivi al", "scrivi alla", "scrivi ai", "scrivere a", "scrivere ad",
    "scrivere al", "scrivere alla", "scrivere ai", "write to",
};

constexpr V::Phrase writeToUser[] = {"scrivimi", "componimi", "write me", "write us", "compose me"};

/// What follows is what the text shall say.
constexpr V::Phrase contentStarters[] = {"che", "dicendo", "that", "saying"};

constexpr V::Phrase places[] = {
    "qui", "qua", "al cursore", "dove c e il cursore", "nel documento", "nella pagina",
    "nell editor", "nel campo", "nella finestra", "nella nota", "nella mail", "nella chat",
    "in questo documento", "in questa pagina", "in questo campo", "in questa finestra",
    "in questa nota", "in questa mail", "in questa chat",
    "here", "at the cursor", "where the cursor is", "in the document", "in the page",
    "in the editor", "in the field", "in the window", "in the note", "in the email", "in the chat",
    "into the document", "into the page", "into the editor", "into the field", "into the window",
    "into the note", "into the email", "into the chat", "in this document", "in this page",
    "in this field", "in this window", "in this note", "in this email", "in this chat",
    "in my document",
};

/// "It's too long"
constexpr V::Phrase itIs[] = {"it", "that", "s", "is"};

constexpr V::Phrase changes[] = {
    "fallo", "falla", "fammelo", "fammela", "rendilo", "rendila", "riscrivilo", "riscrivila",
    "scrivilo", "scrivila", "lo voglio", "la voglio", "lo vorrei", "la vorrei", "mettilo", "mettila",
    "i want it",
};

constexpr V::Phrase making[] = {
    "rendi", "riscrivi", "change", "make", "rewrite", "turn", "write",
};

/// "Make this one", "make the second paragraph"
constexpr V::Phrase pointed[] = {
    "il", "la", "questa", "questo", "primo", "prima", "secondo", "seconda", "ultimo", "ultima",
    "it", "my", "that", "the", "these", "this", "first", "second", "last",
};
constexpr V::Phrase parts[] = {
    "frase", "paragrafo", "parte", "one", "paragraph", "part", "sentence", "sound", "to",
};

constexpr V::Phrase wholeChanges[] = {
    "accorcialo", "accorciala", "allungalo", "allungala", "correggilo", "correggila",
    "semplificalo", "semplificala", "traducilo", "traducila",
    "shorten it", "lengthen it", "correct it", "simplify it", "translate it",
};

constexpr V::Phrase edits[] = {
    "aggiungi", "aggiungici", "inserisci", "mettici", "togli", "leva", "elimina", "cancella",
    "cambia", "sostituisci", "correggi", "sistema", "fix", "correct", "add", "insert", "include", "mention", "remove", "delete", "drop", "cut",
    "change", "replace",
};

constexpr V::Phrase textParts[] = {
    "che", "frase", "riga", "paragrafo", "saluto", "saluti", "firma", "oggetto", "titolo", "parola",
    "inizio", "ps", "errori", "refusi", "ortografia", "grammatica", "punteggiatura",
    "mistakes", "typos", "errors", "spelling", "grammar", "punctuation",
    "that", "sentence", "line", "paragraph", "greeting", "signature", "subject", "title", "word",
    "beginning", "ending",
};

constexpr V::Phrase elsewhere[] = {
    "that to", "that from", "calendario", "promemoria", "nota", "note", "lista", "timer", "sveglia",
    "calendar", "reminder", "reminders", "notes", "list", "alarm", "playlist",
};

constexpr V::Phrase degrees[] = {
    "un", "po", "pochino", "molto", "ancora", "a", "bit", "little", "much", "even", "far",
};

constexpr V::Phrase comparisons[] = {
    "piu", "meno", "troppo", "troppa", "come", "more", "less", "too", "like",
};

constexpr V::Phrase manners[] = {
    "formale", "informale", "breve", "corto", "corta", "lungo", "lunga", "gentile", "cortese",
    "semplice", "chiaro", "chiara", "diretto", "diretta", "deciso", "decisa", "dettagliato",
    "dettagliata", "personale", "professionale", "serio", "seria", "simpatico", "simpatica",
    "allegro", "allegra", "affettuoso", "affettuosa", "caldo", "calda", "freddo", "fredda",
    "elegante", "amichevole", "educato", "educata", "conciso", "concisa",
    "formal", "informal", "short", "long", "polite", "friendly", "simple", "clear", "direct",
    "detailed", "personal", "professional", "casual", "serious", "funny", "cheerful", "warm",
    "cold", "elegant", "concise", "wordy", "stiff",
};

constexpr V::Phrase comparatives[] = {
    "shorter", "longer", "briefer", "simpler", "clearer", "friendlier", "warmer", "politer",
    "kinder", "nicer", "funnier", "firmer",
};

// clang-format on

} // namespace

bool asksForCall(const QString &request) {
    constexpr V::Phrase calls[] = {"json", "tool call", "tool calls", "function call"};
    constexpr V::Phrase examples[] = {"esempio", "esempi", "example", "examples"};
    constexpr V::Phrase ofCalls[] = {"call", "calls", "chiamata", "chiamate", "tool", "strumento"};
    constexpr V::Phrase showing[] = {"fammi vedere", "mostra", "mostrami", "print", "show"};
    const Request text(request);
    const Words wish = text.wish(V::joints);
    const bool isToBeRead = wish.prefix(showing) || wish.prefix(V::questionStarts) ||
                            wish.prefix(needVerbs) || wish.prefix(writeVerbs);
    return (wish.holds(calls) && isToBeRead) || (wish.holds(examples) && wish.holds(ofCalls));
}

bool asksForText(const QString &request) {
    if (asksForCall(request))
        return true;
    const Request text(request);
    const Words words = text.wish(V::joints);
    if (!words || isOneOf(words[0], V::questionStarts)) // "how do I write a good letter?"
        return false;
    const Words wish = words.from(words.indexOf(writeVerbs));
    const Words need = words.from(words.indexOf(needVerbs) + 1).skip(receiver);
    const Words toUser = words.after(writeToUser); // "write me a haiku"
    return wish.containsAnyOf(textKinds) || wish.prefix(writeToSomebody) ||
           (toUser && isOneOf(toUser[0], V::indefiniteArticles)) ||
           (need && isOneOf(need[0], V::indefiniteArticles) &&
            need.first(4).containsAnyOf(textKinds));
}

bool namesItsPlace(const QString &request) {
    const Request text(request);
    return text.words().first(text.words().indexOf(contentStarters)).holds(places);
}

std::optional<QString> change(const QString &request) {
    const Request text(request);
    const Words words = text.wish(V::joints);
    const Words thing = words.after(making).after(pointed).skip(pointed);
    const Words wish = thing ? thing.skip(parts).skip(textKinds).skip(parts) : words.after(changes);
    const Words manner = (wish ? wish : words.skip(itIs)).skip(degrees);
    const Words compared = manner.after(comparisons);
    constexpr int longest = 8; // else it is about more than that
    const bool isChange = words.prefix(wholeChanges) || manner.prefix(comparatives) ||
                          (wish ? bool(compared) : compared.prefix(manners) > 0);
    const Words edit = words.after(edits);
    const bool isEdit = edit.first(4).containsAnyOf(textParts) && !edit.holds(elsewhere);
    return isEdit || (isChange && words.count() <= longest) ? std::optional(words.written())
                                                            : std::nullopt;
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
    const Request text(request);
    return phrasing.fits(text.wish(V::joints));
}

} // namespace vebo::TextRequest
