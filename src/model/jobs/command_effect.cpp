/*
 * Judges a command by its words alone: whether it deletes, merely reads or prints, names a place
 * of secrets or carries a message. programOf() reduces a word to a bare program name, and the
 * tables decide which rules apply to it. deletion() goes from particular programs to general
 * command words, and the first rule that fits gives the returned text. There is no state besides
 * constant tables and patterns, so calls don't depend on each other.
 */
#include "model/jobs/command_effect.h"

#include <algorithm>

#include <QRegularExpression>
#include <QSet>

namespace vebo::CommandEffect {

namespace {

using Names = QSet<QString>;

const Names readers{"cat",    "head", "tail", "wc",   "ls",  "stat",  "file",  "echo",
                    "printf", "grep", "rg",   "diff", "cmp", "test",  "[",     "du",
                    "df",     "cut",  "nl",   "type", "jq",  "egrep", "fgrep", "which"};
/// Their words are files, names or code, and no commands of their own.
const Names takeNames{"mkdir", "touch",   "cp",     "mv",   "ln",   "cd",     "pushd",  "vi",
                      "vim",   "nano",    "emacs",  "code", "tar",  "zip",    "unzip",  "sed",
                      "awk",   "sort",    "tr",     "tee",  "man",  "jest",   "pytest", "vitest",
                      "ctest", "phpunit", "export", "read", "node", "python", "ruby",   "perl",
                      "less",  "find",    "for",    "rm"};
/// What they remove can be installed again.
const Names packagers{"pip",   "pipx", "uv",     "npm", "pnpm",   "yarn", "bun",
                      "cargo", "gem",  "go",     "apt", "dpkg",   "snap", "brew",
                      "conda", "rpm",  "poetry", "dnf", "apt-get"};
// They start something else, so the words behind them are judged as those of a command.
const Names runners{"npx", "bunx", "exec", "run", "dlx", "run-script"};

const Names deleting{"rm",    "rmi",       "rmtree", "remove",  "del",     "delete",    "destroy",
                     "drop",  "purge",     "prune",  "erase",   "wipe",    "terminate", "truncate",
                     "reset", "unpublish", "flush",  "flushdb", "flushall"};
// Unlike the words above, these are programs, which count whatever follows them.
const Names deleters{"dropdb", "dropuser",   "wipefs",   "truncate",   "unlink",
                     "srm",    "blkdiscard", "lvremove", "vgremove",   "sgdisk",
                     "fdisk",  "parted",     "mkswap",   "trash-empty"};

/// "delete-bucket", "db:drop"
bool isDeleting(const QString &word) {
    // Whole parts are compared, so "delete-bucket" fits through "delete", while "undeleted" does
    // not.
    static const QRegularExpression joint("[-_:]");
    return std::ranges::any_of(word.split(joint),
                               [](const QString &part) { return deleting.contains(part); });
}

bool isDeletingOption(const QString &word) {
    // One dash or two, with or without a value: "-delete", "--delete-branch", "--purge=x".
    static const QRegularExpression form("^--?(del|delete[\\w-]*|purge|prune|erase|wipe|destroy|"
                                         "empty|remove-(source-)?files)(=.*)?$");
    return word.startsWith('-') && form.match(word).hasMatch();
}

/// What git throws away, apart from what the next look at the text finds.
std::optional<QString> gitDeletion(const QStringList &command) {
    // Each rule pairs a subcommand with the sign that makes it delete; for "filter-branch" any
    // further word will do.
    static const std::pair<const char *, QRegularExpression> rules[] = {
        {"branch", QRegularExpression("^(-[a-zA-Z]*[Df]|--forc[e]?)$")},
        {"tag", QRegularExpression("^(-[a-z]*d|--d[a-z]*)$")},
        {"update-ref", QRegularExpression("^-d$")},
        {"worktree", QRegularExpression("^(-f|--f[a-z]*)$")},
        {"reflog", QRegularExpression("^(expire|delete)$")},
        {"gc", QRegularExpression("^--prune")},
        {"filter-branch", QRegularExpression(".")},
    };
    // The subcommand is searched for rather than expected in second place, because options may
    // precede it: in "git -C a branch -D b" it stands at 3, and the result is "git branch -D".
    // Place 0 is the program itself.
    for (const auto &[name, sign] : rules)
        if (const qsizetype place = command.indexOf(name); place > 0)
            for (const QString &word : command.sliced(place + 1))
                if (sign.match(word).hasMatch())
                    return QString("git %1 %2").arg(name, word);
    return std::nullopt;
}

} // namespace

QString nameOf(const QString &word) {
    // Empty parts are skipped, so "a/b/" gives "b"; a lone "/" gives an empty name.
    return word.section('?', 0, 0).section('/', -1, -1, QString::SectionSkipEmpty);
}

QString programOf(const QString &word) {
    static const QRegularExpression version(R"(^(python|pip|perl|ruby|node|php|lua)[\d.]+$)");
    const QString name = nameOf(word);
    // Spares the expression for names without a final digit, and the test for emptiness has to
    // come before back().
    if (name.isEmpty() || !name.back().isDigit())
        return name;
    const auto match = version.match(name);
    // Just the listed languages lose their version; "base64" keeps its number, which belongs to
    // the name.
    return match.hasMatch() ? match.captured(1) : name;
}

bool holdsSecrets(const QString &path) {
    static const QRegularExpression places(secretPlace);
    return places.match(path).hasMatch();
}

bool onlyReads(const QStringList &command) {
    // Compared as written, without programOf(): a "cat" given by its path could be another
    // program.
    if (command.isEmpty() || !readers.contains(command.first()))
        return false;
    // echo and printf don't open what their words name, so a path to secrets is harmless there,
    // whereas "cat" would print the file.
    const bool onlyPrints = command.first() == "echo" || command.first() == "printf";
    return onlyPrints || std::ranges::none_of(command, [](const QString &word) {
               return word.startsWith("--pre") || word.startsWith("--host") || // programs of rg's
                      (!word.contains(' ') && holdsSecrets(word));
           });
}

bool isMessage(const QStringList &command, qsizetype place) {
    static const Names tools{"git", "gh", "glab", "hg", "svn", "jj"};
    static const QRegularExpression option(
        "^(-[aqsv]*m|--message|--title|--body|--notes|--description|--grep)$");
    static const QRegularExpression whole("^--(message|title|body|notes|description|grep)=");
    // From place 2 on there is a word between the program and this one, which can be the option.
    // In "git commit -m a" the message is at 3; in "gh pr create --title=a" the same word holds
    // option and text. The place must lie within the command.
    const bool mayBe =
        place > 1 && (command[place - 1].startsWith('-') || command[place].startsWith("--"));
    return mayBe && tools.contains(programOf(command[0])) &&
           (option.match(command[place - 1]).hasMatch() || whole.match(command[place]).hasMatch());
}

std::optional<QString> deletion(const QStringList &command) {
    static const QRegularExpression commandWord("^[a-z][a-z0-9:_-]*$");
    constexpr int mostCommandWords = 4; // "gcloud compute instances delete"
    const QString program = programOf(command.value(0));
    // Their words are searched for or printed, so "grep delete a" deletes nothing.
    if (program.isEmpty() || readers.contains(program))
        return std::nullopt;
    if (program == "git")
        return gitDeletion(command);
    // Programs that take names are judged by their first word alone: "man dropdb" just shows a
    // page.
    for (const QString &word : command) // "docker exec a dropdb b"
        if (deleters.contains(programOf(word)) &&
            (word == command[0] || !takeNames.contains(program)))
            return programOf(word);
    // The value is cut from the result: "rsync -a --delete a b" gives "rsync --delete".
    for (const QString &word : command.sliced(1))
        if (program != "find" && isDeletingOption(word))
            return program + ' ' + word.section('=', 0, 0);
    if (takeNames.contains(program))
        return std::nullopt;
    const bool startsAnother = runners.contains(command.value(1)) || runners.contains(program);
    // With a packager only "unpublish" counts, as removed packages can be had again. "npm run
    // db:drop" starts a script instead, so the usual words apply and the result is "npm run
    // db:drop".
    const bool isPackager = packagers.contains(program) && !startsAnother;
    QStringList words{program};
    for (qsizetype place = 1; place < command.size(); ++place) {
        const QString &word = command[place];
        if (word.startsWith('-') || isMessage(command, place))
            continue;
        // Options and messages were skipped, but a path or a name with capitals ends the search,
        // as arguments begin there. The list starts with the program, so up to four words can
        // follow it: "gcloud compute instances delete a" stops at "delete" and returns the words
        // up to it.
        if (!commandWord.match(word).hasMatch() || words.size() > mostCommandWords)
            break;
        words.append(word);
        if (isPackager ? word == "unpublish" : isDeleting(word))
            return words.join(' ');
    }
    return std::nullopt;
}

bool isDeletion(const QString &toolName) {
    // Splits joined words before the case is lost: "mcp__a__deleteFile" becomes
    // "mcp__a__delete_file", whose part "delete" fits. Names without the prefix are not judged.
    static const QRegularExpression inner("(?<=[a-z])(?=[A-Z])"); // "deleteFile"
    return toolName.startsWith("mcp__") &&
           isDeleting(QString(toolName).replace(inner, "_").toLower());
}

} // namespace vebo::CommandEffect
