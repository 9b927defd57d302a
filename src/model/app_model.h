#pragma once

#include <memory>

#include <QObject>
#include <QPointer>

#include "base/clock.h"

Q_MOC_INCLUDE("model/notch/notch.h")
Q_MOC_INCLUDE("model/notch_actions.h")
Q_MOC_INCLUDE("model/state/brains_state.h")
Q_MOC_INCLUDE("model/state/everyday_state.h")
Q_MOC_INCLUDE("model/state/jobs_state.h")
Q_MOC_INCLUDE("model/state/music_state.h")
Q_MOC_INCLUDE("model/state/setup_state.h")
Q_MOC_INCLUDE("model/state/stealth_state.h")
Q_MOC_INCLUDE("model/state/voice_state.h")

namespace vebo {

class BrainsState;
class EverydayState;
class JobsState;
class MusicState;
class Notch;
class NotchActions;
class SetupState;
class StealthState;
class VoiceState;

/// A part with its accessors, also for QML. Whoever reads or writes it includes its header.
#define VEBO_PART(Part, name)                                                                      \
public:                                                                                            \
    Q_PROPERTY(vebo::Part *name READ name##ForView CONSTANT)                                       \
    Part &name() {                                                                                 \
        return *name##_;                                                                           \
    }                                                                                              \
    const Part &name() const {                                                                     \
        return *name##_;                                                                           \
    }                                                                                              \
                                                                                                   \
private:                                                                                           \
    Part *name##ForView() const {                                                                  \
        return name##_.get();                                                                      \
    }                                                                                              \
    std::unique_ptr<Part> name##_;

/// The state that every view reads and the assistant writes, in parts. It owns no service.
class AppModel : public QObject {
    Q_OBJECT

    VEBO_PART(VoiceState, voice)
    VEBO_PART(StealthState, stealth)
    VEBO_PART(MusicState, music)
    VEBO_PART(JobsState, jobs)
    VEBO_PART(BrainsState, brains)
    VEBO_PART(SetupState, setup)
    VEBO_PART(EverydayState, everyday)
    VEBO_PART(Notch, notch) ///< follows the others
    Q_PROPERTY(vebo::NotchActions *actions READ actions)

public:
    explicit AppModel(Clock &clock);
    ~AppModel() override;

    /// Absent without an assistant.
    NotchActions *actions() const;
    /// What carries out the wishes of one area, such as its pages' buttons. Absent without it.
    template <typename Actions>
    Actions *actions() const {
        for (const QPointer<QObject> &taker : takers_)
            if (auto *found = dynamic_cast<Actions *>(taker.data()))
                return found;
        return nullptr;
    }
    /// For as long as it lives, it is asked for all the interfaces that it implements.
    void addActions(QObject *taker) { takers_.prepend(taker); }

    /// For what a view shows of the time.
    Clock &clock() const { return clock_; }

private:
    Clock &clock_;
    QList<QPointer<QObject>> takers_;
};

#undef VEBO_PART

} // namespace vebo
