/*
 * Decides by fixed word tables and patterns, in Italian and English, what a request wants done
 * with a written text. Each public function wraps the string in a Request, takes its words and
 * answers yes or no; they share no changing state and can be called in any order. The looser
 * wishes are found by walking over the words with the tables in the unnamed namespace, the narrow
 * ones by a Phrasing that is built on the first call and kept. Nothing here keeps two functions
 * from both saying yes to one request, so a caller that needs a single answer has to choose the
 * order itself.
 */
#include "language/text_request.h"

#include <algorithm>

#include <QRegularExpression>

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
    "scrivi", "scrivimi", "scrivere", "scrivermi", "prepara", "preparami", "componi", "componimi",
    "write", "draft", "compose",
};

// Weaker than the verbs above, since they ask for things of many kinds: asksForText wants an
// indefinite article and a kind of text soon after them.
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

// Behind a writing verb, one of these is enough for a new text, even where no kind of text is
// named: "write to Anna".
constexpr V::Phrase toSomebody[] = {"a", "ad", "agli", "ai", "al", "all", "alla", "alle", "allo", "to"};

/// What follows is what the text shall say.
constexpr V::Phrase contentStarters[] = {"che", "dicendo", "that", "saying"};

// Entries have to be in the normal form of TextNormalizer, without accents and with a space for
// the apostrophe, hence "dove c e il cursore".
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
    "messaggio", "un", "po", "molto", "ancora",
    "i", "want", "make", "turn", "write", "put", "say", "can", "could", "should", "it", "this", "that", "these",
    "them", "the", "my", "first", "second", "last", "text", "sentence", "paragraph", "part", "letter", "email",
    "message", "one", "s", "is", "be", "sound", "change", "all", "a", "bit", "little", "lot", "much", "even",
};

// A degree counts when what follows it is one of the manners: "less formal" is a manner, "more
// bread" is not.
constexpr V::Phrase degrees[] = {"piu", "meno", "troppo", "troppa", "more", "less", "too"};
/// What a text can be, as far as everybody says it: "more" of anything else is no text.
constexpr V::Phrase manners[] = {
    "breve", "corto", "corta", "lungo", "lunga", "formale", "informale", "chiaro", "chiara", "semplice", "complicato",
    "complicata", "gentile", "cortese", "educato", "educata", "cordiale", "amichevole", "caldo", "calda", "freddo",
    "fredda", "affettuoso", "affettuosa", "serio", "seria", "divertente", "spiritoso", "spiritosa", "allegro", "allegra",
    "triste", "dolce", "deciso", "decisa", "diretto", "diretta", "duro", "dura", "elegante", "professionale", "personale",
    "naturale", "poetico", "poetica", "romantico", "romantica", "dettagliato", "dettagliata", "conciso", "concisa",
    "short", "brief", "long", "formal", "informal", "casual", "clear", "simple", "complicated", "kind", "polite",
    "friendly", "cordial", "warm", "cold", "affectionate", "serious", "funny", "playful", "cheerful", "happy", "sad",
    "gentle", "firm", "assertive", "direct", "harsh", "elegant", "professional", "personal", "natural", "poetic",
    "romantic", "dramatic", "detailed", "concise", "enthusiastic", "creative", "convincing", "persuasive",
};
constexpr V::Phrase comparatives[] = {
    "shorter", "briefer", "longer", "clearer", "simpler", "kinder", "nicer", "politer", "friendlier", "warmer",
    "colder", "funnier", "happier", "sadder", "sweeter", "gentler", "softer", "firmer", "stronger", "harsher",
};
constexpr V::Phrase likenesses[] = {"come", "like"};
/// "In due righe", "in a warmer tone"
constexpr auto forms = V::joined(V::languages, {
    "modo", "tono", "stile", "rima", "righe", "parole", "frasi",
    "way", "tone", "style", "verse", "lines", "words", "sentences",
});

/// What is to be put right in any text
constexpr V::Phrase faults[] = {
    "errori", "refusi", "ortografia", "grammatica", "punteggiatura",
    "mistakes", "typos", "errors", "spelling", "grammar", "punctuation",
};

// clang-format on

/// "Accorcia", "traducimelo", "rephrase": they say all that is wanted of a text.
bool rewords(QStringView verb) {
    // A stem, then an optional ending and up to two attached pronouns: "traducimelo" is traduc + i
    // + me + lo, and "shorten" is a stem with nothing behind it. The anchors keep out longer words
    // that merely begin like one, such as "miglioramento".
    static const QRegularExpression form(
        "^(accorci|allung|corregg|semplific|traduc|tradur|riscriv|riformul|miglior|sistem|"
        "sintetizz|shorten|lengthen|correct|simplify|translate|rewrite|rephrase|reword|proofread|"
        "polish|improve|condense|fix)([ai]|[aei]r)?(me|ce)?(l[aeio])?$");
    return form.match(verb).hasMatch();
}

/// "Rendila", "fammelo", "mettimelo"
bool shapesIt(QStringView verb) {
    // The optional letter after "fa" and "di" takes up the doubled consonant: "fammelo" is fam +
    // me + lo, "dillo" is dil + lo. The last pronoun is required, so a plain "rendi" doesn't match
    // here; change() passes over that one as a word of the around table.
    static const QRegularExpression form(
        R"(^(fa[lmr]?|di[lmr]?|(rend|scriv|mett)(i|er))(me)?l[aeio]$)");
    return form.match(verb).hasMatch();
}

/// All of "più breve", "in French", "sadder", "like a pirate"
bool isManner(const Words &words) {
    // The limits keep a longer phrase, which is likely to tell of something else, from passing as
    // a manner. "In a warmer tone" leaves "a warmer tone", three words that end in one of the
    // forms; "like a pirate" leaves one word, as the article isn't counted.
    constexpr int longestForm = 4, longestLikeness = 3;
    const Words form = words.after(inside),
                likeness = words.after(likenesses).after(V::indefiniteArticles);
    return words.isOneOf(comparatives) || words.after(degrees).isOneOf(manners) ||
           (form.count() <= longestForm && form.suffix(forms)) ||
           (likeness && likeness.count() <= longestLikeness);
}

/// What comes before the content itself: "write here that I'm late", and all of "type that in here"
Words withoutContent(const Words &request) {
    const int place = request.indexOf(contentStarters);
    const Words next = request.from(place + 1);
    const bool isThing =
        request.from(place).first(1).text() == "that" && (next.prefix(here) || next.prefix(inside));
    return isThing ? request : request.first(place);
}

} // namespace

// Works from the verb: what stands behind a verb of writing or of needing, without "me" or "us",
// decides. Questions and wishes to take a note are turned away first, as they may hold the same
// verbs and nouns.
bool asksForText(const QString &request) {
    const Request text(request);
    const Words words = text.wish(V::joints);
    constexpr V::Phrase noting[] = {"make a note", "make note", "take a note", "take note"};
    if (!words || isOneOf(words[0], V::questionStarts) || // "how do I write a good letter?"
        words.prefix(noting))
        return false;
    constexpr V::Phrase receiver[] = {"me", "us"}, little[] = {"bit", "little", "po"};
    const Words written = words.from(words.indexOf(writeVerbs) + 1).skip(receiver);
    const Words needed = words.from(words.indexOf(needVerbs) + 1).skip(receiver);
    // "A bit" and "un po" begin with an article too but name no new thing, so "write a bit more"
    // isn't new by this test. The count is checked first because the second word is read.
    const auto isNew = [&](const Words &thing) {
        return thing.count() > 1 && isOneOf(thing[0], V::indefiniteArticles) &&
               !isOneOf(thing[1], little);
    };
    // For a writing verb one sign is enough: an article, a receiver, or a kind of text anywhere
    // behind it. A verb of need has to bring both an article and a kind within four words: "make
    // me a short letter" leaves "a short letter" and passes, while "give me a lamp" doesn't.
    return isNew(written) || written.prefix(toSomebody) || written.containsAnyOf(textKinds) ||
           (isNew(needed) && needed.first(4).containsAnyOf(textKinds));
}

// The verbs count at the beginning of the wish, "the rest" at any place in it, as in "write the
// rest".
bool goesOn(const QString &request) {
    constexpr V::Phrase beginnings[] = {"continua", "prosegui", "vai avanti", "carry on",
                                        "continue", "go on",    "keep going"};
    constexpr V::Phrase rest[] = {"il resto", "il seguito", "the rest"};
    const Request read(request);
    const Words wish = read.wish(V::joints);
    return wish.prefix(beginnings) || wish.holds(rest);
}

bool namesPlace(const QString &request) {
    const Request text(request);
    const Words words = withoutContent(text.words());
    // Every word is tried as the beginning of such a phrase: in "put it into my email" the third
    // one fits, "my" is skipped and "email" is in the table.
    for (int place = 0; place < words.count(); ++place)
        if (const Words inIt = words.from(place).after(inside).skip(itsOwn);
            inIt && isOneOf(inIt[0], placesOfText))
            return true;
    return words.holds(here);
}

bool change(const QString &request) {
    constexpr int longest = 8; // else it is about more than that
    const Request read(request);
    // A closing is cut off before the words are counted. Where that leaves nothing, the whole wish
    // is read instead.
    const Words whole = read.wish(V::joints), ended = whole.before(V::closings);
    const Words wish = ended ? ended : whole;
    // "Is it too long?" asks about the text and doesn't want it changed. The test for an empty
    // wish has to come first, since the others read its first word.
    if (!wish || wish.count() > longest || wish[0] == "is" || isOneOf(wish[0], V::questionStarts))
        return false;
    const bool isWork = rewords(wish.word(0));
    // The bool serves as a number: one leading verb is dropped if it is known, none otherwise.
    // "Make it shorter" loses "make" and "it" as words of the around table, and "shorter" remains.
    const Words how = wish.from(isWork || shapesIt(wish.word(0))).skip(around);
    // With nothing left, the verb alone must say what to do: "translate it" is a change, "make it"
    // is not. With something left, it must be a manner or, behind such a verb, a fault: "fix the
    // typos" passes, "translate the menu" doesn't.
    return how ? isManner(how) || (isWork && how.suffix(faults)) : isWork;
}

bool showsAgain(const QString &request) {
    // In English a word such as "again" or "back" is needed, so a plain "show it" isn't meant.
    // Many Italian verbs carry that sense themselves, as "rimostrami" does. The lone "l" is what
    // the normal form leaves of "l'ultimo".
    static const sentences::Phrasing phrasing(
        "(fammelo|fammela) (rivedere|vedere (di nuovo|ancora))|(riaprilo|riaprila|rimostramelo|"
        "rimostramela)|(fammi rivedere|rimostrami|riapri) [l] [il|la] [ultimo|ultima] (testo|"
        "risultato|riassunto|traduzione|lettera|mail)",
        "(show|open|bring) [me] (it|that|[the|that|my] [last] (text|result|summary|translation|"
        "letter|email)) (again|once more|back)");
    return phrasing.fits(Request(request).wish(V::joints));
}

bool copies(const QString &request) {
    // "This" is missing from the objects on purpose of the split with copiesMarked, which answers
    // for "copy this".
    static const sentences::Phrasing phrasing(
        "[perfetto|bene] (copia|copialo|copiala|copia (il testo|la risposta)) [negli appunti]",
        "[perfect|great|good] copy [it|that|the text|the answer] [to [the|my] clipboard]");
    return phrasing.fits(Request(request).wish(V::joints));
}

bool copiesMarked(const QString &request) {
    static const sentences::Phrasing phrasing("copia (questo|questa) [negli appunti]",
                                              "copy this [to [the|my] clipboard]");
    return phrasing.fits(Request(request).wish(V::joints));
}

bool reads(const QString &request) {
    // The object is a pronoun, so "read the letter" doesn't fit.
    static const sentences::Phrasing phrasing(
        "(leggilo|leggila|leggimelo|leggimela) [ad alta voce|di nuovo|ancora]",
        "read (it|that) [out|aloud|out loud|back] [to me] [again]");
    return phrasing.fits(Request(request).wish(V::joints));
}

} // namespace vebo::TextRequest
