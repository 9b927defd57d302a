#include "answers/live_prompt.h"

#include "base/text.h"

namespace vebo::LivePrompt {

static QString withContext(const QString &prompt, const LiveQuestion &question) {
    if (question.context.isEmpty())
        return prompt;
    constexpr Text header{"\n\nConversazione recente:\n", "\n\nRecent conversation:\n"};
    return prompt + header.in(question.language) + question.context;
}

BrainQuestion answer(const LiveQuestion &question) {
    static constexpr Text form[] = {
        {"Qualcuno sta facendo domande all'utente dal vivo, in chiamata o di persona, per esempio "
         "mentre studia. Rispondi per l'utente.",
         "Someone is asking the user questions live, on a call or in person, for example while "
         "studying. Answer for the user."},
        {"La domanda è una trascrizione automatica e può contenere errori di riconoscimento: "
         "capisci l'intenzione più probabile usando l'argomento e la conversazione.",
         "The question is an automatic transcription and may contain recognition errors: work out "
         "the most likely intent from the topic and the conversation."},
        {"Scrivi esattamente così:", "Write exactly:"},
        {"ARGOMENTO: <materia · sotto-argomento>", "TOPIC: <subject · sub-topic>"},
        {"DOMANDA: <la domanda corretta, nella sua lingua>",
         "QUESTION: <the corrected question, in its language>"},
        {"<la risposta>", "<the answer>"},
        {"Domande puntuali: una o due frasi, al massimo 35 parole, il fatto chiave per primo. "
         "Richieste aperte (parlami di, spiega, confronta, descrivi, approfondisci): 3–5 punti "
         "brevi, ognuno su una riga che inizia con «• », in tutto al massimo 70 parole. Qui sii "
         "breve: per approfondire c'è un pannello a parte.",
         "Factual questions: one or two sentences, at most 35 words, key fact first. Open requests "
         "(tell me about, explain, compare, describe, discuss): 3–5 short points, each on a line "
         "starting with \"• \", at most 70 words in all. Keep it short here: there's a separate "
         "panel for details."},
        {"Rispondi in italiano, senza premesse né altra formattazione.",
         "Answer in English, with no preamble or other formatting, even if the conversation so far "
         "was in another language."},
    };
    static constexpr Text openTopic{
        "Ricava l'argomento dalla conversazione e restaci: una parola ambigua va letta nella "
        "materia di cui si sta parlando.",
        "Work out the topic from the conversation and stick to it: an ambiguous word means what it "
        "means in that subject."};
    static constexpr Text fixedTopic{
        "L'utente ha fissato l'argomento: %1. Interpreta ogni domanda dentro questo argomento e "
        "non cambiarlo.",
        "The user set the topic: %1. Read every question within it and don't change it."};
    static constexpr Text knownTopic{
        "Argomento finora: %1. Interpreta ogni domanda dentro questo argomento (per esempio, in "
        "informatica «classe» è una classe di un linguaggio di programmazione); cambialo solo se "
        "la conversazione passa chiaramente ad altro.",
        "Topic so far: %1. Read every question within it (in computing, a \"class\" is a "
        "programming class); change it only if the conversation clearly moves on."};
    static constexpr Text mayBeNone{
        "L'ultima frase potrebbe non essere una domanda: se non è una domanda o una richiesta "
        "rivolta all'utente (affermazioni, annunci dell'argomento, commenti, risposte), scrivi "
        "soltanto SKIP.",
        "The last line may not be a question: if it isn't a question or request for the user "
        "(statements, topic announcements, comments, replies), write only SKIP."};

    const Language language = question.language;
    QStringList lines;
    for (const Text &line : form)
        lines += line.in(language);
    const Text &topic = !question.topic ? openTopic : question.topicFixed ? fixedTopic : knownTopic;
    lines += topic.in(language).replace("%1", question.topic.value_or(QString()));
    if (question.judging)
        lines += mayBeNone.in(language);
    BrainQuestion asked{.system = withContext(lines.join('\n'), question),
                        .request = question.question,
                        .privacy = Privacy::thisComputer,
                        .maxTokens = 200};
    for (const auto &[earlier, answer] : question.recent)
        asked.earlier.append({earlier, answer});
    return asked;
}

BrainQuestion details(const LiveQuestion &question, const QString &answer) {
    static constexpr Text task{
        "Spiega in dettaglio la risposta alla domanda, per chi sta studiando.",
        "Explain the answer to the question in detail, for someone studying."};
    static constexpr Text topic{" Resta nell'argomento: %1.", " Stay within the topic: %1."};
    static constexpr Text form{
        " Struttura: brevi titoli che iniziano con «## », punti elenco che iniziano con «- », un "
        "esempio concreto della materia. Blocchi di codice tra ``` solo se l'argomento è "
        "programmazione o informatica, mai per altre materie; formule in testo semplice. 150–350 "
        "parole, in italiano, senza premesse.",
        " Structure: short headings starting with \"## \", bullet points starting with \"- \", one "
        "concrete example from the subject. Code blocks between ``` only when the topic is "
        "programming or computing, never for other subjects; formulas in plain text. 150–350 "
        "words, in English, no preamble."};
    const Language language = question.language;
    QString prompt = task.in(language);
    if (question.topic)
        prompt += topic.in(language).replace("%1", *question.topic);
    static constexpr Text request{"Domanda: %1\nRisposta breve già data: %2",
                                  "Question: %1\nShort answer already given: %2"};
    return {.system = withContext(prompt + form.in(language), question),
            .request = request.in(language).arg(question.question, answer),
            .privacy = Privacy::thisComputer,
            .maxTokens = 900};
}

} // namespace vebo::LivePrompt
