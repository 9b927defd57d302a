/*
 * Judges the words of commands as paths by what they look like, and finds where they really lead.
 * behindLinks() and toReplace() look at the disk; the other tests match text only, so links must
 * be followed and paths told from the folder by seenFrom() before they are asked. Only then does a
 * leading "/" or ".." mean a place outside.
 */
#include "model/jobs/harmless_places.h"

#include <filesystem>

#include <glob.h>

#include <QDir>
#include <QRegularExpression>

namespace vebo::HarmlessPlaces {

namespace {

/// Hidden files of projects, which everybody who works there sees.
const char *const ofProjects =
    R"(github|git(ignore|attributes|modules|keep|lab-ci\.yml)|env\.(example|sample|template)|)"
    R"((docker|eslint|prettier)ignore|(eslint|prettier|stylelint|babel|pylint|coverage|nvm)rc(\.\w+)?|)"
    R"(editorconfig|clang-(format|tidy)|flake8|rubocop\.yml|\w+-versions?|storybook|changeset)";

/// What tools put down for themselves.
const char *const ofTools =
    R"(git|venv|pnpm|vscode|idea|cache|next|nuxt|turbo|tox|bin|\w+_cache|svelte-kit|npm/_logs|)"
    R"(cargo/(registry|bin)|(nvm|pyenv)/versions|rustup/toolchains|m2/repository|gradle/caches|local/lib)";

/// A part of a path that is hidden, and none of these.
QString hiddenBesides(const QString &known) {
    // A part is let through if it is known up to its end, and so are "." and "..": with "github"
    // known, ".github/a" passes and ".githubs" is found.
    return R"((^|[/=:,{])\.(?!\.{0,2}(/|$)|()" + known + ")(/|$))";
}

} // namespace

QString seenFrom(const QString &folder, const QString &lines) {
    const QString home = QDir::homePath();
    if (folder.isEmpty() || folder == home)
        return lines;
    const QString path = QRegularExpression::escape(folder);
    const QString inHome = folder.startsWith(home + '/')
                               ? "|~" + QRegularExpression::escape(folder.sliced(home.size()))
                               : QString();
    // The path has to start a line or a value and end at a whole name: "--dir=/home/me/shop/src"
    // becomes "--dir=./src", but "/home/me/shop2" stays.
    const QRegularExpression own(QString("(?<![^\\n=:,])(%1%2)(?=[/\\n]|$)").arg(path, inHome));
    return QString(lines).replace(own, ".");
}

/// All that a pattern means, or the path itself.
static QStringList filesOf(const QString &path) {
    static const QRegularExpression pattern("[*?[]");
    glob_t found{};
    if (!path.contains(pattern) ||
        glob(path.toUtf8().constData(), GLOB_NOCHECK, nullptr, &found) != 0)
        return {path};
    QStringList files;
    for (size_t index = 0; index < found.gl_pathc; ++index)
        files += QString::fromUtf8(found.gl_pathv[index]);
    globfree(&found);
    return files;
}

static QString realPath(const QString &path) {
    constexpr int mostLinks = 40;
    QFileInfo file(path);
    // The limit ends links that lead in a circle.
    for (int links = 0; file.isSymLink() && links < mostLinks; ++links) // to what isn't there yet
        file.setFile(file.symLinkTarget());
    std::error_code error;
    const auto real = std::filesystem::weakly_canonical(file.filePath().toStdString(), error);
    return error ? path : QDir::cleanPath(QString::fromStdString(real.string()));
}

QStringList behindLinks(const QString &word, const QString &place, const QString &folder) {
    static const QRegularExpression option("^-[^=]*="), home("^~(?=/|$)");
    const QString name = option.match(word).captured();
    const QString path = word.sliced(name.size()).replace(home, QDir::homePath());
    if (folder.isEmpty() || path.isEmpty())
        return {word};
    const QString own = realPath(folder);
    QStringList places;
    bool areLinks = false;
    for (const QString &file : filesOf(QDir(place).filePath(path))) {
        // Told by the name that the folder was given, or a folder that is itself reached by a link
        // would make each path in it count as a link.
        QString real = realPath(file);
        if (real == own || real.startsWith(own + '/'))
            real.replace(0, own.size(), folder);
        areLinks |= real != QDir::cleanPath(file);
        places += name + real;
    }
    // A word without links stays as it was typed, as it may be no path at all.
    return areLinks ? places : QStringList{word};
}

bool toRead(const QString &path) {
    static const QRegularExpression secret(
        hiddenBesides(QString(ofProjects) + '|' + ofTools) +
        R"(|\bid_(rsa|dsa|ecdsa|ed25519)|\.(pem|key|p12|pfx|kdbx|keystore|jks)$|)"
        R"(_history\b|^/proc/.+/|^/dev/(tcp|udp)/|^/etc/(shadow|sudoers|ssl/private))");
    return !path.contains(secret);
}

bool toSearch(const QString &path) {
    // Outside are "~", ".." and whole paths except those in /usr, in an option's value too:
    // "--file=/etc/a" is refused.
    static const QRegularExpression elsewhere(R"(^$|^(-.*=)?(~|/(?!usr(/|$)))|(^|[/=])\.\.(/|$))");
    return !path.contains(elsewhere) && toRead(path);
}

bool toReplace(const QString &path, const QString &folder) {
    static const QRegularExpression printed(R"(^/tmp/|\.(log|out)$)"), vague(R"([*?[].*/)");
    const QFileInfo file(QDir(folder).filePath(path));
    const auto all = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
    return path.contains(printed) ||
           (!path.contains(vague) && file.dir().entryList({file.fileName()}, all).isEmpty());
}

bool toWrite(const QString &path) {
    // Writing differs from reading: ".env" passes here and fails in toRead(), while ".git/config"
    // may be read but not written.
    static const QRegularExpression foreign(
        hiddenBesides(QString(R"(env(\.\w+)?|)") + ofProjects) +
        R"(|^[-@~]|\$|://|\w@|\.desktop$|(^|[/:])\.\.(/|$)|:[~/]|^/(?!tmp/))");
    return !path.isEmpty() && !path.contains(foreign);
}

} // namespace vebo::HarmlessPlaces
