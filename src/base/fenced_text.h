#pragma once

#include "base/text.h"

namespace vebo {

/// A text from outside as a part of a prompt: between two lines that it doesn't hold itself, so
/// that it can't pretend to have ended, and with a word that it gives no orders.
QString fenced(const QString &text, Language language = userLanguage());

} // namespace vebo
