#include "screen/operate/secret_prompt.h"

#include <QRegularExpression>

#include "base/text.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/screen_capture.h"
#include "platform/terminal_prompt.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/picture_change.h"
#include "screen/perceive/screen_shot.h"

namespace vebo::SecretPrompt {

namespace {

using Role = UINode::Role;

/// Small letters are often misread.
bool namesSecret(const QString &text) {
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
    return app.isAnyOf({"Security", "WebBrowser"}) ||
           app.frontWindow().classes.join(' ').contains(prompts);
}

std::unexpected<Error> clickFirst() {
    return failure(Error::Code::unavailable,
                   localized("non si sa quale campo ha la tastiera: prima cliccalo",
                             "it isn't known which field has the keyboard: click it first"));
}

Task<QList<TextBox>> wordsIn(Perception &eyes, AppWindow window) {
    const Result<QImage> picture = co_await eyes.desktop.capture->grabWindow(window);
    if (!picture)
        co_return QList<TextBox>();
    const auto read = co_await eyes.desktop.textRecognizer->read(*picture, window.frame);
    QList<TextBox> lines = read.value_or(QList<TextBox>());
    std::ranges::sort(lines, std::greater(), [](const TextBox &line) { return line.frame.y(); });
    co_return lines;
}

/// The lowest, unless it stands alone at the lower edge, as the line of a program that shows
/// several terminals in one. It begins where all lines do, and further up where it fills rows.
TextBox lowest(QList<TextBox> lines, const QRectF &window) {
    if (lines.size() > 1) {
        const QRectF last = lines.last().frame;
        const QRectF before = lines[lines.size() - 2].frame;
        if (before.top() - last.bottom() > 1.5 * last.height())
            lines.removeLast();
    }
    TextBox lowest = lines.value(lines.size() - 1);
    for (const TextBox &line : std::as_const(lines))
        lowest.frame.setLeft(std::min(lowest.frame.left(), line.frame.left()));
    for (qsizetype place = lines.size() - 1; place > 0; --place) {
        const QRectF &before = lines[place - 1].frame;
        const double step = before.center().y() - lines[place].frame.center().y();
        const bool isSameRow = step < before.height() / 3;
        if (!isSameRow && before.right() < window.right() - 3 * before.height())
            break;
        lowest.text.prepend(lines[place - 1].text + ' ');
    }
    return lowest;
}

/// Of a terminal: a question may stand above the line of the cursor.
Task<TextBox> lastText(Perception &eyes, KeyboardFocus focus) {
    for (const UINode &node : focus.nodes)
        if (const auto line = node.role == Role::terminal
                                  ? co_await eyes.desktop.accessibility->cursorLine(node.element)
                                  : std::nullopt)
            co_return TextBox{line->trimmed(), {}};
    co_return lowest(co_await wordsIn(eyes, focus.app->frontWindow()),
                     focus.app->frontWindow().frame);
}

/// A prompt as short as "$ " isn't read, but something can be seen there.
Task<bool> hasLineBelow(Perception &eyes, AppWindow window, QRectF text) {
    const Result<QImage> picture = co_await eyes.desktop.capture->grabWindow(window);
    if (!picture || text.isEmpty())
        co_return false;
    const double height = text.height();
    const QRectF next(text.x(), text.y() - 1.2 * height, std::max(text.width(), 4 * height),
                      0.7 * height); // below the tails of letters
    const QRect place = ScreenShot::toPicture(window.frame, picture->size())
                            .mapRect(next & window.frame)
                            .toAlignedRect();
    if (place.isEmpty())
        co_return false;
    const QImage there = picture->copy(place);
    QImage empty = there;
    empty.fill(there.pixelColor(there.rect().bottomRight()));
    co_return PictureChange::find(empty, there, there.rect()).has_value();
}

/// Some browsers describe their own bars, and nothing of the page.
Task<bool> describesPage(Perception &eyes, AppWindow window) {
    const auto windows = co_await eyes.desktop.accessibility->read({window}, {});
    const auto isPage = [](const UINode &node) { return node.role == Role::webArea; };
    const UINode *const page = windows.empty() ? nullptr : windows.front().find(isPage);
    co_return page && !page->children.empty();
}

/// A field's name stands before it or above it.
bool isNameOfFieldAt(QPointF point, const TextBox &text) {
    const QRectF &frame = text.frame;
    const bool isBefore = std::abs(frame.center().y() - point.y()) < 16 && frame.x() < point.x();
    const bool isAbove = frame.y() > point.y() && frame.y() < point.y() + 40 &&
                         frame.x() < point.x() + 40 && frame.right() > point.x() - 400;
    return isBefore || isAbove || frame.contains(point);
}

} // namespace

std::unexpected<Error> refusal() {
    return failure(Error::Code::refused, localized("campo password", "password field"));
}

Task<QString> terminalLine(Perception &eyes, KeyboardFocus focus) {
    const TextBox last = co_await lastText(eyes, focus);
    co_return co_await hasLineBelow(eyes, focus.app->frontWindow(), last.frame) ? "" : last.text;
}

static Task<Result<>> checkTerminal(Perception &eyes, KeyboardFocus focus) {
    if (namesSecret((co_await lastText(eyes, focus)).text))
        co_return refusal();
    co_return Result<>();
}

/// Goes by the words that can be seen in the window, the field's name among them.
static Task<Result<>> checkWords(Perception &eyes, AppWindow window, std::optional<QPointF> clicked,
                                 bool mustHaveName) {
    bool hasName = false;
    for (const TextBox &text : co_await wordsIn(eyes, window)) {
        const bool isItsName = clicked && isNameOfFieldAt(*clicked, text);
        hasName |= isItsName;
        if (!namesSecret(text.text))
            continue;
        if (!clicked)
            co_return clickFirst();
        if (isItsName)
            co_return refusal();
    }
    if (mustHaveName && !hasName)
        co_return clickFirst();
    co_return Result<>();
}

/// In a program that deals in passwords, and doesn't say that another field has the keyboard.
static Task<Result<>> checkKeeper(Perception &eyes, KeyboardFocus focus,
                                  std::optional<QPointF> clicked) {
    if (!focus.app->isAnyOf({"WebBrowser"}))
        co_return focus.nodes.empty() ? refusal() : clickFirst();
    const AppWindow window = focus.app->frontWindow();
    if (!clicked || co_await describesPage(eyes, window))
        co_return clickFirst();
    co_return co_await checkWords(eyes, window, clicked, true);
}

Task<Result<>> check(Perception &eyes, KeyboardFocus focus, std::optional<QPointF> clicked) {
    const AppWindow window = focus.app->frontWindow();
    if (focus.withRole({Role::password}) || co_await asksForPassword(window.processID))
        co_return refusal();
    if (focus.isTerminal)
        co_return co_await checkTerminal(eyes, focus);
    if (dealsInPasswords(*focus.app) && !focus.withRole({Role::field, Role::popup}))
        co_return co_await checkKeeper(eyes, focus, clicked);
    if (!focus.nodes.empty()) // it describes its fields
        co_return Result<>();
    co_return co_await checkWords(eyes, window, clicked, false);
}

} // namespace vebo::SecretPrompt
