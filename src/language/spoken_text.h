#pragma once

#include <QString>

namespace vebo::SpokenText {

/// A reply written for the screen as text fit to be spoken: without code, tables, JSON and the
/// marks of bold type, which language models put into their answers, and with single spaces.
QString clean(const QString &text);

} // namespace vebo::SpokenText
