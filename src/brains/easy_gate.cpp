#include "brains/easy_gate.h"

#include <QSet>

#include "language/text_normalizer.h"

namespace vebo::EasyGate {

namespace {

constexpr qsizetype mostWords = 12;

bool startsQuestion(const QString &word) {
    static const QSet<QString> starts{"chi",        "cosa",  "che",   "perche",   "come",
                                      "quando",     "quale", "quali", "spiegami", "dimmi",
                                      "raccontami", "cos",   "who",   "what",     "why",
                                      "how",        "when",  "which", "explain",  "tell"};
    return starts.contains(word);
}

bool isEasy(const QString &word) {
    static const QSet<QString> easy{
        "apri",     "aprimi",    "chiudi",  "chiudimi",   "esci",     "avvia",      "lancia",
        "metti",    "mettimi",   "suona",   "riproduci",  "alza",     "abbassa",    "volume",
        "muto",     "silenzia",  "pausa",   "riprendi",   "prossima", "successiva", "precedente",
        "salta",    "timer",     "sveglia", "luminosita", "wifi",     "scura",      "chiara",
        "batteria", "calcola",   "musica",  "canzone",    "open",     "launch",     "quit",
        "close",    "play",      "pause",   "resume",     "skip",     "next",       "previous",
        "louder",   "quieter",   "mute",    "unmute",     "alarm",    "brightness", "dark",
        "battery",  "calculate", "music",   "song"};
    return easy.contains(word);
}

} // namespace

bool mightBeEasy(QStringView text) {
    QStringList words = TextNormalizer::words(text);
    words.removeAll("vebo");
    if (words.isEmpty() || words.size() > mostWords)
        return false;
    const QString padded = ' ' + words.join(' ') + ' ';
    if (padded.contains(" quanto fa ") || padded.contains(" how much is "))
        return true;
    return !startsQuestion(words.first()) && std::ranges::any_of(words, isEasy);
}

} // namespace vebo::EasyGate
