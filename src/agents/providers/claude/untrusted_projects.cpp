#include "agents/providers/claude/untrusted_projects.h"

#include <QJsonArray>

#include "base/log.h"
#include "base/vebo_files.h"

namespace vebo::UntrustedProjects {

static QString file() {
    return VeboFiles::path("untrusted-projects.json");
}

static QJsonObject read() {
    return VeboFiles::load(file()).value_or(QJsonDocument()).object();
}

std::optional<QStringList> allowedIn(const QString &project) {
    const QJsonValue rules = read()[project];
    return rules.isArray() ? std::optional(rules.toVariant().toStringList()) : std::nullopt;
}

void allow(const QStringList &rules, const QString &project) {
    QJsonObject all = read();
    QStringList allowed = all[project].toVariant().toStringList() + rules;
    allowed.removeDuplicates();
    all[project] = QJsonArray::fromStringList(allowed);
    if (const auto saved = VeboFiles::save(QJsonDocument(all), file()); !saved)
        qCWarning(filesLog, "%s", qPrintable(saved.error().detail));
}

} // namespace vebo::UntrustedProjects
