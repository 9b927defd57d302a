#pragma once

#include <QDateTime>

/// Which of a brain's words the user hears: Vebo tells of deeds itself, and nobody is to claim one
/// that wasn't done.
namespace vebo {

struct UserWish;

enum class Hears : uint8_t {
    notices, ///< questions and refusals
    news,    ///< and what mostly says other things than the wish: "Morning: the Colosseum."
    facts,   ///< and what says more than "Sure, your alarm is set!"
    talk,    ///< and "Thanks, you too!"
    all,     ///< but "OK."
};
/// What the user may want of a brain's words. `isServed`: something was done, refused or asked, so
/// that only those want more who ask for it.
Hears wantedBy(const UserWish &wish, bool isServed);

/// What Vebo itself has told of its deeds
struct Told {
    QString deeds;
    QDateTime now;
};
/// The sentences of an answer that are so, and that say more than the user was told.
QString heardOf(const QString &answer, const UserWish &wish, Hears wanted, const Told &told = {});

} // namespace vebo
