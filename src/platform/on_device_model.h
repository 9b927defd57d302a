#pragma once

#include <memory>

#include <QJsonObject>

#include "base/error.h"
#include "base/task.h"

namespace vebo {

/// A language model that comes with the system. Linux has none: this class itself stands for that.
class OnDeviceModel {
public:
    /// A conversation: the model remembers what was said in it. Destroying it, or the task that
    /// waits for an answer, ends what the model is doing.
    class Session {
    public:
        virtual ~Session() = default;

        /// Loads the model before the first question.
        virtual void prewarm() {}
        virtual Task<Result<QString>> respond(QString prompt) = 0;
        /// The answer has the form that the JSON schema describes.
        virtual Task<Result<QJsonObject>> respond(QString prompt, QJsonObject schema,
                                                  double temperature) = 0;
    };

    virtual ~OnDeviceModel() = default;

    virtual bool isAvailable() const { return false; }
    /// Nothing while it isn't available.
    virtual std::unique_ptr<Session> start(const QString & /*instructions*/) { return nullptr; }
};

} // namespace vebo
