#pragma once

#include "base/one_of.h"
#include "language/intent.h"

namespace vebo {

/// What the user has said or typed while something was open.
struct UserWords {
    QString text;
    Intent intent;
    /// What they mean to whoever waits for a yes or a no.
    Intent answer;
    /// What this matter was when they began.
    enum class Place {
        notPut,  ///< the user had neither heard nor seen it
        earlier, ///< Vebo has said or done something else since
        last,    ///< it was what had been put to the user last
    };
    Place place = Place::notPut;
    /// They were spoken into the microphone that Vebo had opened for it, or typed below it.
    bool wereListenedFor = false;
    /// Vebo has opened the microphone itself, and heard neither its name nor a key since: whatever
    /// answers nothing may be talk between others.
    bool areUnaddressed = false;
    /// They may come from somebody else or out of the loudspeakers, and so decide nothing.
    bool areDoubtful = false;
    /// How well they were heard, up to 1. Below that they may have been something else, or somebody
    /// else's.
    double clarity = 1;

    bool areUnclear() const { return clarity < 1; }
    bool mayDecide() const { return !areDoubtful && !areUnclear(); }
    bool areForThis() const { return place == Place::last; }
    /// A mere yes, no or "confirm", which can be meant for anything.
    bool isBareAnswer() const {
        return isOneOf<intent::Approve, intent::Deny, intent::Confirm>(answer);
    }
};

/// Something that the user's words may answer: a question, a step to be taken, a drawing that can
/// be changed. It is put to the user by a line that is about it (`SkillIO::speak`).
class OpenMatter {
public:
    enum class Reception { answered, askedBack, notMine };

    virtual ~OpenMatter() = default;

    virtual bool isOpen() const = 0;
    /// What the user reads where they can type an answer to it. Empty when it asks nothing.
    virtual QString question() const { return {}; }
    /// Also words that were for something else, of which it takes what can only mean this.
    virtual Reception take(const UserWords &words) = 0;
    /// Whether it waits on when the user turns to something else. A question of Vebo's doesn't.
    virtual bool waitsOn() const { return false; }
    /// The user wants to hear no more of it.
    virtual void end() = 0;
    /// The user has turned to something else.
    virtual void leave() { end(); }
    /// Vebo is about to ask something else.
    virtual void giveWay() {}
};

} // namespace vebo
