
#include <QRegularExpression>

#include "base/text.h"
#include "language/clause.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/sentence.h"
#include "language/text_request.h"
#include "language/time_reader.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"
#include "language/words_of_text.h"

namespace vebo::sentences {

namespace {

template <typename Case>
Match holding(const Found &found) {
    return Case{found["text"].name()};
}

/// "15 in cell D2", "milk next to the eggs": it may say where it belongs, and isn't to be typed so.
bool mayEndInPlace(const Words &text) {
    constexpr V::Phrase before[] = {"accanto a", "accanto al", "accanto alla", "dentro", "in",
                                    "into",      "next to",    "nel",          "nell",   "nella",
                                    "sopra",     "sotto",      "under"};
    constexpr int longest = 4;
    for (int place = std::max(text.count() - longest - 1, 1); place < text.count() - 1; ++place)
        if (text.from(place).prefix(before))
            return true;
    return false;
}

/// To the last sign, and with those before its first word: "-5", "(urgent)", "50 €". Of “a quoted
/// text” both marks go.
QString verbatim(const Words &text) {
    const QString all = text.request().text().simplified();
    qsizetype start = all.lastIndexOf(text.written());
    while (start > 0 && all[start - 1].isPunct())
        --start;
    const QString whole = all.sliced(start);
    static const QRegularExpression quoted(R"(^["“«]([^"“”«»]*)["”»]$)");
    const auto found = quoted.match(whole);
    return found.hasMatch() ? found.captured(1) : whole;
}

/// "Type a letter", "digita il mio indirizzo" and "… in the chat" tell of a text.
template <Language language>
Match type(const Found &found) {
    constexpr V::Phrase english[] = {"a",    "an",        "the",  "my",     "it", "this",  "that",
                                     "some", "something", "what", "faster", "up", "slower"};
    constexpr V::Phrase italian[] = {"un", "uno", "una",    "il",     "lo",       "la",    "l",
                                     "i",  "gli", "questo", "questa", "qualcosa", "quello"};
    const Words text = found["dictated"].toEndOfRequest(); // with a "thanks" at its end
    const V::Phrases telling = language == Language::english ? V::Phrases(english) : italian;
    return isOneOf(text[0], telling) || TextRequest::namesPlace(text.written()) ||
                   mayEndInPlace(text)
               ? Match()
               : intent::Write{verbatim(text)};
}

/// "Write: …", "write “…”" or a mere "thanks": what else is to be written is yet to be composed.
Match typeQuoted(const Found &found) {
    static const QRegularExpression quoted(
        R"(\b(?:write|scrivi(?:mi)?)(?: here| qui| qua)?(?:\s*:| ["“«].*["”»]\W*$))",
        QRegularExpression::CaseInsensitiveOption);
    const Words text = found["dictated"].toEndOfRequest();
    return text.isOneOf(V::greetings) || text.request().text().contains(quoted)
               ? Match(intent::Write{verbatim(text)})
               : std::nullopt;
}

/// "A note to Anna" is a text, and none that is to be kept. "My shopping list" has yet to be told.
Match note(const Found &found) {
    constexpr V::Phrase naming[] = {"called", "named", "titled"};
    static const Phrasing untold(
        "<mio> {word} [{word}]|vocale|{text} con (dentro|scritto) {text}|[di] "
        "quello che {text}",
        "my {word} [{word}]|(down|to self) [{text}]|this {word}|of {text}|(what|everything) "
        "(i|she|he|they|you) "
        "{text}|{text} (on|in|to) (the|my) [{word}] (list|calendar|diary)");
    const Words text = found["text"];
    const bool isOnlyNamed = // "the taxi number", without any number or time
        text.prefix(V::definiteArticles) && TimeReader(text).all().isEmpty();
    const bool isPart =
        isOnlyNamed || isOneOf(text[0], V::prepositions) || isOneOf(text[0], naming);
    return untold.fits(text) || (isPart && !found.isAnnounced("text"))
               ? Match()
               : holding<intent::Note>(found);
}

/// And neither "song by Elvis" nor "one time", "film you liked" or "I'm going"
bool isFact(const Words &words) {
    constexpr V::Phrase afterThings[] = {"by", "i", "you", "we"};
    return words.count() > 1 && !words.first(2).containsAnyOf(V::prepositions) &&
           !isOneOf(words[0], V::kindsOfThings) && !isOneOf(words[1], afterThings) &&
           !WordsOfText({}).addedBy(words.written()).isEmpty();
}

/// What has a date, and "ricordami che …", are to be told then.
Match keep(const Words &fact, const Words &sentence) {
    constexpr V::Phrase reminding[] = {"ricordami", "ricordi"};
    const bool isDated = fact.containsAnyOf(V::dayWords) || namesTime(fact);
    return isDated || isOneOf(sentence[0], reminding) ? Match() : intent::Remember{fact.name()};
}

/// "Ricorda che …", "remember: …"
Match remember(const Found &found) {
    return found.isAnnounced("text") ? keep(found["text"], found.sentence()) : Match();
}

/// In English, "that" may as well stand before a thing.
Match rememberThat(const Found &found) {
    return isFact(found["text"]) ? remember(found) : Match();
}

/// "Remember my code is 12": all that follows the verb
Match rememberOwn(const Found &found) {
    return keep(found.sentence().from(1), found.sentence());
}

/// "Call me Captain", and neither "a taxi" nor "back"
Match ownName(const Found &found) {
    constexpr V::Phrase others[] = {"back", "later", "soon", "up", "presto", "subito"};
    const Words name = found["bare label"];
    return isOneOf(name[0], V::articles) || isOneOf(name[0], others)
               ? Match()
               : intent::Remember{found.sentence().name()};
}

constexpr Sentence table[] = {
    {"(digita|detta|scrivi testualmente) [qui|qua] {dictated}", "", type<Language::italian>},
    {"", "(type [in|out]|dictate|write exactly) [here] {dictated}", type<Language::english>},
    {"(scrivi|scrivimi) [qui|qua] {dictated}", "write [here] {dictated}", typeQuoted},

    {"(ricorda|ricordati|tieni (a mente|presente)|memorizza|segnati|sappi) [che|questo] {text}",
     "(remember|(keep|bear) in mind|don t forget) [this] {text}", remember},
    {"", "(remember|(keep|bear) in mind|don t forget) that {text}", rememberThat},
    {"", "remember ((my|the) {title} (is|are)|i) {text}", rememberOwn},
    {"chiamami {bare label}", "call me {bare label}", ownName},
    {"(dimentica|dimenticati|scorda|scordati) [di] (tutto [quanto|quello che sai]|quello che "
     "sai) [(di|su di) me]|(cancella|svuota|azzera) (la tua memoria|[tutti] i tuoi ricordi)",
     "forget (everything|all [of it]) [[that] you know] [about "
     "me]|(wipe|clear|erase|empty|reset|delete) your (memory|memories) [of me]",
     [](const Found &) -> Match { return intent::Forget{"everything"}; }},
    {"(dimentica|dimenticati|scorda|scordati) (che|di) {text}|(dimentica|scorda|scordati) {text}",
     "forget (that|about) {text}", holding<intent::Forget>},
    {"", "forget (my|the) {text}",
     [](const Found &found) -> Match { return intent::Forget{found.sentence().from(1).name()}; }},

    {"prendi nota [che|di] {text}|(prendi|scrivi|fai|crea) (un appunto|appunti|una nota) "
     "[con scritto|che dice|che] {text}|nuova nota {text}|"
     "(annota|annotati|appunta|appuntati) [che] {text}|nota [che] {text}",
     "(take|make) [a] note [to self] [<saying>|that|to|of] {text}|write a note [<saying>|that] "
     "{text}|(add|create|save|leave) a note <saying> {text}|note [that|down|to self] {text}|"
     "(write|jot) [this] down [that] {text}",
     note},
    {"(aggiungi|salva|lascia) (un appunto|una nota) [che] {text}",
     "(add|create|save|leave) a note [that] {text}|new note [that] {text}",
     [](const Found &found) -> Match { // and not "add a note to the invoice"
         return found.isAnnounced("text") ? note(found) : Match();
     }},

    {"(esegui|avvia|lancia|fai partire) [il] comando rapido {text}|comando rapido {text}|"
     "esegui [la] scorciatoia {text}",
     "(run|start) [the] shortcut {text}", holding<intent::RunShortcut>},
};

} // namespace

const Sentences writing = table;

} // namespace vebo::sentences
