#include "skills/free_path.h"

#include <QFileInfo>

namespace vebo {

QString freePath(const QString &folder, const QString &name, const QString &ending) {
    QString path = folder + '/' + name + ending;
    // A link that leads nowhere stands there, too.
    const auto isTaken = [&] { return QFileInfo::exists(path) || QFileInfo(path).isSymLink(); };
    for (int number = 2; isTaken(); ++number)
        path = folder + '/' + name + ' ' + QString::number(number) + ending;
    return path;
}

} // namespace vebo
