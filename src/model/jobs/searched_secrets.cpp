/*
 * Tells whether a search or comparison on the command line may print what is in secret files.
 * mayShowSecrets takes the command as words separated by line breaks, and Wanted reads from them
 * the patterns, paths and file names. For each folder, secretsBelow lists the secret files, and
 * mayBeIn looks into them for the words of the pattern. A folder with too many entries counts as a
 * yes.
 */
#include "model/jobs/searched_secrets.h"

#include <algorithm>
#include <filesystem>
#include <optional>

#include <QDir>
#include <QRegularExpression>

#include "model/jobs/harmless_places.h"

namespace vebo {

namespace {

namespace fs = std::filesystem;

/// Nothing when there is too much to look through.
std::optional<QStringList> secretsBelow(const QString &folder, bool withHidden) {
    constexpr int mostEntries = 20'000;
    QStringList secrets;
    int entries = 0;
    std::error_code error;
    fs::recursive_directory_iterator each(folder.toStdString(),
                                          fs::directory_options::skip_permission_denied, error);
    for (; !error && each != fs::end(each); each.increment(error)) {
        // Entries that are left out below count too, so this limits the walk and not the number of
        // secrets.
        if (++entries > mostEntries)
            return std::nullopt;
        const QString path = QString::fromStdString(each->path().string());
        const bool isHidden = each->path().filename().string().starts_with('.');
        // Only the part below the folder is tested: in "/home/u/app", the file "/home/u/app/.env"
        // is seen as "/.env".
        const bool isSecret = !HarmlessPlaces::toRead(path.sliced(folder.size()));
        // A hidden entry stays only if it is a secret and the search sees hidden ones. A folder
        // that is left out isn't entered either.
        const bool isLeftOut = isHidden && (!isSecret || !withHidden);
        if (isLeftOut || path.endsWith("/node_modules"))
            each.disable_recursion_pending();
        else if (std::error_code unknown; isSecret && each->is_regular_file(unknown))
            secrets += path;
    }
    return secrets;
}

/// What is looked for: one of several, each with words that must all be there. Nothing for a
/// pattern that may fit anything.
struct Wanted {
    // The initializer reads the -i option, also in a group such as "-rni", before the body removes
    // the options from words.
    explicit Wanted(QString words)
        : isAnyCase(words.contains(QRegularExpression("\n-\\w*i"))) {
        static const QRegularExpression options(
            R"(\n(?:-[EFHInchilorsw]+|-[ABCm]\n?\d+|--[\w-]+=[^\n]*)(?=\n|$))"),
            files("\n--include=([^\n]*)"), found(R"(\n\{\}(\n[+;])?$)"), either(R"(\\?\|)");
        const QString text = R"([ ("'^]*\w(?:[-\w .:/()=<>"',;@#$]|\.\*|\\[.()])*)";
        static const QRegularExpression plain(
            QString(R"(^(?:[ef]?grep|rg)\n(?<texts>%1(?:\\?\|%1)*)(?<paths>(?:\n[^-\n][^\n]*)*)$)")
                .arg(text));
        // The names have to be read before the options are removed, as --include is one of them.
        if (!words.contains("\n--exclude=")) // after it, files of other names count as well
            for (const auto &name : files.globalMatch(words))
                names += name.captured(1);
        // "grep", "-rn", "foo|bar", "src" becomes "grep", "foo|bar", "src", which gives the texts
        // "foo" and "bar" and the path "src". If the rest isn't a plain pattern with paths, both
        // lists stay empty, and then any content fits.
        const auto match = plain.match(words.remove(options).remove(found));
        texts = match.captured("texts").split(either, Qt::SkipEmptyParts);
        paths = match.captured("paths").split('\n', Qt::SkipEmptyParts);
    }

    bool mayBeIn(const QString &path) const {
        static const QRegularExpression sign("\\W+");
        constexpr qint64 longest = 1'000'000;
        QFile file(path);
        const QString content =
            file.open(QFile::ReadOnly) ? QString::fromUtf8(file.read(longest)) : QString();
        const auto isThere = [&](const QString &word) {
            return content.contains(word, isAnyCase ? Qt::CaseInsensitive : Qt::CaseSensitive);
        };
        const bool isRead = names.isEmpty() || QDir::match(names, QFileInfo(path).fileName());
        return isRead &&
               (texts.isEmpty() || std::ranges::any_of(texts, [&](const QString &text) {
                    // Looser than the real pattern: "token: .*abc" asks only that "token" and
                    // "abc" are both somewhere in the content, in any order.
                    return std::ranges::all_of(text.split(sign, Qt::SkipEmptyParts), isThere);
                }));
    }

    bool isAnyCase;
    QStringList texts, paths;
    QStringList names = {}; ///< of the files that are read, if not all are
};

} // namespace

bool mayShowSecrets(const QString &words, const QString &text, const QString &place) {
    // What git knows of, everybody who works there sees.
    static const QRegularExpression program(
        R"(^([ef]?grep|rg|diff|git(?=[\s\S]*\n--no-index))(\n|$))"),
        withHidden(R"(^(?!rg\n)|\n(--hidden|--no-|-\w*[u.]))"), home("^~(?=/|$)"), system("^/usr/");
    // Programs other than rg see hidden files by themselves; rg needs an option such as --hidden
    // or -uu.
    const bool seesHidden = words.contains(withHidden);
    // Without a place there is no folder to look through, so one of these programs is judged only
    // by whether it sees hidden files.
    if (!words.contains(program) || place.isEmpty())
        return words.contains(program) && seesHidden;
    Wanted wanted(text.contains('\n') ? QString() : words); // each line is a pattern
    // Wanted understands only grep and rg, so the paths of diff are taken here: all words after
    // the first that don't start with a dash. Its texts stay empty, as diff has no pattern to
    // narrow the secrets down.
    if (words.startsWith("diff\n"))
        wanted.paths = words.split('\n').mid(1).filter(QRegularExpression("^[^-]"));
    if (wanted.paths.isEmpty())
        wanted.paths += ".";
    return std::ranges::any_of(wanted.paths, [&](QString path) {
        // A relative path starts from place, an absolute one stays as it is. The path is a copy
        // because replace changes it.
        const QFileInfo file(QDir(place).filePath(path.replace(home, QDir::homePath())));
        if (file.isFile() || file.filePath().contains(system))
            return false;
        // What is no folder, such as a path with a wildcard, is replaced by place. cleanPath drops
        // a slash at the end, which secretsBelow would otherwise cut off the names below.
        const auto secrets =
            secretsBelow(file.isDir() ? QDir::cleanPath(file.filePath()) : place, seesHidden);
        return !secrets || std::ranges::any_of(*secrets, [&](const QString &secret) {
            return wanted.mayBeIn(secret);
        });
    });
}

} // namespace vebo
