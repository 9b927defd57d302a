#include "language/deed_wish.h"

#include <QRegularExpression>

#include "language/text_request.h"
#include "language/vocabulary/guide.h"
#include "language/words.h"

namespace vebo {

namespace {

// clang-format off

/// Before what is wanted
constexpr V::Phrase leads[] = {
    "i want you to", "i need you to", "i d like you to", "i would like you to", "will you", "could you",
    "would you", "can you", "oh", "well", "so", "no", "yes", "actually", "then", "now", "also", "and",
    "but", "maybe", "ah", "beh", "si", "adesso", "ora", "poi", "anzi", "anche", "e", "ma", "quindi",
    "voglio che", "vorrei che", "ti va di", "try to", "prova a", "cerca di", "remember to", "don t",
    "go ahead and", "non", "let s", "lets",
};

/// Whoever begins like this wants an answer in words.
constexpr V::Phrase asking[] = {
    "che", "chi", "cos", "cosa", "dov", "dove", "come", "perche", "qual", "quale", "quali", "quando",
    "quanta", "quante", "quanti", "quanto", "hai", "sai", "conosci", "c e", "ci sono", "e vero",
    "dimmi", "dimmelo", "parlami", "parla", "spiega", "spiegami", "racconta", "raccontami", "descrivi",
    "descrivimi", "traduci", "traducimi", "riassumi", "riassumimi", "confronta", "elenca", "elencami",
    "suggerisci", "suggeriscimi", "consiglia", "consigliami", "proponi", "proponimi", "dammi", "fammi",
    "aiutami", "immagina", "calcola", "converti", "correggi", "scrivi", "scrivimi", "leggi", "leggimi",
    "canta", "ripeti", "continua", "vai avanti", "rispondi", "conta", "indovina", "definisci", "pensa",
    "inventa", "inventami", "giochiamo", "facciamo", "ascolta", "senti", "guarda", "scusa", "grazie",
    "how", "what", "what s", "when", "where", "which", "who", "whose", "why", "are", "am", "is", "was",
    "were", "do", "does", "did", "has", "have", "had", "should", "shall", "may", "can", "could", "would",
    "will", "tell", "talk", "explain", "describe", "translate", "summarize", "summarise", "sum up",
    "compare", "list", "suggest", "recommend", "give", "help", "imagine", "guess", "calculate", "convert",
    "correct", "write", "draft", "compose", "read", "sing", "say", "spell", "repeat", "continue", "go on",
    "keep going", "answer", "count", "define", "think", "pretend", "teach", "quiz", "name", "proofread",
    "rewrite", "rephrase", "solve", "invent", "play a game", "listen", "look", "excuse", "thanks",
    "thank", "wish", "advise", "brainstorm", "elaborate", "analyze", "analyse", "discuss", "show",
    "mostra", "mostrami", "analizza", "discuti", "riscrivi", "riformula", "risolvi", "insegnami",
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
bool isAskingWord(const Words &words) {
    const QString word = words.first(1).normalized();
    return words.prefix(asking) > 0 || std::ranges::any_of(asking, [&](V::Phrase one) {
               return one.size() > 5 &&
                      word.startsWith(QLatin1StringView(one.data(), int(one.size()) - 1));
           });
}

bool isOrder(const Words &words) {
    return words && words.prefix(stating) == 0 && !words[0].empty() && !isFirstPerson(words);
}

} // namespace

bool wantsDeed(const QString &request) {
    static const QRegularExpression endOfSentence(R"([.;:!?\n]+)");
    static const QRegularExpression between(R"(,|\b(?:and|then|e|poi)\b)");
    if (TextRequest::asksForText(request))
        return false;
    for (const QString &sentence : request.split(endOfSentence, Qt::SkipEmptyParts)) {
        bool isAsking = false; // what follows may go on with it: "who was he and where did he live"
        for (const QString &part : sentence.split(between, Qt::SkipEmptyParts)) {
            const Request read(part);
            Words words = read.words();
            for (int lead = 1; lead > 0; words = words.from(lead))
                lead = std::max(words.prefix(leads), words.prefix(V::politeness));
            if (isAskingWord(words))
                isAsking = true;
            else if (!isAsking && isOrder(words))
                return true;
        }
    }
    return false;
}

} // namespace vebo
