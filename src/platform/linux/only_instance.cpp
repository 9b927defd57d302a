#include "platform/only_instance.h"

#include <csignal>

#include <sys/file.h>

#include "platform/signals.h"

namespace vebo {

namespace {

int signalFor(OnlyInstance::Wish wish) {
    switch (wish) {
    case OnlyInstance::Wish::open:
        return SIGUSR1;
    case OnlyInstance::Wish::talk:
        return SIGUSR2;
    case OnlyInstance::Wish::type:
        return SIGRTMIN;
    }
}

} // namespace

OnlyInstance::OnlyInstance(const QString &lockFile, Wish own,
                           const std::function<void(Wish)> &wanted)
    : file_(lockFile) {
    for (const Wish wish :
         {Wish::open, Wish::talk, Wish::type}) // before others can find this process
        onSignal(signalFor(wish), [wanted, wish] { wanted(wish); });
    if (!file_.open(QFile::ReadWrite | QFile::Unbuffered))
        return; // a folder that can't be written to is no reason not to run
    if (flock(file_.handle(), LOCK_EX | LOCK_NB) == 0) {
        file_.resize(0);
        file_.write(QByteArray::number(getpid()));
        return;
    }
    isFirst_ = errno != EWOULDBLOCK;
    if (const pid_t first = file_.readAll().toInt(); !isFirst_ && first > 0)
        kill(first, signalFor(own));
}

} // namespace vebo
