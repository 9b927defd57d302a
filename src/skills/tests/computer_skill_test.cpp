#include "skills/desktop/computer_skill.h"

#include <QDir>

#include "base/vebo_files.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class ComputerRequests : public ::testing::Test {
protected:
    ComputerRequests() {
        qputenv("HOME", home.path().toUtf8());
        Settings::shared().setLocaleID("en-US");
    }
    QString spoken() { return std::exchange(io.spoken, {}).join('|'); }

    QTemporaryDir home;
    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    ComputerSkill skill{io, desktop};
};

TEST_F(ComputerRequests, AreConfirmed) {
    using Setting = std::variant<deed::DarkMode, deed::Brightness, deed::Wifi>;
    const std::pair<Setting, const char *> cases[] = {
        {deed::DarkMode{true}, "Dark mode on."},
        {deed::DarkMode{false}, "Light mode on."},
        {deed::Brightness{true}, "Brightness at 60%."},
        {deed::Brightness{false}, "Brightness at 50%."},
        {deed::Wifi{true}, "Wi-Fi on."},
        {deed::Wifi{false}, "Wi-Fi off."},
    };
    for (const auto &[setting, text] : cases) {
        runTask(std::visit([&](auto one) { return skill.perform(one, Announce::yes); }, setting));
        EXPECT_EQ(spoken(), text);
        EXPECT_EQ(io.toast(), text);
    }
    runTask(skill.perform(deed::DarkMode{}, Announce::no));
    EXPECT_TRUE(desktop.dark);
    EXPECT_EQ(io.toast(), "Dark mode on.");
    EXPECT_EQ(runTask(skill.battery()), (DeedOutcome{"Battery at 80%.", "Battery at 80%."}));
    EXPECT_EQ(spoken(), "");
}

TEST_F(ComputerRequests, SayWhatTheComputerLacks) {
    desktop.fault = Error::Code::notFound;
    EXPECT_EQ(runTask(skill.battery()).kind, DeedOutcome::Kind::notFound);
    EXPECT_EQ(spoken(), "This computer has no battery.");
    desktop.fault = Error::Code::refused;
    runTask(skill.perform(deed::Wifi{false}, Announce::no));
    EXPECT_EQ(spoken(), "I couldn't do it: the system doesn't allow it.");
    EXPECT_TRUE(io.model().notch().toast()->isError);
}

TEST_F(ComputerRequests, RunTheUsersShortcuts) {
    const QString folder = VeboFiles::path("Shortcuts");
    QDir().mkpath(folder);
    const auto write = [&](const QString &name, const char *script, bool isProgram = true) {
        QFile file(folder + '/' + name);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(script);
        file.setPermissions(isProgram ? QFile::ReadOwner | QFile::ExeOwner : QFile::ReadOwner);
    };
    write("Water plants.sh", "#!/bin/sh\necho \"$#\" > watered");
    write("Broken", "#!/bin/sh\necho warning >&2\necho 'no water' >&2\nexit 3");
    write("Notes", "not a program", false);

    EXPECT_EQ(runTask(skill.perform(deed::RunShortcut{"water plants"}, Announce::yes)),
              DeedOutcome{"done: Water plants"});
    EXPECT_EQ(spoken(), "Running Water plants.");
    QFile watered(folder + "/watered");
    ASSERT_TRUE(watered.open(QFile::ReadOnly));
    EXPECT_EQ(watered.readAll(), "0\n") << "what was said is no argument";

    runTask(skill.perform(deed::RunShortcut{"broken"}, Announce::yes));
    EXPECT_EQ(spoken(), "Running Broken.|I couldn't do it: no water.");
    for (const QString name : {"notes", "../../bin/true", "$(reboot)", ""}) {
        runTask(skill.perform(deed::RunShortcut{name}, Announce::yes));
        EXPECT_EQ(spoken(), "I can't find the shortcut " + name + '.');
    }
}

TEST_F(ComputerRequests, KeepNotes) {
    const QString longText = QString("àé").repeated(60);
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
        EXPECT_EQ(spoken(), "Note saved.");
        QFile note(home.path() + "/Documents/Vebo/" + file);
        ASSERT_TRUE(note.open(QFile::ReadOnly)) << file.toStdString();
        EXPECT_EQ(QString::fromUtf8(note.readAll()), text + '\n');
    }

    qputenv("HOME", "/proc");
    EXPECT_NE(runTask(skill.perform(deed::Note{"lost"}, Announce::no)).kind,
              DeedOutcome::Kind::done);
    EXPECT_TRUE(spoken().startsWith("I couldn't do it: "));
}

TEST_F(ComputerRequests, GiveNotesBackAsTheyWere) {
    const auto notes = [this] {
        QStringList all;
        const QDir folder(home.path() + "/Documents/Vebo");
        for (const QString &name : folder.entryList(QDir::Files)) {
            QFile note(folder.filePath(name));
            all += name + ": " + (note.open(QFile::ReadOnly) ? note.readAll() : QByteArray());
        }
        return all.join('|');
    };
    const auto takeBack = [this] {
        const int last = io.history().last(History::Kind::deed);
        return runTask(io.history().takeUndo(last)()).has_value();
    };
    runTask(skill.perform(deed::Note{"milk", "Shopping"}, Announce::no));
    skill.addToNote("shopping", "bread");
    EXPECT_EQ(notes(), "Shopping.txt: milk\nbread\n");
    skill.removeNote("shopping");
    EXPECT_EQ(notes(), "");
    EXPECT_TRUE(takeBack());
    EXPECT_EQ(notes(), "Shopping.txt: milk\nbread\n");
    EXPECT_TRUE(takeBack());
    EXPECT_EQ(notes(), "Shopping.txt: milk\n");
    EXPECT_TRUE(takeBack());
    EXPECT_EQ(notes(), "");
}

} // namespace
