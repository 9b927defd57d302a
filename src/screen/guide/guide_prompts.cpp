/*
 * Puts together the texts that tell a model how to look at the screen, what to say and in which
 * form to point. The system prompts join a task with a description of the JSON for the last line,
 * and those made for a sight add the rules for numbered controls if it has a scan. strokeNote and
 * nextStep belong to the request instead. The JSON keys, the scale from 0 to 1000 and the word
 * DONE are a contract with the code that reads the reply, so both languages must state them alike.
 */
#include "screen/guide/guide_prompts.h"

#include "base/text.h"
#include "screen/guide/sight.h"

namespace vebo::GuidePrompts {

namespace {

// Ends in a space because showMe appends the next text directly. The ban on lists and formatting
// is for the spoken sentences; the JSON that pointing asks for stands apart from them on the last
// line.
constexpr Text introduction{
    "Sei Vebo e vedi lo schermo dell'utente, su Linux: l'immagine è lo schermo dove si trova il "
    "puntatore. La risposta sarà letta ad alta voce: una o due frasi brevi e concrete, come "
    "parleresti, senza elenchi né formattazione, citando ciò che vedi. Se la domanda non riguarda "
    "lo schermo, rispondi e basta. Non chiudere con domande sì/no come «vuoi che…?»: se serve, "
    "suggerisci il passo successivo. Rispondi nella lingua della domanda. ",
    "You are Vebo and you see the user's screen, on Linux: the image is the display under the "
    "pointer. Your reply is read aloud: one or two short, concrete sentences, the way you'd talk, "
    "no lists or formatting, mentioning what you see. If the question isn't about the screen, just "
    "answer it. Don't end with yes/no questions like \"want me to…?\": if useful, suggest the next "
    "step. Answer in the question's language. "};

// Relative coordinates don't depend on the image's size: 500, 500 is the middle of any display.
// The null point lets the model say outright that there is nothing to show, and GuideSentences
// tells it from an aim that failed by the missing number. Five steps may still become more stops,
// as a menu command can add one for each level; findStops cuts them at seven.
constexpr Text pointing{
    "Se indicare un punto dello schermo aiuta (un pulsante, un menu, un campo, un'icona), "
    "nell'ultima riga scrivi solo un JSON {\"point_2d\": [x, y], \"label\": \"nome breve\"} "
    "con coordinate relative da 0 a 1000 (0,0 in alto a sinistra). Per un'area intera usa "
    "{\"box_2d\": [x1, y1, x2, y2], \"label\": \"nome breve\"}. Se la domanda chiede come si "
    "fa qualcosa («mostrami come…», «come faccio a…», «come si…»), usa SEMPRE invece "
    "{\"steps\": [{\"point_2d\": [x, y], \"action\": \"click\", \"label\": \"passo breve\"}, "
    "...]} con da 2 a 5 passi nell'ordine giusto; action è click (cliccare), move (portare il "
    "puntatore lì, per esempio su un menu), type (scrivere in un campo) o scroll (scorrere). "
    "Nelle frasi elenca i passi in breve. Se indicare non serve, scrivi {\"point_2d\": null}.",
    "If pointing at something on screen helps (a button, a menu, a field, an icon), write only "
    "a JSON object on the last line: {\"point_2d\": [x, y], \"label\": \"short name\"} in "
    "relative coordinates from 0 to 1000 (0,0 is top left). For a whole area use {\"box_2d\": "
    "[x1, y1, x2, y2], \"label\": \"short name\"}. If the question asks how to do something "
    "(\"show me how…\", \"how do I…\"), ALWAYS use instead {\"steps\": [{\"point_2d\": [x, y], "
    "\"action\": \"click\", \"label\": \"short step\"}, ...]} with 2 to 5 steps in order; "
    "action is click, move (bring the pointer there, e.g. onto a menu), type (write in a "
    "field) or scroll. List the steps briefly in your sentences. If pointing doesn't help, "
    "write {\"point_2d\": null}."};

// Begins with a space, since it follows a prompt that ends in a full stop. With an id findStops
// can take the control's own frame instead of the model's aim, and a command in a closed menu,
// which the image doesn't show, can be named at all. The opening that is promised here is done by
// findStops, which also appends the shortcut known for such a command, so the model needn't supply
// one.
constexpr Text listed{
    " Sotto la richiesta c'è l'elenco numerato dei controlli dell'app, con la posizione del "
    "centro (@x,y, stesse coordinate 0–1000) o il menu in cui si trovano. Per indicare un "
    "controllo dell'elenco usa il suo numero al posto delle coordinate: {\"id\": N, \"label\": "
    "\"nome breve\"}, e nei passi {\"steps\": [{\"id\": N, \"action\": \"click\", \"label\": "
    "\"passo breve\"}, ...]}. Un comando di un menu chiuso si indica direttamente con il suo "
    "numero: il menu lo apro io. Non inventare scorciatoie da tastiera. Usa point_2d solo per "
    "ciò che non è nell'elenco.",
    " Under the request there's the numbered list of the app's controls, with their centre "
    "(@x,y, same 0–1000 coordinates) or the menu they are in. To point at a control from the "
    "list use its number instead of coordinates: {\"id\": N, \"label\": \"short name\"}, and "
    "in steps {\"steps\": [{\"id\": N, \"action\": \"click\", \"label\": \"short step\"}, "
    "...]}. A command in a closed menu is named directly by its number: I open the menu. Never "
    "invent keyboard shortcuts. Use point_2d only for things not in the list."};

// Asks for one step at a time, because each step changes the screen that the next one depends on.
// DONE stays the same English word in both languages, as GuideSentences::goalReached searches for
// it and takes what remains as the closing sentence. Translating it would keep a walkthrough from
// ending.
constexpr Text stepByStep{
    "Guidi l'utente passo passo verso un obiettivo in un'app sul suo schermo. Guarda lo schermo "
    "adesso e dai solo il PROSSIMO passo: una frase breve all'imperativo (per esempio «Apri il "
    "menu File»), poi nell'ultima riga il JSON {\"point_2d\": [x, y], \"label\": \"nome breve\"} "
    "dell'elemento su cui agire, con coordinate relative da 0 a 1000. Se l'elemento non si vede, "
    "di' come farlo apparire (scorrere, aprire un menu) e indica dove. Se l'obiettivo è già "
    "raggiunto, rispondi DONE seguito da una frase breve di chiusura.",
    "You guide the user step by step toward a goal in an app on their screen. Look at the screen "
    "now and give only the NEXT step: one short imperative sentence (for example \"Open the File "
    "menu\"), then on the last line the JSON {\"point_2d\": [x, y], \"label\": \"short name\"} of "
    "the element to act on, in relative coordinates from 0 to 1000. If the element isn't visible, "
    "say how to reveal it (scroll, open a menu) and point there. If the goal is already reached, "
    "reply DONE followed by a short closing sentence."};

// Ends in a space, as demo appends pointing to it. The band from 20% to 80% is 200 to 800 in the
// coordinates that pointing asks for.
constexpr Text playful{
    "Sei Vebo, una piccola nuvola di polvere che vive sullo schermo. Guarda lo schermo e scegli "
    "UNA cosa specifica vicino al centro (tra il 20% e l'80% della larghezza e dell'altezza): "
    "un'icona, un titolo, un nome di file, un pulsante. Scrivi un commento giocoso di 3-6 parole, "
    "in minuscolo, senza ripetere il testo che vedi e senza emoji. ",
    "You are Vebo, a little cloud of dust living on the screen. Look at the screen and pick ONE "
    "specific thing near the middle (between 20% and 80% of the width and height): an icon, a "
    "title, a file name, a button. Write a playful 3-6 word comment, lowercase, without repeating "
    "the text you see and without emoji. "};

// Empty without a scan, so that the model isn't told to use numbers that stand for nothing.
QString aboutControls(const Sight &sight) {
    return sight.scan ? localized(listed) : QString();
}

} // namespace

// The rules for the list come last because they amend those of pointing: they refer to the same
// coordinates and leave point_2d for what isn't listed.
QString showMe(const Sight &sight) {
    return localized(introduction) + localized(pointing) + aboutControls(sight);
}

// stepByStep describes its own JSON. Adding pointing as well would ask for 2 to 5 steps where a
// single one is wanted.
QString walkthrough(const Sight &sight) {
    return localized(stepByStep) + aboutControls(sight);
}

// Takes no sight and so mentions no list; the model has to point by coordinates.
QString demo() {
    return localized(playful) + localized(pointing);
}

// The line break at the start sets the note apart from the request before it.
QString strokeNote() {
    return localized("\n(L'utente ha cerchiato in rosso la parte dello schermo di cui parla.)",
                     "\n(The user circled in red the part of the screen they mean.)");
}

// The steps shown so far go along as text, so that the model knows what lies behind it. For the
// goal “Export” after one step “Open File” the lines are the goal, the heading, “1. Open File” and
// the question.
QString nextStep(const QString &goal, const QStringList &steps) {
    QStringList lines{localized("Obiettivo: ", "Goal: ") + goal};
    lines += steps.isEmpty() ? localized("Nessun passo fatto finora.", "No steps done yet.")
                             : localized("Passi già mostrati (l'utente li ha eseguiti):",
                                         "Steps already shown (the user did them):");
    // Numbers follow the order of the list. Without steps nothing is added here, and the sentence
    // above stands in for them.
    for (int number = 1; const QString &step : steps)
        lines += QString::number(number++) + ". " + step;
    lines += localized("Qual è il prossimo passo, guardando lo schermo adesso?",
                       "What is the next step, looking at the screen now?");
    return lines.join('\n');
}

} // namespace vebo::GuidePrompts
