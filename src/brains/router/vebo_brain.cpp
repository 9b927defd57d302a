/*
 * Asks a model on this computer who should get a request, or for a short friendly reply. Both ways
 * go through ask(), which adds the system prompt and the limits. decide() also sends a schema,
 * then reads the JSON in the answer into a BrainDecision. The memory is loaded once at
 * construction, and remember() writes it back after each exchange.
 */
#include "brains/router/vebo_brain.h"

#include <QJsonArray>

#include "base/enum_names.h"
#include "base/enumeration.h"
#include "base/json_in_text.h"
#include "base/log.h"
#include "language/agent_names.h"

namespace vebo {

namespace {

// Holds for the snapshot alone; the request is added afterwards and isn't shortened by it.
constexpr qsizetype contextLimit = 2400; ///< characters

// The names in braces are filled in by system(), so a new one needs its replacement there, and
// both languages need the same rules. The fields and values named here must agree with
// decisionSchema().
constexpr Text instructions{
    "Sei Vebo, l'assistente vocale che vive nel notch di un computer Linux. Non svolgi tu il "
    "lavoro: per ogni richiesta decidi quale agente la riceve, in quale progetto e in quale "
    "sessione, e cosa dire ad alta voce.\n"
    "Agenti: {coding} lavorano sul codice dentro un progetto (una cartella). {chats} sono app di "
    "chat per domande generali, testi, idee.\n"
    "Regole:\n"
    "- Lavoro sul codice: {coder}, a meno che l'utente nomini un altro agente o il progetto abbia "
    "solo sessioni di un altro.\n"
    "- Usa solo nomi di progetto presenti in PROGETTI, scritti esattamente.\n"
    "- Se la richiesta continua un lavoro recente (MEMORIA, LAVORI, FOCUS) usa lo stesso agente e "
    "progetto con session \"continue\".\n"
    "- Un compito nuovo in un progetto usa session \"new\".\n"
    "- Domande generali senza progetto: agent \"{chat}\", oppure un'altra app di chat se "
    "l'utente la nomina.\n"
    "- Se non capisci in quale progetto: action \"clarify\" e chiedi quale progetto.\n"
    "- speech: una frase breve e naturale in italiano, massimo 20 parole, per esempio \"Ok, lo "
    "chiedo a {name} su giardino.\"\n"
    "Scrivi speech sempre in italiano.",
    "You are Vebo, the voice assistant living in a Linux computer's notch. You don't do the work "
    "yourself: for every request you decide which agent gets it, in which project and session, and "
    "what to say aloud.\n"
    "Agents: {coding} work on code inside a project (a folder). {chats} are chat apps for general "
    "questions, writing and ideas.\n"
    "Rules:\n"
    "- Code work: {coder}, unless the user names another agent or the project only has sessions of "
    "another.\n"
    "- Only use project names listed under PROJECTS, spelled exactly.\n"
    "- If the request continues recent work (MEMORY, JOBS, FOCUS) use the same agent and project "
    "with session \"continue\".\n"
    "- A new task in a project uses session \"new\".\n"
    "- General questions without a project: agent \"{chat}\", or another chat app if the user "
    "names "
    "it.\n"
    "- If the project is unclear: action \"clarify\" and ask which project.\n"
    "- speech: one short natural sentence, at most 20 words, e.g. \"Okay, asking {name} in "
    "giardino.\""};

// Built anew for each question, in the user's language at that time. The rules use the stored
// names, which the schema allows for the agent; only the example sentence uses the display name,
// as it is spoken. There must be at least one chat agent, since the first of them is taken without
// a check.
QString system() {
    const QStringList chats = storedNames(AgentKind::chat);
    return localized(instructions)
        .replace("{coding}", enumeration(storedNames(AgentKind::coding), userLanguage()))
        .replace("{chats}", enumeration(chats, userLanguage()))
        .replace("{coder}", enumName(firstCodingAgent))
        .replace("{chat}", chats.first())
        .replace("{name}", displayName(firstCodingAgent));
}

/// The form of a decision.
QJsonObject decisionSchema() {
    const auto text = [](const char *description, const QStringList &allowed = {}) {
        QJsonObject schema{{"type", "string"}, {"description", description}};
        // Left out when there are no choices, as an empty list would allow no value at all.
        if (!allowed.isEmpty())
            schema["enum"] = QJsonArray::fromStringList(allowed);
        return schema;
    };
    // The keys are the ones that decide() reads, so rename them in both places. The schema offers
    // two actions, fewer than BrainDecision::Action has. "none" lets the model name no agent
    // although the field is required.
    const QJsonObject properties{
        {"action", text("delegate: give the work to an agent. clarify: ask one short question when "
                        "the project is unclear.",
                        {"clarify", "delegate"})},
        {"agent",
         text("Agent that receives the work",
              storedNames(AgentKind::coding) + storedNames(AgentKind::chat) + QStringList("none"))},
        {"project", text("Exact project name from the projects list, or empty when the request is "
                         "not about a project")},
        {"session", text("new, continue, or a session id from the projects list")},
        {"speech", text("What Vebo says aloud: one short natural sentence, at most 20 words, in "
                        "the user's language")},
    };
    // Requires all properties, so a new one is required as soon as it is added above. What doesn't
    // apply has to be sent as an empty text, as with the project.
    return {{"type", "object"},
            {"properties", properties},
            {"required", QJsonArray::fromStringList(properties.keys())}};
}

} // namespace

// Loads from the member, since the parameter has been moved from by then. For that, memoryPath_
// must stay declared before memory_.
VeboBrain::VeboBrain(Brain &brain, Clock &clock, QString memoryPath)
    : brain_(brain)
    , clock_(clock)
    , memoryPath_(std::move(memoryPath))
    , memory_(BrainMemory::load(memoryPath_)) {}

void VeboBrain::remember(const QString &said, const QString &did, const WorkedOn &about) {
    // Saved at once, so that a sudden end of the program doesn't lose the exchange.
    memory_.record({said, did, clock_.now()}, about);
    memory_.save(memoryPath_);
}

// The question is marked for this computer only, as it can hold the user's words and context.
// Without a schema, as in reply(), the model is free to answer in plain text. No answer from the
// brain gives an absent result.
Task<std::optional<QString>> VeboBrain::ask(QString prompt, milliseconds patience,
                                            QJsonObject schema) {
    const auto answer = co_await brain_.ask({.system = system(),
                                             .request = prompt,
                                             .privacy = Privacy::thisComputer,
                                             .maxTokens = 300,
                                             .patience = patience,
                                             .schema = schema});
    co_return answer ? std::optional(answer->text) : std::nullopt;
}

Task<std::optional<BrainDecision>> VeboBrain::decide(QString utterance, ContextSnapshot snapshot) {
    // The request comes last, after the context it may refer to.
    const QString prompt = snapshot.render(contextLimit) + "\n\n" +
                           localized({"RICHIESTA: ", "REQUEST: "}) + utterance;
    const auto answer = co_await ask(prompt, 8s, decisionSchema());
    // A missing answer is read as empty text and so ends like one without JSON: no decision. Any
    // object will do here, since the fields are read leniently below.
    const auto json =
        lastJsonObject(answer.value_or(QString()), [](const QJsonObject &) { return true; });
    // Logs only whether there was a decision, not what the user said.
    qCInfo(brainLog) << (json ? "decided" : "no decision");
    if (!json)
        co_return std::nullopt;
    // A field that is missing or isn't a string becomes an empty text.
    const auto text = [&](const char *name) {
        return json->object[QLatin1StringView(name)].toString();
    };
    // An unknown or missing action counts as delegate. The other fields are passed on as the model
    // wrote them, so a project named here need not exist.
    co_return BrainDecision{
        .action = enumFromName<BrainDecision::Action>(text("action"))
                      .value_or(BrainDecision::Action::delegate),
        .agent = text("agent"),
        .project = text("project"),
        .session = text("session"),
        .speech = text("speech"),
    };
}

Task<std::optional<QString>> VeboBrain::reply(QString text) {
    const Text prompt{
        "L'utente ti dice: «%1». Rispondi come Vebo, in italiano, con una sola frase breve e "
        "simpatica. Niente elenchi.",
        "The user says: «%1». Reply as Vebo with one short, friendly sentence. No lists."};
    // The user's words go in by replace(), which doesn't look at them again, so a "%1" that he
    // says stays as it is. This isn't a coroutine itself: ask() takes its arguments by value, so
    // nothing here has to outlive the return.
    return ask(localized(prompt).replace("%1", text), 6s);
}

} // namespace vebo
