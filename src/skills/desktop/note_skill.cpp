/*
 * Turns spoken wishes about notes into file operations and gives back an outcome to show or speak.
 * The `find` overloads settle a loosely spoken name to a real title, and loose words to things
 * that stand on the note. The `perform` overloads go through them again, so an entry that already
 * has its identifiers comes back as it is. Changes within a note pass as text through `addTo` or
 * `exchange` to `rewrite`, which compares with the file once more before it writes. Creating,
 * rewriting, renaming and removing each leave a history entry with an undo.
 */
#include "skills/desktop/note_skill.h"

#include <algorithm>

#include <QDir>
#include <QRegularExpression>

#include "base/characters.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "base/worker.h"
#include "language/duration_words.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "skills/best_name.h"
#include "skills/desktop/failure_text.h"
#include "skills/desktop/note_file.h"
#include "skills/free_path.h"

namespace vebo {

namespace {

// Takes off just the last ending, so "shop.2.txt" is titled "shop.2" and `pathOf` leads back to
// the same file.
QString titleOf(const QString &path) {
    return QFileInfo(path).completeBaseName();
}

QString pathOf(const QString &title) {
    return notesFolder() + '/' + title + ".txt";
}

/// The change from one text to the other, in one that is different elsewhere by now. Nothing where
/// what it changes isn't there any more.
std::optional<QByteArray> changedLikewise(const QByteArray &now, const QByteArray &from,
                                          const QByteArray &to) {
    // Nobody else has touched the file, so the new text can go in whole, with its exact order of
    // lines.
    if (now == from)
        return to;
    // Compares line by line and counts repeats: a line that stands twice before and once after is
    // gone once. From "milk, eggs" to "milk" (each on its own line), with "milk, eggs, tea" there
    // by now, "eggs" is gone and "milk, tea" comes out.
    const QList<QByteArray> before = from.split('\n'), after = to.split('\n');
    QList<QByteArray> lines = now.split('\n'), gone = before, added = after;
    for (const QByteArray &line : after)
        gone.removeOne(line);
    for (const QByteArray &line : before)
        added.removeOne(line);
    // One missing line gives up the whole change, so no half of it is ever written.
    for (const QByteArray &line : std::as_const(gone))
        if (!lines.removeOne(line))
            return std::nullopt;
    // A new line gets the place it has in the wanted text, or the end where the note is shorter by
    // now. The place is a plain index: lines that others have put above it are not counted.
    for (const QByteArray &line : std::as_const(added))
        lines.insert(std::min(after.indexOf(line), lines.size()), line);
    return lines.join('\n');
}

// Shared by a change that no longer fits and by the undo of a new note that has been edited since.
std::unexpected<Error> hasChanged() {
    return failure(Error::Code::refused,
                   localized("La nota non è più com'era: la lascio così.",
                             "The note has changed: I'll leave it as it is."));
}

// `from` is the text the change was worked out on, not necessarily what the file holds now; it is
// read again here to find out. With the two texts swapped the same call undoes a change.
Result<> replace(const QString &path, const QByteArray &from, const QByteArray &to) {
    const QByteArray now = TRY(explained(VeboFiles::read(path)));
    if (const auto next = changedLikewise(now, from, to))
        return explained(VeboFiles::write(*next, path, VeboFiles::Mode::asBefore));
    return hasChanged();
}

/// Gives where it is then.
Result<QString> moveToTrash(const QString &path) {
    // Qt fills in where the file has landed, which may be under another name. The undo needs this
    // path.
    QString inTrash;
    return QFile::moveToTrash(path, &inTrash)
               ? Result<QString>(inTrash)
               : failure(Error::Code::refused, localized("Non riesco a togliere la nota «%1».",
                                                         "I can't remove the note “%1”.")
                                                   .arg(titleOf(path)));
}

// QFile::rename refuses where the target exists, so a note that has taken the old name meanwhile
// is not overwritten.
Result<> putBack(const QString &inTrash, const QString &path) {
    return QFile::rename(inTrash, path) ? Result<>() : failure(Error::Code::refused, {});
}

/// And not in "un litro e mezzo", "a pound and a half"
const QRegularExpression betweenThings(R"(\n|, (?:e |and )?| e (?!mezz)| and (?!a half))");

/// What there is on a note: its lines, then each of several things in one of them.
QStringList thingsOn(const QString &title) {
    // A note that can't be read counts as an empty one here; callers then find nothing on it.
    const QString text = QString::fromUtf8(VeboFiles::read(pathOf(title)).value_or(""));
    QStringList things;
    for (const QString &line : text.split('\n', Qt::SkipEmptyParts))
        things += line.trimmed();
    // Whole lines come first, then their parts: "Milk, eggs" and "Bread" give "Milk, eggs",
    // "Bread", "Milk", "eggs". The second "Bread" falls to the removal of duplicates. So both a
    // full line and one thing in it can be named.
    things += things.join('\n').split(betweenThings);
    things.removeDuplicates();
    return things;
}

/// 2 of "two litres of broth"
std::optional<double> amountIn(const QString &thing) {
    // The first word that reads as a number decides; later ones are not looked at.
    const Request request(thing);
    const Words words = request.words();
    for (int i = 0; i < words.count(); ++i)
        if (const auto amount = DurationWords::number(words.word(i)))
            return amount;
    return std::nullopt;
}

/// "A litre of broth" is but a part of two.
bool isOtherAmount(const QString &named, const QString &thing) {
    // Differs only where both have an amount. "Broth" thus still names "two litres of broth",
    // while "three litres of broth" doesn't.
    const auto wanted = amountIn(named), there = amountIn(thing);
    return wanted && there && *wanted != *there;
}

/// Those of the things that these words name. A bare number may count them: it names only one that
/// says nothing else.
QStringList namedOf(const QStringList &things, const QString &words) {
    QStringList named;
    // Words that are exactly a thing on the note stay in one piece, though they may hold a
    // separator: "bread and butter" as a line of its own is not taken for two things.
    for (const QString &name :
         things.contains(words) ? QStringList(words) : words.split(betweenThings)) {
        // Having no letter is what makes it a bare number, so "2" must equal the thing while "2
        // eggs" goes by likeness.
        const bool isNumber =
            std::ranges::none_of(name, [](QChar sign) { return sign.isLetter(); });
        // A name without a good enough match is passed over, so the result may be shorter than the
        // list of names, or empty. It has the exact texts from the note, in the order they were
        // named and each once.
        const auto place = bestName(name, things, 0.7);
        if (place && (!isNumber || things[*place] == name) &&
            !isOtherAmount(name, things[*place]) && !named.contains(things[*place]))
            named += things[*place];
    }
    return named;
}

/// Puts the next text in the place of a thing, or nothing. False where that isn't there.
bool replaceThing(QStringList &lines, const QString &thing, const QString &next) {
    for (QString &line : lines) {
        // A thing that is the whole line is not split, or its own commas would keep it from being
        // found among the parts.
        QStringList parts =
            line.trimmed() == thing ? QStringList(thing) : line.trimmed().split(betweenThings);
        const qsizetype place = parts.indexOf(thing);
        if (place < 0)
            continue;
        parts[place] = next;
        // An empty `next` leaves an empty part, which goes here together with its separator:
        // "milk, eggs, tea" without "eggs" becomes "milk, tea". The parts that stay are joined by
        // commas, even where "and" stood between them.
        parts.removeAll(QString());
        line = parts.join(", ");
        // Taking the line out invalidates the loop's iterators; that is fine only because the
        // function returns right after.
        if (line.isEmpty())
            lines.removeAt(&line - lines.constData());
        return true;
    }
    return false;
}

} // namespace

std::expected<QString, DeedOutcome> NoteSkill::titleFor(const QString &name,
                                                        const QString &said) const {
    // The name alone is tried first. Failing that, a title is looked for within the name and the
    // user's words together, as the name passed in may have lost what the user really said.
    const QStringList titles = this->titles();
    const auto called = bestName(name, titles, 0.7);
    if (const auto note = called ? called : nameWithin(name + ' ' + said, titles))
        return titles[*note];
    return std::unexpected(io_.missing(
        localized("Non trovo la nota «%1».", "I can't find the note “%1”.").arg(name), titles));
}

/// These lines, as they stand there, or else all of it
std::expected<Found, DeedOutcome> NoteSkill::findOn(const QString &title,
                                                    std::optional<QString> &line) const {
    // Without a line the note as a whole is meant, and its title is the one identifier.
    if (!line)
        return Found{{title}};
    const QStringList things = thingsOn(title), meant = namedOf(things, *line);
    if (meant.isEmpty())
        return std::unexpected(isntOn(title, *line));
    // `line` goes out changed: it now has the note's own wording, joined by commas, instead of the
    // user's.
    line = meant.join(", ");
    return Found{meant};
}

QStringList NoteSkill::titles() const {
    // Reads the folder at each call, so notes that were added, renamed or deleted elsewhere are
    // taken into account. A folder that isn't there yet gives an empty list.
    return textsOf(QDir(notesFolder()).entryList({"*.txt"}, QDir::Files), titleOf);
}

std::expected<deed::ReadNote, DeedOutcome> NoteSkill::find(deed::ReadNote wish,
                                                           const QString &said) const {
    wish.name = TRY(titleFor(wish.name, said));
    return wish;
}

std::expected<deed::RemoveEntry, DeedOutcome> NoteSkill::find(deed::RemoveEntry wish,
                                                              const QString &said) const {
    // Already settled by an earlier call. Looking again could lead to other things if the note has
    // changed since.
    if (!wish.found.identifiers.isEmpty())
        return wish;
    // A whole one goes only by its own name: the user may have named another that is to stay.
    wish.name = TRY(titleFor(wish.name, wish.line ? said : QString()));
    wish.found = TRY(findOn(wish.name, wish.line));
    return wish;
}

std::expected<deed::ChangeEntry, DeedOutcome> NoteSkill::find(deed::ChangeEntry wish,
                                                              const QString &said) const {
    if (!wish.found.identifiers.isEmpty())
        return wish;
    // Neither a new name nor a line to replace: the text is to be added. If no title is like the
    // name, the wish goes back without identifiers, and `perform` takes that as the sign to create
    // the note.
    const bool isAddition = !wish.isName && !wish.line;
    if (isAddition && !bestName(wish.name, titles(), 0.7)) // a new note gets it
        return wish;
    wish.name = TRY(titleFor(wish.name, said));
    wish.found = TRY(findOn(wish.name, wish.line));
    return wish;
}

/// Whoever gives a note the name of one that is there has more for that.
std::expected<deed::Note, DeedOutcome> NoteSkill::find(deed::Note note,
                                                       const QString & /*said*/) const {
    // Compared in the form the title would have as a file name, since that is what the titles on
    // disk look like. Case is ignored: "Shop" finds "shop".
    const QString wanted = safeFileName(note.title.value_or(QString()));
    for (const QString &title : titles())
        if (title.compare(wanted, Qt::CaseInsensitive) == 0)
            note.found = {{title}};
    return note;
}

Task<DeedOutcome> NoteSkill::perform(deed::Note note, Announce announce) {
    // Can be dereferenced unchecked, for this overload of `find` has no path that returns an
    // error.
    const QStringList there = find(note, {})->found.identifiers;
    // A note of that name gets the text added to it. `announce` matters just for a new one; the
    // addition ends in `rewrite`, which confirms with Announce::yes.
    return there.isEmpty() ? write(note, announce)
                           : perform(deed::ChangeEntry{EntryKind::note, there.first(), note.text});
}

DeedOutcome NoteSkill::perform(const deed::ReadNote &wish) {
    const auto note = find(wish, {});
    if (!note)
        return note.error();
    const auto text = explained(VeboFiles::read(pathOf(note->name)));
    if (!text)
        return failed(text.error());
    const QString content = QString::fromUtf8(*text).trimmed();
    // The content keeps its line breaks, while the sentence has commas in their place so that it
    // reads as one list.
    return {content, localized("La nota %1 dice: %2", "The note %1 says: %2")
                         .arg(note->name, QString(content).replace('\n', ", "))};
}

Task<DeedOutcome> NoteSkill::perform(deed::RemoveEntry wish) {
    const auto meant = find(std::move(wish), {});
    // With a line, the things on it are exchanged for nothing and the note stays, even if it ends
    // up empty; without one the whole file goes to the trash.
    return ready(!meant        ? meant.error()
                 : meant->line ? exchange(meant->name, meant->found.identifiers, {})
                               : remove(meant->name));
}

Task<DeedOutcome> NoteSkill::perform(deed::ChangeEntry wish) {
    const auto meant = find(std::move(wish), {});
    if (!meant)
        return ready(meant.error());
    if (meant->isName)
        return ready(rename(meant->name, meant->change));
    if (meant->line)
        return ready(exchange(meant->name, meant->found.identifiers, meant->change));
    // `find` has met no note to add to, so one is created under the wished name.
    if (meant->found.identifiers.isEmpty())
        return write({meant->change, meant->name}, Announce::yes);
    // What is on the note already is not added again, whatever its case and even if it is a part
    // of a line: "eggs" is dropped for a note with "Milk, Eggs".
    QStringList lines = meant->change.split('\n');
    const QStringList known = thingsOn(meant->name);
    lines.removeIf([&](const QString &line) { return known.contains(line, Qt::CaseInsensitive); });
    if (lines.isEmpty()) {
        // Nothing new is left, so the note is read out instead. The history entry is marked as
        // having no effect, since the file was not touched.
        const DeedOutcome read = perform(deed::ReadNote{meant->name});
        io_.history().add({.kind = History::Kind::deed,
                           .about = read.answer.value_or(read.text),
                           .effect = History::Effect::none});
        return ready(read);
    }
    const QString path = pathOf(meant->name);
    const auto text = explained(VeboFiles::read(path));
    return ready(text ? addTo(path, *text, lines.join('\n')) : failed(text.error()));
}

Task<DeedOutcome> NoteSkill::write(deed::Note note, Announce announce) {
    const QString folder = notesFolder();
    // The lambda copies folder and note, as it runs on another thread while this coroutine is
    // suspended.
    const auto path = explained(co_await inThread(
        [=] { return writeNote(folder, note.text, note.title.value_or(QString())); }));
    if (!path)
        co_return failed(path.error());
    // Keeps the text as it was read back after writing. The undo puts the note into the trash only
    // while the file still holds just that; a file that can't be read goes on to `moveToTrash`,
    // which reports its own failure.
    const auto undo = [path = *path, written = VeboFiles::read(*path).value_or("")]() -> Result<> {
        if (const auto now = VeboFiles::read(path); now && *now != written)
            return hasChanged();
        TRY(moveToTrash(path));
        return {};
    };
    io_.history().add({History::Kind::deed,
                       localized("la nota %1", "the note %1").arg(titleOf(*path)),
                       [undo] { return ready(undo()); }, calling(*path)});
    // Up to 100 characters are repeated in the confirmation. A longer note is shown in a toast,
    // cut at 600, and at most "Note saved." is spoken.
    constexpr qsizetype longestHeard = 100, longestShown = 600;
    QString content = QString(note.text).trimmed().replace('\n', ", ");
    // The sentence below sets its own full stop.
    if (content.endsWith('.'))
        content.chop(1);
    if (content.size() > longestHeard) { // seen whole, for a brain may have added to it
        io_.model().notch().showToast({shortened(note.text, longestShown), "doc.text"}, 9s);
        if (announce == Announce::yes)
            io_.speak(localized("Nota salvata.", "Note saved."), SpeechKind::answer);
        co_return DeedOutcome{"noted: " + note.text};
    }
    co_return io_.done(localized("Annotato: %1.", "Noted: %1.").arg(content), "doc.text", announce);
}

/// "Call it groceries"
History::Changeable NoteSkill::calling(const QString &path) {
    // Offers the present name and a way to change it. `other` must hold a Name. The path is
    // copied, so this works for the file as it is called now; `rename` makes a fresh one for the
    // new path.
    return {{Name{titleOf(path)}}, [=, this](const DeedValue &other) {
                return ready(rename(titleOf(path), std::get<Name>(other).text));
            }};
}

DeedOutcome NoteSkill::rename(const QString &title, const QString &next) {
    const QString path = pathOf(title);
    // Target and undo both use the full path chosen here, and the user is told its title, which
    // may differ from the words asked for.
    const QString renamed = freePath(notesFolder(), safeFileName(next), ".txt");
    if (!QFile::rename(path, renamed))
        return io_.failed(
            localized("Non riesco a cambiare nome alla nota «%1».", "I can't rename the note “%1”.")
                .arg(title));
    const QString told = localized("La nota %1 ora si chiama %2.", "The note %1 is now called %2.")
                             .arg(title, titleOf(renamed));
    io_.history().add({History::Kind::deed, told, [=] { return ready(putBack(renamed, path)); },
                       calling(renamed)});
    return io_.done(told, "doc.text", Announce::yes);
}

DeedOutcome NoteSkill::remove(const QString &title) {
    const QString path = pathOf(title);
    const auto inTrash = moveToTrash(path);
    if (!inTrash)
        return failed(inTrash.error());
    // Keeps the path within the trash, since the undo moves that very file back to its old place.
    io_.history().add({History::Kind::deed, title,
                       [path, inTrash = *inTrash] { return ready(putBack(inTrash, path)); }});
    return io_.done(localized("Nota nel cestino: %1.", "Note moved to the trash: %1.").arg(title),
                    "trash", Announce::yes);
}

DeedOutcome NoteSkill::addTo(const QString &path, const QByteArray &text, const QString &line) {
    // A last line without a line break gets one first, or "milk" and "eggs" would run together as
    // "milkeggs". An empty note needs none.
    const bool endsInLine = !text.isEmpty() && !text.endsWith('\n');
    constexpr qsizetype longestHeard = 100;
    const QString before = QString::fromUtf8(text).trimmed().replace('\n', ", ");
    // Also tells what was there before, cut to about 100 characters: "Added to the note shop:
    // eggs; also milk."
    const QString also = before.isEmpty()
                             ? QString()
                             : localized("; anche ", "; also ") + shortened(before, longestHeard);
    const QString told = localized("Aggiunto alla nota %1: %2.", "Added to the note %1: %2.")
                             .arg(titleOf(path), QString(line).replace('\n', ", ") + also);
    return rewrite(path, text, text + (endsInLine ? "\n" : "") + line.toUtf8() + '\n', told, told);
}

/// Has the next text where the first of these things stood, or nothing; the others go.
DeedOutcome NoteSkill::exchange(const QString &title, const QStringList &things,
                                const QString &next) {
    const QString path = pathOf(title);
    const auto text = explained(VeboFiles::read(path));
    if (!text)
        return failed(text.error());
    const QString told =
        next.isEmpty()
            ? localized("Tolto dalla nota %1: %2.", "Taken off the note %1: %2.")
                  .arg(title, things.join(", "))
            : localized("Nella nota %1 ora c'è: %2.", "The note %1 now has: %2.").arg(title, next);
    // Works on a copy in memory: if one of the things isn't there, it returns before anything is
    // written. With "milk" and "eggs" exchanged for "tea", the lines "milk", "eggs", "bread"
    // become "tea", "bread".
    QStringList lines = QString::fromUtf8(*text).split('\n');
    for (const QString &thing : things)
        if (!replaceThing(lines, thing, thing == things.first() ? next : QString()))
            return isntOn(title, thing);
    const QString gone =
        localized("%1 nella nota %2", "%1 on the note %2").arg(things.join(", "), title);
    return rewrite(path, *text, lines.join('\n').toUtf8(), told, next.isEmpty() ? gone : told);
}

/// Whoever has called it so learns what is.
DeedOutcome NoteSkill::isntOn(const QString &title, const QString &thing) const {
    return io_.missing(
        localized("Nella nota %1 non trovo «%2».", "“%2” isn't in the note %1.").arg(title, thing),
        thingsOn(title));
}

/// The history has it as `about`.
DeedOutcome NoteSkill::rewrite(const QString &path, const QByteArray &now, const QByteArray &next,
                               const QString &told, const QString &about) {
    // `now` must be the text that `next` was made from, for the difference between them is what
    // gets applied.
    if (const auto done = replace(path, now, next); !done)
        return failed(done.error());
    // The same call with the texts swapped: it takes back just this change and keeps what was
    // edited elsewhere since, or refuses where the two collide.
    io_.history().add(
        {History::Kind::deed, about, [=] { return ready(replace(path, next, now)); }});
    return io_.done(told, "doc.text", Announce::yes);
}

} // namespace vebo
