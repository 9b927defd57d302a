/*
 * Opens a terminal window and runs a command in it through a small shell script. The terminal is
 * chosen anew each time from those that are installed. Success means that the terminal was started
 * and says nothing about the command.
 */
#include "platform/linux/xdg/terminal.h"

#include <QProcess>

#include "base/text.h"
#include "base/worker.h"
#include "platform/desktop_limits.h"
#include "system/process/cli_environment.h"

namespace vebo {

namespace {

struct Terminal {
    const char *program;
    const char *option;       ///< after which a command and its arguments follow
    const char *desktop = ""; ///< whose own it is
};

// Among terminals of equal rank the earlier one wins, so their order matters.
constexpr Terminal terminals[] = {
    {"gnome-terminal", "--", "GNOME"}, {"kgx", "--", "GNOME"},        {"konsole", "-e", "KDE"},
    {"xfce4-terminal", "-x", "XFCE"},  {"x-terminal-emulator", "-e"}, {"xterm", "-e"},
};

/// Folder and command reach this script as arguments, so nothing in them is read as code.
constexpr char script[] = R"(hint=$1; cd -- "$2" && shift 2 && "$@" && exit; )"
                          R"(printf '\n%s' "$hint"; read -r line)";

/// The desktop's own, or else the one that the system prefers, or else any.
const Terminal *chooseTerminal() {
    // From 0 for a missing program to 3 for the running desktop's own. On KDE with gnome-terminal,
    // konsole and xterm installed, these get 1, 3 and 2, so konsole is chosen.
    const auto rank = [](const Terminal &terminal) {
        if (CLIEnvironment::which(terminal.program).isEmpty())
            return 0;
        return !*terminal.desktop ? 2 : DesktopLimits::isDesktop(terminal.desktop) ? 3 : 1;
    };
    const Terminal *best = std::ranges::max_element(terminals, {}, rank);
    // max_element always points to some terminal, even when none is installed and each has rank 0.
    return rank(*best) > 0 ? best : nullptr;
}

} // namespace

Task<Result<>> startInTerminal(QString folder, QStringList command) {
    const QString shell = co_await CLIEnvironment::find("sh");
    const auto noTerminal =
        failure(Error::Code::notFound,
                localized("Non riesco ad aprire un terminale.", "I can't open a terminal."));
    const Terminal *terminal = chooseTerminal();
    if (!terminal)
        co_return noTerminal;
    const QString program = CLIEnvironment::which(terminal->program);
    const QString hint = localized("Premi Invio per chiudere.", "Press Enter to close.");
    // After -c and the script, "sh" is $0, the hint $1 and the folder $2; once the script has
    // shifted two away, the rest is the command. The shell exits at once when the command
    // succeeds, but after a failure or with a missing folder it shows the hint and waits for
    // Enter. The order here and in the script must agree.
    const QStringList arguments =
        QStringList{terminal->option, shell, "-c", script, "sh", hint, folder} + command;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    // Programs in the terminal are looked for where CLIEnvironment looks for them.
    environment.insert("PATH", CLIEnvironment::environment().value("PATH"));

    const bool hasStarted = co_await inThread([=] {
        QProcess process;
        process.setProgram(program);
        process.setArguments(arguments);
        process.setProcessEnvironment(environment);
        process.setStandardOutputFile(QProcess::nullDevice());
        process.setStandardErrorFile(QProcess::nullDevice());
        return process.startDetached();
    });
    co_return hasStarted ? Result<>() : noTerminal;
}

} // namespace vebo
