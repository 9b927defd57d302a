#pragma once

#include "language/vocabulary/phrase.h"
#include "screen/perceive/screen_look.h"

namespace vebo {

/// What can be seen, in the words of its program where it tells them: what is pale or small is
/// misread.
QList<TextBox> corrected(const QList<TextBox> &seen, const QList<TextBox> &told);

/// What a dialog says, or a page near a place on it, as one reads it: in whole sentences, and
/// without what stands on its controls. Of more than one listens to, what names a danger stays, and
/// then what is nearest.
QString wordsAround(const ScreenLook &look, const QList<TextBox> &lines, const QRectF &place,
                    bool isDialog);

/// Whether it names a loss, a price or how many: that may be at stake wherever it stands.
bool isWeighty(const QString &text);

/// Whether one of these phrases stands in the text, whatever its case and signs
bool says(const QString &text, V::Phrases phrases);

} // namespace vebo
