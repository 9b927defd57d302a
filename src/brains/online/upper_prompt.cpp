/*
 * Builds the system prompt for online models from the fixed task, the list of tools, the facts and
 * the projects. The task is written in both languages, and UpperProtocol supplies the tool list.
 */
#include "brains/online/upper_prompt.h"

#include "brains/online/upper_protocol.h"

namespace vebo::UpperPrompt {

QString system(Language language, const QList<QJsonObject> &tools, const QString &facts,
               const QString &projects) {
    // Both languages must state the same rules. The JSON asked for here has the form in which
    // UpperProtocol::plain() writes earlier calls, so change the two together. The text also names
    // the tool delegate, which has to follow if that tool is renamed. It ends with the heading for
    // the tools, so nothing may come between it and the list.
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
    QStringList parts{task.in(language) + UpperProtocol::toolList(tools), facts, projects};
    // Joining an empty part would leave a second gap. With empty facts, the projects follow the
    // tools after a single blank line.
    parts.removeAll(QString());
    return parts.join("\n\n");
}

} // namespace vebo::UpperPrompt
