#pragma once

class QString;

namespace vebo {

struct Clause;

/// Whether the user may want something done, and not only to be told or written something.
namespace DeedWish {

enum Kind {
    none, ///< "why is the sky blue", "write me a letter"
    talk, ///< anything else: "I like trees", though "it's dark in here" may be a wish
    deed, ///< "cancel the eggs", "the tea needs five minutes less"
};
Kind of(const QString &request);
Kind of(const Clause &part);

/// "I can't send messages"
bool isRefusal(const QString &answer);
/// Whether an answer to a wish is a question about it: "Sure! When is it?"
bool isAskedBack(const QString &answer);
/// The same, or it refuses it.
bool isAskedBackOrRefused(const QString &answer);

} // namespace DeedWish
} // namespace vebo
