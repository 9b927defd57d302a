#include "platform/only_instance.h"

#include <csignal>

#include <sys/file.h>

#include "platform/signals.h"

namespace vebo {

OnlyInstance::OnlyInstance(const QString &lockFile, std::function<void()> wanted)
    : file_(lockFile) {
    onSignal(SIGUSR1, std::move(wanted)); // before others can find this process
    if (!file_.open(QFile::ReadWrite | QFile::Unbuffered))
        return; // a folder that can't be written to is no reason not to run
    if (flock(file_.handle(), LOCK_EX | LOCK_NB) == 0) {
        file_.resize(0);
        file_.write(QByteArray::number(getpid()));
        return;
    }
    isFirst_ = errno != EWOULDBLOCK;
    if (const pid_t first = file_.readAll().toInt(); !isFirst_ && first > 0)
        kill(first, SIGUSR1);
}

} // namespace vebo
