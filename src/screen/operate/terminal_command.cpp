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
        if (name == ".")
            continue;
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
    if (!typed)
        co_return step;
    if (!typed->trimmed().isEmpty() && !typed->contains(u'…')) {
        step.command = typed;
    } else if (!step.isAnswer) {
        const QString line = co_await SecretPrompt::lastLine(eyes, step.focus);
        if (step.focus.withRole({UINode::Role::terminal}))
            step.command = QString(line).remove(prompt) + writtenBy(step.action);
        else // it was read in a picture, maybe not rightly: the user sees all of it
            step.danger = localized("eseguire il comando che c'è già nel terminale: «%1»",
                                    "run the command that stands in the terminal already: “%1”")
                              .arg(quotable(line));
    }
    if (step.command && !step.isAnswer) {
        step.folder = co_await shellFolder(process);
        step.files = filesNamedBy(*step.command, step.folder);
    }
    co_return step;
}

} // namespace vebo
