#pragma once

#include "language/words.h"

/// "No wait, it's eight": words that take back what was said before them.
namespace vebo::SecondThought {

/// What is left without the "oh no, sorry, wait"
Words without(const Words &request);

/// "No, the milk", "anzi alle undici", and not "oh, nice".
bool correctsLast(const QString &words);

/// What is to stand there instead: "tomorrow" for "no, make it tomorrow"
QString meantIn(const QString &words);

} // namespace vebo::SecondThought
