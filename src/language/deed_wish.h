#pragma once

class QString;

namespace vebo {

/// Whether the user wants something done, and not only to be told or written something.
namespace DeedWish {

enum Kind {
    none,    ///< "why is the sky blue", "tell me a joke", "write me a letter"
    unclear, ///< "I have to get up at six"
    order,   ///< "the train leaves at nine, see to that"
};
Kind of(const QString &request);

/// "set a timer and tell me a joke"
bool alsoAsks(const QString &request);

/// Whether an answer to a wish begins with a question about it, or says that it can't be done.
bool isAskedBackOrRefused(const QString &answer);

} // namespace DeedWish
} // namespace vebo
