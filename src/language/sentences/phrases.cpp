#include "language/sentences/slots.h"

#include "language/drawing_subjects.h"
#include "language/screen_request.h"
#include "language/sentences/names.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/places.h"
#include "language/text_request.h"
#include "language/vocabulary/computer.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/screen.h"
#include "language/vocabulary/selection.h"
#include "language/vocabulary/time.h"

namespace vebo::sentences {

namespace {

/// "in modo più formale", "saying yes"
bool isManner(const Words &words, const ParseContext & /*context*/) {
    const bool isAdverb = words.count() == 1 && words[0].ends_with("ly"); // "politely"
    return isAdverb || isOneOf(words[0], V::instructionStarters) ||
           TextRequest::change(words.written()); // "shorter", but not "bigger"
}

/// "the save button"
bool isControl(const Words &words, const ParseContext &context) {
    static const Phrasing controls(
        "[il|lo|la|l|i|le|un|una] (<pulsante> [[di|del|della|per] {text}]|menu [{word}])",
        "[the|a|an|this|that] ([{text}] <button>|menu)|the button {text}|the <button> "
        "(for|to|of|called|named|marked|"
        "labelled|labeled|saying|that says|which says|with the (word|words|text|label)) {text}");
    return controls.fits(words, context);
}

/// One that the program in front has.
bool isControlInFront(const Words &words, const ParseContext &context) {
    return context.isControl && context.isControl(words.normalized());
}

/// "ruotare l'immagine qui", and not "get home from here"
bool isTaskHere(const Words &words, const ParseContext & /*context*/) {
    const Words task = words.before(V::herePhrases);
    return task && !isOneOf(task[task.count() - 1], V::prepositions);
}

/// "This photo", "questo foglio": what is in front of the user
bool namesOpenFile(const Words &words) {
    constexpr V::Phrase these[] = {"this",  "these",  "questa", "questo",
                                   "quest", "queste", "questi"};
    for (int i = 0; i + 1 < words.count(); ++i)
        if (isOneOf(words[i], these) && meaningOf(words[i + 1], V::fileKinds))
            return true;
    return false;
}

/// "merge cells in Calc", "usare i filtri in GIMP", and not "order in Italian"
bool isInProgram(const Words &words, const ParseContext &context) {
    constexpr V::Phrase before[] = {"in", "con", "with"};
    const Words name = words.from(words.count() - 1);
    const bool mayBe = words.count() > 2 && isOneOf(words[words.count() - 2], before) &&
                       name.isCapitalized() && !name.isOneOf(V::languages) &&
                       !isCountryOrState(name) && !namesTimeZone(name);
    return mayBe && isProgram(name, context);
}

/// What only a computer has makes the task one that can be shown on its screen.
bool isComputerTask(const Words &words, const ParseContext &context) {
    constexpr V::Phrase toFile[] = {"how to file", "to file", "file my", "file your", "filing"};
    bool isAboutPane = false;
    for (int i = 0; i < words.count() && !isAboutPane; ++i)
        isAboutPane = meaningOf(words[i], V::settingsPanes);
    const bool isVerb = words.prefix(toFile) > 0; // "how to file my taxes"
    return isAboutPane || (words.containsAnyOf(V::onComputers) && !isVerb) ||
           words.isOneOf(V::onComputersAlone) || namesOpenFile(words) ||
           isInProgram(words, context) || words.holds(V::herePhrases) ||
           words.holds(V::aboutTheScreen);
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
    {"language", isIn<V::languages>, 1, "italian|english"},
    {"manner", isManner, 12, "shorter|longer|more formal|saying yes"},
    {"control", isControl, 8, "the (save|print) button|the settings"},
    {"front control", isControlInFront, 8, ""},
    {"task here", isTaskHere, 14, "export this as a pdf|save this file"},
    {"computer task", isComputerTask, 14, "the settings|saving this file", true},
    {"order", isOrder, 20, "", true},
    {"drawn", isDrawn, 12, "a cat|a house", false, FreeWords::Kind::thing},
};

} // namespace

const std::span<const Slot> phraseSlots = table;

} // namespace vebo::sentences
