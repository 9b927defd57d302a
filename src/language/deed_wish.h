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

/// "I can't send messages"
bool isRefusal(const QString &answer);
/// Whether an answer to a wish begins with a question about it, or refuses it.
bool isAskedBackOrRefused(const QString &answer);

} // namespace DeedWish
} // namespace vebo
