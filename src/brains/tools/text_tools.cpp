/*
 * Declares the tools that look at, write or draw something for the user, each with its texts in
 * Italian and English and a way to make a deed of the arguments. The tools with one free text are
 * built by forText, while look and write_text read their arguments here. Reading does more than
 * fetch a value: ToolArgs notes which fields were asked for and can list the rest as unread.
 */
#include "base/visible_text.h"
#include "brains/tools/tool_families.h"

namespace vebo {

/// The text as the brain wrote it, but for what nobody would see in it.
static MadeDeed writeText(const ToolArgs &args) {
    // This takes value() and not string(), which would trim the text and squeeze the spaces of a
    // single line. A value that is no JSON string comes out empty here and so makes no deed.
    const QString text = withoutHidden(args.value("text").toString());
    const auto subject = args.string("subject");     // of an email
    // The results are dropped on purpose. Asking notes the field as read, so a receiver that the
    // brain adds doesn't turn up in unread().
    for (const char *receiver : {"to", "recipient"}) // whom the user sends it to
        (void)args.string(receiver);
    // The subject becomes a first line, with an empty one after it, as in "Subject: Lunch", "",
    // "Dear all".
    const QString whole =
        subject ? localized("Oggetto: ", "Subject: ") + *subject + "\n\n" + text : text;
    // The body is tested and not the whole, so a subject alone writes nothing. A missing or
    // unknown place stays an empty optional in the deed.
    return text.trimmed().isEmpty()
               ? std::nullopt
               : MadeDeed(deed::Write{whole, args.choice<WritePlace>("place")});
}

ToolFamily textTools() {
    return {
        {.name = "look",
         .description = {"Legge il testo su cui lavorare quando l'utente dice \"questo\": screen = "
                         "la finestra in primo piano, selection = testo selezionato, clipboard = "
                         "appunti",
                         "Reads the text to work on when the user says \"this\": screen = the "
                         "front window, selection = selected text, clipboard = clipboard"},
         .parameters = {{"source", oneOf<LookSource>(), true}},
         .deed =
             [](const ToolArgs &args) {
                 // choice() wants the exact name of a source, so any other word reaches holding()
                 // as an empty optional.
                 return holding<deed::Look>(args.choice<LookSource>("source"));
             }},
        forText<deed::ShowMe>(
            "show_me",
            {"Guarda lo schermo: risponde su ciò che si vede, anche foto e grafici, e "
             "indica comandi e pulsanti (request)",
             "Looks at the screen: answers about what can be seen, pictures and charts "
             "too, and points at controls and buttons (request)"},
            "request"),
        forText<deed::Walkthrough>(
            "walkthrough",
            {"Guida l'utente passo passo in un compito in un programma, come aggiungere "
             "un grafico (task)",
             "Guides the user step by step through a task in a program, such as adding "
             "a chart (task)"},
            "task"),
        forText<deed::AgentTask>(
            "operate_program",
            {"Usa il programma aperto al posto dell'utente: clicca pulsanti, compila campi, "
             "sceglie dai menu. Solo per ciò che nessun altro strumento fa (task)",
             "Works the open program for the user: clicks buttons, fills in fields, picks from "
             "menus. Only for what no other tool does (task)"},
            "task"),
        forText<deed::Draw>("draw",
                            {"Disegna qualcosa nel programma aperto (subject)",
                             "Draws something in the open program (subject)"},
                            "subject"),
        {.name = "write_text",
         .description = {"Dà all'utente un testo che ti chiede di scrivere o cambiare (lettere, "
                         "mail, messaggi). place: page = nel notch, cursor = dove scrive, se dice "
                         "\"qui\", marked = al posto di ciò che ha selezionato, latest = al posto "
                         "dell'ultimo testo che hai scritto",
                         "Gives the user a text they ask you to write or change (letters, emails, "
                         "messages). place: page = on the notch, cursor = where they type, if they "
                         "say \"here\", marked = in place of what they have selected, latest = in "
                         "place of the last text you wrote"},
         .parameters = {{.name = "text", .isRequired = true}, {"place", oneOf<WritePlace>()}},
         .deed = writeText},
    };
}

} // namespace vebo
