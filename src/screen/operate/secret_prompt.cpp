/*
 * Decides whether the keyboard may be about to write into a password field. `check` goes from the
 * surest sign to the weakest: what accessibility and the terminal tell, then the kind of program,
 * and last the words read from a picture of the window. It ends in consent, in a refusal, or in
 * the request to click the field first, which gives the later steps a point to judge by.
 */
#include "screen/operate/secret_prompt.h"

#include <QRegularExpression>

#include "base/text.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/screen_capture.h"
#include "platform/terminal_prompt.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/perception.h"

namespace vebo::SecretPrompt {

namespace {

using Role = UINode::Role;

/// Small letters are often misread.
bool namesSecret(const QString &text) {
    // Takes 5 for s, 0 for o, and v or u for parts of a w, so "Pa55w0rd" and "Passvvord" are
    // found. "pin" has to be a word of its own, unlike in "shipping".
    static const QRegularExpression words(
        R"(pa[s5]{1,2}\s?[wvu]{1,2}[o0]r[dt]|pa[s5]{1,2}\s?(phrase|code|key)|\bpin\b)",
        QRegularExpression::CaseInsensitiveOption);
    return text.contains(words);
}

/// They may show a password's field, and not tell.
bool dealsInPasswords(const RunningApp &app) {
    static const QRegularExpression prompts(
        "pinentry|askpass|gcr-prompter|kwallet|polkit|policykit|1password|bitwarden",
        QRegularExpression::CaseInsensitiveOption);
    return app.isAnyOf({"Security"}) || app.frontWindow().classes.join(' ').contains(prompts);
}

std::unexpected<Error> clickFirst() {
    return failure(Error::Code::unavailable,
                   localized("non si sa quale campo ha la tastiera: prima cliccalo",
                             "it isn't known which field has the keyboard: click it first"));
}

Task<QList<TextBox>> wordsIn(Perception &eyes, AppWindow window) {
    const Result<QImage> picture = co_await eyes.desktop.capture->grabWindow(window);
    // A picture or a reading that fails gives an empty list, the same as a window without words.
    if (!picture)
        co_return QList<TextBox>();
    const auto read = co_await eyes.desktop.textRecognizer->read(*picture, window.frame);
    QList<TextBox> lines = read.value_or(QList<TextBox>());
    // Y grows upwards, so the greatest comes first and the lowest line is last; `lastLine` relies
    // on that.
    std::ranges::sort(lines, std::greater(), [](const TextBox &line) { return line.frame.y(); });
    co_return lines;
}

/// A field's name stands before it or above it.
bool isNameOfFieldAt(QPointF point, const TextBox &text) {
    const QRectF &frame = text.frame;
    // For a click at (300, 500), a text that starts at 180 with its centre at 508 stands before
    // the field. One whose lower edge is at 530 stands above it, and at 545 it is too far.
    const bool isBefore = std::abs(frame.center().y() - point.y()) < 16 && frame.x() < point.x();
    const bool isAbove = frame.y() > point.y() && frame.y() < point.y() + 40 &&
                         frame.x() < point.x() + 40 && frame.right() > point.x() - 400;
    return isBefore || isAbove || frame.contains(point);
}

} // namespace

Task<QString> lastLine(Perception &eyes, KeyboardFocus focus) {
    if (const UINode *const terminal = focus.withRole({Role::terminal}))
        if (const auto line = co_await eyes.desktop.accessibility->cursorLine(terminal->element))
            co_return *line;
    const QList<TextBox> lines = co_await wordsIn(eyes, focus.app->frontWindow());
    // `value` gives an empty box where there are fewer than two lines, so no count is needed.
    const TextBox last = lines.value(lines.size() - 1), before = lines.value(lines.size() - 2);
    // A program that shows several terminals in one has a line of its own at the lower edge.
    const bool isAlone = before.frame.top() - last.frame.bottom() > 1.5 * last.frame.height();
    co_return isAlone ? before.text : last.text;
}

std::unexpected<Error> refusal() {
    return failure(Error::Code::refused, localized("campo password", "password field"));
}

/// Goes by the words that can be seen in the window, the field's name among them.
static Task<Result<>> checkWords(Perception &eyes, AppWindow window,
                                 std::optional<QPointF> clicked) {
    for (const TextBox &text : co_await wordsIn(eyes, window)) {
        if (!namesSecret(text.text))
            continue;
        // Without a click it can't be told whether the secret's name belongs to the field in use,
        // so one such word anywhere is enough to stop. With a click, only a name beside that point
        // refuses.
        if (!clicked)
            co_return clickFirst();
        if (isNameOfFieldAt(*clicked, text))
            co_return refusal();
    }
    co_return Result<>();
}

Task<Result<>> check(Perception &eyes, KeyboardFocus focus, std::optional<QPointF> clicked) {
    const AppWindow window = focus.app->frontWindow();
    if (focus.withRole({Role::password}) || co_await asksForPassword(window.processID))
        co_return refusal();
    // Only the last line counts in a terminal, as older output may well speak of passwords.
    if (focus.isTerminal)
        co_return namesSecret(co_await lastLine(eyes, focus)) ? refusal() : Result<>();
    // Comes after the test for the password role, so a field that gets here has told that it is of
    // another kind.
    if (focus.withRole({Role::field, Role::popup}))
        co_return Result<>();
    const bool isBrowser = focus.app->isAnyOf({"WebBrowser"}); // some tell nothing of their page
    // For these programs, what accessibility tells isn't enough for consent: with nothing told
    // they are refused, otherwise a click is asked for.
    if (dealsInPasswords(*focus.app))
        co_return focus.nodes.empty() ? refusal() : clickFirst();
    if (isBrowser && !clicked)
        co_return clickFirst();
    if (!isBrowser && !focus.nodes.empty())
        co_return Result<>();
    // What is left is a browser that was clicked, or a program that tells nothing of its focus.
    co_return co_await checkWords(eyes, window, clicked);
}

} // namespace vebo::SecretPrompt
