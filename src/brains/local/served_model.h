#pragma once

#include "platform/on_device_model.h"

namespace vebo {

class LocalBrain;

/// The system's own model, played by the one that the local model server has loaded.
class ServedModel : public OnDeviceModel {
public:
    explicit ServedModel(LocalBrain &brain)
        : brain_(brain) {}

    bool isAvailable() const override;
    void noteTimeOut() override;
    std::unique_ptr<Session> start(const QString &instructions) override;

private:
    class ServedSession;

    LocalBrain &brain_;
};

} // namespace vebo
