#include "brains/router/decision_validator.h"
#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

MadeAction volume(const ToolArgs &args) {
    const auto kind = args.choice<VolumeChange::Kind>("change");
    if (!kind)
        return std::nullopt;
    const bool isSet = *kind == VolumeChange::Kind::set;
    const int level = isSet ? std::clamp(args.integer("level").value_or(50), 0, 100) : 0;
    return VolumeChange{*kind, level};
}

MadeAction media(const ToolArgs &args) {
    const auto key = args.choice<MediaKey>("action");
    return key == MediaKey::restart ? std::nullopt : MadeAction(key);
}

MadeAction delegate(const ToolArgs &args) {
    const auto agent = DecisionValidator::agent(args.string("agent").value_or(QString()));
    if (!agent)
        return std::nullopt;
    return action::Delegate{agent, args.string("project").value_or(QString()),
                            args.string("session").value_or("new"),
                            args.string("task").value_or(QString())};
}

MadeAction jobs(const ToolArgs &args) {
    const auto action = args.choice<JobsAction>("action");
    return action ? MadeAction(action::Jobs{*action, args.integer("id")}) : std::nullopt;
}

} // namespace

ToolFamily coreTools() {
    return {
        {.name = "open_app",
         .description = {"Apre un'applicazione del computer", "Opens an app"},
         .parameters = {{.name = "name", .isRequired = true}},
         .action =
             [](const ToolArgs &args) { return holding<action::OpenApp>(args.string("name")); }},
        {.name = "quit_app",
         .description = {"Chiude un'applicazione", "Quits an app"},
         .parameters = {{.name = "name", .isRequired = true}},
         .action =
             [](const ToolArgs &args) { return holding<action::QuitApp>(args.string("name")); }},
        {.name = "web_search",
         .description = {"Apre una ricerca web nel browser, SOLO se l'utente chiede di cercare "
                         "online",
                         "Opens a web search in the browser, ONLY when the user asks to search "
                         "online"},
         .parameters = {{.name = "query", .isRequired = true}},
         .action =
             [](const ToolArgs &args) { return holding<action::WebSearch>(args.string("query")); }},
        {.name = "play_music",
         .description = {"Riproduce musica: canzone, artista, genere o atmosfera",
                         "Plays music: song, artist, genre or mood"},
         .parameters = {{.name = "query", .isRequired = true}},
         .action =
             [](const ToolArgs &args) { return holding<action::PlayMusic>(args.string("query")); }},
        {.name = "set_volume",
         .description = {"Cambia il volume", "Changes the volume"},
         .parameters = {{"change", oneOf({"up", "down", "mute", "unmute", "set"}), true},
                        {"level", integerSchema}},
         .action = volume},
        {.name = "media_control",
         .description = {"Play/pausa, traccia successiva o precedente",
                         "Play/pause, next or previous track"},
         .parameters = {{"action", oneOf({"playPause", "next", "previous"}), true}},
         .action = media},
        {.name = "calculate",
         .description = {"Calcola un'espressione aritmetica (usa sempre questo per i conti)",
                         "Evaluates an arithmetic expression (always use it for maths)"},
         .parameters = {{.name = "expression",
                         .isRequired = true,
                         .description = {"es. 18%*240", "e.g. 18%*240"}}},
         .action =
             [](const ToolArgs &args) {
                 return holding<action::Calculate>(args.string("expression"));
             }},
        {.name = "delegate",
         .description = {"Affida un lavoro a un agente AI", "Hands work to an AI agent"},
         .parameters =
             {{"agent",
               oneOf<AITarget>(),
               true,
               {"claudeCode per il codice nei progetti; gli altri solo se l'utente li "
                "nomina",
                "claudeCode for code in projects; the others only if the user names them"}},
              {.name = "project",
               .description = {"nome esatto dal contesto, vuoto per claude/chatgpt",
                               "exact name from the context, empty for claude/chatgpt"}},
              {"session", oneOf({"new", "continue"})}},
         .action = delegate},
        {.name = "jobs",
         .description = {"Lavori degli agenti: status li riassume, cancel ne ferma uno, report "
                         "racconta cosa ha fatto un lavoro",
                         "Agent jobs: status summarises them, cancel stops one, report tells what "
                         "a job did"},
         .parameters = {{"action", oneOf<JobsAction>(), true}, {"id", integerSchema}},
         .action = jobs},
        // Names that models make up for it
        {.name = "job_status",
         .action = [](const ToolArgs &) { return MadeAction(action::Jobs{JobsAction::status}); },
         .isOffered = false},
        {.name = "cancel_job",
         .action =
             [](const ToolArgs &args) {
                 return MadeAction(action::Jobs{JobsAction::cancel, args.integer("id")});
             },
         .isOffered = false},
    };
}

} // namespace vebo
