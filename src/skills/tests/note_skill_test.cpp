/*
 * Checks notes, which are text files under Documents/Vebo in the user's home, on real files in a
 * temporary home. find() turns a deed and the user's words into a deed that names an existing note
 * and line, or into an error; perform() then changes the file. The history undoes deeds and
 * applies corrections such as “call it picnic”. The fixture's helpers wrap these steps, and kept()
 * shows the whole folder as one string to compare.
 */
#include "skills/desktop/note_skill.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>

#include "base/vebo_files.h"
#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class Notes : public ::testing::Test {
protected:
    Notes() {
        // skill already exists here, as members are built before this body runs, so the home
        // folder must be looked up when it is needed. AreKept relies on that too when it changes
        // HOME midway.
        qputenv("HOME", home.path().toUtf8());
        Settings::shared().setLocaleID("en-US");
    }

    void write(const QString &title, const QByteArray &text) {
        ASSERT_TRUE(folder.mkpath(".") && VeboFiles::write(text, folder.filePath(title + ".txt")));
    }
    /// "Groceries: milk\neggs\n|Packing: socks\n"
    std::string kept() const {
        QStringList all;
        // QDir sorts by the whole file name, so “Packing for Sara.txt” comes before “Packing.txt”,
        // a space before a dot.
        for (const QString &name : folder.entryList(QDir::Files))
            all += name.chopped(4) + ": " + VeboFiles::read(folder.filePath(name)).value_or("");
        return all.join('|').toStdString();
    }
    QString spoken() { return std::exchange(io.spoken, {}).join('|'); }

    static deed::RemoveEntry line(const QString &note, const std::optional<QString> &line) {
        return {.kind = EntryKind::note, .name = note, .line = line};
    }
    /// Without a line, all of it
    DeedOutcome take(const QString &note, const std::optional<QString> &line = {}) {
        return runTask(skill.perform(this->line(note, line)));
    }
    DeedOutcome add(const QString &note, const QString &line) {
        return runTask(skill.perform(deed::ChangeEntry{EntryKind::note, note, line}));
    }
    DeedOutcome replace(const QString &note, const QString &line, const QString &next) {
        return runTask(skill.perform(deed::ChangeEntry{
            .kind = EntryKind::note, .name = note, .change = next, .line = line}));
    }
    void keep(const QString &text, const std::optional<QString> &title) {
        runTask(skill.perform(deed::Note{text, title}, Announce::no));
    }
    void say(const QString &words) {
        auto meant = io.history().goOn(words);
        ASSERT_TRUE(meant) << qPrintable(words);
        runTask(*std::move(meant));
    }
    bool takeBack() {
        // Each call goes for the latest deed not yet undone; false means that the undo was
        // refused.
        const int last = io.history().last(History::Kind::deed);
        return runTask(io.history().takeUndo(last)()).has_value();
    }

    QTemporaryDir home;
    QDir folder{home.filePath("Documents/Vebo")};
    ManualClock clock;
    FakeSkillIO io{clock};
    NoteSkill skill{io};
};

/// With a list of groceries and one for packing
class Lists : public Notes {
protected:
    Lists() {
        write("Groceries", "whole milk\neggs, tuna\nbread\n2 lemons\n");
        write("Packing", "socks\n");
    }
};

TEST_F(Lists, AreFoundByTheCallThenByTheUsersWords) {
    // A named note wins over the user's words, so Groceries stays although they say packing; “my
    // list” names none, so there the words decide. The unknown Diary is reported, not replaced by
    // Packing. A bare “2” doesn't stand for “2 lemons”.
    const struct {
        const char *note;
        std::optional<QString> line;
        const char *said, *found;
    } cases[] = {
        {"the grocery list", "milk", "", "Groceries: whole milk"},
        {"Groceries", "tuna, bread", "", "Groceries: tuna, bread"},
        {"Groceries", {}, "the packing list can go", "Groceries: "},
        {"my list", "socks", "take the socks off the packing list", "Packing: socks"},
        {"Groceries", "2", "", "“2” isn't in the note Groceries."},
        {"Groceries", "butter", "", "“butter” isn't in the note Groceries."},
        {"Diary", {}, "it's on the packing list", "I can't find the note “Diary”."},
    };
    for (const auto &[note, line, said, found] : cases) {
        // Clears the last round but leaves one entry, as last() needs a list that isn't empty.
        io.spoken = {""};
        const auto meant = skill.find(this->line(note, line), said);
        EXPECT_EQ(meant ? meant->name + ": " + meant->line.value_or("") : io.spoken.last(), found)
            << said;
    }
}

TEST_F(Lists, TellABrainWhatThereIsInstead) {
    const auto line = skill.find(this->line("Packing", "shoes"), {});
    EXPECT_TRUE(line.error().text.contains("\nsocks\n"));
    const auto note = skill.find(deed::ReadNote{"Diary"}, {});
    EXPECT_TRUE(note.error().text.contains("\nGroceries\nPacking\n"));
}

TEST_F(Lists, LoseOnlyWhatWasFound) {
    const auto milk = skill.find(line("Groceries", "milk"), {});
    const auto packing = skill.find(line("Packing", {}), {});
    // The files change between find() and perform(). “milk” had been settled as “whole milk”, so
    // “oat milk” is spared, and Packing 2 isn't taken for Packing.
    write("Groceries", "oat milk\n");
    ASSERT_TRUE(QFile::rename(folder.filePath("Packing.txt"), folder.filePath("Packing 2.txt")));
    EXPECT_EQ(runTask(skill.perform(*milk)).kind, DeedOutcome::Kind::notFound);
    EXPECT_NE(runTask(skill.perform(*packing)).kind, DeedOutcome::Kind::done);
    EXPECT_EQ(kept(), "Groceries: oat milk\n|Packing 2: socks\n");
}

TEST_F(Lists, OfTheSameNameAreOne) {
    write("Groceries", "milk\n");
    // The title differs only in case, so this goes to the existing note, which keeps its name and
    // has socks just once.
    keep("socks\nhat", "packing");
    keep("socks", "Packing for Sara");
    EXPECT_EQ(kept(), "Groceries: milk\n|Packing for Sara: socks\n|Packing: socks\nhat\n");
}

TEST_F(Notes, AreKept) {
    const QString longText = QString("àé").repeated(60);
    // Without a usable title the name comes from the text. It is cut between words, as “kitchen”
    // would bring 34 characters to 42, or at 40 within one long word. A family is one visible
    // character but 25 bytes, so 8 of them, 200 bytes, stay within the 255 that file systems
    // commonly allow, which 40 would not.
    struct {
        QString text;
        std::optional<QString> title;
        QString file;
    } const cases[] = {
        {"buy milk", {}, "buy milk.txt"},
        {"buy milk", {}, "buy milk 2.txt"},
        {"../../.bashrc\n\"$(rm -rf x)\"", {}, "bashrc \"$(rm -rf x)\".txt"},
        {"anything", "/etc/passwd", "etc passwd.txt"},
        {"call the plumber about the leaking kitchen tap",
         {},
         "call the plumber about the leaking.txt"},
        {longText, "...", longText.first(40) + ".txt"},
        {"/", {}, "Vebo.txt"},
        {QString("👩‍👩‍👧‍👦").repeated(40),
         {},
         QString("👩‍👩‍👧‍👦").repeated(8) + ".txt"},
    };
    for (const auto &[text, title, file] : cases) {
        runTask(skill.perform(deed::Note{text, title}, Announce::yes));
        EXPECT_EQ(spoken(), text.size() > 100
                                ? "Note saved."
                                : "Noted: " + QString(text).replace('\n', ", ") + '.');
        QFile note(home.path() + "/Documents/Vebo/" + file);
        ASSERT_TRUE(note.open(QFile::ReadOnly)) << file.toStdString();
        EXPECT_EQ(QString::fromUtf8(note.readAll()), text + '\n');
    }

    // /proc accepts no new folders, even from root, so saving has to fail.
    qputenv("HOME", "/proc");
    EXPECT_NE(runTask(skill.perform(deed::Note{"lost"}, Announce::no)).kind,
              DeedOutcome::Kind::done);
    EXPECT_TRUE(spoken().startsWith("I couldn't do it: "));
}

TEST_F(Notes, ComeBackAsTheyWere) {
    keep("milk", "Shopping");
    add("shopping", "bread");
    EXPECT_EQ(kept(), "Shopping: milk\nbread\n");
    take("shopping");
    EXPECT_EQ(kept(), "");
    // The removal, the added bread and the note itself are undone in turn, latest first.
    for (const char *before : {"Shopping: milk\nbread\n", "Shopping: milk\n", ""}) {
        EXPECT_TRUE(takeBack());
        EXPECT_EQ(kept(), before);
    }

    keep("call Anna", {});
    say("no, call it Anna's number");
    EXPECT_EQ(kept(), "Anna's number: call Anna\n");
    EXPECT_TRUE(takeBack());
    EXPECT_EQ(kept(), "call Anna: call Anna\n");
    // Undoing the note would now cost the user the line written since, so it is refused and the
    // file stays.
    write("call Anna", "call Anna\nand Marta");
    EXPECT_FALSE(takeBack()) << "the user has written on";
    add("call anna", "at noon");
    write("call Anna", "written by hand");
    EXPECT_FALSE(takeBack());
    EXPECT_EQ(kept(), "call Anna: written by hand");
}

TEST_F(Notes, HaveSeveralThingsInALine) {
    write("Party", "cups, plates, forks\n3 cakes\n");
    take("party", "plates");
    EXPECT_EQ(io.history().newest({History::Kind::deed})->about, "plates on the note Party");
    EXPECT_EQ(kept(), "Party: cups, forks\n3 cakes\n");
    replace("party", "forks", "spoons");
    EXPECT_EQ(kept(), "Party: cups, spoons\n3 cakes\n");
    // Names things on two lines: pie takes the place of cups, and the line with the cakes goes.
    replace("party", "cups, cakes", "pie");
    EXPECT_EQ(kept(), "Party: pie, spoons\n");
    EXPECT_TRUE(takeBack());
    EXPECT_EQ(kept(), "Party: cups, spoons\n3 cakes\n");
    // Here “e” separates two things, so latte stays. In “1 litro e mezzo di brodo” below it
    // belongs to the amount, so taking brodo removes all of that. “ham and eggs” goes as one when
    // named whole.
    write("Party", "latte e pane\nham and eggs, rice\n");
    take("party", "pane");
    take("party", "ham and eggs");
    EXPECT_EQ(kept(), "Party: latte\nrice\n");
    write("Party", "1 litro e mezzo di brodo, sale\n");
    take("party", "brodo");
    EXPECT_EQ(kept(), "Party: sale\n");
    const std::string whole = "Party: 2 litres of broth\n3 cakes\n";
    write("Party", "2 litres of broth\n3 cakes\n");
    // An amount has to agree when it is given: 1 litre isn't 2, and one cake isn't 3. Written as a
    // word it still counts, so “two” equals “2”.
    for (const char *part : {"1 litre of broth", "one cake"}) {
        EXPECT_EQ(take("party", part).kind, DeedOutcome::Kind::notFound) << part;
        EXPECT_EQ(kept(), whole) << part;
    }
    take("party", "two litres of broth");
    EXPECT_EQ(kept(), "Party: 3 cakes\n");
}

TEST_F(Notes, AreReadAndRenamed) {
    add("Groceries", "rice"); // there is none yet
    add("groceries", "milk");
    // Already there but for the capital, so it isn't added again.
    add("groceries", "Rice");
    EXPECT_EQ(skill.perform(deed::ReadNote{"the groceries list"}).text, "rice\nmilk");
    io.history().add({History::Kind::request, "rename the groceries"});
    runTask(skill.perform(deed::ChangeEntry{
        .kind = EntryKind::note, .name = "groceries", .change = "Party", .isName = true}));
    EXPECT_TRUE(spoken().endsWith("The note Groceries is now called Party."));
    say("no, call it picnic");
    EXPECT_EQ(kept(), "picnic: rice\nmilk\n");
    // Two deeds, the correction and the rename, lead back to Groceries, and the lines added
    // earlier stay.
    EXPECT_TRUE(takeBack() && takeBack());
    EXPECT_EQ(kept(), "Groceries: rice\nmilk\n");
}

} // namespace
