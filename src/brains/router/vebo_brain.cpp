#include "brains/router/vebo_brain.h"

#include <QJsonArray>

#include "base/enum_names.h"
#include "base/text.h"
#include "brains/brains_log.h"

namespace vebo {

namespace {

constexpr int callsPerSession = 8;
constexpr qsizetype contextLimit = 2400; ///< characters

constexpr Text instructions{
    "Sei Vebo, l'assistente vocale che vive nel notch di un computer Linux. Non svolgi tu il "
    "lavoro: per ogni richiesta decidi quale agente la riceve, in quale progetto e in quale "
    "sessione, e cosa dire ad alta voce.\n"
    "Agenti: claudeCode e codex lavorano sul codice dentro un progetto (una cartella). claude e "
    "chatgpt sono app di chat per domande generali, testi, idee.\n"
    "Regole:\n"
    "- Lavoro sul codice: claudeCode, a meno che l'utente nomini codex o il progetto abbia solo "
    "sessioni codex.\n"
    "- Usa solo nomi di progetto presenti in PROGETTI, scritti esattamente.\n"
    "- Se la richiesta continua un lavoro recente (MEMORIA, LAVORI, FOCUS) usa lo stesso agente e "
    "progetto con session \"continue\".\n"
    "- Un compito nuovo in un progetto usa session \"new\".\n"
    "- Domande generali senza progetto: agent \"claude\", oppure \"chatgpt\" se l'utente lo "
    "chiede.\n"
    "- Se non capisci in quale progetto: action \"clarify\" e chiedi quale progetto.\n"
    "- speech: una frase breve e naturale in italiano, massimo 20 parole, per esempio \"Ok, lo "
    "chiedo a Claude Code su giardino.\"\n"
    "Scrivi speech sempre in italiano.",
    "You are Vebo, the voice assistant living in a Linux computer's notch. You don't do the work "
    "yourself: for every request you decide which agent gets it, in which project and session, and "
    "what to say aloud.\n"
    "Agents: claudeCode and codex work on code inside a project (a folder). claude and chatgpt are "
    "chat apps for general questions, writing and ideas.\n"
    "Rules:\n"
    "- Code work: claudeCode, unless the user names codex or the project only has codex sessions.\n"
    "- Only use project names listed under PROJECTS, spelled exactly.\n"
    "- If the request continues recent work (MEMORY, JOBS, FOCUS) use the same agent and project "
    "with session \"continue\".\n"
    "- A new task in a project uses session \"new\".\n"
    "- General questions without a project: agent \"claude\", or \"chatgpt\" if the user asks for "
    "it.\n"
    "- If the project is unclear: action \"clarify\" and ask which project.\n"
    "- speech: one short natural sentence, at most 20 words, e.g. \"Okay, asking Claude Code in "
    "giardino.\""};

/// "Codex su giardino"
QString place(const std::optional<QString> &project) {
    return project ? localized({" su ", " in "}) + *project : QString();
}

/// Coding agents first.
QStringList agentNames() {
    QStringList coding, chats;
    for (const AITarget agent : enumValues<AITarget>)
        (isCLI(agent) ? coding : chats) += enumName(agent);
    return coding + chats;
}

/// The form of a decision.
QJsonObject decisionSchema() {
    const auto text = [](const char *description, const QStringList &allowed = {}) {
        QJsonObject schema{{"type", "string"}, {"description", description}};
        if (!allowed.isEmpty())
            schema["enum"] = QJsonArray::fromStringList(allowed);
        return schema;
    };
    const QJsonObject properties{
        {"action", text("delegate: give the work to an agent. clarify: ask one short question when "
                        "the project is unclear.",
                        {"clarify", "delegate"})},
        {"agent", text("Agent that receives the work", agentNames() + QStringList("none"))},
        {"project", text("Exact project name from the projects list, or empty when the request is "
                         "not about a project")},
        {"session", text("new, continue, or a session id from the projects list")},
        {"speech", text("What Vebo says aloud: one short natural sentence, at most 20 words, in "
                        "the user's language")},
    };
    return {{"type", "object"},
            {"properties", properties},
            {"required", QJsonArray::fromStringList(properties.keys())}};
}

} // namespace

VeboBrain::VeboBrain(OnDeviceModel &model, Clock &clock, QString memoryPath)
    : model_(model)
    , clock_(clock)
    , memoryPath_(std::move(memoryPath))
    , memory_(BrainMemory::load(memoryPath_)) {}

QString VeboBrain::statusDescription() const {
    return isAvailable() ? localized("Attivo sul computer", "Running on this computer")
                         : localized("Non disponibile: il sistema non ha un modello proprio",
                                     "Unavailable: the system has no model of its own");
}

void VeboBrain::remember(const QString &said, const QString &did, const WorkedOn &about) {
    memory_.record({said, did, clock_.now()}, about);
    memory_.save(memoryPath_);
}

std::unique_ptr<VeboBrain::Session> VeboBrain::takeSession() {
    if (!session_ || calls_ >= callsPerSession) {
        session_ = model_.start(localized(instructions));
        calls_ = 0;
    }
    return std::move(session_);
}

template <typename Answer>
Task<std::optional<Answer>> VeboBrain::run(milliseconds limit, Question<Answer> ask) {
    const TaskQueue::Place place(queue_);
    co_await place.first();
    if (!isAvailable()) // the question before this one may have waited in vain
        co_return std::nullopt;
    constexpr int attempts = 2;
    for (int attempt = 0; attempt < attempts; ++attempt) {
        // A session whose last question found no answer is of no more use, so only success puts it
        // back.
        std::unique_ptr<Session> session = takeSession();
        if (!session)
            break;
        ++calls_;
        auto answer = co_await withTimeLimit(clock_, limit, ask(*session));
        if (!answer) {
            qCWarning(brainLog) << "model timeout after" << limit.count() << "ms";
            session.reset();
            model_.noteTimeOut();
            break;
        }
        if (*answer) {
            session_ = std::move(session);
            co_return **std::move(answer);
        }
        qCWarning(brainLog) << "model error, attempt" << attempt << answer->error().detail;
    }
    co_return std::nullopt;
}

Task<std::optional<QString>> VeboBrain::write(milliseconds limit, QString prompt) {
    return run<QString>(limit, [prompt](Session &session) { return session.respond(prompt); });
}

Task<std::optional<BrainDecision>> VeboBrain::decide(QString utterance, ContextSnapshot snapshot) {
    const QString prompt = snapshot.render(contextLimit) + "\n\n" +
                           localized({"RICHIESTA: ", "REQUEST: "}) + utterance;
    const milliseconds start = clock_.uptime();
    const auto answer = co_await run<QJsonObject>(
        8s, [prompt](Session &session) { return session.respond(prompt, decisionSchema()); });
    qCInfo(brainLog) << "decide" << (clock_.uptime() - start).count() << "ms"
                     << (answer ? "decided" : "nothing");
    if (!answer)
        co_return std::nullopt;
    const auto text = [&](const char *name) {
        return (*answer)[QLatin1StringView(name)].toString();
    };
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
    return write(6s, localized(prompt).replace("%1", text));
}

Task<std::optional<QString>> VeboBrain::narrate(NarrationEvent event) {
    const Text finished{
        "EVENTO: %1 ha finito%2. Testo finale dell'agente:\n«%3»\nScrivi una o due frasi brevi in "
        "italiano da dire ad alta voce per riassumere il risultato. Niente markdown, niente "
        "codice, niente elenchi.",
        "EVENT: %1 finished%2. The agent's final text:\n«%3»\nWrite one or two short sentences to "
        "say aloud summarising the result. No markdown, no code, no lists."};
    const Text failed{
        "EVENTO: %1 ha avuto un errore%2: «%3». Dillo all'utente in una frase breve in italiano.",
        "EVENT: %1 hit an error%2: «%3». Tell the user in one short sentence."};
    return write(patience, localized(event.failed ? failed : finished)
                               .arg(displayName(event.agent), place(event.project), event.text));
}

Task<std::optional<QString>> VeboBrain::status(ContextSnapshot snapshot) {
    const Text question{
        "DOMANDA: come vanno i lavori? Rispondi a voce in una o due frasi brevi in italiano, "
        "citando agenti e progetti.",
        "QUESTION: how are the jobs going? Answer aloud in one or two short sentences, naming "
        "agents and projects."};
    return write(2s, snapshot.render(contextLimit) + "\n\n" + localized(question));
}

} // namespace vebo
