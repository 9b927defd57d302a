#pragma once

#include <QString>

/// Which of a brain's words the user hears: Vebo tells of deeds itself, and nobody is to claim one
/// that wasn't done.
namespace vebo {

struct UserWish;

/// "OK.", "Sure, done!": never the words that somebody wanted
bool isBareOkay(const QString &answer);
/// "Done!", and no kind word: "get some rest!"
bool isBareClaim(const QString &answer, const UserWish &wish);
/// "I'll tell you at six", "ti avviso alle sei": Vebo does that, or nobody
bool isPromise(const QString &sentence);
/// Whether a text that was written for this request is for somebody else, also where that comes
/// last: "I'm running late tell Anna".
bool isTextForOthers(const QString &said);

/// Without "Done! The alarm is set.", as far as words alone tell.
QString toldBeyondDeeds(const QString &answer, const UserWish &wish);
/// Of an answer, what the user is to hear: questions and refusals, and words that they may want.
/// `isServed`: something was done, refused or asked, so that only those want words who ask for
/// some.
QString toldBeside(const QString &answer, const UserWish &wish, bool isServed);

} // namespace vebo
