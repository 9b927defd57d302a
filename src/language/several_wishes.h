#pragma once

#include "language/intent_parser.h"

namespace vebo {

/// One of several things that a request wants.
struct KnownWish {
    QString text;
    Intent intent;
};

/// What a request wants, one thing after the other, where no rule knows it as a `whole`: "stop the
/// music and the timer"; or where the rule that does would take an order of its own for the end of
/// a name, a text or an agent's task: "… and remind me at six". Nothing where a part of it is for a
/// brain, and all in one where only that can tell the text's end.
QList<KnownWish> severalWishes(const QString &request, const Intent &whole,
                               const ParseContext &context);

} // namespace vebo
