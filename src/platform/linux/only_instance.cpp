#include "platform/only_instance.h"

#include <csignal>

#include <sys/file.h>

#include "base/case_table.h"
#include "platform/signals.h"

namespace vebo {

static int signalFor(OnlyInstance::Wish wish) {
    using Wish = OnlyInstance::Wish;
    static const CaseTable<Wish, int> signals(
        {{Wish::open, SIGUSR1}, {Wish::talk, SIGUSR2}, {Wish::type, SIGRTMIN}});
    return signals[wish];
}

OnlyInstance::OnlyInstance(const QString &lockFile, Wish own,
                           const std::function<void(Wish)> &wanted)
    : file_(lockFile) {
    for (const Wish wish : enumValues<Wish>) // before others can find this process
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
