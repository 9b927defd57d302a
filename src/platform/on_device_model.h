#pragma once

#include <memory>

#include <QJsonObject>

#include "base/error.h"
#include "base/task.h"

namespace vebo {

/// A language model that comes with the system. This class itself stands for a system without one.
class OnDeviceModel {
public:
    /// A few questions under the same instructions. Destroying it, or the task that waits for an
    /// answer, ends what the model is doing.
    class Session {
    public:
        virtual ~Session() = default;

        virtual Task<Result<QString>> respond(QString prompt) = 0;
        /// The answer has the form that the JSON schema describes.
        virtual Task<Result<QJsonObject>> respond(QString prompt, QJsonObject schema) = 0;
    };

    virtual ~OnDeviceModel() = default;

    virtual bool isAvailable() const { return false; }
    /// Somebody has waited for it in vain.
    virtual void noteTimeOut() {}
    /// Nothing while it isn't available.
    virtual std::unique_ptr<Session> start(const QString & /*instructions*/) { return nullptr; }
};

} // namespace vebo
