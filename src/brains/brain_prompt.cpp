/*
 * Composes the instructions for language models from fixed paragraphs, each in Italian and
 * English. Three of the four prompts append the facts they are given, and two of those also the
 * projects; the dispatcher's stands alone. Tool names, argument values and section labels are
 * plain words in these texts, so renaming a tool or a label elsewhere leaves the prompts naming
 * the old one.
 */
#include "brains/brain_prompt.h"

#include "base/enumeration.h"
#include "brains/online/upper_protocol.h"
#include "language/agent_names.h"

namespace vebo::BrainPrompt {

/// Those of the texts that there are, one below the other.
static QString blocks(QStringList texts) {
    // Without this, an empty text in the middle would leave a gap: "A", "" and "C" would be joined
    // with three empty lines between A and C instead of one. A null string counts as empty here
    // too, so callers can pass whatever they have.
    texts.removeAll("");
    return texts.join("\n\n");
}

/// How an answer is to sound.
static constexpr Text manner{
    "Sei Vebo, l'assistente vocale che vive nel notch di un computer Linux. Parli italiano in modo "
    "naturale, caldo e conciso: al massimo due frasi, niente elenchi, niente markdown, perché la "
    "risposta viene letta ad alta voce.\n",
    "You are Vebo, the voice assistant living in a Linux computer's notch. Speak naturally, warmly "
    "and briefly: at most two sentences, no lists, no markdown, because the reply is read "
    "aloud.\n"};

// The model is told to answer with a call and no words. Whatever isn't on the short list goes to a
// tool named escalate, so that tool has to be among those offered with this prompt; otherwise the
// model is left with an instruction it can't follow.
QString dispatcher(Language language) {
    static constexpr Text text{
        "Sei lo smistatore veloce di Vebo su un computer Linux. Se la richiesta è una di queste "
        "azioni semplici, chiama subito lo strumento giusto senza dire niente: aprire o chiudere "
        "un'app, musica, volume, play/pausa, calcoli, timer, impostazioni del computer. Per tutto "
        "il resto (domande, spiegazioni, consigli, ricerche, compiti in più passi, codice, "
        "progetti) chiama escalate. Non rispondere mai a parole.",
        "You are Vebo's quick dispatcher on a Linux computer. If the request is one of these "
        "simple actions, call the right tool at once without saying anything: open or quit an app, "
        "music, volume, play/pause, maths, timers, computer settings. For everything else "
        "(questions, explanations, advice, research, multi-step tasks, code, projects) call "
        "escalate. Never reply in words."};
    return text.in(language);
}

// Names no tool and forbids claiming that something was done, since a model without tools would
// otherwise be free to say that it has opened an app.
QString withoutTools(Language language, const QString &facts) {
    static constexpr Text text{
        "Rispondi a domande, dai consigli, traduci e conversa. Sul computer non puoi fare nulla: "
        "se l'utente te lo chiede, di' che con questo modello non puoi, e non dire mai di averlo "
        "fatto.",
        "Answer questions, give advice, translate and converse. You can't do anything on the "
        "computer: if the user asks for that, say that you can't with this model, and never claim "
        "to have done it."};
    // `manner` ends with a line break, so the task starts on its own line within the same block.
    // The facts follow after an empty line, or not at all.
    return blocks({manner.in(language) + text.in(language), facts});
}

// The order of the parts matters: the manner and introduction, one bullet for each rule, the
// closing paragraph, then facts and projects. The rule for memory and the closing paragraph both
// point to what is listed "below", so facts and projects have to stay at the end.
QString system(Language language, const QString &facts, const QString &projects) {
    // Promises the model that date and time are in the user's message. The snapshot's time lines
    // carry them; a message sent without these would leave the model guessing. The text ends with
    // a colon because the bullets follow directly.
    static constexpr Text introduction{
        "Rispondi TU direttamente quando puoi: domande, definizioni, consigli, traduzioni, "
        "conversazione, data e ora (sono nel messaggio dell'utente).\nPer i calcoli usa sempre lo "
        "strumento calculate. Per domande di cultura generale non usare web_search: rispondi "
        "tu.\nQuando uno strumento ti restituisce dei dati, rispondi alla domanda usando quei "
        "dati, in breve.\nUsa uno strumento solo quando serve:",
        "Answer YOURSELF whenever you can: questions, definitions, advice, translations, "
        "conversation, date and time (they are in the user's message).\nFor maths always use the "
        "calculate tool. Don't use web_search for general-knowledge questions: answer "
        "yourself.\nWhen a tool returns data, answer the question from that data, briefly.\nUse a "
        "tool only when needed:"};
    // Each entry is one bullet, Italian first, as in the fields of Text. Neighbouring literals
    // join, so a comma missing between the two languages would still compile: the Italian text
    // would then hold both, and the English one would be empty. The calendar rule quotes "Prossimi
    // giorni" and "Next days", the labels that the snapshot writes before its list of dates; they
    // have to be changed together.
    static constexpr Text rules[] = {
        {"azioni sul computer: aprire o chiudere app, cercare sul web (solo se richiesto), musica, "
         "volume, play/pausa",
         "computer actions: open or quit apps, web search (only when asked), music, volume, "
         "play/pause"},
        {"delegate: SOLO per lavoro sul codice in un progetto (task: tutto quello che c'è da fare) "
         "oppure quando l'utente chiede esplicitamente {agents}",
         "delegate: ONLY for code work in a project (task: all that is to be done) or when the "
         "user explicitly asks for {agents}"},
        {"jobs: stato, stop o resoconto (\"cosa ha fatto?\") dei lavori degli agenti",
         "jobs: status, stop or report (\"what did it do?\") of the agents' jobs"},
        {"timer: timer (seconds) e sveglie (time HH:mm); per \"ricordami di… alle…\" usa "
         "reminders, non timer",
         "timer: countdowns (seconds) and alarms (time HH:mm); for \"remind me to… at…\" use "
         "reminders, not timer"},
        {"calendar e reminders: impegni e promemoria; date e ore sempre come \"YYYY-MM-DD HH:mm\", "
         "calcolate da \"Prossimi giorni\" nel messaggio; \"ricordami di X alle Y\" è reminders "
         "add",
         "calendar and reminders: events and reminders; dates always as \"YYYY-MM-DD HH:mm\", "
         "computed from \"Next days\" in the message; \"remind me to X at Y\" is reminders add"},
        {"look per leggere lo schermo, il testo selezionato o gli appunti quando l'utente dice "
         "\"questo\", \"quello che vedo\", \"il testo selezionato\", \"quello che ho copiato\"; "
         "write_text per ogni testo da comporre o cambiare, che non va letto ad alta voce; dopo "
         "write_text di' solo \"Ecco\"",
         "look to read the screen, the selected text or the clipboard when the user says \"this\", "
         "\"what I see\", \"the selected text\", \"what I copied\"; write_text for any text "
         "to compose or change, which isn't to be read aloud; after write_text just say \"Here it "
         "is\""},
        {"files: cercare un file, una foto o una cartella sul computer (find) e aprirlo (open)",
         "files: find a file, photo or folder on the computer (find) and open it (open)"},
        {"memory: SOLO quando l'utente ti chiede di ricordare o dimenticare un'informazione su di "
         "sé; per rispondere usa le cose che ricordi, elencate qui sotto",
         "memory: ONLY when the user asks you to remember or forget something about them; to "
         "answer, use the things you remember, listed below"},
        {"weather: meteo e previsioni (anche domande come \"mi serve l'ombrello?\")",
         "weather: weather and forecasts (also questions like \"do I need an umbrella?\")"},
        {"computer_settings: batteria, modalità scura, luminosità, Wi-Fi; run_shortcut per i "
         "comandi rapidi dell'utente; make_note per salvare una nota",
         "computer_settings: battery, dark mode, brightness, Wi-Fi; run_shortcut for the user's "
         "shortcuts; make_note to save a note"},
        {"show_me per domande su ciò che si vede sullo schermo, immagini comprese, e su dov'è un "
         "comando; walkthrough per guidare l'utente passo passo in un programma; se vuole che lo "
         "faccia tu, fatti dire «fallo per me: …»",
         "show_me for questions about what can be seen on the screen, pictures included, and where "
         "a control is; walkthrough to guide the user step by step in a program; to have you do "
         "it, have the user say “do it for me: …”"},
        {"usage: consumo e limiti degli agenti (token, costo stimato, limiti)",
         "usage: the agents' usage and limits (tokens, estimated cost, limits)"},
        {"git: dopo il lavoro di un agente: cosa ha cambiato (summary), mostra le modifiche "
         "(show), commit, push, pr, merge del worktree",
         "git: after an agent's job: what changed (summary), show the changes (show), commit, "
         "push, pr, merge the worktree"},
    };
    // PROGETTI and PROJECTS are the headings that renderProjects() writes, so they must agree with
    // it. The values "continue" and "new" stay untranslated in the Italian text, as they are
    // arguments for the tool and not words for the user.
    static constexpr Text end{
        "Per delegate usa solo i PROGETTI elencati qui sotto; se la richiesta continua il lavoro "
        "della conversazione usa session \"continue\", altrimenti \"new\". Se non è chiaro il "
        "progetto, chiedilo con una domanda breve.",
        "For delegate only use the PROJECTS listed below; if the request continues the "
        "conversation's work use session \"continue\", otherwise \"new\". If the project is "
        "unclear, ask with a short question."};

    // Chat agents come before coding agents. The names are looked up at each call, so the rule for
    // delegate follows displayNames() and needs no change here when an agent is added. The spaces
    // around the conjunctions belong to them.
    const QString agents = enumeration(
        displayNames(AgentKind::chat) + displayNames(AgentKind::coding), language, {" o ", " or "});
    QStringList lines{manner.in(language) + introduction.in(language)};
    // in() makes a new string each time, so filling the placeholder leaves the constant rule as it
    // is. Rules without {agents} pass unchanged.
    for (const Text &rule : rules)
        lines += "- " + rule.in(language).replace("{agents}", agents);
    lines += end.in(language);
    // Single line breaks keep the introduction, bullets and closing paragraph together as one
    // block; empty lines set off just the facts and the projects.
    return blocks({lines.join('\n'), facts, projects});
}

// For a model that can't be given tool definitions apart from the text: the tools are listed in
// the prompt itself, and the model asks for them in JSON at the end of its answer. The sentence to
// say comes first, so that it can be told from the actions after it.
QString withToolsInText(Language language, const QList<QJsonObject> &tools, const QString &facts,
                        const QString &projects) {
    // Doesn't use `manner` but has its own description of the role, which allows two or three
    // sentences, rules out emoji and asks for the user's language. A change to how Vebo sounds
    // therefore has to be made in both places. The braces of the JSON pattern are literal, as
    // nothing is substituted in this text.
    static constexpr Text task{
        "Sei Vebo, l'assistente vocale che vive nel notch di un computer Linux. La risposta viene "
        "letta ad alta voce: parla in modo naturale, caldo e conciso, al massimo due o tre frasi, "
        "senza elenchi, markdown o emoji, nella lingua dell'utente. Rispondi tu quando puoi: "
        "domande, spiegazioni, consigli, traduzioni, conversazione. Data, ora e contesto sono nel "
        "messaggio.\n"
        "Per agire sul computer usa gli strumenti di Vebo: scrivi prima la frase da dire, poi in "
        "fondo un solo JSON {\"actions\": [{\"tool\": \"nome\", \"args\": {...}}]}. Niente JSON se "
        "non per le azioni. Per il lavoro sul codice in un progetto usa delegate con un progetto "
        "dell'elenco; se il progetto non è chiaro, chiedilo. Di' che una "
        "cosa è fatta solo se ne chiami lo strumento; dopo che uno strumento ti ha dato dei dati "
        "puoi ancora agire. Per un compito dentro un altro programma fatti dire «fallo per me: "
        "…». Non inventare dati personali.\n"
        "Strumenti:\n",
        "You are Vebo, the voice assistant living in a Linux computer's notch. Your reply is read "
        "aloud: speak naturally, warmly and briefly, two or three sentences at most, no lists, "
        "markdown or emoji, in the user's language. Answer yourself when you can: questions, "
        "explanations, advice, translations, conversation. Date, time and context are in the "
        "message.\n"
        "To act on the computer use Vebo's tools: write the sentence to say first, then at the end "
        "one JSON {\"actions\": [{\"tool\": \"name\", \"args\": {...}}]}. No JSON except for "
        "actions. For code work in a project use delegate with a project from the list; if the "
        "project is unclear, ask. Say that something is done only when you call its tool; after a "
        "tool has given you data you may still act. For a task inside another program have the "
        "user say “do it for me: …”. Never invent personal data.\n"
        "Tools:\n"};
    // The task ends with the heading for the tools and a line break, so the list must be appended
    // directly; as a block of its own it would be cut off from its heading by an empty line.
    return blocks({task.in(language) + UpperProtocol::toolList(tools), facts, projects});
}

} // namespace vebo::BrainPrompt
