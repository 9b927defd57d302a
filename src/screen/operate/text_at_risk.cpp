/*
 * Tells what text of the user's a step would cost them, as words to put before them, or nothing.
 * Text in the focused field comes first, and is let go if the goal asks for a change; that excuse
 * doesn't hold for a page that is left. For the page, the browser's visible fields are read anew,
 * and words are counted that come neither from Vebo nor from the goal.
 */
#include "screen/operate/text_at_risk.h"

#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/text_request.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/perceive/perception.h"

namespace vebo::TextAtRisk {

namespace {

/// Whether the user wants another text in place of the one that stands there.
bool wantsOtherText(const QString &goal) {
    return TextRequest::change(goal) ||
           std::ranges::any_of(OwnWords(goal).wishes(), [](const Clause &wish) {
               return (wish.tells(Aim::end) || wish.tells(Aim::change)) &&
                      !wish.tells(Aim::open); // "look how my letter ends"
           });
}

/// What is marked, or stands beside the cursor
bool replacesText(const Step &step, const QString &written) {
    const auto *key = std::get_if<act::Key>(&step.action);
    // Delete and Backspace count with any modifier, as with Ctrl for a whole word, but X only with
    // Ctrl alone.
    const bool deletes =
        key && (key->keys.key() == Qt::Key_Delete || key->keys.key() == Qt::Key_Backspace ||
                key->keys == (Qt::CTRL | Qt::Key_X));
    const UINode *const field = step.focus.field();
    // Typing counts only in a field of several lines; in a single-line one, only deleting does.
    const bool mayLose =
        field && (deletes || (field->isMultiLine && !writtenBy(step.action).isEmpty()));
    // With nothing marked, typing merely inserts, and deleting is a risk only while Vebo has
    // written nothing, since what stands beside the cursor may else be its own. Marked text is at
    // risk unless Vebo wrote it: after "Good morning", marking "morning" is harmless, marking
    // "Good evening" is not.
    return mayLose && (step.replaced.isEmpty() ? deletes && written.trimmed().isEmpty()
                                               : !written.contains(step.replaced));
}

/// By going back, by loading the page anew or by closing it
bool leavesPage(const Step &step) {
    static const QList<QKeyCombination> keys{Qt::Key_F5,
                                             Qt::Key_Escape,
                                             Qt::CTRL | Qt::Key_R,
                                             Qt::CTRL | Qt::Key_W,
                                             Qt::CTRL | Qt::Key_F4,
                                             Qt::ALT | Qt::Key_Left,
                                             Qt::ALT | Qt::Key_Right,
                                             Qt::ALT | Qt::Key_Home};
    const auto *key = std::get_if<act::Key>(&step.action);
    const Intent meant = IntentParser::parse(pressedBy(step));
    const auto *turn = std::get_if<intent::Browser>(&meant);
    // Keys must match with their exact modifiers. A new or reopened tab is let through because the
    // present page stays open behind it.
    return (step.address && !std::holds_alternative<act::OpenURL>(step.action)) ||
           (key && keys.contains(key->keys)) ||
           (turn && turn->action != BrowserAction::newTab &&
            turn->action != BrowserAction::reopenTab);
}

} // namespace

Task<std::optional<QString>> lostBy(Perception &eyes, Step step, QString written) {
    if (replacesText(step, written) && !wantsOtherText(step.goal))
        co_return localized("cambiare il testo che c'è", "change the text that is there");
    if (!step.app.isAnyOf({"WebBrowser"}) || !leavesPage(step)) // other programs ask by themselves
        co_return std::nullopt;
    constexpr qsizetype shortest = 4; // a word or two may be a search
    qsizetype words = 0;
    for (const UIControl &control : step.look.shown) {
        // Without a path there is no element whose content could be asked for.
        if (control.kind != UIControl::Kind::field || control.element.path.isEmpty())
            continue;
        const auto content = co_await eyes.desktop.accessibility->content(control.element);
        const QString text = content.value_or("").simplified();
        const bool isOwn = written.simplified().contains(text) || OwnWords(step.goal).hold(text);
        // Words add up over all fields, so two fields with two foreign words each reach the limit
        // of four, though neither would alone. An empty field has to be left out, as the spaces
        // plus one would make it a word.
        words += text.isEmpty() || isOwn ? 0 : text.count(' ') + 1;
    }
    if (words < shortest)
        co_return std::nullopt;
    co_return localized("lasciare la pagina, e perdere il testo che hai cominciato a scriverci",
                        "leave the page, and lose the text that you have begun to write there");
}

} // namespace vebo::TextAtRisk
