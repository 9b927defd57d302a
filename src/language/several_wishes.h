#pragma once

#include "language/intent_parser.h"

namespace vebo {

/// One of several things that a request wants.
struct KnownWish {
    QString text;
    Intent intent;
};

/// What a request wants, one thing after the other, where no rule knows it as a `whole`: "stop the
/// music and the timer"; or where an agent would get an order for Vebo with its task: "… and remind
/// me at six". Nothing where a part of it is for a brain.
QList<KnownWish> severalWishes(const QString &request, const Intent &whole,
                               const ParseContext &context);

} // namespace vebo
