/*
 * Keeps files in one folder and replaces them whole. JSON is saved through write() and loaded
 * through read(). A missing file is reported apart from one that can't be used, and the latter is
 * renamed, so that the next save doesn't overwrite it.
 */
#include "base/vebo_files.h"

#include <QDateTime>
#include <QDir>
#include <QSaveFile>
#include <QStandardPaths>

#include "base/log.h"

namespace vebo::VeboFiles {

const QString &directory() {
    static const QString folder = [] {
        const QString path =
            QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/Vebo";
        QDir().mkpath(path);
        // Execute permission is what lets the owner enter the folder.
        QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        return path;
    }();
    return folder;
}

QString path(const QString &name) {
    return directory() + '/' + name;
}

Result<> save(const QJsonDocument &document, const QString &path) {
    return write(document.toJson(), path);
}

// The steps stop at the first failure; without commit() the old file stays as it was. In the
// default mode permissions are narrowed before the first byte is written.
Result<> write(const QByteArray &bytes, const QString &path, Mode mode) {
    QSaveFile file(path); // which takes over the mode of the file that it replaces
    // On a full disk flush() and commit() call a half-written file a success: the size tells.
    const bool saved =
        file.open(QFile::WriteOnly) &&
        (mode == Mode::asBefore || file.setPermissions(QFile::ReadOwner | QFile::WriteOwner)) &&
        file.write(bytes) == bytes.size() && file.flush() && file.size() == bytes.size() &&
        file.commit();
    if (saved)
        return {};
    qCWarning(filesLog) << "could not save" << path << file.errorString();
    return failure(Error::Code::unavailable, file.errorString(), path);
}

Result<QByteArray> read(const QString &path) {
    QFile file(path);
    if (!file.exists())
        return failure(Error::Code::notFound, {}, path);
    if (file.open(QFile::ReadOnly))
        return file.readAll();
    setAside(path);
    return failure(Error::Code::invalid, file.errorString(), path);
}

Result<QJsonDocument> load(const QString &path) {
    const QByteArray bytes = TRY(read(path));
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(bytes, &error);
    // An empty file ends up below as well, since no bytes parse to a null document.
    if (!document.isNull())
        return document;
    setAside(path);
    return failure(Error::Code::invalid, error.errorString(), path);
}

void setAside(const QString &path) {
    QString name = path + ".bad";
    // Earlier copies are kept: a.json becomes a.json.bad, then a.json.bad2, then a.json.bad3.
    for (int number = 2; QFile::exists(name); ++number)
        name = path + ".bad" + QString::number(number);
    const bool moved = QFile::rename(path, name);
    qCWarning(filesLog) << "can't read" << path << (moved ? "now kept as" : "and can't move it to")
                        << name;
}

QString fromDate(const QDateTime &date) {
    // The Z is a literal here, so the conversion to UTC must come first.
    return date.toUTC().toString(u"yyyy-MM-ddTHH:mm:ss'Z'");
}

QDateTime toDate(const QString &text) {
    // Text that isn't a date gives an invalid QDateTime, which the caller has to check.
    return QDateTime::fromString(text, Qt::ISODate);
}

QString dayKey(const QDate &day) {
    return day.toString(u"yyyy-MM-dd");
}

} // namespace vebo::VeboFiles
