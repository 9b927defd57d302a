/*
 * Tells what a program asks by comparing a later look at the screen with an earlier one. The
 * constructor notes which windows are open already, `see` keeps the buttons and lines of a place
 * from its first look, and `in` sets these aside before it searches for a question with buttons
 * that answer it. Both the object and its first look therefore have to come before the step that
 * may raise a question. Terminals go another way, as their questions have no buttons.
 */
#include "screen/operate/open_question.h"

#include "language/own_words.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

QList<UIControl> buttonsIn(const QRectF &frame, const ScreenLook &look) {
    QList<UIControl> buttons = look.commands();
    buttons.removeIf(
        [&](const UIControl &one) { return !one.frame || !frame.contains(one.frame->center()); });
    return buttons;
}

/// It stands below the question, or beside it.
bool answers(const UIControl &button, const TextBox &question) {
    // Y grows upwards, so a button below the question gives a positive difference: with the
    // question at 500, a button at 350 (150) answers it and one at 290 (210) is too far. A button
    // that holds the question's centre merely bears that text. The frame is read unchecked, which
    // `buttonsIn` allows by removing buttons without one.
    constexpr double farthest = 200;
    const double above = question.frame.center().y() - button.frame->center().y();
    return above > -10 && above < farthest && !button.frame->contains(question.frame.center());
}

} // namespace

OpenQuestion::OpenQuestion(Perception &eyes)
    : eyes_(eyes) {
    for (const AppWindow &window : eyes.desktop.windows->list())
        oldWindows_ += window.id;
}

QString OpenQuestion::placeOf(const AppWindow &window, const ScreenLook &look) {
    return QString::number(window.id) + ' ' + look.page.value_or("").section(' ', -1);
}

/// Programs may write it with other signs.
bool OpenQuestion::isOwn(const QString &line) const {
    return own_.contains(line) || OwnWords(own_).hold(line);
}

void OpenQuestion::see(const ScreenLook &look) {
    const auto app = eyes_.apps.front();
    // A place keeps its first record. If later looks were added, a question that has come up since
    // would count as old.
    if (!app || shown_.contains(placeOf(app->frontWindow(), look)))
        return;
    QSet<QString> &old = shown_[placeOf(app->frontWindow(), look)];
    for (const UIControl &button : buttonsIn(app->frontWindow().frame, look))
        old += button.label;
    for (const TextBox &line : look.text)
        old += line.text;
}

Task<std::optional<OpenQuestion::Found>> OpenQuestion::in(ScreenLook look) const {
    const auto app = eyes_.apps.front();
    if (!app)
        co_return std::nullopt;
    const AppWindow &window = app->frontWindow();
    const bool isNewDialog = window.isDialog && !oldWindows_.contains(window.id);
    if (!isNewDialog && app->isAnyOf({"TerminalEmulator"}))
        co_return co_await inTerminal(window, look);
    QList<UIControl> buttons = buttonsIn(window.frame, look);
    // On a const map, [] gives an empty set for an unknown place and inserts nothing, so there
    // everything counts as new.
    const QSet<QString> old = isNewDialog ? QSet<QString>() : shown_[placeOf(window, look)];
    const bool isBrowser = app->isAnyOf({"WebBrowser"}); // its own bars ask at any time
    if (!isNewDialog)
        buttons.removeIf([&](const UIControl &one) {
            return old.contains(one.label) || (isBrowser && !one.mayAct);
        });
    const auto isAsked = [&](const TextBox &line) {
        return line.text.contains('?') && !old.contains(line.text) && !isOwn(line.text) &&
               std::ranges::any_of(buttons, [&](auto &one) { return answers(one, line); });
    };
    const auto question = std::ranges::find_if(look.text, isAsked);
    // Two buttons or more make a new dialog a question even without a question mark; the text
    // found is then empty.
    const bool hasChoice =
        isNewDialog && std::ranges::count(buttons, UIControl::Kind::button, &UIControl::kind) > 1;
    if (question == look.text.end() && !hasChoice)
        co_return std::nullopt;
    co_return Found{window.title.isEmpty() ? app->name : window.title,
                    question == look.text.end() ? QString() : question->text, true};
}

/// A shell's prompt asks nothing, nor does what stands above it.
Task<std::optional<OpenQuestion::Found>> OpenQuestion::inTerminal(AppWindow window,
                                                                  ScreenLook look) const {
    if (!co_await takesLines(window.processID))
        co_return std::nullopt;
    const QSet<QString> old = shown_[placeOf(window, look)];
    for (const TextBox &line : look.text | std::views::reverse)
        if (line.text.contains('?') && window.frame.contains(line.frame.center()) &&
            !old.contains(line.text) && !isOwn(line.text))
            co_return Found{window.title, line.text, true};
    // The program takes input but shows no new question, so `isCertain` stays false.
    co_return Found{window.title};
}

} // namespace vebo
