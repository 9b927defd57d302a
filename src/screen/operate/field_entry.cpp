#include "screen/operate/field_entry.h"

#include <QRegularExpression>

#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/operate/step_failure.h"

namespace vebo {

/// A cell, or a paragraph
static UIElement placeIn(const KeyboardFocus &focus) {
    const UINode *const place = focus.cell()       ? focus.cell()
                                : focus.hasLines() ? focus.field()
                                                   : nullptr;
    return place ? place->element : UIElement();
}

void FieldEntry::note(const QString &text, const KeyboardFocus &focus) {
    place_ = placeIn(focus);
    written_ = text;
}

/// Some fields complete a name, and mark what they have added; tables do so without telling. A
/// field that takes digits alone makes 1250 of "12,50".
Task<Result<>> FieldEntry::complete(KeyboardFocus focus, QString text) {
    text = text.simplified();
    if (text.isEmpty())
        co_return Result<>();
    Accessibility &programs = *desktop_.accessibility;
    const bool hasMarked = !(co_await programs.markedText(focus.app->frontWindow())).isEmpty();
    if (focus.cell() || (hasMarked && !focus.hasLines()))
        CO_TRY(posted(desktop_.keyboard->press(Qt::Key_Delete)));
    if (focus.cell() || focus.hasLines()) // of which a program may only tell one
        co_return Result<>();
    co_await clock_.pause(300ms); // many a program looks up what fits, and Return takes the first
    QString held;
    for (int look = 0; look < 3 && !held.contains(text); ++look) {
        co_await clock_.pause(look * 100ms);
        held = (co_await programs.content(focus.field()->element)).value_or(text).simplified();
    }
    if (!held.contains(text))
        co_return failed(localized("nel campo c'è ora «%1»: se va bene, premi Invio da solo",
                                   "the field holds “%1” now: press Return by itself if that is "
                                   "right")
                             .arg(held));
    co_return Result<>();
}

/// Tables correct what one writes: 0171 becomes 171. Text programs complete words.
Task<> FieldEntry::compare(KeyboardFocus focus) {
    const QString written = std::exchange(written_, {}).trimmed();
    if (written.isEmpty() || place_.path.isEmpty() || !(placeIn(focus) == place_))
        co_return;
    co_await clock_.pause(300ms);
    const QString held =
        (co_await desktop_.accessibility->content(place_)).value_or(written).trimmed();
    const QRegularExpression whole(QRegularExpression::escape(written) + "(?!\\w)");
    if (!written.startsWith('=') && !held.contains('\n') && !held.contains(whole))
        remark_ += localized("; al posto di «%1» c'è ora «%2»", "; in place of “%1” there is “%2”")
                       .arg(written, held);
}

} // namespace vebo
