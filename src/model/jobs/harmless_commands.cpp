/*
 * Sorts the commands of a shell text into those that fit no row of the table, those that do more
 * than look, and the rest, which goes unreported. One session takes them in order, because a
 * verdict depends on the folder entered, the names listed and the files written before. A
 * command's links are followed, its paths are told from the folder and its words are joined with
 * newlines; the first fitting rule then gives its kind, and the session checks its files and
 * place.
 */
#include "model/jobs/harmless_commands.h"

#include <algorithm>

#include <QDir>
#include <QRegularExpression>

#include "base/characters.h"
#include "model/jobs/harmless_places.h"
#include "model/jobs/harmless_table.h"
#include "model/jobs/shell_reader.h"

namespace vebo::HarmlessCommands {

namespace {

/// Reads the notation of the table, for words that stand one a line.
QRegularExpression patternOf(const QString &notation) {
    // A space of the notation is the end of a word, so "git add" fits the two words "git" and
    // "add" with anything after them, but not "git" and "addx". This comes before the forms are
    // put in, whose own spaces stay spaces within one word.
    QString pattern = "^(?:" + QString(notation).replace(' ', "\\n") + ")(?=\n|$)";
    // One pass in the order of the table: a form may name only forms that stand below it, as "sed"
    // does with "lines" and "text".
    for (const auto &[name, form] : forms)
        pattern.replace(QString("<%1>").arg(name), form);
    return QRegularExpression(pattern);
}

struct Rule {
    // Null letters let every option pass, while empty ones still let digits through, as in "-20".
    // Otherwise an option is a long one of the common list, one of the row's own with a single
    // dash, or a bundle of its letters: with "ANnpuv", "-Av" passes and "-f" doesn't. From work
    // on, a value may not lead out of the folder, so "--target=/opt" fails where "--target=web"
    // passes.
    explicit Rule(const Row &row)
        : kind(row.kind)
        , command(patternOf(row.command))
        , option(row.letters ? QString("^((--(%1)?|-(%3))(=%4.*)?|-[%2\\d,.:|]*)$")
                                   .arg(options, row.letters, row.words,
                                        row.kind >= Kind::work ? "(?!(.*[:=])?[~/]|.*\\.\\.(/|$))"
                                                               : QString())
                             : QString("^-")) {}

    /// `findsMore`: than its words name
    bool allows(const QString &words, bool findsMore) const {
        const auto isReadable =
            findsMore || kind == Kind::search ? HarmlessPlaces::toSearch : HarmlessPlaces::toRead;
        const auto match = command.match(words);
        return match.hasMatch() &&
               std::ranges::all_of(
                   words.sliced(match.capturedEnd()).split('\n', Qt::SkipEmptyParts),
                   [&](const QString &word) {
                       // These are the words that the command's pattern left over. Below work,
                       // what isn't an option only has to be readable; from work on it must be a
                       // file to write, and not even "/tmp/x" passes, though toWrite() takes it.
                       return isReadable(word) &&
                              (word.startsWith('-')
                                   ? word.contains(option)
                                   : kind < Kind::work ||
                                         (HarmlessPlaces::toWrite(word) && !word.startsWith('/')));
                   });
    }

    Kind kind;
    QRegularExpression command, option;
};

/// What a command writes anew, besides its output.
QStringList writtenBy(QString words, const QDir &place) {
    static const QRegularExpression git("^git\n(?=mv\n)");
    const QString program = words.remove(git).section('\n', 0, 0);
    QStringList files = words.section('\n', 1).split('\n').filter(QRegularExpression("^[^-]"));
    if (program == "tee")
        return files;
    if ((program != "cp" && program != "mv" && program != "ln") || files.isEmpty())
        return {};
    const QString target = files.takeLast();
    if (!QFileInfo(place.filePath(target)).isDir())
        return {target};
    for (QString &file : files) {
        const QString name = file.section('/', -1, -1, QString::SectionSkipEmpty);
        file = target + '/' + (name == "." ? "*" : name);
    }
    return files;
}

/// A command without what it only writes into the project's files and history: when an editor does
/// that, nobody is told the text either.
QString withoutTexts(const ShellCommand &command) {
    constexpr qsizetype longestTitle = 40;
    static const QRegularExpression message("^-\\w*m$"), body("<<'\\w+'\n(.*)");
    QStringList words = command.words;
    if (words.value(0) == "cat")
        return command.text.section('\n', 0, 0);
    for (qsizetype index = 1; index < words.size() && words.first() == "git"; ++index) {
        QString &word = words[index];
        if (words[index - 1].contains(message) && (word.isEmpty() || word.contains(' ')))
            word = shortened(word.isEmpty() ? body.match(command.text).captured(1) : word,
                             longestTitle);
    }
    // Joining loses the quotes, so an unchanged command keeps its own text.
    return words == command.words ? command.text : words.join(' ');
}

/// Follows the commands of a text one by one: what is harmless depends on where it runs, and on
/// what the ones before have left.
class Session {
public:
    explicit Session(const QString &folder)
        : folder_(folder)
        , place_(HarmlessPlaces::seenFrom(folder, folder)) {}

    const QString &place() const { return place_; }

    /// What the next command does, or nothing when it may do harm.
    std::optional<Kind> next(ShellCommand command) {
        // What only starts another program, and where everybody's programs lie
        static const QRegularExpression start(
            QString("^((%1)\n|(/usr(/local)?)?/s?bin/|(\\./)?(node_modules/\\.bin|\\.?venv/bin)/)+")
                .arg(QString(starters).replace(' ', '\n'))),
            reader("\n-exec\n(e?grep|ls|wc|file)(?=\n)"), handingOn("(^|\n)xargs\n"),
            // What was found may be hidden: it isn't printed as a whole
            counting("^(e?grep|ls|wc|file)(?=\n|$)"), elsewhere("^(/|~|\\.\\.)"), home("^~(?=/|$)"),
            plain = patternOf("[./]*(<parts>/)*<parts>?");
        const QDir here(QDir(folder_).filePath(QString(place_).replace(home, QDir::homePath())));
        const QString program = command.words.isEmpty() ? QString() : command.words.takeFirst();
        for (QStringList *files :
             {&command.words, &command.read, &command.written, &command.appended})
            for (const QString &file : std::exchange(*files, {}))
                *files += HarmlessPlaces::behindLinks(file, here.path(), folder_);
        command.words.prepend(program); // it is known by its name

        const QString all = HarmlessPlaces::seenFrom(folder_, command.words.join('\n'));
        // The rules match from the start, so "timeout 10s npm test" is judged as "npm test", and a
        // reading "-exec" is dropped from a find.
        const QString words = QString(all).remove(start).remove(reader);
        const QString before = start.match(all).captured();
        const bool isHandedOn = before.contains(handingOn);
        const bool isElsewhere = before.contains("docker\n");
        const bool findsMore = isHandedOn || all.contains(reader);
        const QStringList put = places(writtenBy(words, here));
        const QStringList replaced = places(command.written) + put;
        const QStringList written = replaced + places(command.appended);
        const auto kind = kindOf(words, findsMore);
        // Work and scripts run what files say, so they are refused once a command before has
        // written files, or outside the folder. Handed-on names pass only to programs that list,
        // count or search, and only when the command before printed nothing but names: "git
        // ls-files | xargs wc -l" may run, "cat list | xargs wc -l" may not.
        const bool mayRun =
            kind && mayWrite(written, replaced) &&
            !(isElsewhere && (!put.isEmpty() || writesFiles(words))) && // over what, nobody sees
            (*kind < Kind::work || !(holdsStrangeFiles_ || place_.contains(elsewhere))) &&
            (*kind != Kind::script || place_.contains(plain)) &&
            (!isHandedOn || (*kind == Kind::read && words.contains(counting) && areNamesListed_ &&
                             command.read.isEmpty())) &&
            (!(*kind == Kind::search || findsMore) || HarmlessPlaces::toSearch(place_)) &&
            std::ranges::all_of(command.read, HarmlessPlaces::toRead);
        // Only now, as the checks above need what the command before has left. A refused command
        // is noted too, so that those after it are judged as if it had run.
        noteNames(words, all);
        holdsStrangeFiles_ |= !written.isEmpty() || writesFiles(words);
        put_ += put;
        if (words == "cd" || words.startsWith("cd\n"))
            enter(command.words.value(1, "-"));
        // Any written file makes it at least a change: "echo a > b.txt" is only read by its row.
        return !mayRun             ? std::nullopt
               : written.isEmpty() ? kind
                                   : std::max(kind, std::optional(Kind::change));
    }

private:
    static std::optional<Kind> kindOf(const QString &words, bool findsMore) {
        // Built once, in the order of the table, which counts: "grep foo a.txt" fits the narrow
        // row and is read, while "grep -r foo" falls through to the next and is search.
        static const QList<Rule> rules(std::begin(rows), std::end(rows));
        const auto rule = std::ranges::find_if(
            rules, [&](const Rule &each) { return each.allows(words, findsMore); });
        return rule == rules.end() ? std::nullopt : std::optional(rule->kind);
    }
    bool mayWrite(const QStringList &written, const QStringList &replaced) const {
        return std::ranges::all_of(written, HarmlessPlaces::toWrite) &&
               std::ranges::all_of(replaced, [this](const QString &path) {
                   return !isPut(path) && HarmlessPlaces::toReplace(path, folder_);
               });
    }
    /// Whether a command before has put it there: the disk doesn't tell yet.
    bool isPut(const QString &path) const {
        return std::ranges::any_of(put_, [place = QDir::cleanPath(path)](const QString &one) {
            const QString earlier = QDir::cleanPath(one);
            return QDir::match(QStringList{place}, earlier) || place.startsWith(earlier + '/');
        });
    }
    /// Where paths lead from here, seen from the folder
    QStringList places(QStringList paths) const {
        for (QString &path : paths)
            path = HarmlessPlaces::seenFrom(
                folder_,
                QDir::cleanPath(path.startsWith('~') ? path : QDir(place_).filePath(path)));
        return paths;
    }
    void enter(const QString &path) { // "-" is where it was before
        place_ = path.startsWith('-') ? "~" : places({path}).first();
    }
    static bool writesFiles(const QString &words) {
        static const QRegularExpression writer(
            "^(sed\n(-\\w+\n)*-\\w*i|git\nclone|gh\npr\ncheckout)");
        return words.contains(writer);
    }
    void noteNames(const QString &words, const QString &all) {
        // What prints nothing but names, and what leaves some of its input out
        static const QRegularExpression listing("^(find|ls|git\nls-files|git\ndiff\n--name-only|(["
                                                "ef]?grep|rg)\n-\\w*l\\w*)(\n(?!--)|$)"),
            filter("^((sort|uniq|head|tail)(\n-\\w+)*|(head|tail)\n-n\n\\d+|e?grep\n-[viE]+\n[^-\n]"
                   ".*)$");
        // A filter keeps the state that a listing has set, so "git ls-files | sort | head" still
        // hands on names; anything else ends it, and so does a word that leads outside the
        // project.
        areNamesListed_ =
            (words.contains(listing) || (areNamesListed_ && words.contains(filter))) &&
            !all.contains("\n-exec\n") && HarmlessPlaces::toSearch(place_) &&
            std::ranges::all_of(all.split('\n'), HarmlessPlaces::toSearch);
    }

    const QString folder_;
    QString place_;                  ///< in which the next command runs
    QStringList put_;                ///< what was copied, moved or linked, where it is now
    bool holdsStrangeFiles_ = false; ///< which nobody here has read
    bool areNamesListed_ = false;    ///< to the next command, and all of them lie in the project
};

} // namespace

Judgement judge(const QString &text, const QString &folder) {
    const auto commands = readShell(text);
    if (!commands)
        return {.others = {text.trimmed()}, .deeds = {}};
    const bool isOne = // a loop or a condition: what it does is told by all of it
        std::ranges::any_of(*commands, [](const ShellCommand &command) {
            return command.words.value(0) == "done" || command.words.value(0) == "fi";
        });
    Judgement judgement;
    Session session(folder);
    const QString home = session.place();
    QString place, placeOfOthers = home, placeOfDeeds = home, whole, told;
    std::optional<Kind> most = Kind::read;
    // Writes a "cd" only where the folder differs from that of the list's last entry; both lists
    // start at home.
    const auto add = [&place](QStringList &list, QString &known, const QString &text) {
        if (known != place)
            list.append("cd " + (known = place));
        list.append(text);
    };
    for (const ShellCommand &command : *commands) {
        // Taken before next(), since a "cd" moves the session, and only for the first of a joined
        // group.
        if (whole.isEmpty())
            place = session.place();
        const auto kind = session.next(command);
        // One refused command makes its whole group refused, whatever comes after; otherwise the
        // strongest kind counts.
        most = most && kind ? std::max(most, kind) : std::nullopt;
        const QString link = &command == &commands->back() ? ""
                             : command.isPiped             ? " | "
                             : isOne                       ? "; "
                                                           : "";
        whole += command.text + link;
        told += withoutTexts(command) + link;
        if (!link.isEmpty())
            continue;
        if (!most)
            add(judgement.others, placeOfOthers, whole);
        else if (*most > Kind::look)
            add(judgement.deeds, placeOfDeeds, told);
        whole.clear();
        told.clear();
        most = Kind::read;
    }
    return judgement;
}

bool onlySelects(const QString &statement) {
    // The "$" takes the statement to its end: "select 1" passes, "select 1; drop table a" doesn't.
    static const QRegularExpression form = patternOf("<sql>$");
    return statement.contains(form);
}

} // namespace vebo::HarmlessCommands
