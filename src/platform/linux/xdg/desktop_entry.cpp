#include "platform/linux/xdg/desktop_entry.h"

#include <QFile>
#include <QRegularExpression>
#include <QStandardPaths>

namespace vebo {

namespace {

QString unescaped(const QString &text) {
    static const QHash<QChar, QChar> escapes{
        {'s', ' '}, {'n', '\n'}, {'t', '\t'}, {'r', '\r'}, {'\\', '\\'}};
    QString result;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const bool isEscape =
            text[i] == '\\' && i + 1 < text.size() && escapes.contains(text[i + 1]);
        result += isEscape ? escapes[text[++i]] : text[i];
    }
    return result;
}

/// The arguments of an Exec line, in which double quotes hold an argument together.
QStringList split(const QString &line) {
    QStringList arguments;
    bool isQuoted = false;
    bool isInside = false;
    for (qsizetype i = 0; i < line.size(); ++i) {
        const QChar character = line[i];
        if (!isQuoted && character.isSpace()) {
            isInside = false;
            continue;
        }
        if (!std::exchange(isInside, true))
            arguments += QString();
        if (character == '"')
            isQuoted = !isQuoted;
        else if (isQuoted && character == '\\' && i + 1 < line.size())
            arguments.last() += line[++i];
        else
            arguments.last() += character;
    }
    return arguments;
}

/// The quote that is open at the end of these words of a shell, or a null character.
QChar openQuote(const QString &words) {
    QChar quote;
    for (qsizetype i = 0; i < words.size(); ++i) {
        if (words[i] == '\\' && quote != '\'')
            ++i;
        else if (words[i] == quote)
            quote = QChar();
        else if (quote.isNull() && (words[i] == '\'' || words[i] == '"'))
            quote = words[i];
    }
    return quote;
}

/// What to write for a field after `before`. An argument such as "viewer %f" is for a shell, to
/// which a file's name must be one word and never a command; "--file=%f" is not.
QString fieldValue(QString value, const QString &argument, const QString &before) {
    static const QRegularExpression ofShell(R"([\s;|&<>`$(])");
    if (value.isEmpty() || !argument.contains(ofShell))
        return value;
    const QChar quote = openQuote(before);
    const QString around = quote.isNull() ? QString() : QString(quote);
    return around + '\'' + value.replace('\'', R"('\'')") + '\'' + around;
}

bool isInstalled(const QString &program) {
    return !QStandardPaths::findExecutable(program).isEmpty();
}

} // namespace

DesktopEntry::DesktopEntry(const QString &path, const QString &group)
    : path_(path) {
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        return;
    bool isInGroup = false;
    while (!file.atEnd()) {
        const QString line = QString::fromUtf8(file.readLine()).trimmed();
        if (line.startsWith('['))
            isInGroup = line == '[' + group + ']';
        const auto equals = line.indexOf('=');
        if (isInGroup && equals > 0 && !line.startsWith('#'))
            values_.insert(line.first(equals).trimmed(), line.sliced(equals + 1).trimmed());
    }
}

QString DesktopEntry::value(const QString &key, const QString &language) const {
    const QString plain = values_.value(key);
    return unescaped(language.isEmpty() ? plain : values_.value(key + '[' + language + ']', plain));
}

QStringList DesktopEntry::list(const QString &key) const {
    return value(key).split(';', Qt::SkipEmptyParts);
}

bool DesktopEntry::isForThisDesktop() const {
    const QStringList desktops = qEnvironmentVariable("XDG_CURRENT_DESKTOP").split(':');
    const auto names = [&](const QString &key) {
        const QStringList listed = list(key);
        return std::ranges::any_of(desktops, [&](const auto &one) { return listed.contains(one); });
    };
    return (list("OnlyShowIn").isEmpty() || names("OnlyShowIn")) && !names("NotShowIn");
}

bool DesktopEntry::isInMenu() const {
    if (value("Type") != "Application" || value("Hidden") == "true" ||
        value("NoDisplay") == "true" || value("Exec").isEmpty() || !isForThisDesktop())
        return false;
    const QString test = value("TryExec");
    return test.isEmpty() || isInstalled(test);
}

QStringList DesktopEntry::command(const QUrl &document) const {
    QStringList command;
    bool takesDocuments = false;
    for (const QString &argument : split(value("Exec"))) {
        QString filled;
        const auto fill = [&](const QString &text) {
            filled += fieldValue(text, argument, filled);
        };
        for (qsizetype i = 0; i < argument.size(); ++i) {
            if (argument[i] != '%' || i + 1 == argument.size()) {
                filled += argument[i];
                continue;
            }
            switch (argument[++i].toLatin1()) {
            case '%':
                filled += '%';
                break;
            case 'c':
                fill(value("Name"));
                break;
            case 'k':
                fill(path_);
                break;
            case 'f':
            case 'F':
                takesDocuments = true;
                fill(document.isLocalFile() ? document.toLocalFile() : document.toEncoded());
                break;
            case 'u':
            case 'U':
                takesDocuments = true;
                fill(document.toEncoded());
                break;
            }
        }
        if (!filled.isEmpty() || argument.isEmpty())
            command += filled;
    }
    if (!takesDocuments && !document.isEmpty())
        command += document.toEncoded();
    if (!command.isEmpty() && value("Terminal") == "true")
        command = QStringList{"x-terminal-emulator", "-e"} + command;
    return command;
}

} // namespace vebo
