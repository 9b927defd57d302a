/*
 * Runs ComputerSkill against a FakeDesktop and compares the desktop's state, the spoken sentences
 * and the toast with what is expected. Most tests go through perform(), which notes a request in
 * the history and then runs the deed to its end. say() and takeBack() work on that same history,
 * so they need a deed before them. The last test starts real scripts from a folder below the
 * temporary home.
 */
#include "skills/desktop/computer_skill.h"

#include <QDir>

#include "base/vebo_files.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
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
    // Empties the list as it reads it, so a call returns just what was said since the one before.
    // Two sentences come out as "first|second".
    QString spoken() { return std::exchange(io.spoken, {}).join('|'); }

    using Setting = std::variant<deed::Volume, deed::DarkMode, deed::Brightness, deed::Wifi,
                                 deed::Bluetooth, deed::Focus>;
    void begin() { io.history().add({History::Kind::request, "change it"}); }
    // std::visit picks the overload of skill.perform for the deed that the variant holds, so one
    // table can mix all the kinds.
    void perform(const Setting &setting) {
        begin();
        runTask(std::visit([&](auto one) { return skill.perform(one, Announce::yes); }, setting));
    }
    // The words must follow on from the last deed, otherwise goOn() yields nothing. The assertion
    // then leaves this helper but not the calling test.
    void say(const QString &words) {
        auto meant = io.history().goOn(words);
        ASSERT_TRUE(meant) << qPrintable(words);
        runTask(*std::move(meant));
    }
    // An empty way back counts as success, so a deed that left nothing to undo doesn't fail here.
    // The state must be compared afterwards to prove anything.
    bool takeBack() {
        const WayBack undo = io.history().takeUndo(io.history().last(History::Kind::deed));
        return !undo || runTask(undo()).has_value();
    }

    // The skill refers to io and desktop, and io to clock, so these must be declared first and are
    // destroyed last.
    QTemporaryDir home;
    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    ComputerSkill skill{io, desktop};
};

TEST_F(ComputerRequests, TellThatATimerWillNotBeHeard) {
    io.model().everyday().setTimers({{.kind = VeboTimer::Kind::timer}});
    perform(deed::Volume{{VolumeChange::Kind::mute}});
    EXPECT_EQ(spoken(), "Muted. The timer won't be heard.");
}

TEST_F(ComputerRequests, AreConfirmed) {
    // The cases share one desktop, so their order counts: the second brightness case steps down
    // from the 60% that the first one left.
    const std::pair<Setting, const char *> cases[] = {
        {deed::DarkMode{true}, "Dark mode on."},
        {deed::DarkMode{false}, "Light mode on."},
        {deed::Brightness{true}, "Brightness at 60%."},
        {deed::Brightness{false}, "Brightness at 50%."},
        {deed::Wifi{true}, "Wi-Fi on."},
        {deed::Wifi{false}, "Wi-Fi off."},
        {deed::Bluetooth{false}, "Bluetooth off"},
        {deed::Focus{true}, "Do not disturb on"},
        {deed::Volume{{VolumeChange::Kind::mute}}, "Muted"},
        {deed::Volume{{VolumeChange::Kind::set, 30}}, "Volume 30%"},
    };
    for (const auto &[setting, text] : cases) {
        perform(setting);
        EXPECT_EQ(spoken(), text);
        EXPECT_EQ(io.toast(), text);
    }
    // Without a value the deed flips the mode: the cases left it light, so it ends dark.
    // Announce::no silences the voice but not the toast.
    runTask(skill.perform(deed::DarkMode{}, Announce::no));
    EXPECT_TRUE(desktop.dark);
    EXPECT_EQ(io.toast(), "Dark mode on.");
    EXPECT_EQ(runTask(skill.battery()), (DeedOutcome{"Battery at 80%.", "Battery at 80%."}));
    EXPECT_EQ(spoken(), "");
}

TEST_F(ComputerRequests, ComeBackAsTheyWere) {
    const auto all = [this] {
        return std::tuple(desktop.loudness, desktop.isMuted, desktop.dark, desktop.brightness,
                          desktop.wifi, desktop.bluetooth, desktop.isSilent);
    };
    const auto before = all();
    // Several things are changed twice, such as Wi-Fi on and later off. Undoing newest first must
    // therefore pass through the middle state to reach the first one.
    const Setting settings[] = {
        deed::Wifi{true},     deed::Bluetooth{false}, deed::DarkMode{false},
        deed::Focus{true},    deed::Brightness{true}, deed::Volume{{VolumeChange::Kind::mute}},
        deed::DarkMode{true}, deed::Wifi{false},      deed::Volume{{VolumeChange::Kind::set, 10}},
    };
    for (const Setting &setting : settings)
        perform(setting);
    for (size_t i = 0; i < std::size(settings); ++i)
        EXPECT_TRUE(takeBack());
    EXPECT_EQ(all(), before) << "also what was so before";
}

TEST_F(ComputerRequests, AreCorrectedByAnotherNumber) {
    perform(deed::Volume{{VolumeChange::Kind::set, 30}});
    // The words name no setting. The number takes its meaning from the latest deed, so the volume
    // changes here and the brightness below.
    say("no, 70");
    EXPECT_DOUBLE_EQ(*desktop.loudness, 0.7);
    perform(deed::Brightness{true});
    say("anzi al 40 per cento");
    EXPECT_EQ(desktop.brightness, 40);
    EXPECT_DOUBLE_EQ(*desktop.loudness, 0.7);
}

TEST_F(ComputerRequests, ChangeTheVolumeInStepsOfTen) {
    // Loudness is a fraction, while a change is given in percent. Up from 0.95 stops at 1, but 1.2
    // isn't lowered by going up. Down from 1.2 lands on 1, and down from 0.1 stops at 0.05:
    // silence has to be asked for as 0.
    struct {
        double now;
        VolumeChange change;
        double then;
    } const cases[] = {
        {0.5, {VolumeChange::Kind::up}, 0.6},       {0.95, {VolumeChange::Kind::up}, 1},
        {1.2, {VolumeChange::Kind::up}, 1.2},       {1.2, {VolumeChange::Kind::down}, 1},
        {0.1, {VolumeChange::Kind::down}, 0.05},    {0.5, {VolumeChange::Kind::set, 0}, 0},
        {0.5, {VolumeChange::Kind::set, 99999}, 1},
    };
    for (const auto &[now, change, then] : cases) {
        desktop.loudness = now;
        perform(deed::Volume{change});
        EXPECT_DOUBLE_EQ(*desktop.loudness, then);
    }
    desktop.loudness.reset();
    // Drops the confirmations that the loop left, or they would be joined to the sentence checked
    // below.
    spoken();
    perform(deed::Volume{{VolumeChange::Kind::set, 30}});
    EXPECT_EQ(spoken(), "There's no sound output.");
}

TEST_F(ComputerRequests, SayWhatTheComputerLacks) {
    desktop.fault = Error::Code::notFound;
    EXPECT_EQ(runTask(skill.battery()).kind, DeedOutcome::Kind::notFound);
    EXPECT_EQ(spoken(), "This computer has no battery.");
    desktop.fault = Error::Code::refused;
    perform(deed::Wifi{false});
    EXPECT_EQ(spoken(), "I couldn't do it: the system doesn't allow it.");
    EXPECT_TRUE(io.model().notch().toast()->isError);
}

TEST_F(ComputerRequests, RunTheUsersShortcuts) {
    const QString folder = VeboFiles::path("Shortcuts");
    QDir().mkpath(folder);
    // The file is closed on return, which a script needs before it starts: Linux won't execute a
    // file that is still open for writing.
    const auto write = [&](const QString &name, const char *script, bool isProgram = true) {
        QFile file(folder + '/' + name);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(script);
        file.setPermissions(isProgram ? QFile::ReadOwner | QFile::ExeOwner : QFile::ReadOwner);
    };
    // Writes the number of its arguments to a relative path. Finding the file in the shortcuts
    // folder also shows that the script ran there.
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
    // Of the two lines on the error output, the last one becomes the reason.
    EXPECT_EQ(spoken(), "Running Broken.|I couldn't do it: no water.");
    // Only an executable file in the folder counts. Notes lacks the permission, and the others
    // must match no name instead of being taken as a path or a shell command.
    for (const QString name : {"notes", "../../bin/true", "$(reboot)", ""}) {
        runTask(skill.perform(deed::RunShortcut{name}, Announce::yes));
        EXPECT_EQ(spoken(), "I can't find the shortcut " + name + '.');
    }
}

} // namespace
