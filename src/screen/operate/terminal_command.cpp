#include "screen/operate/terminal_command.h"

#include <QDir>
#include <QRegularExpression>

#include "base/visible_text.h"
#include "platform/desktop.h"
#include "platform/terminal_prompt.h"
#include "screen/operate/secret_prompt.h"
#include "screen/perceive/perception.h"

namespace vebo {

/// What a command names and what is there: it may be overwritten, or be taken for options.
static QStringList filesNamedBy(const QString &command, const QDir &folder) {
    static const QRegularExpression between(R"([\s<>|;&'"]+)"), home("^~(?=/|$)");
    QStringList files;
    for (QString name : command.split(between, Qt::SkipEmptyParts).mid(1)) {
        name.replace(home, QDir::homePath());
        files += folder.exists(name)
                     ? QStringList(name)
                     : folder.entryList({name}, QDir::AllEntries | QDir::NoDotAndDotDot);
    }
    for (const QString &file : QStringList(files)) // the last may be where the others go
        if (const QString there = QDir::cleanPath(files.last() + '/' + QDir(file).dirName());
            folder.exists(there))
            files.prepend(there);
    files.removeDuplicates();
    return files;
}

/// What Vebo has typed, with what the user had begun before it. Nothing else is known of a line
/// that isn't drawn yet. In a picture the cursor looks like a letter or two: "ffmkdir".
static QString lineWith(const QString &own, const QString &line, bool isPicture) {
    const QString typed = own.trimmed();
    const qsizetype before = line.lastIndexOf(typed);
    if (before < 0 || line.isEmpty())
        return own;
    if (!isPicture || typed.isEmpty())
        return line;
    const bool isCursor = (before == 1 || before == 2) && line[before - 1].isLetterOrNumber();
    return isCursor ? own : line.first(before + typed.size());
}

Task<Step> withCommand(Step step, TypedText written, Perception &eyes) {
    static const QRegularExpression prompt("^.*?[$#%>❯➜λ»](?=\\s|$)\\s*");
    const qint64 process = step.app.frontWindow().processID;
    const auto *key = std::get_if<act::Key>(&step.action);
    const auto typed = written.sentBy(step.action);
    step.isAnswer = typed ? co_await takesLines(process) : co_await takesSingleKeys(process);
    if (!co_await SecretPrompt::check(eyes, step.focus, {}))
        co_return step; // a password isn't read out, and the executor won't type it
    if (key && key->keys.key() == Qt::Key_V && key->keys.keyboardModifiers() & Qt::ControlModifier)
        step.command = co_await eyes.desktop.text->clipboardText();
    QString line = co_await SecretPrompt::terminalLine(eyes, step.focus);
    QString own = *written.sentBy(act::Key{Qt::Key_Return});
    const QString begun = own.section(u'…', 0, 0).trimmed();
    if (const auto before = prompt.match(line); // which may also be in the command: "ls # all"
        begun.isEmpty() || !before.captured().contains(begun))
        line.remove(0, before.capturedLength());
    const QString folder = co_await shellFolder(process);
    const Desktop &desktop = eyes.desktop;
    const bool isEmpty = // a cursor may look like a letter
        QString(own).remove(u'…').isEmpty() && line.size() < 2;
    if (isEmpty && !folder.isEmpty() && !co_await takesLines(process) &&
        !desktop.windows->ownHasKeyboard()) {
        // What can't be seen there, as it stands far to the left, would be run, too.
        (void)desktop.keyboard->press(Qt::CTRL | Qt::Key_U);
        own = line = QString();
    }
    if (!typed)
        co_return step;
    const auto *type = std::get_if<act::Type>(&step.action);
    const bool isOwn = !own.contains(u'…') && (type || !own.isEmpty());
    const bool isPicture = step.focus.nodes.empty();
    step.command = (isOwn            ? lineWith(own, line, isPicture)
                    : line.isEmpty() ? own
                                     : line) +
                   (type ? type->text : QString());
    if (!step.isAnswer)
        step.files = filesNamedBy(*step.command, folder);
    if (!own.isEmpty() && !isOwn && line.isEmpty())
        step.danger = localized("eseguire una riga del terminale che non riesco a leggere",
                                "run a line of the terminal that I can't read");
    else if (!isOwn && !line.isEmpty() && isPicture) // which may lack a part
        step.danger = localized("eseguire ciò che c'è scritto nel terminale: «%1»",
                                "run what is written in the terminal: “%1”")
                          .arg(visible(line));
    co_return step;
}

} // namespace vebo
