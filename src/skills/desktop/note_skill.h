#pragma once

#include <expected>

#include "model/deeds/deed_outcome.h"
#include "model/deeds/texts.h"
#include "model/deeds/time.h"
#include "model/skill_io.h"

namespace vebo {

/// The user's notes: text files in their documents. What an editor has changed since is never
/// overwritten.
class NoteSkill {
public:
    explicit NoteSkill(SkillIO &io)
        : io_(io) {}

    /// Which note is meant, and what on it: by the call, and where that names none, by what the
    /// user has said for it. Or why there is none, which the user has been told.
    std::expected<deed::ReadNote, DeedOutcome> find(deed::ReadNote wish, const QString &said) const;
    std::expected<deed::Note, DeedOutcome> find(deed::Note note, const QString &said) const;
    std::expected<deed::RemoveEntry, DeedOutcome> find(deed::RemoveEntry wish,
                                                       const QString &said) const;
    std::expected<deed::ChangeEntry, DeedOutcome> find(deed::ChangeEntry wish,
                                                       const QString &said) const;

    QStringList titles() const;

    /// With `announce` the confirmation is spoken as well as shown.
    Task<DeedOutcome> perform(deed::Note note, Announce announce);
    DeedOutcome perform(const deed::ReadNote &wish);
    Task<DeedOutcome> perform(deed::RemoveEntry wish);
    Task<DeedOutcome> perform(deed::ChangeEntry wish);

private:
    std::expected<QString, DeedOutcome> titleFor(const QString &name, const QString &said) const;
    std::expected<Found, DeedOutcome> findOn(const QString &title,
                                             std::optional<QString> &line) const;
    Task<DeedOutcome> write(deed::Note note, Announce announce);
    History::Changeable calling(const QString &path);
    DeedOutcome addTo(const QString &path, const QByteArray &text, const QString &line);
    DeedOutcome remove(const QString &title);
    DeedOutcome rename(const QString &title, const QString &next);
    DeedOutcome exchange(const QString &title, const QStringList &things, const QString &next);
    DeedOutcome isntOn(const QString &title, const QString &thing) const;
    DeedOutcome rewrite(const QString &path, const QByteArray &now, const QByteArray &next,
                        const QString &told, const QString &about);
    DeedOutcome failed(const Error &error) { return io_.failed(error.message, error.code); }

    SkillIO &io_;
};

} // namespace vebo
