#pragma once

#include <QString>

namespace vebo {

/// What a request speaks of without saying what it is: it stands before the user, or was copied, or
/// lies in a file. A brain may read that for it, and nothing else.
class Pointing {
public:
    explicit Pointing(const QString &said);

    /// "is this right?", "translate it", "what does the email say", and where nothing else can be
    /// meant: "what do you think?"
    bool isAtTheScreen() const { return isAtControls() || isOpen_; }
    /// An opinion or some help is asked for about what can be seen, and that isn't the clipboard.
    bool isAtTheClipboard() const { return isAtSomething_; }
    /// "where is the export button?", "how do I print this?"
    bool isAtControls() const { return isAtSomething_ || isAtControls_; }
    /// "am I free tomorrow?"
    bool isAtPlans() const { return isAtPlans_; }
    /// Whether such a search tells no more than the names of files that the request is about.
    bool isAtFiles(const QString &query) const;

private:
    QString said_;
    bool isAtSomething_ = false;
    bool isOpen_ = false;
    bool isAtControls_ = false;
    bool isAtPlans_ = false;
};

} // namespace vebo
