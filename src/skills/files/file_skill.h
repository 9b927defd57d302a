#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/values.h"
#include "model/skill_io.h"
#include "model/values/file_hit.h"
#include "platform/applications.h"

namespace vebo {

/// Finds the user's files, lists them on their page and opens them.
class FileSkill {
public:
    FileSkill(SkillIO &io, Applications &applications);

    /// Gives the list to a brain, and a sentence about it to the user.
    Task<DeedOutcome> find(QString query, FileKind kind);

    /// One of the files found last, 0 for the first and -1 for the last, or else the best for the
    /// query.
    Task<DeedOutcome> open(deed::OpenResult wish);
    /// Which file that is, or why there is none: the user has been told.
    Task<std::expected<deed::OpenResult, DeedOutcome>> find(deed::OpenResult wish, QString said);
    /// A program is only shown in its folder: a text that a brain has read may have asked for it.
    Task<DeedOutcome> open(QString path);

private:
    /// False when a newer search has ended this one.
    Task<bool> search(QString query, FileKind kind);
    Task<> keepHits(QString query, FileKind kind, Completion<bool> end);
    History::GoOn openIt();
    Task<> openFirst();
    Task<DeedOutcome> reveal(QString program);
    QString summary(const QString &query) const;

    SkillIO &io_;
    Applications &applications_;
    QList<FileHit> found_;
    Completion<bool> searchEnd_; ///< of the newest search
};

} // namespace vebo
