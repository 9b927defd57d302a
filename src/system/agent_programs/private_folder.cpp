/*
 * Makes the cache folder first, because QTemporaryDir doesn't create missing parents, then a
 * uniquely named folder inside it.
 */
#include "system/agent_programs/private_folder.h"

#include <QDir>
#include <QStandardPaths>

namespace vebo {

static QString cache() {
    const QString folder = QStandardPaths::writableLocation(QStandardPaths::CacheLocation);
    QDir().mkpath(folder);
    return folder;
}

PrivateFolder::PrivateFolder()
    : QTemporaryDir(cache() + "/agent-XXXXXX") {}

} // namespace vebo
