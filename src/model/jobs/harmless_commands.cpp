#include "model/jobs/harmless_commands.h"

#include <algorithm>

#include <QHash>
#include <QRegularExpression>
#include <QSet>

#include "model/jobs/harmless_places.h"
#include "model/jobs/harmless_table.h"
#include "model/jobs/shell_reader.h"

namespace vebo::HarmlessCommands {

namespace {

QStringList split(std::string_view words) {
    return QString::fromUtf8(words.data(), qsizetype(words.size())).split(' ', Qt::SkipEmptyParts);
}

bool fits(const QString &text, const char *form) {
    static QHash<const char *, QRegularExpression> forms;
    QRegularExpression &known = forms[form];
    if (known.pattern().isEmpty())
        known.setPattern(QRegularExpression::anchoredPattern(QString(form)));
    return known.match(text).hasMatch();
}

/// By program and subcommand: "git/log", "gh/pr/list", "ls/".
const Harmless *find(const QString &command) {
    static const QHash<QString, const Harmless *> all = [] {
        QHash<QString, const Harmless *> result;
        for (const Harmless &row : harmless)
            for (const QString &program : split(row.programs))
                for (const QString &sub :
                     row.subcommands.empty() ? QStringList{""} : split(row.subcommands))
                    result.insert(program + '/' + sub, &row);
        return result;
    }();
    return all.value(command);
}

/// "test", "build:web", "assembleDebug", "run-tests"
bool isTask(const QString &name) {
    static const QSet<QString> parts = [] {
        const QStringList words =
            split("all build rebuild compile bundle package assemble install test tests t unit e2e "
                  "integration spec check "
                  "lint format fmt prettier eslint style type types typecheck tsc dev develop "
                  "start serve server run watch "
                  "preview storybook coverage cov ci doc docs generate gen codegen analyze bench "
                  "benchmark clean verify "
                  "validate example demo debug release prod production fix js ts css html ui web "
                  "api app client frontend "
                  "backend main index fast quick local once smoke boot spotless apply manage help");
        return QSet<QString>(words.begin(), words.end());
    }();
    static const QRegularExpression joint("[-_:]|(?<=[a-z])(?=[A-Z])");
    const QStringList words = name.split(joint, Qt::SkipEmptyParts);
    return !words.isEmpty() && std::ranges::all_of(words, [](const QString &part) {
        return parts.contains(part.toLower());
    });
}

/// A script of the project's, such as "./scripts/run-tests.sh".
bool isTaskScript(const QString &path) {
    const QString name = path.section('/', -1);
    return HarmlessPlaces::toWriteHere(path) && !path.startsWith("/") &&
           fits(name, R"([\w-]+(\.(sh|py|js|mjs|cjs|ts|rb|php|pl))?)") &&
           isTask(name.section('.', 0, 0));
}

bool isLocal(const QString &url) {
    return fits(url, R"((https?://)?(localhost|127\.0\.0\.1|\[::1\]|0\.0\.0\.0)(:\d+)?([/?]\S*)?)");
}

/// Reads a page, or speaks with a program on this computer.
bool onlyReadsUrls(const QStringList &words) {
    bool sends = false, isForeign = false;
    for (qsizetype i = 0; i < words.size(); ++i) {
        const bool isValue =
            i > 0 &&
            fits(words[i - 1],
                 "-[a-zA-Z]*[dHXwm]|--(data|json|header|request|write-out|max-time|retry)");
        const bool isOption = !isValue && words[i].startsWith('-');
        sends = sends ||
                (isOption && fits(words[i], "-[a-zA-Z]*[dXH].*|--(data|json|header|request).*"));
        isForeign = isForeign || (!isValue && !isOption && !isLocal(words[i]));
        if (words[i].startsWith('@') || words[i].contains("DELETE") ||
            (isForeign && words[i].contains(ShellCommand::computed)))
            return false;
    }
    return !sends || !isForeign;
}

/// Variables of the environment that neither load nor start anything.
bool isSetting(const QString &word) {
    return fits(
        word,
        R"((CI|NODE_ENV|DEBUG|PORT|HOST|LANG|LC_ALL|TZ|TERM|COLUMNS|FORCE_COLOR|NO_COLOR|RUST_LOG|)"
        R"(RUST_BACKTRACE|LOG_LEVEL|CGO_ENABLED|GOOS|GOARCH|(RAILS|RACK|APP|FLASK|MIX)_ENV|PG(PASSWORD|)"
        R"(HOST|USER|DATABASE|PORT)|DJANGO_SETTINGS_MODULE|QT_QPA_PLATFORM|PYTHONPATH(?==(\.|src)?$))=[^`(]*)");
}

bool isOption(const QString &word, const Harmless &row) {
    static const QRegularExpression letters("^-([a-zA-Z]+)");
    const QString name = word.section('=', 0, 0);
    return row.options == "*" || fits(word, "-\\d+") ||
           std::ranges::any_of(split(row.options), [&](const QString &known) {
               if (known.startsWith("-["))
                   return letters.match(word).hasMatch() &&
                          std::ranges::all_of(letters.match(word).captured(1),
                                              [&](QChar letter) { return known.contains(letter); });
               return known == name || known == word ||
                      (known.endsWith('*') && word.startsWith(known.chopped(1)));
           });
}

/// Prints or replaces, and neither writes elsewhere nor runs anything.
bool isHarmlessSed(const QStringList &words, const QStringList &operands) {
    constexpr auto script =
        R"(((\d+|\$|/[^/\n]*/)(,(\+?\d+|\$|/[^/\n]*/))?[pdq=];?)+|)"
        R"((\d+(,\d+)?)?s([/|#,])(\\.|(?!\7)[^\n\\])*\7(\\.|(?!\7)[^\n\\])*\7[gIip\d]*)";
    const bool edits =
        std::ranges::any_of(words, [](const QString &word) { return fits(word, "-[nErz]*i.*"); });
    for (qsizetype i = 1; i < words.size(); ++i)
        if (words[i - 1] == "-e" && !fits(words[i], script))
            return false;
    return fits(operands.value(0), script) &&
           (!edits || std::ranges::all_of(operands.sliced(1), HarmlessPlaces::toWriteHere));
}

/// Among the words only statements have several of their own.
bool areHarmlessStatements(const QStringList &operands) {
    const auto statements = operands.filter(QRegularExpression("[\\s;]|^[.\\\\]"));
    return !statements.isEmpty() && std::ranges::all_of(statements, onlySelects);
}

bool areHarmless(const QStringList &operands, const QStringList &words, Operands kind) {
    const auto allFit = [&](const char *form) {
        return std::ranges::all_of(operands,
                                   [form](const QString &word) { return fits(word, form); });
    };
    switch (kind) {
    case Operands::any:
        return true;
    case Operands::none:
        return operands.isEmpty();
    case Operands::one:
        return operands.size() <= 1;
    case Operands::own:
        return std::ranges::all_of(operands, HarmlessPlaces::toWrite);
    case Operands::here:
        return std::ranges::all_of(operands, HarmlessPlaces::toWriteHere) &&
               operands.filter(QRegularExpression("^/dev/")).isEmpty();
    case Operands::inside:
        return std::ranges::all_of(operands, HarmlessPlaces::toWriteHere) &&
               operands.filter(QRegularExpression("^/")).isEmpty();
    case Operands::tasks: {
        const qsizetype end = words.contains("--") ? words.indexOf("--") : words.size();
        return std::ranges::all_of(operands, [&](const QString &word) {
            const bool isFile = HarmlessPlaces::toWriteHere(word) && fits(word, "[^=]*[/.][^=]*");
            return isTask(word) || isFile ||
                   fits(word, R"(\d+|(V|VERBOSE|DEBUG|CC|CXX|ARGS)=[\w.+-]+)") ||
                   (words.indexOf(word) > end && HarmlessPlaces::toWriteHere(word));
        });
    }
    case Operands::script:
        return !operands.isEmpty() && isTaskScript(operands.first()) &&
               std::ranges::all_of(operands.sliced(1), HarmlessPlaces::toWriteHere);
    case Operands::branches:
        return operands.size() == 1 &&
               allFit(
                   R"(main|master|develop|dev|trunk|staging|-|[0-9a-f]{7,40}|v\d[\d.]*|)"
                   R"((origin/)?(feature|feat|fix|bugfix|hotfix|release|chore|docs|refactor)/[\w./-]+)");
    case Operands::remotes:
        return allFit(R"(\w[\w./-]*)");
    case Operands::address:
        return allFit(R"((https://|git@)\S+|[\w-]+)");
    case Operands::packages:
        return allFit(
            R"((@[\w-]+/)?[\w-][\w.-]*(\[[\w,-]+\])?([@=<>~!^]=?[\w.*^~<>=,-]*)?|\.(\[[\w,-]+\])?|)"
            R"([\w/.-]*\.txt|[\w-]+\.(com|org|io|net|dev)/[\w./-]+(@[\w.-]+)?)");
    case Operands::urls:
        return onlyReadsUrls(words);
    case Operands::sed:
        return isHarmlessSed(words, operands);
    case Operands::awk:
        return !operands.isEmpty() &&
               fits(operands.first(), R"(((?!system|getline|close)([^|>@]|>=))*)");
    case Operands::sql:
        return areHarmlessStatements(operands);
    }
    Q_UNREACHABLE();
}

/// Goes through what only starts another command, to that one.
QStringList unwrapped(QStringList words) {
    static const QStringList wrappers =
        split("time nohup then do else if elif while until ! { env nice timeout stdbuf xargs");
    static const QStringList runners{"poetry run",  "uv run",    "pipenv run",
                                     "bundle exec", "pnpm exec", "yarn exec"};
    static const QStringList modules = split(pythonTools) + split("pip venv");
    static const QRegularExpression version("@[\\w.]+$");
    for (;;) {
        const QString first = words.value(0), second = words.value(1);
        const bool isPython =
            first.startsWith("python") || first.endsWith("/python") || first == "php";
        if (isSetting(first) || (isPython && fits(second, R"((\./)?manage\.py|artisan)")) ||
            (first == "npx" && split(javaScriptTools).contains(QString(second).remove(version)))) {
            words.removeFirst();
        } else if (wrappers.contains(first)) {
            words.removeFirst();
            while (first != "env" && fits(words.value(0), R"(-[0rtnPILkpso]\w*|\d+[smh]?|\{\}|%)"))
                words.removeFirst();
            if (first == "xargs")
                words.append(ShellCommand::computed);
        } else if (runners.contains(first + ' ' + second) ||
                   (isPython && second == "-m" && modules.contains(words.value(2)))) {
            words.remove(0, 2);
        } else if (first == "docker" && second == "compose") {
            words.removeFirst();
            words.first() = "docker-compose";
        } else if (first == "docker-compose" && (second == "exec" || second == "run")) {
            words.remove(0, 2);
            while (fits(words.value(0), "-T|--rm|-it?"))
                words.removeFirst();
            words.remove(0, words.isEmpty() ? 0 : 1); // the service
        } else {
            return words;
        }
    }
}

/// "git" for "git -C folder": what says where it works goes.
void skipPlace(const QString &program, QStringList &words) {
    static const QHash<QString, const char *> places{{"git", "-C|--no-pager|-P"},
                                                     {"npm", "--prefix|-s|--silent|-w|-C"},
                                                     {"pnpm", "--filter|-C|-s|-r|-w"},
                                                     {"yarn", "--cwd|-s"},
                                                     {"make", "-C"},
                                                     {"ninja", "-C"},
                                                     {"docker-compose", "-f"},
                                                     {"kubectl", "-n"},
                                                     {"systemctl", "--user|--no-pager"},
                                                     {"cargo", "\\+\\w+"}};
    const char *const form = places.value(program);
    while (form && fits(words.value(0), form)) {
        const bool hasValue = fits(words[0], "-[CfnF]|--(prefix|filter|cwd)") ||
                              (words[0] == "-w" && program == "npm");
        words.remove(0, hasValue && words.size() > 1 ? 2 : 1);
    }
}

/// Where everybody's programs lie, "./ls" isn't "ls".
QString programOf(const QString &word) {
    static const QRegularExpression place(
        R"(^(/usr|/usr/local)?/s?bin/|^(?!/tmp/)(\S*/)?(node_modules/\.bin|\.?venv/bin|vendor/bin)/|^bin/|)"
        R"(^\./(?=(gradlew|mvnw|manage\.py)$)|(?<=^python|^pip)[\d.]+$|@[\w.]+$)");
    return QString(word).remove(place);
}

class Judge {
public:
    bool isHarmless(const ShellCommand &command) {
        const bool result = isKnown(command.words) &&
                            std::ranges::all_of(command.written, HarmlessPlaces::toWriteHere) &&
                            std::ranges::all_of(command.words + command.read, isReadable);
        hasBrought_ =
            hasBrought_ || !command.written.filter(QRegularExpression("^(?!/dev/)")).isEmpty();
        return result;
    }

private:
    /// A text of several words may speak of places.
    static bool isReadable(const QString &text) {
        static const QRegularExpression space("\\s");
        return std::ranges::all_of(text.split(space), [&](const QString &word) {
            return (text.contains(space) && !word.contains('/')) ||
                   HarmlessPlaces::toRead(word.section('=', -1));
        });
    }

    bool isKnown(QStringList words) {
        static const QRegularExpression execution("-exec(dir)?");
        const auto areAll = [&](const char *form) {
            return std::ranges::all_of(words,
                                       [form](const QString &word) { return fits(word, form); });
        };
        if (areAll("[a-z_]\\w*=[^`(]*")) // for this text alone
            return true;
        if (words.value(0) == "export")
            return std::ranges::all_of(words.sliced(1), isSetting);
        if (words.value(0) == "for")
            return fits(words.value(1), "[a-z]\\w*");
        if (words.value(0) == "source" || words.value(0) == ".")
            return words.size() == 2 && fits(words[1], R"((\S*/)?\.?v?env/bin/activate)");
        words = unwrapped(words);
        if (words.isEmpty())
            return true;
        const QString program = programOf(words.takeFirst());
        for (qsizetype start; program == "find" && (start = words.indexOf(execution)) >= 0;) {
            const qsizetype end = std::max(words.indexOf(";", start), words.indexOf("+", start));
            if (end < 0 || !isKnown(words.sliced(start + 1, end - start - 1)
                                        .replaceInStrings("{}", ShellCommand::computed)))
                return false;
            words.remove(start, end - start + 1);
        }
        if (program.contains('/'))
            return isTaskScript(program) && !hasBrought_;
        if (words.size() == 1 && fits(words[0], "--version|-v|-V|--help|version"))
            return true;
        const QStringList all = words;
        skipPlace(program, words);
        if (!all.first(all.size() - words.size()).filter(QRegularExpression("^/tmp/")).isEmpty())
            return false;
        for (qsizetype depth = std::min<qsizetype>(2, words.size()); depth >= 0; --depth)
            if (const Harmless *row = find(program + '/' + words.first(depth).join('/')))
                return fitsRow(words.sliced(depth), *row);
        return false;
    }

    bool fitsRow(const QStringList &words, const Harmless &row) {
        const bool takesTexts = row.programs == "git" || row.programs == "gh glab";
        QStringList operands;
        for (qsizetype i = 0; i < words.size(); ++i) {
            const bool isText = i > 0 && fits(words[i - 1], "-a?m|-[bt]|--(message|title|body)") &&
                                words[i].startsWith(ShellCommand::computed) && takesTexts;
            const bool mayBeOption = !isText && (words[i].startsWith('-') ||
                                                 words[i].startsWith(ShellCommand::computed));
            const bool isDropped = words[i] == "-o" && words.value(i + 1) == "/dev/null";
            if (!mayBeOption || words[i] == "-")
                operands.append(words[i]);
            else if (words[i] != "--" && !isDropped && !isOption(words[i], row))
                return false;
        }
        // Anybody may have put something there.
        const bool isFromElsewhere = !words.filter(QRegularExpression("^/tmp/")).isEmpty();
        if ((hasBrought_ || isFromElsewhere) && row.effect == Effect::runs)
            return false;
        hasBrought_ = hasBrought_ || row.effect == Effect::brings;
        return areHarmless(operands, words, row.operands);
    }

    bool hasBrought_ = false; ///< files that nobody here has read
};

} // namespace

Judgement judge(const QString &text) {
    const auto commands = readShell(text);
    if (!commands)
        return {.others = {text.trimmed()}, .deeds = {}};
    Judgement judgement;
    Judge judge;
    for (const ShellCommand &command : *commands) {
        if (!judge.isHarmless(command))
            judgement.others.append(command.text);
        else if (const Harmless *row = find(command.words.value(0) + '/');
                 !row || row->options != "*" || !command.written.isEmpty())
            judgement.deeds.append(command.text);
    }
    return judgement;
}

bool onlySelects(const QString &statement) {
    static const QRegularExpression form(
        R"(^\s*((select|show|describe|explain\s+select)\b(?!.*;\s*\S)(?!.*\\)(?!.*\b(into|update)\b))"
        R"((?!.*\b(?!(count|sum|avg|min|max|now|date|lower|upper|coalesce|length|round|distinct|in|and|or|not|exists|)"
        R"(over|as|from|where|on|using|extract|cast|date_trunc|concat|nullif|any|all)\b)\w+\s*\()|\\d\S*|\.(schema|tables)\b))",
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
    return form.match(statement).hasMatch();
}

} // namespace vebo::HarmlessCommands
