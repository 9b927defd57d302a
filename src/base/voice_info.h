#pragma once

#include <QString>

namespace vebo {

/// A voice that can speak.
struct VoiceInfo {
    QString name;
    QString displayName;
    QString locale;
    QString sample; ///< a sentence to try it with

    bool operator==(const VoiceInfo &) const = default;
};

} // namespace vebo
