#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/texts.h"
#include "model/skill_io.h"

namespace vebo {

/// The user's notes: text files in their documents. What an editor has changed since is never
/// overwritten.
class NoteSkill {
public:
    explicit NoteSkill(SkillIO &io)
        : io_(io) {}

    /// With `announce` the confirmation is spoken as well as shown.
    Task<DeedOutcome> perform(deed::Note note, Announce announce);
    /// What a brain mixes up or leaves open stands in the user's own words: "take the butter off
    /// the list" bins no list.
    void settle(deed::RemoveEntry &entry, const QString &said) const;
    void settle(deed::ChangeEntry &entry, const QString &said) const;
    /// Whoever asks for one note has no other read.
    void settle(deed::ReadNote &note, const QString &said) const;
    /// The note and its lines as they are called there; nothing when there are none such.
    std::optional<deed::RemoveEntry> meantBy(deed::RemoveEntry entry) const;
    deed::ChangeEntry meantBy(deed::ChangeEntry entry) const;
    /// It goes to the trash.
    DeedOutcome remove(const QString &name);
    /// Another line at its end, or the first one of a new note.
    Task<DeedOutcome> add(const QString &name, const QString &line);
    /// The line that says this, or several; the others stay.
    DeedOutcome take(const QString &name, const QString &line);
    DeedOutcome rename(const QString &name, const QString &title);
    DeedOutcome replaceLine(const QString &name, const QString &line, const QString &next);
    /// What a brain wants that takes a line off and adds it anew.
    static std::optional<deed::ChangeEntry> changeBy(const deed::RemoveEntry &taken,
                                                     const deed::ChangeEntry &added);
    /// For a brain
    DeedOutcome read(const QString &name);

private:
    DeedOutcome callIt(const QString &title, const QString &path);
    Task<DeedOutcome> write(deed::Note note, QString replaced, Announce announce);
    DeedOutcome addTo(const QString &path, const QByteArray &text, const QByteArray &now,
                      const QString &line);
    DeedOutcome missing(const QString &path, const QString &line);
    DeedOutcome takeFrom(const QString &path, const QByteArray &text, qsizetype place);
    DeedOutcome rewrite(const QString &path, const QByteArray &now, const QByteArray &next,
                        const QString &told, const History::Changeable &changeable);
    Result<QString> find(const QString &name) const;
    QStringList linesOf(const QString &name) const;
    QString noteWith(const QString &line) const;
    DeedOutcome failed(const Error &error) { return io_.failed(error.message, error.code); }

    SkillIO &io_;
    QHash<QString, QString> renamed_; ///< by their old names, which a brain may still use
};

} // namespace vebo
