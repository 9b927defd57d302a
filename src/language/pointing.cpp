#include "language/pointing.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/matters.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo {

// clang-format off

/// An opinion, some help or the sense of something is wanted.
static constexpr V::Phrase opinions[] = {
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
static constexpr V::Phrase aroundOpinions[] = {
    "hanno", "posso", "puoi", "va", "bene", "cosi", "scrivere", "c", "te", "lungo", "lunga", "duro", "dura",
    "corto", "formale", "qualche", "dai", "faccio", "dici", "principali",
    "doesn", "don", "didn", "isn", "he", "she", "anything", "long", "short", "formal", "quickly", "key",
    "main", "got", "really", "link", "honest", "own", "him", "reckon", "may",
};
static constexpr V::Phrase whatIsIt[] = {
    "va bene cosi", "cos e", "che cos e", "che cosa e", "chi e", "cosa c e", "cosa faccio", "e adesso",
    "what is it", "what s it", "what is that", "who is it", "which one", "which one is it", "what now",
    "what should i do", "what do i do", "which one should i take", "which one would you take",
};

// clang-format on

/// Nothing but such words, so that what they are about can only be seen.
static bool areOpen(const Words &part) {
    for (int place = 0; place < part.count(); ++place)
        if (const std::string_view word = part[place]; !isOneOf(word, opinions) &&
                                                       !isOneOf(word, V::everyday) &&
                                                       !isOneOf(word, aroundOpinions))
            return false;
    return part.containsAnyOf(opinions) || part.isOneOf(whatIsIt);
}

/// All of them tell only what kind of file it is.
static bool isKindOfFile(const QString &word) {
    return isOneOf(QStringView(word), V::fileKindWords) ||
           isOneOf(QStringView(word), V::paperWords);
}

bool Pointing::isAtWhatIsSeen(const QString &said) {
    return std::ranges::any_of(Clause::of(said), [](const Clause &clause) {
        return clause.pointsBack() || clause.says(V::called::seen);
    });
}

bool Pointing::asksForOpinion(const QString &said) {
    static const QRegularExpression between(R"([.,;:!?\n]+)");
    return std::ranges::any_of(said.split(between, Qt::SkipEmptyParts), [](const QString &part) {
        return areOpen(Request(part).words().trim(V::wakeNames));
    });
}

bool Pointing::isAtPlans(const QString &said) {
    const OwnWords own(said);
    return namesTime(Request(said).words()) || own.say(V::called::plans) || own.tell(Aim::note);
}

bool Pointing::isAtFiles(const QString &said, const QString &query) {
    QStringList words = TextNormalizer::words(query);
    words.removeIf(isKindOfFile);
    const OwnWords own(said);
    const bool isAboutFiles = own.say(V::called::downloads) ||
                              std::ranges::any_of(TextNormalizer::words(said), isKindOfFile);
    return own.cover(words.join(' ')) &&
           (isAboutFiles || !OwnWords({}).addedBy(words.join(' ')).isEmpty());
}

} // namespace vebo
