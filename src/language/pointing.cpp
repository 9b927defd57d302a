#include "language/pointing.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/durations.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/screen.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/time.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo {

namespace {

// clang-format off

constexpr V::Phrase places[] = {
    "selezione", "selezionato", "selezionata", "evidenziato", "evidenziata", "appunti", "copiato",
    "copiata", "copiati", "copiate", "incollato", "quello che vedo", "cosa vedo", "cosa vedi",
    "mi ha scritto", "mi ha mandato", "il mittente", "non va", "non funziona",
    "on screen", "selection", "selected", "highlighted", "marked", "clipboard", "copied", "pasted",
    "i copy", "i paste", "looking at", "you see", "wrote me", "make it", "on there", "the sender",
    "sent me", "t work", "t it work", "not working",
};

constexpr V::Phrase these[] = {
    "questo", "questa", "questi", "queste", "quest", "this", "these", "those",
};
/// They may as well mean something that the request names.
constexpr V::Phrase those[] = {
    "quello", "quella", "quelli", "quelle", "cio", "qui", "qua", "that", "here",
};
constexpr V::Phrase beforeSurroundings[] = {
    "vicino", "a", "da", "near", "around", "from", "live", "lives", "grazie", "thanks", "for",
};
/// "this evening", "in this country"
constexpr auto timesAndSurroundings = V::joined(V::dayWords, V::longUnits, {
    "mattina", "mattino", "pomeriggio", "sera", "notte", "weekend", "fine", "volta", "estate", "inverno",
    "primavera", "autunno", "stagione", "periodo", "secolo", "momento", "mondo", "paese", "citta", "zona",
    "morning", "afternoon", "evening", "night", "time", "summer", "winter", "spring", "autumn", "fall",
    "season", "century", "moment", "christmas", "easter", "world", "country", "city", "town", "area",
    "planet",
});

constexpr auto known = V::joined(V::definiteArticles, V::possessives, {
    "al", "allo", "alla", "all", "ai", "alle", "del", "dello", "della", "dell", "nel", "nella", "nell",
    "sul", "sullo", "sulla", "sua", "suo", "his", "her", "their", "our", "that",
});
constexpr V::Phrase texts[] = {
    "mail", "email", "messaggio", "messaggi", "testo", "articolo", "documento", "lettera", "errore",
    "avviso", "chat", "conversazione", "modulo", "paragrafo", "frase", "codice", "bozza", "commento",
    "notifica", "post", "immagine", "grafico", "foto", "schema", "schermo", "schermata", "finestra",
    "pagina",
    "emails", "message", "messages", "text", "article", "document", "letter", "error", "warning",
    "conversation", "form", "paragraph", "sentence", "code", "draft", "comment", "notification", "dialog",
    "popup", "image", "picture", "photo", "chart", "graph", "screen", "window", "page",
};
/// They come from somebody: "la mail di Marta"
constexpr V::Phrase messages[] = {
    "mail", "email", "messaggio", "messaggi", "lettera", "chat", "commento", "notifica",
};
constexpr auto ofSomething = V::joined(V::belonging, {"of"});

constexpr V::Phrase workOnTexts[] = {
    "traduci", "tradurre", "riassumi", "riassumere", "riscrivi", "riscrivere", "correggi", "correggere",
    "accorcia", "semplifica", "rileggi",
    "translate", "summarise", "summarize", "rewrite", "rephrase", "proofread", "shorten", "simplify",
};
constexpr V::Phrase otherWork[] = {
    "rispondi", "rispondere", "spiega", "spiegami", "leggi", "leggimi", "controlla", "migliora", "sistema",
    "answer", "reply", "respond", "explain", "read", "check", "fix", "improve", "review", "describe",
    "understand", "correct",
};
constexpr V::Phrase howToWork[] = {
    "in", "per", "con", "piu", "brevemente", "into", "to", "as", "for", "with", "briefly", "more", "please",
    "out", "aloud",
};

/// An opinion, some help or the sense of something is wanted.
constexpr V::Phrase opinions[] = {
    "secondo", "pensi", "dici", "pare", "parere", "opinione", "sembra", "suona", "errore", "errori",
    "grammatica", "ortografia", "riassunto", "riassumi", "correggi", "traduci", "scritto", "scritta",
    "funziona", "troppo", "lingua", "truffa", "rispondere", "rispondo", "risposta", "capire", "capisco",
    "capito", "scegliere", "scelgo", "scegli", "migliorare", "migliorarlo", "migliorarla", "punti", "senso",
    "parla", "dice", "significa", "vuole", "pagare", "totale", "manca", "sbagliato", "giusto", "giusta",
    "corretto", "corretta", "chiaro", "chiara", "meglio", "aiuti", "aiutarmi", "aiuto", "occhiata",
    "ragione", "consigli", "preoccuparmi", "accetto", "firmo", "refuso", "refusi",
    "think", "thoughts", "opinion", "reckon", "feedback", "suggestions", "sound", "sounds", "mistake",
    "mistakes", "error", "errors", "typo", "typos", "grammar", "spelling", "summarise", "summarize", "sum",
    "proofread", "click", "correct", "right", "wrong", "clear", "polite", "rude", "harsh",
    "scam", "spam", "legit", "fake", "safe", "trust", "total", "pay", "missing", "sense", "means", "says",
    "wrote", "sent", "points", "reply", "respond", "answer", "choose", "pick", "prefer", "improve", "fix",
    "compile", "understand", "stuck", "help", "too", "accept", "sign", "change", "working", "better",
    "cheaper", "cheapest", "translate", "friendlier", "shorter",
};
/// They tell nothing more.
constexpr V::Phrase aroundOpinions[] = {
    "hanno", "posso", "puoi", "va", "bene", "cosi", "scrivere", "c", "te", "lungo", "lunga", "duro", "dura",
    "corto", "formale", "qualche", "dai", "faccio", "dici", "principali",
    "doesn", "don", "didn", "isn", "he", "she", "anything", "long", "short", "formal", "quickly", "key",
    "main", "got", "really", "link", "honest", "own", "him", "reckon", "may",
};
constexpr V::Phrase whatIsIt[] = {
    "va bene cosi", "cos e", "che cos e", "che cosa e", "chi e", "cosa c e", "cosa faccio", "e adesso",
    "what is it", "what s it", "what is that", "who is it", "which one", "which one is it", "what now",
    "what should i do", "what do i do", "which one should i take", "which one would you take",
};

/// What people ask their calendar and their reminders about.
constexpr auto plans = V::joined(V::dayWords, {
    "calendario", "agenda", "impegni", "impegno", "impegnato", "impegnata", "appuntamento", "appuntamenti",
    "riunione", "riunioni", "evento", "eventi", "promemoria", "libero", "libera", "programma", "programmi",
    "giornata", "weekend", "scadenza", "scadenze", "devo", "dovevo", "ho", "vedo", "vado", "calendar",
    "schedule", "appointment", "appointments", "meeting", "meetings", "event", "events", "reminder",
    "reminders", "free", "busy", "plans", "planned", "day", "due", "deadline", "do i", "am i", "my",
    "have i", "i have", "should i", "i need to",
});

constexpr V::Phrase workInPrograms[] = {
    "salvo", "salvare", "esporto", "esportare", "stampo", "stampare", "inserisco", "inserire", "allego",
    "allegare", "condivido", "condividere", "attivo", "attivare", "disattivo", "disattivare", "rinomino",
    "rinominare", "scarico", "scaricare", "carico", "caricare", "clicco", "cliccare",
    "save", "export", "print", "insert", "attach", "share", "enable", "disable", "rename", "download",
    "upload", "click", "install", "zoom",
};

// clang-format on

/// "traducilo", "puoi riassumermela"
bool isWorkOnIt(QStringView word) {
    static const QRegularExpression form(
        "^(traduci|tradur|riassum(i|er)|spieg(a|ar)|legg(i|er)|rilegg(i|er)|corregg(i|er)|"
        "controll(a|ar)|riscriv(i|er)|miglior(a|ar)|sistem(a|ar)|accorci(a|ar)|semplific(a|ar)|"
        "rend(i|er)|rispond(i|er)|guard(a|ar)|descriv(i|er)|valut(a|ar))"
        "(me|mi|ce)?(lo|la|li|le|gli)$");
    return form.match(word).hasMatch();
}

/// The word is "this" or the like, and means something that can be seen.
bool pointsThere(const Words &part, int place) {
    const std::string_view word = part[place];
    const bool isLast = place + 1 == part.count();
    if (isOneOf(word, these))
        return isLast || !isOneOf(part[place + 1], timesAndSurroundings);
    constexpr V::Phrase asking[] = {"are", "is", "was"};
    const bool isSubject = !isLast && place > 0 && isOneOf(part[place - 1], asking) &&
                           isOneOf(part[place + 1], V::everyday); // "is that a fair price"
    return isOneOf(word, those) &&
           (isSubject || (isLast && (place == 0 || !isOneOf(part[place - 1], beforeSurroundings))));
}

/// "the email", "la mail di ieri", but not "the text of the Iliad"
bool isKnownText(const Words &part, int place) {
    constexpr int mostBetween = 2;
    const bool isOfSomething = place + 1 < part.count() && isOneOf(part[place + 1], ofSomething);
    if (!isOneOf(part[place], texts) || (isOfSomething && !isOneOf(part[place], messages)))
        return false;
    for (int before = place - 1; before >= 0 && before >= place - 1 - mostBetween; --before)
        if (isOneOf(part[before], known))
            return true;
    return false;
}

/// "translate it into French", "explain that"
bool isWorkOnIt(const Words &part, int place) {
    static constexpr V::Phrase before[] = {"lo", "la", "li", "le"};
    if (!isOneOf(part[place], workOnTexts) && !isOneOf(part[place], otherWork))
        return false;
    if (place > 0 && isOneOf(part[place - 1], before)) // "me lo riassumi in due righe"
        return true;
    const Words object = part.from(place + 1);
    return object && (object[0] == "it" || object[0] == "that") &&
           (object.count() == 1 || isOneOf(object[1], howToWork));
}

/// "translate into French", "could you check?"
bool isMereWork(const Words &order) {
    return order && (isOneOf(order[0], workOnTexts) || isOneOf(order[0], otherWork)) &&
           (order.count() == 1 || (isOneOf(order[0], workOnTexts) && isOneOf(order[1], howToWork)));
}

bool pointsAtSomething(const Words &part) {
    if (part.holds(places) || isMereWork(part.wish(V::joints)))
        return true;
    for (int place = 0; place < part.count(); ++place)
        if (pointsThere(part, place) || isKnownText(part, place) || isWorkOnIt(part.word(place)) ||
            isWorkOnIt(part, place))
            return true;
    return false;
}

/// Nothing but such words, so that what they are about can only be seen.
bool holdOnly(const Words &part, V::Phrases telling, V::Phrases others = {}) {
    for (int place = 0; place < part.count(); ++place)
        if (const std::string_view word = part[place];
            !isOneOf(word, telling) && !isOneOf(word, others) && !isOneOf(word, V::everyday) &&
            !isOneOf(word, aroundOpinions))
            return false;
    return part.containsAnyOf(telling);
}

/// All of them tell only what kind of file it is.
bool isKindOfFile(const QString &word) {
    return isOneOf(QStringView(word), V::fileKindWords) ||
           isOneOf(QStringView(word), V::paperWords);
}

} // namespace

Pointing::Pointing(const QString &said)
    : said_(said) {
    static const QRegularExpression between(R"([.,;:!?\n]+)");
    for (const QString &part : said.split(between, Qt::SkipEmptyParts)) {
        const Request request(part);
        isAtSomething_ = isAtSomething_ || pointsAtSomething(request.words());
        const Words words = request.words().trim(V::wakeNames);
        isOpen_ = isOpen_ || holdOnly(words, opinions) || words.isOneOf(whatIsIt);
        isAtPlans_ = isAtPlans_ || words.holds(plans) || // "what have you put down for me"
                     Clause{part, TextNormalizer::words(part)}.tells(Aim::note);
        isAtControls_ = isAtControls_ || words.containsAnyOf(V::uiWords) ||
                        holdOnly(words, workInPrograms, V::fileKindWords);
    }
}

bool Pointing::isAtFiles(const QString &query) const {
    static constexpr V::Phrase kept[] = {"salvato",   "salvata",    "scaricato",
                                         "scaricata", "download",   "downloads",
                                         "saved",     "downloaded", "stored"};
    const QStringList own = TextNormalizer::words(said_);
    QStringList words = TextNormalizer::words(query);
    words.removeIf(isKindOfFile);
    const bool isAboutFiles = std::ranges::any_of(own, [](const QString &word) {
        return isKindOfFile(word) || isOneOf(QStringView(word), kept);
    });
    return OwnWords(said_).cover(words.join(' ')) &&
           (isAboutFiles || !OwnWords({}).addedBy(words.join(' ')).isEmpty());
}

} // namespace vebo
