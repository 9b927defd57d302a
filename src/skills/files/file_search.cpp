/*
 * Searches a folder and all below it on a worker thread, by name first and by content only if no
 * name fits. The walk gathers hits and, until there is a first one, text files to read later. Both
 * stages share one time limit and one stop flag, and what was found by then still counts. The
 * result is the newest few hits, sorted by when they were last changed.
 */
#include "skills/files/file_search.h"

#include <atomic>
#include <deque>
#include <filesystem>

#include <QFileInfo>
#include <QMimeDatabase>
#include <QScopeGuard>
#include <QSet>

#include "base/worker.h"

namespace vebo {

namespace {

namespace fs = std::filesystem;

constexpr qsizetype mostHits = 8;
constexpr milliseconds limit = 3s;
constexpr qint64 longestText = 1 << 20;
constexpr qsizetype mostTexts = 20'000;

// In lower case, as `isOfKind` compares them. The kinds `any` and `folder` have no entry, so they
// must be handled before this is asked.
QStringList endings(FileKind kind) {
    static const QHash<FileKind, QStringList> all{
        {FileKind::pdf, {"pdf"}},
        {FileKind::image,
         {"png", "jpg", "jpeg", "gif", "webp", "heic", "avif", "tif", "tiff", "bmp", "svg"}},
        {FileKind::document,
         {"pdf", "doc", "docx", "odt", "rtf", "txt", "md", "tex", "epub", "pages"}},
        {FileKind::presentation, {"ppt", "pptx", "odp", "key"}},
        {FileKind::spreadsheet, {"xls", "xlsx", "ods", "csv", "numbers"}},
    };
    return all.value(kind);
}

// For a single run: the clock starts when it is constructed, and the lists are not cleared.
class Search {
public:
    Search(FileQuery query, FileKind kind, std::shared_ptr<const std::atomic_bool> isStopped)
        : query_(std::move(query))
        , kind_(kind)
        , isStopped_(std::move(isStopped)) {}

    QList<FileHit> run(const QString &folder) {
        // Without any condition every file would be a hit.
        if (query_.isEmpty() && kind_ == FileKind::any)
            return {};
        walk(folder);
        if (found_.isEmpty() && !query_.words.isEmpty())
            readTexts();
        return newest(found_);
    }

private:
    bool mustEnd() const {
        return *isStopped_ || std::chrono::steady_clock::now() - start_ > limit;
    }

    /// The folders near the first one come first.
    void walk(const QString &folder) {
        // New folders join at the back and are taken from the front, so if time runs out it is the
        // deepest ones that are missed.
        std::deque<fs::path> folders{folder.toStdString()};
        while (!folders.empty() && !mustEnd()) {
            const fs::path next = std::move(folders.front());
            folders.pop_front();
            std::error_code error;
            // An error, such as a folder that may not be read, ends only this folder; the walk
            // goes on with the next.
            for (fs::directory_iterator entry(next, error), end; !error && entry != end;
                 entry.increment(error)) {
                const std::string_view path = entry->path().native(); // filename() is slow
                const QString name = QString::fromUtf8(path.substr(path.rfind('/') + 1));
                // Leaves out hidden files, and hidden folders with everything below them.
                if (name.startsWith('.'))
                    continue;
                std::error_code ignored;
                const bool isFolder = entry->is_directory(ignored);
                look(*entry, name, isFolder);
                if (isFolder && !(entry->is_symlink(ignored) && isKnown(entry->path(), folder)))
                    folders.push_back(entry->path());
            }
        }
    }

    /// Whether a link leads to a folder that is walked through anyway, or back to one above.
    bool isKnown(const fs::path &link, const QString &folder) {
        // The closing slash keeps "/a/Docs" from counting as the beginning of "/a/Docs2".
        const QString target = QFileInfo(QString::fromStdString(link)).canonicalFilePath() + '/';
        const QString start = QFileInfo(folder).canonicalFilePath() + '/';
        const bool isKnown =
            target.startsWith(start) || start.startsWith(target) || linked_.contains(target);
        // Remembered so that a second link to the same folder is not followed, which also ends
        // circles of links.
        linked_ += target;
        return isKnown;
    }

    void look(const fs::directory_entry &entry, const QString &name, bool isFolder) {
        const auto path = [&] { return QString::fromStdString(entry.path()); };
        // The kind is judged by name alone, so it comes before the date, for which the disk must
        // be asked.
        if (!isOfKind(name, isFolder) || (query_.first.isValid() && !isOfTime(path())))
            return;
        std::error_code ignored;
        // With no words every name fits. Folders are then left out, as their date changes whenever
        // something is put into them.
        const bool isOnlyOfTime = kind_ == FileKind::any && query_.words.isEmpty();
        if (query_.isNamedBy(name) && !(isFolder && isOnlyOfTime))
            found_ += path();
        else if (found_.isEmpty() && texts_.size() < mostTexts && isText(name) &&
                 entry.is_regular_file(ignored))
            texts_ += path();
    }

    bool isOfKind(const QString &name, bool isFolder) const {
        if (kind_ == FileKind::any || kind_ == FileKind::folder)
            return kind_ == FileKind::any || isFolder;
        return !isFolder && endings(kind_).contains(name.section('.', -1).toLower());
    }

    bool isOfTime(const QString &path) const {
        return query_.isOfTime(QFileInfo(path).lastModified());
    }

    bool isText(const QString &name) {
        const QString ending = name.section('.', -1);
        auto known = textEndings_.constFind(ending);
        // Each ending is looked up once and judged without opening the file.
        if (known == textEndings_.cend())
            known = textEndings_.insert(
                ending,
                types_.mimeTypeForFile(name, QMimeDatabase::MatchExtension).inherits("text/plain"));
        return *known;
    }

    void readTexts() {
        // Newest first, so the likeliest files are read before the time is up. It stops at eight
        // hits, as no more are given back.
        for (const FileHit &hit : newest(texts_, mostTexts)) {
            QFile file(hit.path);
            if (mustEnd() || found_.size() == mostHits)
                return;
            // Files above 1 << 20 = 1,048,576 bytes are passed over, since each is read into
            // memory whole.
            if (file.size() <= longestText && file.open(QFile::ReadOnly) &&
                query_.isNamedBy(QString::fromUtf8(file.readAll())))
                found_ += hit.path;
        }
    }

    static QList<FileHit> newest(const QStringList &paths, qsizetype count = mostHits) {
        QList<FileHit> hits;
        for (const QString &path : paths) {
            const QFileInfo file(path);
            hits += {path, file.fileName(), file.lastModified()};
        }
        std::ranges::sort(hits, std::greater(), &FileHit::lastUsed);
        return hits.first(std::min(hits.size(), count));
    }

    FileQuery query_;
    FileKind kind_;
    std::shared_ptr<const std::atomic_bool> isStopped_;
    std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
    QStringList found_, texts_;
    QSet<QString> linked_;
    QMimeDatabase types_;
    QHash<QString, bool> textEndings_;
};

} // namespace

Task<QList<FileHit>> searchFiles(QString folder, FileQuery query, FileKind kind) {
    const auto isStopped = std::make_shared<std::atomic_bool>(false);
    // Sets the flag when the coroutine ends or is destroyed early, so that the worker stops soon
    // after nobody waits for it. The flag is shared because the worker may outlive this frame.
    const QScopeGuard stopping([isStopped] { *isStopped = true; });
    co_return co_await inThread([=] { return Search(query, kind, isStopped).run(folder); });
}

} // namespace vebo
