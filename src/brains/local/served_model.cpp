/*
 * Lets the local brain stand in for the system's own model. start() makes a session that holds the
 * instructions and sends them along with each prompt, so no exchange depends on an earlier one.
 * The sessions and the model share one brain, which they don't own and which must outlive them.
 */
#include "brains/local/served_model.h"

#include "base/json_in_text.h"
#include "brains/local/local_brain.h"

namespace vebo {

/// Remembers nothing but its instructions: each question brings what it is about, and a longer
/// prompt would only take the model longer to read.
class ServedModel::ServedSession : public Session {
public:
    ServedSession(LocalBrain &brain, QString instructions)
        : brain_(brain)
        , instructions_(std::move(instructions)) {}

    Task<Result<QString>> respond(QString prompt) override {
        // A failed request returns here, before warmAgain(); text that turns out blank fails only
        // after it.
        const QString text = CO_TRY(co_await brain_.respond(instructions_, prompt)).trimmed();
        brain_.warmAgain();
        if (text.isEmpty())
            co_return failure(Error::Code::invalid, {}, "no text");
        co_return text;
    }

    Task<Result<QJsonObject>> respond(QString prompt, QJsonObject schema) override {
        const QString text = CO_TRY(co_await brain_.respond(instructions_, prompt, schema));
        brain_.warmAgain();
        // The last object in the text is taken, whatever its members, so its fit to the schema
        // isn't checked here.
        const auto json = lastJsonObject(text, [](const QJsonObject &) { return true; });
        if (!json)
            co_return failure(Error::Code::invalid, {}, "no JSON object");
        co_return json->object;
    }

private:
    LocalBrain &brain_;
    QString instructions_;
};

bool ServedModel::isAvailable() const {
    // A brain that is ready but slow counts as unavailable.
    return brain_.isReady() && !brain_.isSlow();
}

void ServedModel::noteTimeOut() {
    brain_.noteTimeOut();
    brain_.warmAgain();
}

std::unique_ptr<OnDeviceModel::Session> ServedModel::start(const QString &instructions) {
    return std::make_unique<ServedSession>(brain_, instructions);
}

} // namespace vebo
