#pragma once

#include <QList>
#include <QString>

#include "base/clock.h"

namespace vebo {

/// A question about a picture of the screen.
struct VisionQuestion {
    struct Exchange {
        QString question;
        QString answer;
    };

    QString image; ///< JPEG in Base64
    QString system;
    QString request;
    QList<Exchange> earlier = {};
    int maxTokens = 220;
    bool paidOnly = false; ///< those are asked first, and the others if they fail
    std::optional<milliseconds> timeout = {}; ///< of each online brain
};

/// The brains that can look at a picture.
class VisionBrains {
public:
    struct OnlineAnswer {
        QString text;
        QString servedBy;                ///< "free/groq/openai/gpt-oss-20b"
        std::optional<QString> provider; ///< who got the picture, unless it stayed here: "groq"
    };

    virtual ~VisionBrains() = default;

    /// Never asks anybody who may keep the picture. It takes no earlier exchanges.
    virtual Task<std::optional<OnlineAnswer>> askOnline(VisionQuestion question) = 0;
    virtual Task<std::optional<QString>> askLocal(VisionQuestion question) = 0;
    /// The model on this computer, without a picture.
    virtual Task<std::optional<QString>> complete(QString prompt, int maxTokens) = 0;
};

} // namespace vebo
