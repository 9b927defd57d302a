/*
 * Turns requests about earlier and running work with agents into intents: reading the last answer,
 * opening or switching sessions, asking for a status, starting a chat or going on. Most functions
 * first work out which project is meant, from {job} if that slot is filled and from {text}
 * otherwise. Some intents go out without a project, while others are refused without one. The
 * order of the table matters where sentences overlap.
 */
#include "language/rules/named_in_request.h"
#include "language/sentences/sentence.h"
#include "language/vocabulary/request_kinds.h"

namespace vebo::sentences {

namespace {

/// The project in the sentence, known or not.
std::optional<QString> projectIn(const Found &found) {
    // A known project gives its own name. Otherwise the free text counts as said, so an unknown
    // name isn't lost. If {job} names an agent but no project, there is no {text} to fall back on
    // and the result is empty.
    const auto names =
        rules::namesAlone(found["job"] ? found["job"] : found["text"], found.context());
    return names && names->project ? names->project : unlessEmpty(found["text"].normalized());
}

// The project may be missing here: "reread last answer" is complete without one.
template <typename Case>
Match about(const Found &found) {
    return Case{projectIn(found)};
}

// Without a project there is nothing to report on, so the sentence is refused, not sent out half
// empty.
Match status(const Found &found) {
    const auto project = projectIn(found);
    return project ? Match(intent::ProjectStatus{*project}) : std::nullopt;
}

Match switchTo(const Found &found) {
    const auto project = projectIn(found);
    // The agent is read from {job} only; a project given through {text} goes out without one.
    const auto names = rules::namesAlone(found["job"], found.context());
    return project ? Match(intent::SwitchSession{*project, names ? names->agent : std::nullopt})
                   : std::nullopt;
}

/// With a task behind it, that task in a new session.
Match newChat(const Found &found) {
    const Words named = found["text"];
    const auto agent = rules::targetMatch(named);
    // Plain "new chat", or one with just an agent's name behind it, opens an empty chat. If the
    // text names no agent, or goes on after the name, the whole sentence is sent as a task: "new
    // chat on the tests" is one.
    if (named && (!agent || agent->rest))
        return intent::Ask{std::nullopt, found.sentence().written(), std::nullopt, true};
    return intent::NewChat{agent ? std::optional(agent->agent) : std::nullopt};
}

/// Other things go on too, such as a story.
Match goOnWithWork(const Found &found) {
    const Words work = found["text"];
    // Coding words or the name of a known project make it work. "Continue the story" has neither
    // and is left to others, while "continue with the story" fits goOn, which doesn't check.
    const bool isJob =
        work.holds(V::codingWords) || !rules::projectsNamed(work, found.context()).meant.isEmpty();
    return isJob ? Match(intent::ContinueSession{work.written()}) : std::nullopt;
}

// Takes whatever follows, since the patterns already want a joining word such as "with" before it
// or speak of work or a session.
Match goOn(const Found &found) {
    return intent::ContinueSession{unlessEmpty(found["text"].written())};
}

// The entry for goOnWithWork stands last because its pattern takes nearly anything after the verb;
// the entries before it must have had their turn.
constexpr Sentence table[] = {
    {"<rileggi> ultima risposta [{job}|(di|del|nel) progetto {text}]|[<rileggi>] (che|cosa|cos) ha "
     "(risposto|detto) [{job}]",
     "<reread> last (answer|reply|response) [{job}|(of|in|for) [the] project {text}]|what (did it "
     "(say|answer)|was the last answer)",
     about<intent::ReadLastAnswer>},
    {"<rileggi> ultima (sessione|conversazione) [{job}|(di|del|nel) progetto {text}]",
     "<reread> last (session|conversation) [{job}|(of|in|for) [the] project {text}]",
     about<intent::OpenLastSession>},
    {"<rileggi> (cronologia|sessioni [passate|precedenti]) [{job}|(di|del|nel) progetto {text}]",
     "<reread> [past|previous|old] (history|sessions) [{job}|(of|in|for) [the] project {text}]",
     about<intent::ShowHistory>},

    {"[(passa|vai) alla|apri [la]|usa la] sessione ({job}|[di|del|della|in|nel|per] {text})|"
     "(lavoriamo|lavora|[possiamo] lavorare|concentrati|focus|focalizzati) (su|sul|al) {job}|"
     "(passa al|vai al|torna al|apri il) progetto {text}|torna (a|su) {job}",
     "[switch [to]|open|go to|use] session ({job}|[of|for] {text})|([let s|can we] work|focus) on "
     "{job}|"
     "(switch to|go to|open) [the] project {text}|(switch to|go to|open) [the] {job} project|"
     "(switch|[go] back) to {job}",
     switchTo},
    {"(cosa|che) succede (in|su|nel) {job}|(a che punto (e|siamo (con|su))|come (va|sta andando|"
     "procede)) {job} [andando|messo|ora|adesso]",
     "what (s|is) (happening|going on) in {job}|(how (is|s)|[what s] [the] status (of|for)) {job} "
     "[going|doing|now]",
     status},

    {"[inizia|apri|a|una] (nuova (chat|conversazione)|chat nuova) [con|su|in|di|per] [{text}]",
     "[start|open|begin] [a] new (chat|conversation) [on|with|for] [{text}]", newChat},
    {"<continua> [(con|col|coi|da dove|su|sul|nel|il lavoro|a lavorare|cosi) [{text}]]|"
     "(continua|riprendi) (l ultima (sessione|conversazione)|il lavoro [{text}])",
     "<continue> [(with|[from] where|working|the (work|job)) [{text}]]|"
     "(continue|resume) (the last (session|conversation)|the (work|job) [{text}])",
     goOn},
    {"(<continua>|riprendi) {text}", "(<continue>|resume) {text}", goOnWithWork},
};

} // namespace

const Sentences sessions = table;

} // namespace vebo::sentences
