/*
 * Plays an agent's command-line program by a script, so that its callers can be tried without the
 * real one. play() finds the script and hands its steps to take() one by one until one gives an
 * exit status. The other methods exchange JSON messages by line, read the prompt and cut text into
 * pieces. Output is flushed as it goes, since a program reading a pipe would otherwise see it
 * late.
 */
#include "developer/stand_ins/agent_stand_in.h"

#include <cstdio>
#include <cstdlib>
#include <string>

#include <unistd.h>

#include <QFile>
#include <QJsonDocument>
#include <QRegularExpression>
#include <QUuid>

static const char usage[] = R"(fake-%1 stands for the `%1` program. To have Vebo use it:
  ln -s "$PWD/build/release/bin/fake-%1" ~/.local/bin/%1

It reads a prompt as that program does, then does what the script says: the file named in
FAKE_%2_SCRIPT, else .fake-%1 in its folder, else what the prompt itself holds between
braces, as in "fix the tests {write a.txt one; text Done.}", else a small story.

A script has one step a line (or between semicolons):
  write FILE TEXT      adds a line to a file in its folder
  delete FILE
  error TEXT           writes to its error output
  noise                writes what is no message to both outputs
  long BYTES           writes a line of that length
  child                starts a child that outlives it, and says its process id
  apart                the same, in a process group of its own
  wait SECONDS
  until FILE           waits until that file is there
  exit STATUS          ends without a result
  crash
)";

// Goes to the error output, which leaves standard output to messages. The 2 is for the caller to
// exit with.
int AgentStandIn::explain(const QString &name, const char *ownUsage) {
    std::fprintf(stderr, "%s%s", qPrintable(QString(usage).arg(name, name.toUpper())), ownUsage);
    return 2;
}

// No value means that the script ran to its end; a value is the status to exit with.
AgentStandIn::ExitStatus AgentStandIn::play(const QString &prompt) {
    // Takes from the first opening brace to the last closing one, and only spaces or "=" may
    // follow: "fix it {write a.txt one; wait 1}" gives "write a.txt one; wait 1".
    static const QRegularExpression braces(R"(\{(.*)\}[\s=]*$)",
                                           QRegularExpression::DotMatchesEverythingOption);
    static const QRegularExpression separator(R"(\s*[;\n]\s*)");
    QFile file(
        qEnvironmentVariable(qPrintable("FAKE_" + name_.toUpper() + "_SCRIPT"), ".fake-" + name_));
    const auto inPrompt = braces.match(prompt);
    // A file that can be opened wins even if it is empty. One that can't, named or not, falls
    // through to the braces and then to the story.
    const QString script = file.open(QFile::ReadOnly) ? QString::fromUtf8(file.readAll())
                           : inPrompt.hasMatch()      ? inPrompt.captured(1)
                                                      : story_;
    // The first word is the step and the rest its text, spaces included. The condition asks
    // whether there is a status, not whether it is nonzero, so "exit 0" stops the script too.
    for (const QString &step : script.trimmed().split(separator, Qt::SkipEmptyParts))
        if (const ExitStatus status = take(step.section(' ', 0, 0), step.section(' ', 1)))
            return status;
    return std::nullopt;
}

AgentStandIn::ExitStatus AgentStandIn::take(const QString &what, const QString &rest) {
    if (what == "write") {
        QFile file(rest.section(' ', 0, 0));
        if (file.open(QFile::Append))
            file.write(rest.section(' ', 1).toUtf8() + '\n');
    } else if (what == "delete") {
        QFile::remove(rest);
    } else if (what == "error") {
        std::fprintf(stderr, "%s\n", qPrintable(rest));
    } else if (what == "noise") {
        // Lines that a reader of messages has to get over: plain text, an array, a type that is a
        // number, bytes that are not UTF-8, and an object that is never closed.
        const char noise[] = "no JSON\n[1]\n{\"type\":7}\n\xff\xfe{\n\n{\"type\":\"result\"\n";
        // One less than the array's size, to leave out the closing zero byte.
        std::fwrite(noise, 1, sizeof noise - 1, stdout);
        std::fwrite(noise, 1, sizeof noise - 1, stderr);
    } else if (what == "long") {
        // Text that is no number counts as 0 and gives an empty line. The line break comes on top
        // of the length.
        std::puts(std::string(rest.toULong(), 'x').c_str());
    } else if (what == "child" || what == "apart") {
        leaveChild(what == "child" ? Group::same : Group::own);
    } else if (what == "wait") {
        usleep(useconds_t(rest.toDouble() * 1e6));
    } else if (what == "until") {
        // Looks every 5 milliseconds and has no time limit, so the script stands still until the
        // file is there.
        while (!QFile::exists(rest))
            usleep(5000);
    } else if (what == "exit") {
        // A missing or unreadable number gives 0.
        return rest.toInt();
    } else if (what == "crash") {
        std::abort();
    } else {
        std::fprintf(stderr, "fake-%s: what is \"%s\"?\n", qPrintable(name_), qPrintable(what));
        return 2;
    }
    // Sends each step's output on before the next begins, which may wait, crash or start a child.
    std::fflush(stdout);
    return std::nullopt;
}

void AgentStandIn::leaveChild(Group group) {
    const pid_t child = fork();
    if (child == 0) {
        // The child sleeps for ten minutes, so it can outlive this program. It leaves by _exit,
        // which doesn't write out its copy of the parent's buffers.
        sleep(600);
        _exit(0);
    }
    // Done before the process id is said, so whoever reads it finds the child already in its own
    // group.
    if (group == Group::own)
        setpgid(child, child);
    say(QString::number(child));
}

// Compact JSON holds no line breaks, so each message is exactly one line.
void AgentStandIn::send(const QJsonObject &message) {
    std::puts(QJsonDocument(message).toJson(QJsonDocument::Compact).constData());
    std::fflush(stdout);
}

// Waits for a whole line. The end of input, an empty line and a line that is no JSON object all
// give an empty object, so the caller can't tell them apart.
QJsonObject AgentStandIn::receive() {
    QByteArray line;
    for (int character = std::getchar(); character != EOF && character != '\n';
         character = std::getchar())
        line += char(character);
    return QJsonDocument::fromJson(line).object();
}

// Returns only when the other side closes the input.
QString AgentStandIn::wholeInput() {
    QFile input;
    return input.open(stdin, QFile::ReadOnly) ? QString::fromUtf8(input.readAll()) : QString();
}

QStringList AgentStandIn::piecesOf(const QString &text) {
    QStringList pieces;
    // Lengths run 1, 4, 7, 3, 6, 9, 5, 8 and then from 4 again, the same on each run. "hello
    // world" becomes "h", "ello" and " world"; joined, the pieces give the text back, and empty
    // text gives none.
    for (qsizetype start = 0, length = 1; start < text.size();
         start += length, length = length % 7 + 3)
        pieces.append(text.mid(start, length));
    return pieces;
}

QString AgentStandIn::newID() {
    return QUuid::createUuid().toString(QUuid::WithoutBraces);
}
