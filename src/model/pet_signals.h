#pragma once

#include <QObject>
#include <QPointF>

namespace vebo {

enum class PetEventKind {
    panelClosed, ///< the notch has closed, with the pet left outside
    tool,        ///< a coding agent used a tool
    done,        ///< an agent's job is finished
    failed,
    waiting, ///< an agent waits for the user
    timer,   ///< a timer or an alarm rings
    track,   ///< new music plays
    idle     ///< nothing has happened for long
};

/// Something that the pet may react to.
struct PetEvent {
    PetEventKind kind;
    QString tool{};  ///< its name, as the agent calls it
    QPointF from{};  ///< where the closed notch left the pet, from the middle of its lower edge
    double size = 0; ///< of the pet there

    bool operator==(const PetEvent &) const = default;
};

/// The way by which everybody tells the pet what happens. Any thread may send; what is sent while
/// nobody listens is lost.
class PetSignals : public QObject {
    Q_OBJECT

public:
    void send(const PetEvent &event) { Q_EMIT sent(event); }

    Q_SIGNAL void sent(const vebo::PetEvent &event);
};

} // namespace vebo
