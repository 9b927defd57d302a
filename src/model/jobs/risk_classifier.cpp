#include "model/jobs/risk_classifier.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QRegularExpression>

#include "base/json.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "model/jobs/code_trail.h"
#include "model/jobs/command_effect.h"
#include "model/jobs/tool_kind.h"

namespace vebo::RiskClassifier {

namespace {

struct Rule {
    QRegularExpression pattern; ///< for text in lower case, without quotes, between two spaces
    const char *label;

    Rule(const QString &text, const char *name)
        : pattern(text, QRegularExpression::UseUnicodePropertiesOption)
        , label(name) {}
    /// A command with a dangerous part further on. Where there is none, the search goes on behind
    /// the gap: trying each of a thousand commands to the end of a long text would take minutes.
    Rule(const QString &command, const QString &gap, const QString &part, const char *name)
        : Rule(command + "(?:" + gap + "(?:" + part + ")|" + gap + "(*SKIP)(*FAIL))", name) {}
};

/// What may stand between a program and one of its options.
const QString inCommand = R"([^|;&\n]*)";

/// Options may come before git's own command: "git -C folder push".
QString git(const char *command) {
    return QString(R"(\bgit\s+(?:-[^|;&\n]{0,300}?\s)?%1\b)").arg(command);
}

const QString shell = R"((?:sh|bash|zsh|dash|ksh|fish))";

/// Settings of git that name a program, which then starts by itself.
const QString gitPrograms =
    R"((core\.(hookspath|sshcommand|fsmonitor|editor|pager|askpass|gitproxy)|init\.templatedir|)"
    R"((filter|diff|merge|difftool|mergetool|gpg|credential|pager|sequence|alias|include|includeif)\.[^\s=]+))";

/// Where a program's name stands.
const QString programPlace = R"((?:^|[;&|(\n]|\b)" + shell + R"(\s-[a-z]*c\s)\s*)";

/// A path that ends or goes on like this. To read such a file into a shell changes nothing.
QString path(const char *end) {
    return QString(R"([\s<>=](?<!source\s)(?<!\s\.\s)[^\s:]*(?<![\w-])%1)").arg(end);
}

// clang-format off
const Rule rules[] = {
    {R"((?<![\w-])rm\s+)", inCommand, R"((?<=\s)(-[a-z]*r[a-z]*|--r[a-z]*)\b)", "rm -r"},
    {R"((?<![\w-])rm\s+)", inCommand, R"((?<=[\s/])\*\s)", "rm *"},
    {git("push"), inCommand, R"(\s(--for|-[a-z]*f[a-z]*\b|\+\S))", "git push --force"},
    {git("push"), inCommand, R"(\s(--de|--pru|-[a-z]*d[a-z]*\b|:\S))", "git push --delete"},
    {git("push"), inCommand, R"(\s--m)", "git push --mirror"},
    {git("reset"), inCommand, R"(\s--h)", "git reset --hard"},
    {git("clean"), inCommand, R"(\s(-[a-z]*f|--f))", "git clean -f"},
    {git("checkout"), inCommand, R"(\s(-[a-z]*f[a-z]*|--f[a-z]*|--|\.)\s)", "git checkout"},
    {git("switch"), inCommand, R"(\s(-[a-z]*f[a-z]*|--f[a-z]*|--di[a-z-]*)\s)", "git switch -f"},
    {git("restore") + R"((?![^|;&\n]*\s--st))", "git restore"}, // which only unstages
    {git("restore"), inCommand, R"(\s(--w|-[a-z]*w))", "git restore"},
    {git("stash") + R"(\s+(drop|clear)\b)", "git stash drop"},
    {git("config"), inCommand, R"((?<=\s))" + gitPrograms + R"(\s+[^\s-])", "git config"},
    {R"(\bgit\s)", inCommand, R"((?<=\s)-c\s*)" + gitPrograms + R"(=(?!true\b|cat\b|\s))", "git -c"},
    {R"(\b(ssh|scp|sftp)\s)", inCommand, R"(\b(proxycommand|localcommand|knownhostscommand)\b)", "ssh ProxyCommand"},
    {R"(\bld_preload=)", "LD_PRELOAD"},
    {R"(\bbash_env=)", "BASH_ENV"},
    {R"(\b(python[\d.]*|perl|ruby|node|php)\s)", R"([\s\S]*)", R"(\b(rmtree|rmsync|unlinksync|removedirs|rm_rf|unlink)\b|\bos\.(remove|rmdir)\()", "unlink"},
    {R"((?<![\w-])shred\s)", "shred"},
    {R"((?<![\w-])find\s)", inCommand, R"(\s(-delete\b|-(exec|ok)(dir)?\s+(\S*/)?(rm|shred|)" + shell + R"()\b))", "find -delete"},
    {R"((?<![\w-])xargs\s)", inCommand, R"((?<=\s)(\S*/)?(rm|shred|)" + shell + R"()\s)", "xargs rm"},
    {R"(\bdrop\s+(table|database|schema|view|index|column|user|role|owned|keyspace|collection)\b)", "DROP"},
    {R"(\btruncate\s+(table\b|[\w.]+\s*(;|cascade\b|restart\b|$)))", "TRUNCATE"},
    {R"(\bdelete\s+from\s)", "DELETE"},
    {R"(\bmongo(sh)?\s)", inCommand, R"(\.(drop\w*|deletemany|deleteone|remove)\()", "drop()"},
    {R"(\bdocker(-|\s+)compose\s)", inCommand, R"(\bdown\s([^|;&\n]*\s)?(-v|--volumes)\s)", "docker compose down -v"},
    {R"(\bmkfs)", "mkfs"},
    {R"(\bdd\s)", inCommand, R"((?<=\s)[io]f=)", "dd"},
    {R"(\bchmod\s+-r\s+777\b)", "chmod -R 777"},
    {R"([\s;&|(`/]sudo\s)", "sudo"},
    {R"([\s;&|(`/]pkexec\s)", "pkexec"},
    {R"([\s;&|(`/]su\s)", inCommand, R"((?<=\s)(-[a-z]*c|--c[a-z]*)\b)", "su -c"},
    {R"(\bkubectl\s)", inCommand, R"((?<=\s)delete\s)", "kubectl delete"},
    {R"(\bterraform\s+destroy\b)", "terraform destroy"},
    {R"(\bvercel\b)", "[^|;&]*", R"(--prod\b)", "vercel --prod"},
    {R"(\b(npm|pnpm|yarn)\s+publish\b)", "npm publish"},
    {R"(\bgh\s+repo\s+delete\b)", "gh repo delete"},
    {R"((^|[\s/])\.ssh/)", ".ssh"},
    {CommandEffect::secretPlace, "credentials"},
    {R"([\s<>=](/private)?/etc/)", "/etc"},
    {path(R"(\.(bashrc|bash_profile|bash_login|bash_logout|profile|zshrc|zshenv|zprofile|zlogin|xprofile|xsessionrc|xinitrc)\b)"), "~/.profile"},
    {path(R"(\.config/(autostart|environment\.d|systemd|fish)\b)"), "~/.config"},
    {path(R"(\.local/(bin|share/applications)[/\s])"), "~/.local"},
    // What runs there can't be read.
    {programPlace + R"((\$[({]|`|\$\w+[^\s/=]*\s))", "$(…)"},
    {programPlace + R"([\w./-]*/[\w.-]*(\?|\w\*)\S*\s)", "/…?"},
    {R"((?<![\w.-])eval\s)", "eval"},
    {R"(\$\{?ifs\b)", "$IFS"},
    {programPlace + R"(\{[^\s{}]*,)", "{…}"},
};
// clang-format on

} // namespace

Risk assess(const PermissionRequest &request) {
    if (CommandEffect::isDeletion(request.toolName))
        return visible(request.toolName);
    const QString subject = RiskClassifier::subject(request);
    const ToolKind kind = toolKindOf(request.toolName);
    const bool onlyReads = kind == ToolKind::read || kind == ToolKind::search;
    return onlyReads && !CommandEffect::holdsSecrets(subject) && !hidesSomething(subject)
               ? Risk()
               : assess(subject);
}

Risk assess(const QString &subject) {
    if (hidesSomething(subject))
        return localized("caratteri invisibili", "invisible characters");
    const CodeTrail::Findings found = CodeTrail::follow(subject);
    if (found.unseen)
        return found.unseen;
    // The shell takes no notice of these: '-rf' is -rf, and a line may go on in the next.
    static const QRegularExpression quoting(R"(\\\n|['"\\])");
    const QString text = ' ' + found.acting.toLower().remove(quoting) + ' ';
    for (const Rule &rule : rules) {
        const QRegularExpressionMatch match = rule.pattern.match(text);
        if (match.hasMatch() || !match.isValid()) // what can't be searched is no safer
            return rule.label;
    }
    return found.deletion;
}

QString subject(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    QStringList parts;
    // Other tools than the agent's own have their own names for a command.
    for (const char *key :
         {"command", "cmd", "script", "args", "file_path", "notebook_path", "path"}) {
        const QJsonValue value = input[QLatin1StringView(key)];
        for (const QJsonValue &part : value.isArray() ? value.toArray() : QJsonArray{value})
            if (part.isString())
                parts.append(part.toString());
    }
    return parts.isEmpty() ? request.summary : parts.join(' ');
}

} // namespace vebo::RiskClassifier
