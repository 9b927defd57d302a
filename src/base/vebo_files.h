#pragma once

#include <QJsonDocument>
#include <QJsonObject>

#include "base/error.h"
#include "base/json_values.h"

/// The data folder and the one way in which its JSON files are written and read.
///
/// Files and folder are readable by the user alone. A file is replaced whole, so that neither a
/// crash nor a full disk leaves half of it. One that exists but makes no sense is set aside under
/// another name before anything new is saved over it.
namespace vebo::VeboFiles {

/// `Vebo` in the user's data folder, fixed and made on first use.
const QString &directory();

/// The path of a file in the data folder.
QString path(const QString &name);

/// Who may read a file that is written.
enum class Mode { userAlone, asBefore };

/// For what isn't JSON. read() gives Error::Code::notFound when there is no such file.
Result<> write(const QByteArray &bytes, const QString &path, Mode mode = Mode::userAlone);
Result<QByteArray> read(const QString &path);

/// Writes the document indented, with sorted keys.
Result<> save(const QJsonDocument &document, const QString &path);

/// Error::Code::notFound when there is no such file; for any other error the file was set aside.
Result<QJsonDocument> load(const QString &path);

/// For a file that can be read but doesn't hold what its owner expects.
void setAside(const QString &path);

/// What a file holds; without one, or when that was set aside, a fresh value.
template <JsonStruct T>
T loadAs(const QString &path) {
    T value;
    if (const auto file = load(path); file && !readJson(file->object(), value))
        setAside(path);
    return value;
}

template <JsonStruct T>
Result<> save(const T &value, const QString &path) {
    return save(QJsonDocument(toJson(value).toObject()), path);
}

/// Dates stand in the files as 2026-12-10T23:20:31Z.
QString fromDate(const QDateTime &date);
QDateTime toDate(const QString &text);

/// The calendar day under which ledgers file their entries: 2026-03-05.
QString dayKey(const QDate &day);

} // namespace vebo::VeboFiles
