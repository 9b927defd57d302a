#include "language/deed_wish.h"

#include <QRegularExpression>

#include "language/screen_request.h"
#include "language/text_request.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

namespace vebo {

namespace {

// clang-format off

/// Before what is wanted, besides courtesy
constexpr V::Phrase leads[] = {
    "i want you to", "i need you to", "i d like you to", "i would like you to", "well", "so", "actually",
    "also", "maybe", "anzi", "anche", "quindi", "voglio che", "vorrei che", "try to", "prova a",
    "cerca di", "remember to", "go ahead and", "don t", "non", "let s",
};

constexpr V::Phrase questions[] = {
    "che", "chi", "cos", "cosa", "dov", "dove", "come", "perche", "qual", "quale", "quali",
    "quando", "quanta", "quante", "quanti", "quanto", "hai", "sai", "conosci", "c e", "ci sono",
    "e vero", "how", "what", "what s", "when", "where", "which", "who", "whose", "why", "are",
    "am", "is", "was", "were", "do", "does", "did", "has", "have", "had", "should", "shall",
    "may", "can", "could", "would", "will",
};

/// Orders to say, write or find something out
constexpr V::Phrase tellings[] = {
    "cerca", "cercami", "trova", "trovami", "controlla", "look up", "search", "google", "find",
    "check", "make me", "cheer me", "surprise me", "entertain me", "dimmi", "dimmelo",
    "parlami", "parla", "spiega", "spiegami", "racconta", "raccontami", "descrivi",
    "descrivimi", "traduci", "traducimi", "riassumi", "riassumimi", "confronta", "elenca",
    "elencami", "suggerisci", "suggeriscimi", "consiglia", "consigliami", "proponi",
    "proponimi", "dammi", "fammi", "aiutami", "immagina", "calcola", "converti", "correggi",
    "scrivi", "scrivimi", "leggi", "leggimi", "canta", "continua", "vai avanti", "rispondi",
    "conta", "indovina", "definisci", "pensa", "inventa", "inventami", "giochiamo", "facciamo",
    "scusa", "grazie", "tell", "talk", "explain", "describe", "translate", "summarize",
    "summarise", "sum up", "compare", "list", "suggest", "recommend", "give", "help", "imagine",
    "guess", "calculate", "convert", "correct", "write", "draft", "compose", "read", "sing",
    "say", "spell", "continue", "go on", "keep going", "answer", "count", "define", "think",
    "pretend", "teach", "quiz", "name", "proofread", "rewrite", "rephrase", "solve", "invent",
    "play a game", "excuse", "thanks", "thank", "wish", "advise", "brainstorm", "elaborate",
    "analyze", "analyse", "discuss", "show", "mostra", "mostrami", "analizza", "discuti",
    "riscrivi", "riformula", "risolvi", "insegnami",
};

/// A statement begins with one of these, and no order.
constexpr V::Phrase stating[] = {
    "i", "you", "he", "she", "it", "we", "they", "this", "that", "these", "those", "there", "here", "my",
    "your", "his", "her", "its", "our", "their", "the", "a", "an", "some", "any", "all", "every",
    "everyone", "everything", "nothing", "nobody", "someone", "something", "not", "never", "of", "in",
    "on", "at", "by", "for", "from", "with", "as", "if", "because", "since", "while", "although",
    "until", "after", "before", "about", "one", "two", "three", "ten", "hello", "hi", "good", "bad",
    "nice", "great", "cool", "awesome", "amazing", "interesting", "funny", "wow", "haha", "lol", "sorry",
    "bye", "sure", "right", "true", "exactly", "perfect", "fine", "really", "very", "too", "more",
    "less", "today", "tomorrow", "tonight", "yesterday", "please", "welcome", "happy", "merry",
    "io", "tu", "lui", "lei", "noi", "voi", "loro", "mi", "ti", "ci", "vi", "si", "lo", "la", "il",
    "i", "gli", "le", "l", "un", "uno", "una", "del", "della", "dei", "questo", "questa", "quello",
    "quella", "mio", "mia", "tuo", "tua", "suo", "sua", "nostro", "nostra", "ho", "ha", "abbiamo",
    "hanno", "sei", "siamo", "sono", "era", "fa", "va", "mai", "niente", "nulla", "tutto", "tutti",
    "nessuno", "qualcuno", "di", "da", "in", "con", "su", "per", "tra", "fra", "a", "al", "alla",
    "alle", "se", "anche", "siccome", "mentre", "dopo", "prima", "ciao", "salve", "buongiorno",
    "buonasera", "buonanotte", "buon", "buona", "bello", "bella", "bravo", "brava", "ottimo",
    "perfetto", "giusto", "vero", "esatto", "davvero", "molto", "troppo", "piu", "meno", "oggi",
    "domani", "stasera", "ieri", "certo", "forse", "prego", "piove", "auguri", "due", "tre",
};

// clang-format on

/// "penso", "mangio", but not "mettilo"
bool isFirstPerson(const Words &words) {
    const QString word = words.first(1).normalized();
    return word.size() > 3 && word.endsWith('o') && !word.endsWith("lo") && !word.endsWith("do");
}

/// "spiegarmi" is "spiega", too.
bool isTelling(const Words &words) {
    const QString word = words.first(1).normalized();
    return words.prefix(tellings) > 0 || std::ranges::any_of(tellings, [&](V::Phrase one) {
               return one.size() > 5 &&
                      word.startsWith(QLatin1StringView(one.data(), int(one.size()) - 1));
           });
}

bool isOrder(const Words &words) {
    return words && words.prefix(stating) == 0 && !words[0].empty() && !isFirstPerson(words);
}

/// "turn it off", "mandaglielo"
bool isKnownOrder(const Words &words) {
    const QString word = words.first(1).normalized();
    return ScreenRequest::kind(words.written()) == ScreenRequest::Kind::act ||
           (word.size() > 5 && (word.endsWith("lo") || word.endsWith("la")));
}

struct Parts {
    bool asks = false, orders = false, tells = false;
};

Parts partsOf(const QString &request) {
    static const QRegularExpression sentence(R"([^.;:!?\n]+\??)");
    static const QRegularExpression between(R"(,|\b(?:and|then|e|poi)\b)");
    Parts parts;
    for (const auto &match : sentence.globalMatch(request)) {
        const QString text = match.captured();
        bool hasTold = false;
        bool isQuestion = false; // "how do I copy a file and rename it" goes on with it
        for (const QString &part : text.split(between, Qt::SkipEmptyParts)) {
            const Request read(part);
            Words words = read.words();
            bool isPolite = false; // "could you wake me?"
            for (int lead = 1; lead > 0; words = words.from(lead)) {
                lead = std::max({words.prefix(leads), words.prefix(V::politeBeginnings),
                                 words.prefix(V::joints)});
                isPolite = isPolite || lead > 0;
            }
            isQuestion =
                isQuestion || words.prefix(questions) > 0 || (text.endsWith('?') && !isPolite);
            const bool tells = isTelling(words) || TextRequest::asksForText(part);
            const bool asks = isQuestion || tells || // "compare tea and coffee"
                              (hasTold && !isKnownOrder(words));
            hasTold = hasTold || tells;
            parts.asks = parts.asks || asks;
            parts.orders = parts.orders || (!asks && isOrder(words));
            parts.tells = parts.tells || (words && !asks);
        }
    }
    return parts;
}

} // namespace

DeedWish::Kind DeedWish::of(const QString &request) {
    const Parts parts = partsOf(request);
    return parts.orders ? order : parts.tells ? unclear : none;
}

bool DeedWish::alsoAsks(const QString &request) {
    return partsOf(request).asks;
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
