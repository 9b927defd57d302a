#pragma once

#include <functional>

#include <QString>

namespace vebo {

class Clock;
class ProviderHttp;
class Settings;

/// What all online brains need.
struct OnlineServices {
    Settings &settings;
    Clock &clock;
    ProviderHttp &http;
    /// The key that is kept for an online provider, or an empty text.
    std::function<QString(const QString &provider)> storedKey;
};

} // namespace vebo
