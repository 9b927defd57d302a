/*
 * Stores permission rules by project in one JSON file. Each call reads the file anew, and allow()
 * writes it back whole, with the other projects' rules kept. A file that can't be loaded counts as
 * empty.
 */
#include "agents/providers/claude/untrusted_projects.h"

#include <QJsonArray>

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
    // Even an empty list of rules makes an entry, after which allowedIn() gives a list and no
    // longer nothing.
    QStringList allowed = all[project].toVariant().toStringList() + rules;
    allowed.removeDuplicates();
    all[project] = QJsonArray::fromStringList(allowed);
    (void)VeboFiles::save(QJsonDocument(all), file()); // where a failure is logged
}

} // namespace vebo::UntrustedProjects
