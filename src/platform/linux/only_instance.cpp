#include "platform/only_instance.h"

#include <csignal>

#include "platform/linux/signals.h"

namespace vebo {

OnlyInstance::OnlyInstance(const QString &lockFile, std::function<void()> wanted)
    : lock_(lockFile) {
    onSignal(SIGUSR1,
             std::move(wanted)); // before there is a lock by which others find this process
    lock_.setStaleLockTime(0);   // a crash leaves a stale one, age doesn't make it so
    if (lock_.tryLock(0) || lock_.error() != QLockFile::LockFailedError)
        return; // a folder that can't be written to is no reason not to run
    qint64 processID = 0;
    QString host;
    QString program;
    isFirst_ =
        !lock_.getLockInfo(&processID, &host, &program) || kill(pid_t(processID), SIGUSR1) != 0;
}

} // namespace vebo
