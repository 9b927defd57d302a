#include "skills/desktop/note_skill.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>

#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class Notes : public ::testing::Test {
protected:
    Notes() {
        qputenv("HOME", home.path().toUtf8());
        Settings::shared().setLocaleID("en-US");
        write("Groceries", "whole milk\neggs, tuna\nbread\n2 lemons\n");
        write("Packing", "socks\n");
    }

    void write(const QString &title, const QByteArray &text) {
        ASSERT_TRUE(QDir().mkpath(home.filePath("Documents/Vebo")));
        QFile file(home.filePath("Documents/Vebo/" + title + ".txt"));
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(text) == text.size());
    }
    /// "" when there is none.
    std::string text(const QString &title) const {
        QFile file(home.filePath("Documents/Vebo/" + title + ".txt"));
        return file.open(QFile::ReadOnly) ? file.readAll().toStdString() : "";
    }
    std::string told(const DeedOutcome &outcome) const { return outcome.text.toStdString(); }
    void takeBack() {
        History &history = io.history();
        EXPECT_TRUE(runTask(history.takeUndo(history.last(History::Kind::deed))()));
    }

    static deed::RemoveEntry line(const QString &note, const std::optional<QString> &line) {
        return {.kind = EntryKind::note, .name = note, .line = line};
    }

    QTemporaryDir home;
    ManualClock clock;
    FakeSkillIO io{clock};
    NoteSkill skill{io};
};

TEST_F(Notes, AreFoundByTheCallThenByTheUsersWords) {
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
        io.spoken = {""};
        const auto meant = skill.find(this->line(note, line), said);
        EXPECT_EQ(meant ? meant->name + ": " + meant->line.value_or("") : io.spoken.last(), found)
            << said;
    }
}

TEST_F(Notes, TellABrainWhatThereIsInstead) {
    const auto line = skill.find(this->line("Packing", "shoes"), {});
    EXPECT_TRUE(line.error().text.contains("\nsocks\n"));
    const auto note = skill.find(deed::ReadNote{"Diary"}, {});
    EXPECT_TRUE(note.error().text.contains("\nGroceries\nPacking\n"));
}

TEST_F(Notes, LoseOnlyWhatWasFound) {
    const auto milk = skill.find(line("Groceries", "milk"), {});
    write("Groceries", "oat milk\n");
    EXPECT_EQ(runTask(skill.perform(*milk)).kind, DeedOutcome::Kind::notFound);
    const auto packing = skill.find(line("Packing", {}), {});
    QFile::remove(home.filePath("Documents/Vebo/Packing.txt"));
    write("Packing for Rome", "hat\n");
    EXPECT_NE(runTask(skill.perform(*packing)).kind, DeedOutcome::Kind::done);
    EXPECT_EQ(text("Groceries") + text("Packing for Rome"), "oat milk\nhat\n");
}

TEST_F(Notes, AreChangedAndPutBack) {
    const auto change = [](const QString &next, const std::optional<QString> &line, bool isName) {
        return deed::ChangeEntry{.kind = EntryKind::note,
                                 .name = "Groceries",
                                 .change = next,
                                 .isName = isName,
                                 .line = line};
    };
    const std::string before = text("Groceries");
    EXPECT_EQ(told(runTask(skill.perform(line("Groceries", "tuna, bread")))),
              "Taken off the note Groceries: tuna, bread.");
    EXPECT_EQ(text("Groceries"), "whole milk\neggs\n2 lemons\n");
    takeBack();
    EXPECT_EQ(told(runTask(skill.perform(change("oat milk", "milk", false)))),
              "The note Groceries now has: oat milk.");
    EXPECT_EQ(text("Groceries"), "oat milk\neggs, tuna\nbread\n2 lemons\n");
    takeBack();
    EXPECT_EQ(told(runTask(skill.perform(change("rice", {}, false)))),
              "Added to the note Groceries: rice.");
    EXPECT_EQ(text("Groceries"), before + "rice\n");
    takeBack();
    EXPECT_EQ(told(runTask(skill.perform(change("Party", {}, true)))),
              "The note Groceries is now called Party.");
    EXPECT_EQ(text("Party"), before);
    takeBack();
    EXPECT_EQ(told(runTask(skill.perform(line("Groceries", {})))),
              "Note moved to the trash: Groceries.");
    EXPECT_EQ(text("Groceries"), "");
    takeBack();
    EXPECT_EQ(text("Groceries"), before);
}

TEST_F(Notes, OfTheSameNameAreOne) {
    runTask(skill.perform(deed::Note{"socks\nhat", "packing"}, Announce::yes));
    EXPECT_EQ(text("Packing"), "socks\nhat\n");
    runTask(skill.perform(deed::Note{"socks\nhat", "Packing for Sara"}, Announce::yes));
    EXPECT_EQ(text("Packing for Sara"), "socks\nhat\n");
    EXPECT_EQ(text("Packing"), "socks\nhat\n");
}

} // namespace
