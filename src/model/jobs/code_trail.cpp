/*
 * Traces where the data in a shell text comes from and tells when something fetched or decoded
 * gets started. follow() lets a Reader cut the text into commands and receives each one in
 * run(const Command &), where files and variables are marked with their origin and start() and
 * interpret() compare what is launched with those marks. The marks live in one CodeTrail for the
 * whole text, nested texts included, so a command is judged by what came before it. The first risk
 * and the first deletion found are kept. Nothing is executed here: to run a text means to read it.
 */
#include "model/jobs/code_trail.h"

#include <algorithm>

#include <QRegularExpression>

#include "model/jobs/command_effect.h"

namespace vebo {

using CommandEffect::nameOf, CommandEffect::programOf;

namespace {

using Names = QSet<QString>;

const Names downloaders{"curl", "wget", "aria2c", "nc",    "ncat", "netcat", "socat", "ftp",
                        "sftp", "scp",  "http",   "https", "lynx", "gh",     "ssh"};
const Names decoders{"base64", "base32", "xxd", "openssl", "uudecode", "gpg", "rev", "tr"};
const Names copiers{"cp", "mv", "ln", "tee", "rsync", "dd", "gunzip", "xz", "unxz"};
/// What lies in the folder then is called nobody knows how.
const Names unpackers{"tar", "bsdtar", "unzip", "7z", "cpio", "ar", "unrar", "cd", "pushd"};
const Names shells{"sh", "bash", "zsh", "dash", "ksh", "fish"};
const Names interpreters{"python", "perl", "ruby", "node",  "php", "lua",    "deno",
                         "bun",    "java", "make", "tclsh", "tsx", "Rscript"};
const Names installers{"pip", "pipx",  "uv",  "npm", "pnpm", "yarn", "npx",  "bunx",    "deno",
                       "bun", "cargo", "gem", "apt", "dpkg", "rpm",  "snap", "flatpak", "go"};
/// They start the text that they get.
const Names launchers{"alias", "tmux", "screen", "watch", "ssh", "su", "trap", "script"};
/// They run the command that follows, as do some words of the shell.
const Names wrappers{"sudo", "doas",    "env",    "exec",   "command", "builtin", "nohup", "nice",
                     "time", "timeout", "setsid", "stdbuf", "xargs",   "busybox", "then",  "do",
                     "else", "if",      "elif",   "while",  "until",   "!",       "{"};

// "A=1" and "A+=1" are assignments, "--a=1" is none, because the name has to begin the word.
bool isAssignment(const QString &word) {
    static const QRegularExpression form(R"(^\w+\+?=)");
    return word.contains('=') && form.match(word).hasMatch();
}

/// Whether code of another language than the shell's runs what it reads.
bool evaluates(const QString &code) {
    // The look-behind keeps method calls such as "re.compile" from counting, which is why
    // "os.system" needs an entry of its own.
    static const QRegularExpression calls(
        R"((?<![.\w])(exec|eval|compile|system|popen|spawn)\b|subprocess|child_process|os\.system)");
    return calls.match(code).hasMatch();
}

// Any "://" is enough, so code that merely holds an address counts as fetching.
bool fetches(const QString &code) {
    static const QRegularExpression calls(
        R"(urlopen|urlretrieve|requests\.|https?\.get|\bfetch\(|LWP|Net::HTTP|open-uri|://)");
    return calls.match(code).hasMatch();
}

/// "printf '\x72\x6d'": letters that nobody reads.
bool printsCodes(const QStringList &command) {
    static const QRegularExpression code(R"(\\(x[0-9a-fA-F]|0?[0-7]{3}|u[0-9a-fA-F]{4}))");
    return (command.first() == "printf" || command.first() == "echo") &&
           !command.filter(code).isEmpty();
}

} // namespace

CodeTrail::Findings CodeTrail::follow(const QString &text) {
    CodeTrail trail;
    trail.run(text, Origin::here);
    QString acting = text;
    if (!trail.mayBeMisread_) {
        // Replaces from the last place to the first: a shorter "x" moves whatever follows it, so
        // places further ahead stay valid. "echo rm -rf a" becomes "echo x x x". If the reading
        // was uncertain, the text is returned whole, so that no word that acts gets hidden.
        std::ranges::sort(trail.data_, std::greater());
        for (const auto &[begin, end] : std::as_const(trail.data_))
            acting.replace(begin, end - begin, "x");
    }
    return {trail.risk_, trail.deletion_, acting};
}

QStringList CodeTrail::textsOf(const QList<Word> &words) {
    QStringList texts;
    for (const Word &word : words)
        texts.append(word.text);
    return texts;
}

void CodeTrail::noteData(qsizetype begin, qsizetype end) {
    // Places count from the start of the text being read. In a nested text they would point to the
    // wrong part of the outer one, so they are taken at depth 1 alone.
    if (depth_ == 1)
        data_.append({begin, end});
}

// The output is at least as bad as the input and the worst word. For "a=$(curl x)" the word
// carries the origin downloaded, "$a" is noted with it, and a later "sh $a" or "sh ${a}" is then
// reported.
CodeTrail::Origin CodeTrail::run(const Command &command) {
    Origin output = command.input;
    for (const Word &word : command.words) {
        output = std::max(output, originOf(word));
        if (isAssignment(word.text))
            note({{'$' + word.text.section('=', 0, 0)}}, originOf(word));
    }
    const QList<Word> words = unwrapped(command.words);
    if (!words.isEmpty()) {
        const QString program = programOf(words.first().text);
        const QList<Word> arguments = words.sliced(1);
        const QStringList texts = textsOf(words);
        // Judged before this command leaves its own marks, so it is compared with those of earlier
        // commands.
        start(words, command.input);
        if (!deletion_)
            deletion_ = CommandEffect::deletion(texts);
        if (downloaders.contains(program) ||
            (program == "git" && arguments.value(0).text == "clone")) {
            // Which argument names the file is not worked out, so all are noted: "curl -o a.sh
            // x/b.sh" marks both "a.sh" and "b.sh".
            output = Origin::downloaded;
            note(arguments, output);
        }
        if (decoders.contains(program) || printsCodes(texts))
            output = std::max(output, Origin::decoded);
        // In "cp a.sh b" a marked "a.sh" has raised the output already, so "b" gets the same mark.
        if (copiers.contains(program))
            note(arguments, output);
        if (unpackers.contains(program))
            unpacked_ = std::max(unpacked_, output);
    }
    note(command.written, output);
    return output;
}

QList<CodeTrail::Word> CodeTrail::unwrapped(QList<Word> words) {
    // What may stand between a wrapper and its command: options, a duration, the "{}" of xargs,
    // assignments.
    static const QRegularExpression setting(R"(^(-.*|\d+[smhd]?|\{\}|\w+\+?=.*)$)");
    bool isWrapped = true;
    // Goes round again after each wrapper or assignment, as they can be stacked: "sudo timeout 5
    // A=1 sh x" loses "sudo", then "timeout 5 A=1", and leaves "sh x". A line with nothing but
    // assignments leaves an empty list.
    while (isWrapped && !words.isEmpty()) {
        isWrapped = wrappers.contains(programOf(words.first().text));
        if (isWrapped || isAssignment(words.first().text)) {
            isWrapped = true;
            words.removeFirst();
            while (!words.isEmpty() && setting.match(words.first().text).hasMatch())
                words.removeFirst();
        }
    }
    return words;
}

// Looks past wrappers, so "sudo bash" counts too. The Reader asks this to know whether a
// here-document holds commands.
bool CodeTrail::startsShell(const QList<Word> &words) {
    const QList<Word> command = unwrapped(words);
    return !command.isEmpty() && shells.contains(programOf(command.first().text));
}

// Takes the words already unwrapped. The list may be empty, as after a final "-m"; then the
// program name is empty and no rule applies.
void CodeTrail::start(const QList<Word> &words, Origin input) {
    const Word first = words.value(0);
    const QString program = programOf(first.text);
    const QList<Word> arguments = words.mid(1);
    // The parts are built without isQuoted, so this branch isn't taken a second time for them.
    if (first.isQuoted && first.text.contains(' ')) { // "env -S 'sh -c'"
        QList<Word> parts;
        for (const QString &part : first.text.split(' ', Qt::SkipEmptyParts))
            parts.append(Word{part, first.origin});
        return start(unwrapped(parts + arguments), input);
    }
    // A program called by its path may itself be a marked file: "./a.sh" after "curl -o a.sh x".
    if (first.text.contains('/'))
        report(originOf(first));
    if (installers.contains(program))
        for (const Word &word : arguments)
            report(word.text.contains("://") ? Origin::downloaded : originOf(word));
    // Making a marked file executable already counts as starting it.
    if (program == "chmod" || program == "install")
        for (const Word &word : arguments)
            report(originOf(word));
    // Each argument is read as a shell text of its own; for "a='curl x | sh'" that is the part
    // behind the first "=".
    if (launchers.contains(program))
        for (const Word &word : arguments)
            run(isAssignment(word.text) ? word.text.section('=', 1) : word.text, Origin::here);
    if (startsLater(program, arguments))
        risk_ = risk_.value_or(program);

    if (shells.contains(program) || program == "." || program == "source")
        return interpret(arguments, input, true);
    if (interpreters.contains(program))
        return interpret(arguments, input, false);
    // The option after the shell's name tells a call from a mere word "sh". Here interpret() gets
    // "-c" and what follows.
    for (qsizetype place = 0; place + 1 < arguments.size(); ++place) // "docker run image sh -c …"
        if (arguments[place + 1].text.startsWith('-') &&
            shells.contains(programOf(arguments[place].text)))
            return interpret(arguments.sliced(place + 1), input, true);
}

/// Looks into what an interpreter is told to run: a file, some code, or else what it is fed.
void CodeTrail::interpret(const QList<Word> &arguments, Origin input, bool isShell) {
    static const QRegularExpression shellCode("^-[a-z]*c[a-z]*$");
    static const QRegularExpression otherCode("^(-[a-zA-Z]*[ceErR]|--eval)$");
    static const QRegularExpression fed("^-[a-z]*s[a-z]*$");
    bool hasProgram = false;
    for (qsizetype place = 0; place < arguments.size() && !hasProgram; ++place) {
        const Word &word = arguments[place];
        // Checked before anything else, since the code follows in the next word. Shell code is
        // read like any text, with the pipe as input of its first command; other code is only
        // searched for calls that evaluate what they read.
        if ((isShell ? shellCode : otherCode).match(word.text).hasMatch()) {
            const Word code = arguments.value(place + 1);
            report(originOf(code));
            if (isShell)
                run(code.text, input);
            else if (evaluates(code.text))
                report(fetches(code.text) ? Origin::downloaded : input);
            return;
        }
        if (!isShell && word.text == "-m") // a module, such as pip
            return start(arguments.mid(place + 1), Origin::here);
        // With "-s" the program comes from the input and later words are its arguments, so they
        // must not be taken for a file.
        if (isShell && fed.match(word.text).hasMatch())
            break;
        const bool isSetting = word.text.startsWith('-');
        if (isShell && word.text == "-o")
            ++place; // "-o pipefail"
        if (!isSetting)
            report(originOf(word));
        hasProgram = !isSetting;
    }
    // Neither code nor a file was named, so the input is the program: in "curl x | sh" it is
    // downloaded and gets reported.
    if (!hasProgram)
        report(input);
}

/// Some time, when nobody looks.
bool CodeTrail::startsLater(const QString &program, const QList<Word> &arguments) {
    const auto has = [&](const QStringList &some) {
        return std::ranges::any_of(arguments,
                                   [&](const Word &word) { return some.contains(word.text); });
    };
    // "crontab -l" just lists what is set up.
    return (program == "crontab" && !has({"-l"})) || program == "at" || program == "batch" ||
           program == "systemd-run" ||
           (program == "systemctl" && has({"enable", "reenable", "link", "edit"}));
}

CodeTrail::Origin CodeTrail::originOf(const Word &word) const {
    Origin origin = word.origin;
    // "${a}" has to compare equal to the noted "$a".
    const QString text = QString(word.text).remove('{').remove('}');
    const auto isOneOf = [&](const QSet<QString> &names) {
        // A "*" may stand for a marked file as soon as there is one. Otherwise each part of the
        // path is compared, so "b/setup.sh" is downloaded after "git clone x/b.git".
        return !names.isEmpty() && (text.contains('*') ||
                                    std::ranges::any_of(text.split('/'), [&](const QString &part) {
                                        return names.contains(part);
                                    }));
    };
    if (isOneOf(downloaded_))
        return Origin::downloaded;
    if (isOneOf(decoded_))
        origin = std::max(origin, Origin::decoded);
    // After an archive or a "cd" into a marked folder, a word that looks like a file gets that
    // origin, since the names inside are unknown. Programs of the system are left out.
    const bool isOfTheSystem = text.startsWith("/usr/") || text.startsWith("/bin/");
    const bool isFile = text.contains('/') || text.contains('.');
    return isFile && !isOfTheSystem ? std::max(origin, unpacked_) : origin;
}

void CodeTrail::note(const QList<Word> &files, Origin origin) {
    // Turns "-ofile" and "--output=file" into "file" and "b.git" into "b"; other options become
    // empty and are skipped. A mark isn't taken back later.
    static const QRegularExpression around(R"(^-(-[\w-]+=|[a-zA-Z]*?[oO]|.*)|\.git$)"); // "-ofile"
    if (origin == Origin::here)
        return;
    for (const Word &file : files)
        if (const QString name = nameOf(file.text).remove(around);
            !name.isEmpty() && name != "." && name != "..")
            (origin == Origin::downloaded ? downloaded_ : decoded_) += name;
}

// The first risk stays, whatever is reported afterwards.
void CodeTrail::report(Origin origin) {
    if (origin != Origin::here && !risk_)
        risk_ = origin == Origin::downloaded ? "curl | sh" : "base64 | sh";
}

} // namespace vebo
