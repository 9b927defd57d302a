#include "skills/desktop/note_skill.h"

#include <algorithm>

#include <QDir>
#include <QRegularExpression>

#include "base/characters.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "base/worker.h"
#include "language/own_words.h"
#include "language/second_thought.h"
#include "model/notch/notch.h"
#include "skills/best_name.h"
#include "skills/desktop/failure_text.h"
#include "skills/desktop/note_file.h"
#include "skills/free_path.h"

namespace vebo {

namespace {

const QRegularExpression betweenLines(R"(\n|, )");

QString titleOf(const QString &path) {
    return QFileInfo(path).completeBaseName();
}

QStringList titles() {
    return textsOf(QDir(notesFolder()).entryList({"*.txt"}, QDir::Files), titleOf);
}

QString takenOff(const QString &path, const QString &taken) {
    return localized("Tolto dalla nota %1: %2.", "Taken off the note %1: %2.")
        .arg(titleOf(path), taken);
}

/// The change from one text to the other, in one that is different elsewhere by now. Nothing where
/// what it changes isn't there any more.
std::optional<QByteArray> changedLikewise(const QByteArray &now, const QByteArray &from,
                                          const QByteArray &to) {
    if (now == from)
        return to;
    const QList<QByteArray> before = from.split('\n'), after = to.split('\n');
    QList<QByteArray> lines = now.split('\n'), gone = before, added = after;
    for (const QByteArray &line : after)
        gone.removeOne(line);
    for (const QByteArray &line : before)
        added.removeOne(line);
    for (const QByteArray &line : std::as_const(gone))
        if (!lines.removeOne(line))
            return std::nullopt;
    for (const QByteArray &line : std::as_const(added))
        lines.insert(std::min(after.indexOf(line), lines.size()), line);
    return lines.join('\n');
}

std::unexpected<Error> hasChanged() {
    return failure(Error::Code::refused,
                   localized("La nota non è più com'era: la lascio così.",
                             "The note has changed: I'll leave it as it is."));
}

Result<> replace(const QString &path, const QByteArray &from, const QByteArray &to) {
    const QByteArray now = TRY(explained(VeboFiles::read(path)));
    if (const auto next = changedLikewise(now, from, to))
        return explained(VeboFiles::write(*next, path, VeboFiles::Mode::asBefore));
    return hasChanged();
}

/// Gives where it is then.
Result<QString> moveToTrash(const QString &path) {
    QString inTrash;
    return QFile::moveToTrash(path, &inTrash)
               ? Result<QString>(inTrash)
               : failure(Error::Code::refused, localized("Non riesco a togliere la nota «%1».",
                                                         "I can't remove the note “%1”.")
                                                   .arg(titleOf(path)));
}

Result<> putBack(const QString &inTrash, const QString &path) {
    return QFile::rename(inTrash, path) ? Result<>() : failure(Error::Code::refused, {});
}

/// A bare number may count the lines: it names only one that says nothing else.
std::optional<qsizetype> placeOf(const QString &wanted, const QStringList &lines) {
    const auto place = bestName(wanted, lines, 0.7);
    const bool isNamed = std::ranges::any_of(wanted, [](QChar sign) { return sign.isLetter(); }) ||
                         (place && lines[*place].trimmed() == wanted);
    return isNamed ? place : std::nullopt;
}

/// A whole line, or one of several things in it
std::optional<QString> takeOne(const QString &wanted, QStringList &lines) {
    const auto place = placeOf(wanted, lines);
    if (!place)
        return std::nullopt;
    QStringList items = lines[*place].split(", ");
    const auto item = items.size() > 1 ? placeOf(wanted, items) : std::nullopt;
    if (!item)
        return lines.takeAt(*place).trimmed();
    const QString taken = items.takeAt(*item);
    lines[*place] = items.join(", ");
    return taken;
}

/// All that is wanted, as it stands there
QStringList takeOut(const QString &wanted, QStringList &lines) {
    if (const auto one = takeOne(wanted, lines))
        return {*one};
    QStringList taken;
    for (const QString &part : wanted.split(betweenLines))
        if (const auto each = takeOne(part, lines))
            taken += *each;
    return taken;
}

} // namespace

/// "Call it groceries" makes no second note of the last one, and a copy does.
static bool onlyNames(const QString &said) {
    const QList<Clause> parts = Clause::of(said);
    return !parts.isEmpty() && !SecondThought::wantsOneMore(Request(said).wish()) &&
           std::ranges::all_of(parts, [](const Clause &part) { return part.tells(Aim::change); });
}

/// Whoever gives a note the name of one that is there has more for that.
Task<DeedOutcome> NoteSkill::perform(deed::Note note, Announce announce) {
    const QString title = safeFileName(note.title.value_or(QString()));
    const auto *last = io_.history().newest({History::Kind::deed}, History::aWhile);
    if (note.title && last && onlyNames(io_.history().lastRequest()) &&
        last->changeable.values == QList<DeedValue>{Title(), FreeText{note.text}})
        return io_.history().change(last->number, {Title{title}});
    if (!titles().contains(title, Qt::CaseInsensitive))
        return write(note, {}, announce);
    QStringList lines = note.text.split('\n');
    const QStringList known = linesOf(title);
    lines.removeIf([&](const QString &line) { return known.contains(line, Qt::CaseInsensitive); });
    return lines.isEmpty() ? ready(read(title)) : add(title, lines.join('\n'));
}

/// What it replaces comes back with its undo.
Task<DeedOutcome> NoteSkill::write(deed::Note note, QString replaced, Announce announce) {
    const bool isNew = replaced.isEmpty();
    const Result<QString> inTrash = isNew ? QString() : moveToTrash(replaced);
    if (!inTrash)
        co_return failed(inTrash.error());
    const QString folder = notesFolder();
    const auto path = explained(co_await inThread(
        [=] { return writeNote(folder, note.text, note.title.value_or(QString())); }));
    if (!path) {
        if (!isNew)
            (void)putBack(*inTrash, replaced);
        co_return failed(path.error());
    }
    const auto undo = [=, path = *path, inTrash = *inTrash,
                       written = VeboFiles::read(*path).value_or("")]() -> Result<> {
        if (const auto now = VeboFiles::read(path); now && *now != written)
            return hasChanged();
        TRY(moveToTrash(path));
        return isNew ? Result<>() : putBack(inTrash, replaced);
    };
    const auto correct = [=, this, path = *path](const DeedValue &wanted) {
        if (const auto *title = std::get_if<Title>(&wanted))
            return ready(callIt(title->text, path));
        const QString text = std::get<QString>(wanted);
        const QByteArray before = note.text.toUtf8() + '\n';
        const bool isGone = !QFile::exists(path);
        if (isGone || VeboFiles::read(path).value_or("") == before)
            return write({text, note.title}, isGone ? QString() : path, Announce::yes);
        return ready(rewrite(path, before, text.toUtf8() + '\n',
                             localized("La nota %1 ora dice: %2", "The note %1 now says: %2")
                                 .arg(titleOf(path), text),
                             {}));
    };
    io_.history().add({History::Kind::deed,
                       localized("la nota %1", "the note %1").arg(titleOf(*path)),
                       [undo] { return ready(undo()); },
                       {{Title(), FreeText{note.text}}, correct}});
    constexpr qsizetype longestHeard = 100, longestShown = 600;
    QString content = QString(note.text).trimmed().replace('\n', ", ");
    if (content.endsWith('.'))
        content.chop(1);
    if (content.size() > longestHeard) { // seen whole, for a brain may have added to it
        io_.model().notch().showToast({shortened(note.text, longestShown), "doc.text"}, 9s);
        if (announce == Announce::yes)
            io_.speak(localized("Nota salvata.", "Note saved."), SpeechKind::answer);
        co_return DeedOutcome{"noted: " + note.text};
    }
    co_return io_.done(isNew ? localized("Annotato: %1.", "Noted: %1.").arg(content)
                             : localized("La nota %1 ora dice: %2", "The note %1 now says: %2")
                                   .arg(titleOf(*path), note.text),
                       "doc.text", announce);
}

Result<QString> NoteSkill::find(const QString &name) const {
    const QStringList titles = vebo::titles();
    const QString called = QString(name).remove(".txt");
    const auto best = bestName(called, titles, 0.7);
    if (const auto note = best ? best : nameWithin(called, titles))
        return notesFolder() + '/' + titles[*note] + ".txt";
    if (const QString next = renamed_.value(name.toLower()); !next.isEmpty())
        return find(next);
    return failure(Error::Code::notFound,
                   localized("Non trovo la nota «%1».", "I can't find the note “%1”.").arg(name));
}

DeedOutcome NoteSkill::rename(const QString &name, const QString &title) {
    const auto path = find(name);
    return path ? callIt(title, *path) : failed(path.error());
}

DeedOutcome NoteSkill::callIt(const QString &title, const QString &path) {
    const QString renamed = freePath(notesFolder(), safeFileName(title), ".txt");
    if (!QFile::rename(path, renamed))
        return io_.failed(
            localized("Non riesco a cambiare nome alla nota «%1».", "I can't rename the note “%1”.")
                .arg(titleOf(path)));
    const QString told = localized("La nota %1 ora si chiama %2.", "The note %1 is now called %2.")
                             .arg(titleOf(path), titleOf(renamed));
    renamed_[titleOf(path).toLower()] = titleOf(renamed);
    const auto correct = [=, this](const DeedValue &other) {
        return ready(callIt(std::get<Title>(other).text, renamed));
    };
    io_.history().add({History::Kind::deed,
                       told,
                       [=] { return ready(putBack(renamed, path)); },
                       {{Title()}, correct}});
    return io_.done(told, "doc.text", Announce::yes);
}

DeedOutcome NoteSkill::remove(const QString &name) {
    const auto path = find(name);
    if (!path)
        return failed(path.error());
    const auto inTrash = moveToTrash(*path);
    if (!inTrash)
        return failed(inTrash.error());
    const auto removeOther = [this](const QString &title) { return ready(remove(title)); };
    io_.history().add({History::Kind::deed, titleOf(*path),
                       [path = *path, inTrash = *inTrash] { return ready(putBack(inTrash, path)); },
                       History::Changeable::another(titles(), Which::Other::of, removeOther)});
    return io_.done(
        localized("Nota nel cestino: %1.", "Note moved to the trash: %1.").arg(titleOf(*path)),
        "trash", Announce::yes);
}

Task<DeedOutcome> NoteSkill::add(const QString &name, const QString &line) {
    const auto path = find(name);
    if (!path)
        return write({line, name}, {}, Announce::yes);
    const auto text = explained(VeboFiles::read(*path));
    return ready(text ? addTo(*path, *text, *text, line) : failed(text.error()));
}

/// `text` is what it holds without that line, `now` may have another one.
DeedOutcome NoteSkill::addTo(const QString &path, const QByteArray &text, const QByteArray &now,
                             const QString &line) {
    const bool endsInLine = !text.isEmpty() && !text.endsWith('\n');
    const QByteArray next = text + (endsInLine ? "\n" : "") + line.toUtf8() + '\n';
    const auto correct = [=, this](const DeedValue &other) {
        return ready(addTo(path, text, next, std::get<QString>(other)));
    };
    return rewrite(path, now, next,
                   localized("Aggiunto alla nota %1: %2.", "Added to the note %1: %2.")
                       .arg(titleOf(path), QString(line).replace('\n', ", ")),
                   {{FreeText{.text = line, .isName = false}}, correct});
}

DeedOutcome NoteSkill::missing(const QString &path, const QString &line) {
    return io_.failed(localized("Nella nota %1 non trovo «%2».", "“%2” isn't in the note %1.")
                          .arg(titleOf(path), line),
                      Error::Code::notFound);
}

DeedOutcome NoteSkill::take(const QString &name, const QString &line) {
    const auto path = find(name);
    const auto text = path ? explained(VeboFiles::read(*path)) : std::unexpected(path.error());
    if (!text)
        return failed(text.error());
    const QStringList before = QString::fromUtf8(*text).split('\n');
    QStringList lines = before;
    const QStringList taken = takeOut(line, lines);
    if (taken.isEmpty())
        return missing(*path, line);
    if (lines.size() + 1 == before.size() && taken.size() == 1)
        return takeFrom(*path, *text, *placeOf(line, before));
    return rewrite(*path, *text, lines.join('\n').toUtf8(), takenOff(*path, taken.join(", ")), {});
}

DeedOutcome NoteSkill::replaceLine(const QString &name, const QString &line, const QString &next) {
    const auto path = find(name);
    const auto text = path ? explained(VeboFiles::read(*path)) : std::unexpected(path.error());
    if (!text)
        return failed(text.error());
    QStringList lines = QString::fromUtf8(*text).split('\n'), others = lines;
    const QStringList taken = takeOut(line, others);
    if (taken.size() != 1)
        return missing(*path, line);
    std::ranges::mismatch(lines, others).in1->replace(taken.first(), next);
    return rewrite(*path, *text, lines.join('\n').toUtf8(),
                   localized("Nella nota %1 ora c'è: %2.", "The note %1 now has: %2.")
                       .arg(titleOf(*path), next),
                   {});
}

std::optional<deed::ChangeEntry> NoteSkill::changeBy(const deed::RemoveEntry &taken,
                                                     const deed::ChangeEntry &added) {
    if (!taken.line || added.kind != EntryKind::note || added.isName || added.line ||
        !OwnWords(*taken.line).name(added.change))
        return std::nullopt;
    deed::ChangeEntry change = added;
    change.line = taken.line;
    return change;
}

QStringList NoteSkill::linesOf(const QString &name) const {
    const auto path = find(name);
    return QString::fromUtf8(path ? VeboFiles::read(*path).value_or("") : "").trimmed().split('\n');
}

std::optional<deed::RemoveEntry> NoteSkill::meantBy(deed::RemoveEntry entry) const {
    const auto path = find(entry.name);
    if (!path)
        return std::nullopt;
    entry.name = titleOf(*path);
    if (entry.line) {
        QStringList lines = linesOf(entry.name);
        entry.line = takeOut(*entry.line, lines).join(", ");
    }
    return entry.line == "" ? std::nullopt : std::optional(entry);
}

deed::ChangeEntry NoteSkill::meantBy(deed::ChangeEntry entry) const {
    if (const auto path = find(entry.name))
        entry.name = titleOf(*path);
    return entry;
}

QString NoteSkill::noteWith(const QString &line) const {
    const QStringList all = titles();
    const auto note = std::ranges::find_if(all, [&](const QString &title) {
        return bestName(line, linesOf(title).join(", ").split(", "), 0.7).has_value();
    });
    return note != all.end() ? *note : QString();
}

void NoteSkill::settle(deed::ReadNote &note, const QString &said) const {
    const QStringList titles = vebo::titles();
    if (const auto named = nameWithin(said, titles); named && !OwnWords(said).name(note.name))
        note.name = titles[*named];
}

void NoteSkill::settle(deed::RemoveEntry &entry, const QString &said) const {
    if (entry.kind != EntryKind::note)
        return;
    if (entry.line && !find(entry.name) && find(*entry.line))
        std::swap(entry.name, *entry.line);
    const QString wanted = entry.line.value_or(entry.name);
    if (const QString note = find(entry.name) ? QString() : noteWith(wanted.split(betweenLines)[0]);
        !note.isEmpty())
        entry = {EntryKind::note, note, {}, wanted}; // "take the milk off"
    if (entry.line)
        return;
    const OwnWords own(said);
    const auto *last = io_.history().newest({History::Kind::deed}, 30s);
    QStringList named;
    for (const QString &line : linesOf(entry.name).join(", ").split(", ", Qt::SkipEmptyParts)) {
        const bool isNamed = // "the milk" for "whole milk"
            own.hold(line) || (!own.name(entry.name) && own.name(line));
        const bool isNew = last && last->about.contains(line); // "add tuna and take the milk off"
        if (isNamed && !isNew && !own.keep(line))
            named += line;
    }
    if (!named.isEmpty())
        entry.line = named.join('\n');
}

void NoteSkill::settle(deed::ChangeEntry &entry, const QString &said) const {
    if (entry.kind != EntryKind::note)
        return;
    if (!entry.line && !find(entry.name) && find(entry.change))
        std::swap(entry.name, entry.change);
    deed::RemoveEntry replaced{EntryKind::note, entry.name, {}, entry.line};
    settle(replaced, said);
    if (const auto known = entry.line ? meantBy(replaced) : std::nullopt)
        std::tie(entry.name, entry.line) = std::tie(known->name, known->line);
}

DeedOutcome NoteSkill::read(const QString &name) {
    const auto path = find(name);
    const auto text = path ? explained(VeboFiles::read(*path)) : std::unexpected(path.error());
    if (!text)
        return failed(text.error());
    const QString content = QString::fromUtf8(*text).trimmed();
    return {content, localized("La nota %1 dice: %2", "The note %1 says: %2")
                         .arg(titleOf(*path), QString(content).replace('\n', ", "))};
}

DeedOutcome NoteSkill::takeFrom(const QString &path, const QByteArray &text, qsizetype place) {
    const QStringList before = QString::fromUtf8(text).split('\n');
    QStringList lines = before;
    const QString taken = lines.takeAt(place).trimmed();
    const auto takeOther = [=, this](const QString &line) {
        return ready(takeFrom(path, text, before.indexOf(line)));
    };
    return rewrite(path, text, lines.join('\n').toUtf8(), takenOff(path, taken),
                   History::Changeable::another(lines, Which::Other::of, takeOther));
}

DeedOutcome NoteSkill::rewrite(const QString &path, const QByteArray &now, const QByteArray &next,
                               const QString &told, const History::Changeable &changeable) {
    if (const auto done = replace(path, now, next); !done)
        return failed(done.error());
    io_.history().add(
        {History::Kind::deed, told, [=] { return ready(replace(path, next, now)); }, changeable});
    return io_.done(told, "doc.text", Announce::yes);
}

} // namespace vebo
