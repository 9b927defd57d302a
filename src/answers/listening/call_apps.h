#pragma once

#include <optional>

#include <QStringList>

namespace vebo {

struct CallApp {
    QString bundleID;            ///< the program's identifier
    std::optional<QString> name; ///< when it is known as a program for calls

    bool operator==(const CallApp &) const = default;
};

namespace CallApps {

/// Which of the programs that use the microphone is the call: the first known one, or else the
/// first.
std::optional<CallApp> callApp(const QStringList &micUsers);

} // namespace CallApps

} // namespace vebo
