#pragma once

#include <functional>

#include <QString>

namespace vebo {

class Clock;
class ProviderHttp;
class Settings;

/// The service whose accounts in the desktop's key store are the online providers.
inline constexpr char providerKeyService[] = "com.quorvane.vebo.providers";

/// What all online brains need.
struct OnlineServices {
    Settings &settings;
    Clock &clock;
    ProviderHttp &http;
    /// The key that is kept for an online provider, or an empty text.
    std::function<QString(const QString &provider)> storedKey;
};

} // namespace vebo
