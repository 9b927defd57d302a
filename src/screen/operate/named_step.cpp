/*
 * Words the question for a step and rates how far the user's own request covers it. ofNamed()
 * judges by the name of what is pressed, ofOther() serves steps without a telling name. Both add
 * what stands beside the control; ofNamed() also adds choices and text that go along with the
 * press. What the user already said is left out of these additions, so that the question shows
 * what is new to them.
 */
#include "screen/operate/named_step.h"

#include <QMimeDatabase>
#include <QRegularExpression>

#include "base/visible_text.h"
#include "language/own_words.h"

namespace vebo::AgentRisk {

/// Of two buttons “Accept” it tells which, and what “Delete” is for.
static QString besides(const std::optional<UIControl> &control, const ScreenLook &look,
                       bool isFinal = false) {
    // An unlabelled control is never one of many, though several may be shown.
    const bool isOneOfMany = control && !control->label.isEmpty() &&
                             std::ranges::count(look.shown, control->label, &UIControl::label) > 1;
    const QString text = control ? look.beside(*control, isOneOfMany || isFinal) : QString();
    // A neighbour with the same text as the control would tell nothing.
    return text.isEmpty() || text == control->label
               ? QString()
               : localized(" accanto a «%1»", " beside “%1”").arg(visible(text));
}

QString alongWith(const QString &pressed, const Situation &situation) {
    // Finds "plan.pdf" but not the end of "docs/plan.pdf": a name that touches a slash, an at sign
    // or a further dot is taken as part of something longer.
    static const QRegularExpression file(R"((?<![@/.\w-])[\w-]+\.\w{2,4}\b(?![@/.-]))",
                                         QRegularExpression::UseUnicodePropertiesOption);
    using enum UIControl::Kind;
    constexpr qsizetype most = 3;
    const OwnWords own(situation.said);
    QStringList things;
    const auto add = [&](const QString &thing) {
        if (!thing.isEmpty() && !own.hold(thing) && !things.contains(thing))
            things += thing;
    };
    // A popup has some value whenever it is shown, while rows and checkboxes matter only when they
    // are on. One without a label is told by the text beside it.
    for (const UIControl &one : situation.look.shown)
        if (one.kind == popup || (one.isOn && (one.kind == row || one.kind == checkbox)))
            add(one.label.isEmpty() ? situation.look.beside(one, false) : one.label);
    // File names in plain text matter only for a final step that doesn't merely end something. The
    // suffix must belong to a known file type, which drops other words joined by a dot.
    if (PressRisk::isFinal(pressed) && !PressRisk::endsSomething(pressed))
        for (const TextBox &line : situation.look.text)
            for (const auto &found : file.globalMatch(line.text))
                if (!QMimeDatabase().suffixForFileName(found.captured()).isEmpty())
                    add(found.captured());
    if (things.isEmpty())
        return {};
    // Negative for fewer than three things, which then adds no ending. Five things give three
    // names and "and 2 more".
    const qsizetype others = things.size() - most;
    return with(things.mid(0, most).join(localized("», «", "”, “"))) +
           (others == 1  ? localized(" e un altro", " and 1 more")
            : others > 1 ? localized(" e altri %1", " and %1 more").arg(others)
                         : QString());
}

Question ofNamed(const QString &name, const Situation &situation, const QString &deed,
                 const std::optional<UIControl> &control) {
    const ScreenLook &look = situation.look;
    const PressRisk::Place place = PressRisk::Place::of(situation.app, look, name, control);
    const QString shown = // a page may call a button otherwise than it shows it
        control && control->kind != UIControl::Kind::row ? look.shownOn(*control) : QString();
    // Takes the stricter of the two names. The shown text counts only if it is final, so an
    // ordinary caption can't change the result.
    const PressRisk::Need need =
        std::max(PressRisk::need(name, place, situation.said),
                 PressRisk::isFinal(shown) ? PressRisk::need(shown, place, situation.said)
                                           : PressRisk::Need::likely);
    // An empty name wins over the deed, so a press of something unnamed is always told as such.
    const QString what =
        (name.isEmpty()   ? localized(PressRisk::pressingUnnamed)
         : deed.isEmpty() ? localized("premere «%1»", "press “%1”").arg(name)
                          : deed) +
        (shown.isEmpty()
             ? QString()
             : localized(", che mostra «%1»", ", which shows “%1”").arg(visible(shown))) +
        besides(control, look, need == PressRisk::Need::confirm) +
        (holdsValue(control) || PressRisk::backsOut(name) ? QString() : alongWith(name, situation));
    // Written text that the user didn't say is quoted and lifts the need to at least unlikely.
    // Steps that back out are spared, since they don't use the text.
    const bool adds = !PressRisk::backsOut(name) && hasAdded(situation, place);
    return {.what = what + (adds ? with(situation.written) : QString()),
            .need = adds ? std::max(need, PressRisk::Need::unlikely) : need,
            .around = place.near,
            .isFinal = PressRisk::endsSomething(name),
            .isOnce = !PressRisk::mayBeRepeated(name, place)};
}

// Starts at likely, having no name to judge by; ofKey() may change that afterwards.
Question ofOther(const QString &deed, const Situation &situation,
                 const std::optional<UIControl> &control) {
    const auto place = PressRisk::Place::of(situation.app, situation.look, {}, control);
    return {.what = deed + besides(control, situation.look),
            .need = PressRisk::Need::likely,
            .around = place.near,
            .isOnce = !place.canUndo};
}

// Pressing one of these sets its own value, so ofNamed() doesn't list the other choices in the
// window.
bool holdsValue(const std::optional<UIControl> &control) {
    using enum UIControl::Kind;
    return control &&
           (control->kind == checkbox || control->kind == popup || control->kind == slider);
}

// True only where there is no undo. For "save it as shopping", a written "shopping.txt" loses its
// ending first and then matches the user's words, so nothing was added.
bool hasAdded(const Situation &situation, const PressRisk::Place &place) {
    static const QRegularExpression ending(R"(\.\w{2,4}\b)"); // "save it as shopping"
    const QString written = QString(situation.written).remove(ending).trimmed();
    return !place.canUndo && !written.isEmpty() && !OwnWords(situation.said).hold(written);
}

QString within(const QString &place) {
    return place.isEmpty() ? QString() : localized(" in «%1»", " in “%1”").arg(visible(place));
}

// Gives nothing for empty text, so callers append it unchecked.
QString with(const QString &text) {
    return text.isEmpty() ? QString() : localized(", con «%1»", ", with “%1”").arg(visible(text));
}

} // namespace vebo::AgentRisk
