/*
 * Turns orders about tabs, windows, screenshots and settings into intents. Nearly all rows end in
 * a constant: turn gives a BrowserAction, move a WindowAction, and the screenshot row its own
 * intent. Two rows use a lambda instead, one to close a window and one to open a settings pane,
 * which is the only one here that reads a slot. The intents say what to do and not to which
 * window; the rows speak of what is in front.
 */
#include "language/sentences/names.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

// A variable template, so that a row names just its action and the handler for it is made at
// compile time. A new action needs a row and no function.
template <BrowserAction action>
constexpr auto turn = is<intent::Browser{action}>;

// The same for windows. The two are separate because a tab and a window action are carried by
// different intents.
template <WindowAction action>
constexpr auto move = is<intent::Window{action}>;

// "Full screen" has one action for both ways: "enter full screen" and "exit full screen" end in
// the same intent, and the verb is lost. Closing a document counts as closing a tab, but closing
// the window is a QuitApp with "window" in place of an app's name. After "it" or "this" a side
// needs its preposition, as in "move it to the left", while "move the window left" does without.
// The settings row dereferences paneNamed unchecked, so {pane} must accept only names that
// paneNamed knows.
constexpr Sentence table[] = {
    // Pages and tabs of the program in front
    {"[<apri>] [una] nuova <scheda>|<apri> (un|una|un altro|un altra) <scheda> [nuovo|nuova]",
     "[<open>] [a] new [browser] tab|<open> (a|another) tab", turn<BrowserAction::newTab>},
    {"chiudi [la|questa|sta] <scheda> [corrente|aperta]|chiudi (il|questo) (file|documento)",
     "(close|shut) [the|this|that|my] [current] tab|close (the|this|that|my) (file|document)",
     turn<BrowserAction::closeTab>},
    {"riapri [la|l ultima] <scheda> [chiusa|che ho [appena] chiuso|appena chiusa]",
     "(reopen|bring back) [the] [last] [closed] tab [i [just] closed]",
     turn<BrowserAction::reopenTab>},
    {"(torna|vai) indietro [di una pagina]|[torna alla|vai alla] pagina (precedente|di prima)",
     "(go|take me) back [(a|one) page]|[go [back] to] [the] (previous|last) page",
     turn<BrowserAction::back>},
    {"[vai alla] pagina successiva|vai avanti di una pagina",
     "go forward [(a|one) page]|[go to] [the] next page", turn<BrowserAction::forward>},
    {"(ricarica|aggiorna) [la|questa|il|questo] (pagina|scheda|sito) [corrente]|ricarica",
     "(reload|refresh) [[the|this|my] [current] (page|tab|browser|site|website|screen)|it]",
     turn<BrowserAction::reload>},

    // The window in front
    {"[<sposta>] <la finestra> [sull|nell|all|sul|nel|al] (altro|secondo|prossimo) "
     "(schermo|monitor)",
     "[<move>] <the window> [to|on] [the|my] (next|other|second) (display|screen|monitor)|"
     "<move> (it|this) (to|on) (the|my) (next|other|second) (display|screen|monitor)",
     move<WindowAction::nextDisplay>},
    {"[<sposta>|vai|passa] [<la finestra>] [a] (schermo intero|tutto schermo)|"
     "(esci|togli) [da|dallo|dal|dalla] [modalita] (schermo intero|tutto schermo)",
     "[<move>|go|enter|exit|leave] [<the window>|it|this] [to] (full screen|fullscreen) [mode]",
     move<WindowAction::fullscreen>},
    {"[<sposta>] <la finestra> [a|sulla|nella] [meta] [di] sinistra|meta [a] sinistra",
     "[<move>] <the window> [to|on] [the] left <on the side of the screen>|"
     "<move> (it|this) (to|on) the left <on the side of the screen>|[move [it] to] [the] left half "
     "[of [the|my] screen]",
     move<WindowAction::left>},
    {"[<sposta>] <la finestra> [a|sulla|nella] [meta] [di] destra|meta [a] destra",
     "[<move>] <the window> [to|on] [the] right <on the side of the screen>|"
     "<move> (it|this) (to|on) the right <on the side of the screen>|[move [it] to] [the] right "
     "half [of [the|my] screen]",
     move<WindowAction::right>},
    {"[<sposta>] <la finestra> in alto|meta [in] alto",
     "[<move>] <the window> [to|on|at] [the] top [half]|top half", move<WindowAction::top>},
    {"[<sposta>] <la finestra> in basso|meta [in] basso",
     "[<move>] <the window> [to|on|at] [the] bottom [half]|bottom half",
     move<WindowAction::bottom>},
    {"massimizza [<la finestra>]|ingrandisci <la finestra>",
     "(maximize|maximise) [it|this|<the window>]|make <the window> (bigger|larger)",
     move<WindowAction::maximize>},
    {"centra <la finestra>|[<sposta>] <la finestra> al centro",
     "center <the window>|[<move>] <the window> [to|in] [the] (center|middle)",
     move<WindowAction::center>},
    {"minimizza [<la finestra>]|riduci a icona [<la finestra>]|nascondi <la finestra>",
     "(minimize|minimise) [it|this|<the window>]|hide <the window>", move<WindowAction::minimize>},
    {"chiudi <la finestra>", "(close|shut) [down] <the window>",
     [](const Found &) -> Match { return intent::QuitApp{"window"}; }},

    {"[fai|fammi|scatta|cattura|prendi] [uno|una] (screenshot|schermata|screen) [dello schermo]|"
     "cattura (lo schermo|la schermata)|fai una foto (dello|allo) schermo",
     "[take|make|grab|capture|get|snap] [me] [a|another] (screenshot|screen shot|screen grab) "
     "[of (this|[the|my] screen)]|screenshot (this|[the|my] screen)|"
     "(take a (picture|photo) of|capture) (the|my) screen",
     is<intent::Screenshot{}>},

    {"[<apri>|vai alle|mostrami|fammi vedere] [le] (impostazioni|preferenze) "
     "[di|del|della|dello|delle|per] [l|la|il|lo] [sistema] {pane}|impostazioni {pane}",
     "[<open>|go to|show [me]|take me to] [the|my] [system] {pane} (settings|preferences)|"
     "[<open>|go to|show [me]] [the|my] [system] (settings|preferences) (for|of) [the] {pane}",
     [](const Found &found) -> Match { return intent::SettingsPane{*paneNamed(found["pane"])}; }},
};

} // namespace

// Holds both groups, tabs and windows, along with screenshots and settings, so whoever uses it
// gets them together.
const Sentences windows = table;

} // namespace vebo::sentences
