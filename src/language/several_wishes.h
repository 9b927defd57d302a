#pragma once

#include "language/intent_parser.h"

namespace vebo {

/// One of several things that a request wants.
struct KnownWish {
    QString text;
    Intent intent;
};

/// What a request wants, one thing after the other, where no rule knows it as a `whole`, and each
/// is known by itself: "stop the music and set a timer for ten minutes". An agent's task with an
/// order for somebody else is one wish, for a brain that shares them out. Nothing otherwise.
QList<KnownWish> severalWishes(const QString &request, const Intent &whole,
                               const ParseContext &context);

} // namespace vebo
