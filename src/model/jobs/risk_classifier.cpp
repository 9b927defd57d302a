#include "model/jobs/risk_classifier.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

namespace vebo::RiskClassifier {

namespace {

struct Rule {
    QRegularExpression pattern; ///< for text in lower case with a space at both ends
    const char *label;

    Rule(const QString &text, const char *name)
        : pattern(text, QRegularExpression::UseUnicodePropertiesOption)
        , label(name) {}
    /// A command with a dangerous part further on. Where there is none, the search goes on behind
    /// the gap: trying each of a thousand commands to the end of a long text would take minutes.
    Rule(const QString &command, const QString &gap, const QString &part, const char *name)
        : Rule(command + "(?:" + gap + "(?:" + part + ")|" + gap + "(*SKIP)(*FAIL))", name) {}
};

// clang-format off
const Rule rules[] = {
    {R"(\brm\s+)", R"([^|;&\n]*)", R"((?<=\s)(-[a-z]*r[a-z]*|--recursive)\b)", "rm -r"},
    {R"(\bgit\s+push\b)", "[^|;&]*", R"(\s--force\b|\s-f\b|--force-with-lease)", "git push --force"},
    {R"(\bgit\s+reset\s+--hard\b)", "git reset --hard"},
    {R"(\bgit\s+clean\s+-[a-z]*f)", "git clean -f"},
    {R"(\bdrop\s+(table|database|schema)\b)", "DROP"},
    {R"(\btruncate\s+table\b)", "TRUNCATE"},
    {R"(\bmkfs)", "mkfs"},
    {R"(\bdd\s+if=)", "dd"},
    {R"(\bchmod\s+-r\s+777\b)", "chmod -R 777"},
    {R"(\b(curl|wget)\b)", "[^|]*", R"(\|\s*(sudo\s+)?(sh|bash|zsh)\b)", "curl | sh"},
    {R"((^|[\s;&|(])sudo\s)", "sudo"},
    {R"(\bkubectl\s+delete\b)", "kubectl delete"},
    {R"(\bterraform\s+destroy\b)", "terraform destroy"},
    {R"(\bvercel\b)", "[^|;&]*", R"(--prod\b)", "vercel --prod"},
    {R"(\b(npm|pnpm|yarn)\s+publish\b)", "npm publish"},
    {R"(\bgh\s+repo\s+delete\b)", "gh repo delete"},
    {R"((^|[\s/])\.ssh/)", ".ssh"},
    {R"((^|\s)(/private)?/etc/)", "/etc"},
};
// clang-format on

} // namespace

Risk assess(const PermissionRequest &request) {
    return assess(subject(request));
}

Risk assess(const QString &subject) {
    const QString text = ' ' + subject.toLower() + ' ';
    for (const Rule &rule : rules) {
        const QRegularExpressionMatch match = rule.pattern.match(text);
        if (match.hasMatch() || !match.isValid()) // what can't be searched is no safer
            return rule.label;
    }
    return {};
}

QString subject(const PermissionRequest &request) {
    const QJsonObject input = QJsonDocument::fromJson(request.inputJSON.toUtf8()).object();
    QStringList parts;
    for (const char *key : {"command", "file_path", "notebook_path", "path"})
        if (const QJsonValue value = input[QLatin1StringView(key)]; value.isString())
            parts.append(value.toString());
    return parts.isEmpty() ? request.summary : parts.join(' ');
}

} // namespace vebo::RiskClassifier
