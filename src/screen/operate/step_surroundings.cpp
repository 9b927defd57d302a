#include "screen/operate/step_surroundings.h"

#include "base/characters.h"
#include "base/one_of.h"
#include "base/stable_sort.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/pressing.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/operate/program_words.h"
#include "screen/operate/window_content.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

/// Outside pages, a scan leaves it out.
void takeLink(ScreenLook &look, const UINode &window, const UIElement &touched) {
    const UINode *const node =
        window.find([&](const UINode &one) { return one.element == touched; });
    for (QList<UIControl> *const all : {&look.elements, &look.shown})
        for (UIControl &one : *all)
            if (node && one.element == touched)
                one.link = node->link;
}

/// Where the step is taken, as far as that is known
std::optional<QRectF> placeOf(const Step &step) {
    const auto touched = touchedBy(step);
    return touched ? touched->frame : std::nullopt;
}

/// Taken at no place in the window
bool isForAll(const Step &step) {
    const auto *key = std::get_if<act::Key>(&step.action);
    const bool isLetter = key && key->keys.key() < Qt::Key_Escape; // Alt would press a button
    return isOneOf<act::Menu>(step.action) ||
           touchedBy(step).value_or(UIControl()).kind == UIControl::Kind::menuItem ||
           (key && key->keys.keyboardModifiers().testFlag(isLetter ? Qt::ControlModifier
                                                                   : Qt::AltModifier));
}

/// The other rows of a list, or the other wares of a shop. A danger may be that of all, and so may
/// a price, where no own one is told.
void leaveOutOthers(QList<TextBox> &lines, const Step &step) {
    const UIControl touched = touchedBy(step).value_or(UIControl());
    QList<TextBox> own = lines;
    own.removeIf([&](const TextBox &line) {
        return step.look.isOfAnother(touched, line) && !says(line.text, V::grave);
    });
    const auto weighs = [](const TextBox &line) { return isWeighty(line.text); };
    if (std::ranges::any_of(own, weighs) || std::ranges::none_of(lines, weighs))
        lines = own;
}

/// What its dialog says of it, or its page near it. Much else stands in a program's own window
/// whatever one does there: that counts only where it is weighty.
void readWords(Step &step, QList<TextBox> lines, const WindowContent &content) {
    const AppWindow &window = step.app.frontWindow();
    const QRectF place = placeOf(step).value_or(window.frame);
    const QRectF inner = content.dialogAround(place.center(), window.frame);
    const auto isWritten = [&](const TextBox &line) { // by the user, and nothing that lies over it
        const auto holdsIt = [&](const UIControl &one) { // a label may be read along
            return one.kind == UIControl::Kind::field && !one.isReadOnly && one.frame &&
                   (*one.frame & line.frame).width() > line.frame.width() / 3;
        };
        return std::ranges::any_of(step.look.shown, holdsIt) &&
               !textsOf(content.told, &TextBox::text).contains(line.text);
    };
    lines.removeIf([&](const TextBox &line) { return !inner.contains(line.frame.center()); });
    step.look.text = lines;
    lines.removeIf(isWritten);
    leaveOutOthers(lines, step);
    step.isInDialog = window.isDialog || inner != window.frame;
    const bool deletes = says(pressedBy(step), V::deleting); // a bar may tell how much
    if (!step.isInDialog)
        lines.removeIf([&, isForAll = isForAll(step)](const TextBox &line) {
            const auto isElsewhere = [&](const QRectF &part) {
                return part.contains(line.frame.center()) &&
                       (isForAll || !part.contains(place.center()));
            };
            const bool isInPart = std::ranges::any_of(content.parts, isElsewhere);
            return isInPart && !deletes ? !says(line.text, V::grave)
                                        : (isInPart || isForAll) && !isWeighty(line.text);
        });
    step.says = wordsAround(step.look, lines, place, step.isInDialog);
    const bool isTitleTold = !window.isDialog || step.says.contains(window.title);
    if (!isTitleTold && !window.title.isEmpty()) // "Save it?"
        step.says.prepend(window.title + (window.title.back().isPunct() ? " " : ": "));
}

/// An entry of an open list may be called "Everybody": what the list is for stands beside it.
void tellList(Step &step, const UINode &window, const UIElement &entry) {
    const UINode *const list = window.find([&](const UINode &node) {
        return node.role == UINode::Role::popup && node.element != entry &&
               node.find([&](const UINode &inner) { return inner.element == entry; });
    });
    if (!list)
        return;
    ScreenLook look = step.look;
    look.layers.clear(); // the entries may lie over it
    const QString name = look.beside({.frame = list->frame}, false);
    if (!step.says.contains(name))
        step.says = step.says.isEmpty() ? name : name + ": " + step.says;
}

} // namespace

Task<Step> withSurroundings(Step step, Perception &eyes) {
    constexpr qsizetype around = 12'000, mostEntered = 4000; // characters
    Accessibility &programs = *eyes.desktop.accessibility;
    const AppWindow &window = step.app.frontWindow();
    const KeyboardFocus focus = co_await KeyboardFocus::read(eyes);
    if (isOneOf<act::Menu, act::Point>(step.action) && focus.hasLines())
        step.replaced = (co_await programs.markedText(window)).trimmed();
    const auto touched = touchedBy(step);
    const QList<TextBox> lines =
        step.look.textIn(window, placeOf(step).value_or(window.frame).center());
    WindowContent content{step.look};
    for (const TextBox &line : lines)
        content.addText(line);
    const auto nodes = co_await programs.read({window}, {.withClosedMenus = !targetOf(step.action),
                                                         .withTexts = true,
                                                         .withHidden = true,
                                                         .withPurpose = true});
    for (const UINode &node : nodes) {
        content.add(node, window.frame);
        if (touched)
            takeLink(step.look, node, touched->element);
    }
    readWords(step, corrected(lines, content.told), content);
    for (const UINode &node : nodes)
        if (touched)
            tellList(step, node, touched->element);
    step.shortcuts = content.shortcuts;
    const bool isCommand = // for the line of the cursor
        writtenBy(step.action).isEmpty() &&
        (isOneOf<act::Menu, act::Key>(step.action) ||
         (touched && (touched->kind == UIControl::Kind::menuItem ||
                      (touched->kind == UIControl::Kind::button && focus.cell())))); // "Sort"
    if (const UINode *const cell = focus.cell(); cell && isCommand) {
        const QString held = (co_await programs.content(cell->element)).value_or("").trimmed();
        step.content = cell->name + (held == step.replaced ? QString() : ": " + held);
    } else if (isCommand && focus.hasLines() && !focus.isTerminal)
        step.content = (co_await programs.cursorLine(focus.field()->element)).value_or("");
    const auto *menu = std::get_if<act::Menu>(&step.action);
    const QString pressed = menu ? menu->path.join(' ') : pressedBy(step);
    if (!targetOf(step.action) && !pressed.isEmpty())
        step.isOn = content.ticks.value(TextNormalizer::normalize(pressed));
    step.chosen = content.chosenNames(touched.value_or(UIControl()));
    const QRectF form = content.formAround(placeOf(step).value_or(window.frame).center(), window);
    constexpr qsizetype mostFields = 40;
    for (const UINode *field : content.fields.first(std::min(mostFields, content.fields.size()))) {
        const QPointF middle = field->frame.value_or(QRectF()).center();
        if (field->isMultiLine && !(field->frame && window.frame.contains(middle)))
            continue;
        step.entered += (co_await programs.content(field->element)).value_or("").simplified();
        const bool isWritten = field->isFocused && !writtenBy(step.action).isEmpty();
        if (!field->isMultiLine && !isWritten && field->frame && form.contains(middle) &&
            !step.entered.last().isEmpty())
            step.filledIn += step.entered.last();
    }
    if (step.says.isEmpty() && !step.filledIn.isEmpty()) // "Bank transfer", which is no dialog
        step.says = window.title;
    const auto target = targetOf(step.action);
    const auto place =
        target && !step.look.element(*target) ? step.look.point(*target) : std::nullopt;
    if (place) // in a table or the like
        content.texts += {placeInText, QRectF(*place, QSizeF())};
    else if (touched && touched->frame && (target || !focus.cell())) // which is named
        content.texts += {placeInText, *touched->frame};
    stableSort(content.texts, [](const TextBox &line) { // as one reads them
        return std::pair(-std::lround(line.frame.center().y() / 10), line.frame.x());
    });
    const QString all = textsOf(content.texts, &TextBox::text).join('\n');
    const qsizetype start = std::max<qsizetype>(all.indexOf(placeInText) - around, 0);
    step.around = window.title + '\n' + all.mid(start, 2 * around) + '\n' +
                  (step.chosen.isEmpty() // also out of sight
                       ? QString()
                       : localized("Selezionato: ", "Selected: ") + step.chosen.join(", ") + '\n') +
                  firstCharacters(step.entered.join('\n'), mostEntered);
    co_return step;
}

} // namespace vebo
