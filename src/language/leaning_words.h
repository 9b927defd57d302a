#pragma once

#include "language/intent_parser.h"
#include "language/words.h"

/// What only makes sense after something that Vebo has done, shown or said.
namespace vebo {

/// How somebody wants the newest thing to be as before.
enum class BackWish {
    waveOff, ///< "never mind": of what was done just now
    stop,    ///< "stop it": of what was made just now, and not of the volume
    undo,    ///< "undo that"
    cancel,  ///< "cancel that": what was made goes, and anything else is undone
    remove,  ///< "toglilo", "forget that": of what was made
    redo,    ///< "redo it": of what was undone
    restore, ///< "put it back": of what is gone or different
    keep,    ///< "no, leave it": of what would go
};
std::optional<BackWish> wantedBack(const Words &said);

/// "Open it", "aprilo"
bool asksToOpenIt(const Words &said);

/// "Try again", "riprova"
bool asksToTryAgain(const Words &said);

/// "What did you say?", "ripeti per favore"
bool asksOnceMore(const Words &said);

/// What somebody who isn't named shall be told: "use tabs" for "tell it to use tabs", "digli anche
/// di usare i tab".
std::optional<QString> toldToSomebody(const QString &said);

/// "Silence", "thanks, I got it", "lo so già": with them people end what is being read to them.
bool hasHeardEnough(const Words &said);

/// What is said of agents' work that goes on, was stopped or is being committed.
enum class WorkWish {
    dropCommit,     ///< "forget the commit"
    commitWhenDone, ///< "when Claude is done, commit"
    stopAgents,     ///< "stop all agents", and nothing else that goes on
    resume,         ///< "ok resume", "fai continuare Claude"
    doTheSame,      ///< "do the same in shop"
};
std::optional<WorkWish> workWish(const Words &said, const ParseContext &context);

/// "Both", "to all of them", "in tutti e due"
bool meansAll(const Words &said);

/// "what song is this?"
bool asksWhatPlays(const Words &said);

/// "Why is Claude so slow?", and where work `isNext`, that was spoken of last, "how far is it?"
bool asksHowWorkGoes(const Words &said, const ParseContext &context, bool isNext);

} // namespace vebo
