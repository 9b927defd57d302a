/*
 * Holds the general tools: apps, undo, web, music, volume, arithmetic and the jobs of AI agents.
 * Simple ones come from forText() or a short lambda; those whose arguments need checking or
 * sorting have a function above the list. These functions decide which deed a call means, and
 * return nothing when it fits none, so that the brain can be told. Nothing is carried out here,
 * though an expression is evaluated once as a test.
 */
#include <QRegularExpression>

#include "brains/router/decision_validator.h"
#include "brains/tools/tool_families.h"
#include "language/calculator.h"
#include "language/music_mix.h"

namespace vebo {

namespace {

/// "example.org" is enough. What may stand before an "@" goes to its owner, and nobody sees it.
MadeDeed openURL(const ToolArgs &args) {
    const QString address = args.string("url").value_or(QString());
    const QUrl url(address.contains("://") ? address : "https://" + address);
    const bool isPage =
        (url.scheme() == "https" || url.scheme() == "http") && url.userInfo().isEmpty();
    // The dot rules out bare words such as "localhost", and also the empty host that a missing url
    // leaves.
    return isPage && url.host().contains('.') ? MadeDeed(deed::OpenURL{url}) : std::nullopt;
}

MadeDeed playMusic(const ToolArgs &args) {
    const auto query = args.string("query");
    // Has to come first: a vague wish becomes a mix, while any other query is played as it was
    // said.
    if (query && MusicMix::isVague(*query))
        return MusicMix::wish(*query);
    return holding<deed::PlayMusic>(query);
}

MadeDeed volume(const ToolArgs &args) {
    const auto kind = args.choice<VolumeChange::Kind>("change");
    // up, down, mute and unmute need no level, so a level given with them isn't read.
    if (kind && *kind != VolumeChange::Kind::set)
        return deed::Volume{{*kind}};
    const auto level = args.integer("level");
    // Looks at the text, because the number 10 no longer shows that it was "+10". A minus survives
    // in the number itself.
    const bool isMore = args.string("level").value_or(QString()).startsWith('+');
    // Only without a "change" does the sign decide: "+10" is up and "-10%" is down, and the deed
    // doesn't hold the size of the step. With "set", "+10" sets the level to 10.
    if (!kind && level && (isMore || *level < 0)) // "+10" and "-10%" are steps
        return deed::Volume{{isMore ? VolumeChange::Kind::up : VolumeChange::Kind::down}};
    // A plain level sets the volume even when "change" is missing. It is held within 0 to 100, so
    // 150 becomes 100; "set" without a level gives nothing.
    return level ? MadeDeed(deed::Volume{{VolumeChange::Kind::set, std::clamp(*level, 0, 100)}})
                 : std::nullopt;
}

MadeDeed media(const ToolArgs &args) {
    const auto key = args.choice<MediaKey>("action");
    // MediaKey has a restart that the tool doesn't offer, so it is refused even though choice()
    // can read it. An empty key isn't equal to restart and becomes nothing through holding().
    return key == MediaKey::restart ? std::nullopt : holding<deed::Media>(key);
}

MadeDeed delegate(const ToolArgs &args) {
    const auto agent = DecisionValidator::agent(args.string("agent").value_or(QString()));
    // Never refuses a call: what is missing becomes an empty text, and so does an agent that the
    // validator doesn't know.
    return deed::Delegate{
        agent ? enumName(*agent) : QString(), args.string("project").value_or(QString()),
        args.string("session").value_or(QString()), args.string("task").value_or(QString())};
}

MadeDeed jobs(const ToolArgs &args) {
    // All three are read before any decision, also where the chosen deed has no use for them.
    const auto action = args.string("action");
    const auto id = args.integer("id");
    const auto project = args.string("project");
    // A report on a project without an id becomes its status, since JobReport holds only an id and
    // would lose the project. With an id, the report is about that job.
    if (action == "status" || (action == "report" && project && !id))
        return deed::Status{project};
    // Both the id and the project may be missing; the deed then holds no id and an empty project.
    if (action == "cancel")
        return deed::StopJob{id, project.value_or(QString())};
    if (action == "report")
        return deed::JobReport{id};
    return std::nullopt;
}

} // namespace

ToolFamily coreTools() {
    // The values for "change" and "action" are written out by hand where the enum has more than
    // the tool offers, as with restart. Elsewhere oneOf() takes them from the enum, so a new value
    // is offered by itself.
    return {
        forText<deed::OpenApp>("open_app", {"Apre un'applicazione del computer", "Opens an app"},
                               "name"),
        {.name = "undo",
         .description =
             {"Annulla l'ultima cosa che hai fatto, o quella che l'utente nomina (what): "
              "toglie quello che hai messo, ridà quello che hai tolto o sostituito (con gone: true "
              "solo quello che adesso manca)",
              "Takes back what you did last, or what the user names (what): removes "
              "what you added, brings back what you removed or replaced (with gone: true only "
              "what is missing now)"},
         .parameters = {{"what"}, {"gone"}},
         .deed =
             [](const ToolArgs &args) {
                 // Without "what", the deed names nothing, which stands for the last thing done.
                 return MadeDeed(deed::TakeBack{args.string("what"), args.value("gone").toBool()});
             }},
        forText<deed::QuitApp>("quit_app", {"Chiude un'applicazione", "Quits an app"}, "name"),
        forText<deed::WebSearch>(
            "web_search",
            {"Apre una ricerca web nel browser, SOLO se l'utente chiede di cercare "
             "online",
             "Opens a web search in the browser, ONLY when the user asks to search "
             "online"},
            "query"),
        {.name = "open_url",
         .description = {"Apre un sito nel browser", "Opens a web site in the browser"},
         .parameters = {{.name = "url", .isRequired = true}},
         .deed = openURL},
        {.name = "play_music",
         .description = {"Riproduce musica: canzone, artista, genere o atmosfera",
                         "Plays music: song, artist, genre or mood"},
         .parameters = {{.name = "query", .isRequired = true}},
         .deed = playMusic},
        {.name = "set_volume",
         .description = {"Cambia il volume", "Changes the volume"},
         .parameters = {{"change", oneOf({"up", "down", "mute", "unmute", "set"}), true},
                        {"level", integerSchema}},
         .deed = volume},
        {.name = "media_control",
         .description = {"Play/pausa, traccia successiva o precedente",
                         "Play/pause, next or previous track"},
         .parameters = {{"action", oneOf({"play", "pause", "playPause", "next", "previous"}),
                         true}},
         .deed = media},
        {.name = "calculate",
         .description = {"Calcola un'espressione aritmetica (usa sempre questo per i conti)",
                         "Evaluates an arithmetic expression (always use it for maths)"},
         .parameters = {{.name = "expression",
                         .isRequired = true,
                         .description = {"numeri semplici, es. 18%*2400.5",
                                         "plain numbers, e.g. 18%*2400.5"}}},
         .deed =
             [](const ToolArgs &args) {
                 // Brackets keep a mixed number together: "2*3 5/8" becomes "2*(3+5/8)", which is
                 // 7.25. The expression is compiled once, on the first call.
                 static const QRegularExpression mixed(R"(\b(\d+) (\d+/\d+))"); // "3 5/8"
                 const auto sum = args.string("expression").transform([](QString text) {
                     return text.replace(mixed, R"((\1+\2))");
                 });
                 // Evaluated only to see whether it can be. The deed holds the rewritten
                 // expression, not its result.
                 return sum && Calculator::evaluate(*sum) ? MadeDeed(deed::Calculate{*sum})
                                                          : std::nullopt;
             }},
        {.name = "delegate",
         .description = {"Affida un lavoro a un agente AI, o gli dà la risposta che aspetta",
                         "Hands work to an AI agent, or gives it the answer that it waits for"},
         .parameters = {{.name = "task",
                         .isRequired = true,
                         .description = {"tutto quello che c'è da fare, con le parole dell'utente",
                                         "all that is to be done, in the user's words"}},
                        {.name = "project",
                         .description = {"nome esatto dal contesto, vuoto per le app di chat",
                                         "exact name from the context, empty for chat apps"}},
                        {.name = "agent",
                         .schema = oneOf<AITarget>(),
                         .description = {"solo se l'utente lo nomina",
                                         "only if the user names one"}},
                        {"session", oneOf({"new", "continue"})}},
         .deed = delegate},
        {.name = "jobs",
         .description = {"Lavori degli agenti: status li riassume, cancel ne ferma uno, report "
                         "racconta cosa ha fatto o chiede un lavoro",
                         "Agent jobs: status summarises them, cancel stops one, report tells what "
                         "a job did or asks"},
         .parameters = {{"action", oneOf({"status", "cancel", "report"}), true},
                        {"project"},
                        {"id", integerSchema}},
         .deed = jobs},
        // Names that models make up for it
        {.name = "job_status",
         .deed = [](const ToolArgs &) { return MadeDeed(deed::Status{}); },
         .isOffered = false},
        {.name = "cancel_job",
         .deed = [](const ToolArgs &args) { return MadeDeed(deed::StopJob{args.integer("id")}); },
         .isOffered = false},
    };
}

} // namespace vebo
