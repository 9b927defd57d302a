#pragma once

#include "base/clock.h"
#include "base/json_values.h"
#include "platform/output_volume.h"

namespace vebo {

/// The speakers or earphones that Vebo has turned down, even when others are in use by then. A file
/// tells of them: after a crash, or when they were unplugged meanwhile, they get the user's volume
/// back as soon as they are there.
class LoweredOutput {
public:
    LoweredOutput(Clock &clock, OutputVolume &outputs);

    /// Of those in use until some are turned down, and then of these.
    std::optional<double> volume() { return outputs_.volumeOf(name()); }
    void setVolume(double volume) { outputs_.setVolumeOf(name(), volume); }

    void begin(double users, double lowered); ///< they are about to be turned down
    void end();                               ///< they have the user's volume again

private:
    struct Lowered {
        QString output;
        double users = 0;
        double now = 0;

        static constexpr auto json =
            std::tuple(JsonMember{"output", &Lowered::output},
                       JsonMember{"volume", &Lowered::users}, JsonMember{"lowered", &Lowered::now});
    };
    QString name() { return lowered_ ? lowered_->output : outputs_.mainOutput(); }
    Task<> putBack(Lowered lowered);

    Clock &clock_;
    OutputVolume &outputs_;
    std::optional<Lowered> lowered_;
    TaskSlot puttingBack_;
};

} // namespace vebo
