#include "language/sentences/slots.h"

#include <algorithm>

#include "language/drawing_subjects.h"
#include "language/screen_request.h"
#include "language/sentences/phrasing.h"
#include "language/text_request.h"
#include "language/vocabulary/computer.h"
#include "language/vocabulary/screen.h"
#include "language/vocabulary/selection.h"
#include "language/vocabulary/time.h"
#include "language/vocabulary/writing.h"

namespace vebo::sentences {

namespace {

/// What may follow what is asked for: "are set", "ho".
bool isSmall(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase small[] = {
        "i",         "my",       "me",        "the",     "a",     "an", "any",
        "some",      "all",      "do",        "have",    "got",   "is", "are",
        "there",     "been",     "set",       "on",      "for",   "in", "many",
        "something", "anything", "scheduled", "planned", "still", "ho", "mio",
        "mia",       "miei",     "mie",       "il",      "la",    "le", "per",
        "qualche",   "qualcosa", "ci",        "sono",    "c",     "e",  "di"};
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], small))
            return false;
    return true;
}

/// The beginning of a question, in small words alone: "do I have any", "quali".
bool isAsking(const Words &words, const ParseContext &context) {
    constexpr V::Phrase openings[] = {"what",   "which",  "is",       "are", "do",
                                      "has",    "any",    "anything", "che", "quali",
                                      "quanti", "quante", "ho",       "c",   "ci"};
    const bool isHowMany = words.count() > 1 && words[0] == "how" && words[1] == "many";
    return (isHowMany || isOneOf(words[0], openings)) &&
           (words.count() == 1 || isSmall(words.from(1), context));
}

/// What is typed as it stands: no kind of text, addressee or place is named, and nothing that only
/// the conversation tells.
bool isDictated(const Words &words, const ParseContext &context) {
    static const Phrasing described(
        "(un|uno|una|il|lo|la|l|gli|le|qualcosa|che|come|qui|qua|meglio|piu|meno) [{text}]|"
        "(a|ad|al|alla|allo|ai|agli|alle|su|sul|sulla|nel|nella|in|quello che) {text}|"
        "(questo|questa|gli) [{text}]|{count} {text} (per|su|sul|sullo|sulla|sull) {text}|"
        "{text} (sulla|nella|alla|sul|nel) [mia|mio] (lista|nota|agenda|calendario|documento|mail|"
        "modulo|campo|casella) [{text}]",
        "(a|an|the|some|something|that|how|down|back|here|out|up|note) [{text}]|"
        "(to|in|on|about) {text}|(this|it|him|her|them|me|of|what|better|faster|slower|bigger|"
        "smaller) [{text}]|<of somebody> [{text}]|<family> {text}|{count} {text} (about|for|on) "
        "{text}|{text} (on|in|to) (the|my) [{text}] (list|notes|calendar|diary|document|form|"
        "field|box|email|chat)|{text} (on|in) the (next line|(search|address) bar)");
    // "my mom a letter"
    constexpr V::Phrase subjects[] = {"i",    "we", "you", "he", "she",
                                      "they", "it", "ti",  "vi", "ho"};
    if (words[0] == "i" && words.count() > 1 && words[1].ends_with('i')) // "i numeri", but "I will"
        return false;
    for (int i = 1; i + 1 < std::min(words.count(), 6) && !isOneOf(words[0], subjects); ++i)
        if (isOneOf(words[i], V::indefiniteArticles) && isOneOf(words[i + 1], V::kindsOfText))
            return false;
    // "My boss that I'm late", but "my train is late"
    static const Phrasing sayings("a (presto|dopo|piu tardi|{day})",
                                  "(<of somebody> {title}|<family>) (is|isn t|are|was|"
                                  "has|had|will|won t|can|can t|s|needs) {text}");
    if (sayings.fits(words, context))
        return true;
    constexpr V::Phrase titles[] = {"mr", "mrs", "ms", "miss", "dr", "professor"};
    const Words name = words.skip(titles);
    if (name.count() > 2 && name[1] == "that" && !isOneOf(name[0], subjects)) // "Anna that I …"
        return false;
    return !words.first(std::min(words.count(), 3)).containsAnyOf(V::kindsOfText) &&
           !words.suffix(V::herePhrases) && !described.fits(words, context);
}

/// "in modo più formale", "saying yes"
bool isManner(const Words &words, const ParseContext & /*context*/) {
    const bool isAdverb = words.count() == 1 && words[0].ends_with("ly"); // "politely"
    return isAdverb || isOneOf(words[0], V::instructionStarters) ||
           TextRequest::change(words.written()); // "shorter", but not "bigger"
}

/// "the save button"
bool isControl(const Words &words, const ParseContext &context) {
    static const Phrasing controls(
        "[il|lo|la|l|i|le|un|una] (<pulsante> [[di|del|della|per] {text}]|menu)",
        "[the|a|an|this|that] ([{text}] <button>|menu)|the <button> (for|to|of|called|named|marked|"
        "labelled|labeled|saying|that says|which says|with the (word|words|text|label)) {text}");
    return controls.fits(words, context);
}

/// One that the program in front has.
bool isControlInFront(const Words &words, const ParseContext &context) {
    return context.isControl && context.isControl(words.normalized());
}

/// With its whole name, and no question about it
bool isNamedInFront(const Words &words, const ParseContext &context) {
    return context.isNamedControl && !words.request().text().endsWith('?') &&
           context.isNamedControl(words.normalized());
}

/// "ruotare l'immagine qui"
bool isTaskHere(const Words &words, const ParseContext & /*context*/) {
    const Words task = words.before(V::herePhrases);
    constexpr V::Phrase places[] = {"from", "to", "near", "around", "over", "da", "fino", "vicino"};
    return task && !isOneOf(task[task.count() - 1], places); // "how do I get home from here"
}

/// What only a computer has makes the task one that can be shown on its screen.
bool isComputerTask(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase digital[] = {"file",     "files",        "pdf",      "app",
                                     "browser",  "email",        "document", "documento",
                                     "password", "software",     "form",     "settings",
                                     "modulo",   "impostazioni", "page",     "pagina"};
    constexpr V::Phrase toFile[] = {"how to file", "to file", "file my", "file your", "filing"};
    bool isAboutPane = false;
    for (int i = 0; i < words.count() && !isAboutPane; ++i)
        isAboutPane = meaningOf(words[i], V::settingsPanes);
    const bool isVerb = words.prefix(toFile) > 0; // "how to file my taxes"
    return isAboutPane || (words.containsAnyOf(digital) && !isVerb) ||
           words.holds(V::herePhrases) || words.holds(V::aboutTheScreen);
}

/// "apri le impostazioni"
bool isOrder(const Words &words, const ParseContext & /*context*/) {
    return ScreenRequest::kind(words.written()) == ScreenRequest::Kind::act;
}

bool isDrawn(const Words &words, const ParseContext & /*context*/) {
    // On the screen, or in the mind: "a plan for my week".
    constexpr V::Phrase others[] = {"around", "intorno", "attorno", "between", "tra", "fra"};
    return !words.containsAnyOf(V::uiWords) && !words.containsAnyOf(others) &&
           !words.containsAnyOf(V::possessives) && !words.containsAnyOf(V::dayWords) &&
           (isOneOf(words[0], V::indefiniteArticles) || DrawingSubjects::symbol(words.written()));
}

constexpr Slot table[] = {
    {"asking", isAsking, 7, ""},
    {"small", isSmall, 4, ""},
    {"dictated", isDictated, 40, "", true, FreeWords::Kind::name},
    {"language", isIn<V::languages>, 1, "italian|english"},
    {"manner", isManner, 12, "shorter|longer|more formal|saying yes"},
    {"control", isControl, 8, "the (save|print) button|the settings"},
    {"front control", isControlInFront, 8, ""},
    {"named control", isNamedInFront, 8, ""},
    {"task here", isTaskHere, 14, "export this as a pdf|save this file"},
    {"computer task", isComputerTask, 14, "the settings|saving this file", true},
    {"order", isOrder, 20, "", true},
    {"drawn", isDrawn, 12, "a cat|a house", false, FreeWords::Kind::thing},
};

} // namespace

const std::span<const Slot> phraseSlots = table;

} // namespace vebo::sentences
