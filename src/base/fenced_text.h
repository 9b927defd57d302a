#pragma once

#include <QStringList>

#include "base/text.h"

namespace vebo {

/// A text from outside as a part of a prompt: between two lines that it doesn't hold itself, so
/// that it can't pretend to have ended, and with a word that it gives no orders.
QString fenced(const QString &text, Language language = userLanguage());

/// The text with these parts of it fenced. What is nothing else stays as it is: whoever hands it on
/// like that wants it done.
QString withFenced(QString text, const QStringList &parts);

} // namespace vebo
