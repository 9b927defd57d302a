#pragma once

#include "model/skill_io.h"

namespace vebo {

class Presence;

/// News that the user must not miss. They stay on show until the user has seen them, and are told
/// again when the user has been away.
class Notices : public QObject {
public:
    Notices(SkillIO &io, const Presence &presence);

    using Seen = std::function<void()>;

    /// Says it now.
    void tell(const Toast &notice, Seen seen = {});
    /// Nobody has reacted to it: it is only told on the user's return.
    void leave(const Toast &notice);

private:
    struct Notice {
        Toast toast;
        Seen seen;
        bool isMissed = false;      ///< the user was away when it was told, or has gone since
        milliseconds toldAt = {};   ///< last
        milliseconds shownFor = {}; ///< to somebody who is there
    };

    void add(Notice notice);
    Task<> watch();
    void tellAgain();
    void noteShown(milliseconds time);
    void forgetDismissed();

    SkillIO &io_;
    const Presence &presence_;
    QList<Notice> notices_;
    TaskSlot watching_;
};

} // namespace vebo
