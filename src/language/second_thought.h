#pragma once

#include <functional>

#include "language/words.h"

/// "No wait, it's eight": words that take back what was said before them.
namespace vebo::SecondThought {

/// How the words say that something is to be different.
enum Wish {
    named,    ///< "call it …"
    ordered,  ///< "no, …", "make it …"
    hinted,   ///< "oh, …", "wait, …": often a mere remark
    compared, ///< "… instead", which may be about anything
};
/// Takes the words that say what it is to be.
using Accept = std::function<bool(const Words &wanted, Wish wish)>;

/// Offers what is meant instead in each way to take it, until one is accepted. Where something is
/// still open, a mere "at nine" says it.
bool instead(const Words &request, const Accept &accept, bool isOpen = false);

/// What is left without the "oh no, sorry, wait"
Words without(const Words &request);
/// "No, eggs", and not "oh, nice".
bool contradicts(const Words &request);

/// "No, wait": what is meant instead comes next.
bool isAll(const QString &words);
/// "And another one on Saturday"
bool wantsOneMore(const Words &wish);

/// "No, the milk", "anzi alle undici", and not "no, also the milk".
bool correctsLast(const QString &words);
/// The parts of a request that take back what is before them: "no, at nine" of "at eight, no, at
/// nine, and again at ten".
QStringList correctionsIn(const QString &request);

} // namespace vebo::SecondThought
