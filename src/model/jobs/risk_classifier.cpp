#include "model/jobs/risk_classifier.h"

#include <QJsonObject>
#include <QRegularExpression>

#include "base/json.h"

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

const QString shell = R"((?:sh|bash|zsh|dash))";

// clang-format off
const Rule rules[] = {
    {R"((?<![\w-])rm\s+)", inCommand, R"((?<=\s)(-[a-z]*r[a-z]*|--recursive)\b)", "rm -r"},
    {git("push"), inCommand, R"(\s(--force|-[a-z]*f[a-z]*\b|\+\S))", "git push --force"},
    {git("push"), inCommand, R"(\s((--delete|--prune|-[a-z]*d[a-z]*)\b|:\S))", "git push --delete"},
    {git("push"), inCommand, R"(\s--mirror\b)", "git push --mirror"},
    {git("reset"), inCommand, R"(\s--hard\b)", "git reset --hard"},
    {git("clean"), inCommand, R"(\s(-[a-z]*f|--force))", "git clean -f"},
    {R"(\bdrop\s+(table|database|schema)\b)", "DROP"},
    {R"(\btruncate\s+table\b)", "TRUNCATE"},
    {R"(\bmkfs)", "mkfs"},
    {R"(\bdd\s)", inCommand, R"((?<=\s)[io]f=)", "dd"},
    {R"(\bchmod\s+-r\s+777\b)", "chmod -R 777"},
    {R"(\b(curl|wget)\b)", "[^|]*", R"(\|\s*((\S*/)?(sudo|env)\s+)?(\S*/)?)" + shell + R"(\b)", "curl | sh"},
    {R"((?<![\w.-])(?:source|eval|)" + shell + R"()\s)", inCommand, R"((<\(|\$\(|`)\s*(/[\w/]*)?(curl|wget)\b)", "curl | sh"},
    {R"([\s;&|(`/]sudo\s)", "sudo"},
    {R"([\s;&|(`/]pkexec\s)", "pkexec"},
    {R"(\bkubectl\s)", inCommand, R"((?<=\s)delete\s)", "kubectl delete"},
    {R"(\bterraform\s+destroy\b)", "terraform destroy"},
    {R"(\bvercel\b)", "[^|;&]*", R"(--prod\b)", "vercel --prod"},
    {R"(\b(npm|pnpm|yarn)\s+publish\b)", "npm publish"},
    {R"(\bgh\s+repo\s+delete\b)", "gh repo delete"},
    {R"((^|[\s/])\.ssh/)", ".ssh"},
    {R"([\s<>=](/private)?/etc/)", "/etc"},
};
// clang-format on

} // namespace

Risk assess(const PermissionRequest &request) {
    return assess(subject(request));
}

Risk assess(const QString &subject) {
    // The shell takes no notice of these: '-rf' is -rf, and a line may go on in the next.
    static const QRegularExpression quoting(R"(\\\n|['"\\])");
    const QString text = ' ' + subject.toLower().remove(quoting) + ' ';
    for (const Rule &rule : rules) {
        const QRegularExpressionMatch match = rule.pattern.match(text);
        if (match.hasMatch() || !match.isValid()) // what can't be searched is no safer
            return rule.label;
    }
    return {};
}

QString subject(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    QStringList parts;
    for (const char *key : {"command", "file_path", "notebook_path", "path"})
        if (const QJsonValue value = input[QLatin1StringView(key)]; value.isString())
            parts.append(value.toString());
    return parts.isEmpty() ? request.summary : parts.join(' ');
}

} // namespace vebo::RiskClassifier
