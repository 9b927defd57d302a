#pragma once

class QString;

/// What a request speaks of without saying what it is: it stands before the user, or was copied, or
/// lies in a file. A brain may read that for it.
namespace vebo::Pointing {

/// "Is this right?", "translate it", "what does the email say"
bool isAtWhatIsSeen(const QString &said);
/// "What do you think?", "any typos": of what can be seen, and not of what was copied.
bool asksForOpinion(const QString &said);
/// "Am I free tomorrow?"
bool isAtPlans(const QString &said);
/// Whether such a search tells no more than the names of files that the request is about.
bool isAtFiles(const QString &said, const QString &query);

} // namespace vebo::Pointing
