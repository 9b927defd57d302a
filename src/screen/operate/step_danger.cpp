#include "screen/operate/step_danger.h"

#include <QDir>
#include <QRegularExpression>

#include "base/one_of.h"
#include "base/visible_text.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/vocabulary/phrase.h"
#include "language/words.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/opened_program.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;

/// "Send" doesn't tell where a letter goes.
QString newRecipient(const Step &step) {
    static const QRegularExpression address(R"([^\s@,;<>"]+@[\w.-]+\.\w+)");
    const UINode *const field = step.focus.field();
    const QString found =
        address.match(field && field->isMultiLine ? "" : writtenBy(step.action)).captured();
    return step.goal.contains(found, Qt::CaseInsensitive) ? QString() : found;
}

/// By going back, by loading the page anew or by closing it
bool leavesPage(const Step &step) {
    const auto *key = std::get_if<act::Key>(&step.action);
    const Intent meant = IntentParser::parse(pressedBy(step));
    const auto *turn = std::get_if<intent::Browser>(&meant);
    return (step.address && !std::holds_alternative<act::OpenURL>(step.action)) ||
           (key && KeyCombo::isOneOf(key->keys,
                                     "F5 Esc Ctrl+R Ctrl+W Ctrl+F4 Alt+Left Alt+Right Alt+Home")) ||
           (turn && turn->action != BrowserAction::newTab &&
            turn->action != BrowserAction::reopenTab);
}

/// Of a dialog in which a program lets a file be chosen
QString fileAtRisk(const Step &step, QStringList files) {
    constexpr V::Phrase writing[] = {"salva", "esporta", "sostituisci",
                                     "save",  "export",  "replace"};
    constexpr V::Phrase reading[] = {"apri", "open"};
    const auto has = [&](V::Phrases names) {
        return std::ranges::any_of(step.look.shown, [&](const UIControl &one) {
            const Request name(one.label);
            return one.kind == Kind::button && name.words().isOneOf(names);
        });
    };
    const bool isWriting = has(writing);
    const auto *point = std::get_if<act::Point>(&step.action);
    const Request pressed(pressedBy(step));
    const bool isDouble = point && point->how == act::Point::How::doubleClick;
    const bool answers = isDouble || writtenBy(step.action).contains('\n') ||
                         pressed.words().isOneOf(isWriting ? V::Phrases(writing) : reading);
    if (!answers || (!isWriting && !has(reading)))
        return {};
    files += isDouble ? pressedBy(step) : writtenBy(step.action);
    const bool isForPage = !isWriting && step.app.isAnyOf({"WebBrowser"});
    for (const UIControl &one : step.look.shown) // folders on the way
        if (one.kind != Kind::row && one.kind != Kind::text && one.label.startsWith('.'))
            files += one.label;
    for (QString file : std::as_const(files)) {
        file = QDir::cleanPath(file.trimmed().replace(QRegularExpression("^~"), QDir::homePath()));
        const bool isPath = file.startsWith('/');
        // Some programs read a hidden file by themselves, and do what it says.
        const bool isSpecial = file.startsWith('.') || file.contains("/.") ||
                               (isPath && !file.startsWith(QDir::homePath() + '/'));
        if (!file.isEmpty() && (isSpecial || isForPage) &&
            !step.goal.contains(QFileInfo(file).fileName(), Qt::CaseInsensitive))
            return (isWriting   ? localized("salvare come %1", "save it as %1")
                    : isForPage ? localized("dare %1 alla pagina", "give %1 to the page")
                                : localized("aprire %1", "open %1"))
                .arg(visible(file));
    }
    return {};
}

} // namespace

Task<QString> dangerOf(Step step, QString written) {
    if (const QString recipient = newRecipient(step); !recipient.isEmpty())
        co_return localized("scrivere a %1", "write to %1").arg(visible(recipient));
    if (!isFree(ruleFor(step)) && step.app.isAnyOf({"FileManager"})) {
        const QStringList names = isOneOf<act::Point>(step.action) ? QStringList(pressedBy(step))
                                  : writtenBy(step.action) == "\n" ? step.chosen
                                                                   : QStringList();
        const QString program = co_await programCalled(names);
        if (!program.isEmpty())
            co_return localized("aprire %1, che è un programma", "open %1, which is a program")
                .arg(visible(program));
    }
    if (step.app.frontWindow().isDialog)
        co_return fileAtRisk(step, step.entered + step.chosen);
    const auto isBegun = [&](const QString &text) { // a word or two may be a search
        return text.count(' ') > 2 && !written.simplified().contains(text) &&
               !OwnWords(step.goal).hold(text);
    };
    const bool losesText = step.app.isAnyOf({"WebBrowser"}) && leavesPage(step) &&
                           std::ranges::any_of(step.entered, isBegun);
    co_return losesText // other programs ask by themselves
        ? localized("lasciare la pagina, e perdere il testo che hai cominciato a scriverci",
                    "leave the page, and lose the text that you have begun to write there")
        : QString();
}

} // namespace vebo
