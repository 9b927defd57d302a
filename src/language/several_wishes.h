#pragma once

#include "language/intent_parser.h"

namespace vebo {

/// One of several things that a request wants.
struct KnownWish {
    QString text;
    Intent intent;
};

/// What a request wants that no rule knows as a whole, one thing after the other: "stop the music
/// and the timer". Nothing where a part of it is for a brain.
QList<KnownWish> severalWishes(const QString &request, const ParseContext &context);

} // namespace vebo
