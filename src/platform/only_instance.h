#pragma once

#include <functional>

#include <QFile>

namespace vebo {

/// Only one Vebo runs on a data folder.
class OnlyInstance {
public:
    /// What a Vebo that is started wants of the one that runs already.
    enum class Wish { open, talk, type };

    /// `wanted` is called whenever another Vebo is started on the same lock file.
    OnlyInstance(const QString &lockFile, Wish own, const std::function<void(Wish)> &wanted);

    /// False when another one runs already; it has been told then.
    bool isFirst() const { return isFirst_; }

private:
    QFile file_; ///< locked as long as it is open, and holds the process's number
    bool isFirst_ = true;
};

} // namespace vebo
