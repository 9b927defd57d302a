/*
 * Looks for one reason why a step needs the user's own judgement, and words it for them. Three
 * checks run in turn: an address that is new to the goal, a program about to be opened from a file
 * manager, and text that would go with a web page. The first that applies gives the answer, so a
 * later one goes untold; an empty string means that none did.
 */
#include "screen/operate/step_danger.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "base/visible_text.h"
#include "language/vocabulary/pressing.h"
#include "language/words.h"
#include "language/words_of_text.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/opened_program.h"

namespace vebo {

namespace {

/// "Send" doesn't tell where a letter goes.
QString newRecipient(const Step &step) {
    // Brackets, quotes, commas and semicolons end a match, so where a name stands before an
    // address in angle brackets, only the address is taken.
    static const QRegularExpression address(R"([^\s@,;<>"]+@[\w.-]+\.\w+)",
                                            QRegularExpression::UseUnicodePropertiesOption);
    const bool isTyped = writtenBy(step.action).trimmed().size() > 0 && !step.focus.hasLines();
    const QString known = step.goal + '\n' + step.replaced; // what stood there before
    // A step that writes nothing, or writes into a text of several lines, searches an empty string
    // and so finds nobody.
    for (const auto &one : address.globalMatch(isTyped ? step.content : QString()))
        if (!known.contains(one.captured(), Qt::CaseInsensitive))
            return one.captured();
    return {};
}

bool leavesPage(const Step &step) {
    const auto *key = std::get_if<act::Key>(&step.action);
    const UIControl control = touchedBy(step).value_or(UIControl());
    const Request pressed(control.mayAct ? QString() : pressedBy(step)); // by no page
    // What is touched may also be what has the keyboard, so a link counts only if the step points
    // at it.
    return pressed.words().prefix(V::leavingPage) > 0 ||
           (step.address && !std::holds_alternative<act::OpenURL>(step.action)) ||
           (isOneOf<act::Point>(step.action) && !control.link.isEmpty()) ||
           (key &&
            KeyCombo::isOneOf(key->keys, "F5 Esc Ctrl+R Ctrl+W Ctrl+F4 Ctrl+Q Ctrl+Shift+W Alt+F4 "
                                         "Alt+Left Alt+Right Alt+Home"));
}

} // namespace

Task<QString> dangerOf(Step step, QString written) {
    if (const QString recipient = newRecipient(step); !recipient.isEmpty())
        co_return localized("scrivere a %1", "write to %1").arg(quotable(recipient));
    if (ruleFor(step) != StepRule::moves && step.app.isAnyOf({"FileManager"})) {
        // A click tells by its name what it opens, while Return opens whatever is selected; other
        // steps name nothing.
        const QStringList names = isOneOf<act::Point>(step.action) ? QStringList(pressedBy(step))
                                  : writtenBy(step.action) == "\n" ? step.chosen
                                                                   : QStringList();
        const QString program = co_await programCalled(names);
        if (!program.isEmpty())
            co_return localized("aprire %1, che è un programma", "open %1, which is a program")
                .arg(quotable(program));
    }
    // The fields' texts come simplified, so spaces count words: "see you at noon" has three and
    // counts, "see you soon" has two and doesn't. Simplifying `written` too keeps its line breaks
    // from hiding a match.
    const auto isBegun = [&](const QString &text) { // a word or two may be a search
        return text.count(' ') > 2 && !written.simplified().contains(text) &&
               !WordsOfText(step.goal).hold(text);
    };
    const bool losesText =
        step.isOnPage() && leavesPage(step) && std::ranges::any_of(step.entered, isBegun);
    co_return losesText // other programs ask by themselves
        ? tell(step) +
              localized(", e così lasciare la pagina e perdere il testo che hai cominciato "
                        "a scriverci",
                        ", and so leave the page and lose the text that you have begun to "
                        "write there")
        : QString();
}

} // namespace vebo
