#pragma once

#include "language/words.h"

/// "No wait, it's eight": words that take back what was said before them.
namespace vebo::SecondThought {

/// What is left without the "oh no, sorry, wait"
Words without(const Words &request);

/// "No, wait": what is meant instead comes next.
bool isAll(const QString &words);

/// "No, the milk", "anzi alle undici", and not "oh, nice".
bool correctsLast(const QString &words);
/// The parts of a request that take back what is before them: "no, at nine" of "at eight, no, at
/// nine, and again at ten".
QStringList correctionsIn(const QString &request);

} // namespace vebo::SecondThought
