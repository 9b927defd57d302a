/*
 * Says sentences to LocalCommands on a FakeDesktop and checks what the desktop noted and what the
 * user was shown. say() parses the text and starts the command without waiting; show() stores its
 * toast or error, and happened() joins both into one line to compare. As commands may finish
 * later, most tests poll that line. The window list, the faults and the clock are set by hand, so
 * they must be in place before the sentence that needs them.
 */
#include "skills/desktop/local_commands.h"

#include <QDir>

#include "language/intent_parser.h"
#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/played_wayland.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class LocalRequests : public ::testing::Test {
protected:
    LocalRequests() {
        qputenv("HOME", home.path().toUtf8());
        Settings::shared().setLocaleID("en-US");
        // The calculator can be found by its name, its Italian name or its category. The last list
        // holds the window classes by which open windows are matched to a program.
        desktop.installed = {
            {"/a/calc", "Calculator", {"Calcolatrice"}, {"Calculator"}, {"calc"}},
            {"/a/fox", "Firefox", {}, {"WebBrowser"}, {"firefox", "Navigator"}},
            {"/a/edit", "Editor", {}, {"TextEditor"}, {"edit"}},
            {"/a/term", "XTerm", {}, {"TerminalEmulator"}, {"xterm"}},
        };
        catalog.reload();
        // The catalog fills some time after reload(), so the tests may begin only when a program
        // can be found.
        EXPECT_TRUE(waitUntil([&] { return catalog.find("editor").has_value(); }));
    }

    /// Does what the user says. False when it isn't for these commands.
    bool say(const QString &text) {
        // Clears what the last sentence left, or happened() would mix the two.
        desktop.notes.clear();
        shown.clear();
        return std::visit(
            [this](const auto &intent) {
                // An intent without a matching perform() starts nothing, and the same condition
                // gives the return value.
                if constexpr (requires { commands.perform(intent); })
                    running.start(show(commands.perform(intent)));
                return requires { commands.perform(intent); };
            },
            IntentParser::parse(text));
    }
    Task<> show(LocalCommands::Command command) {
        // An error is marked with "! ", so the expected lines can tell it from a toast.
        const Result<Toast> toast = co_await command;
        shown = toast ? toast->text : "! " + toast.error().message;
    }
    /// What was done, then what was shown: "activate 1 > Opening Firefox".
    QString happened() const { return (desktop.notes + QStringList("> " + shown)).join(' '); }

    void make(const QString &file) {
        QDir().mkpath(QFileInfo(home.path() + '/' + file).path());
        EXPECT_TRUE(QFile(home.path() + '/' + file).open(QFile::WriteOnly));
    }

    QTemporaryDir home;
    ManualClock clock;
    FakeDesktop desktop;
    AppCatalog catalog{clock, *desktop.applications};
    QString shown;
    FakeSkillIO io{clock};
    LocalCommands commands{io, desktop, catalog};
    // Declared last and so destroyed first, while the commands, the desktop and the text that its
    // tasks use still exist.
    TaskGroup running;
};

TEST_F(LocalRequests, AreRefusedWhereWaylandHidesTheWindow) {
    const PlayedWayland wayland;
    // Only Firefox is listed, so it can be closed. For the calculator no window is known, which
    // here must be reported as Wayland's doing and not as "no open window". Starting a program
    // needs no window and still works.
    desktop.openWindows = {{1, {"firefox"}}};
    const QString refused = "> ! Wayland doesn't let me reach other programs' windows.";
    const std::pair<QString, QString> cases[] = {
        {"quit the calculator", refused},
        {"hide the calculator", refused},
        {"switch to the calculator", refused},
        {"maximize the window", refused},
        {"close the tab", refused},
        {"open the calculator", "start Calculator > Opening Calculator"},
        {"close firefox", "close 1 > Closing Firefox"},
    };
    for (const auto &[said, expected] : cases) {
        say(said);
        EXPECT_TRUE(waitUntil([&] { return !shown.isEmpty(); })) << qPrintable(said);
        EXPECT_EQ(happened(), expected) << qPrintable(said);
    }
}

TEST_F(LocalRequests, AreCarriedOut) {
    // Windows are listed front first, and hidden ones are passed over: "window left" moves 6, not
    // 5. One matching class is enough whatever its case, so "Calc" brings the calculator forward
    // and "Navigator" is closed with Firefox. A tab is closed in the front window, with Shift
    // added in a terminal, while "new tab" goes to the browser even behind the editor. "refresh"
    // fails there, since it needs a browser in front.
    struct {
        const char *said;
        QList<AppWindow> windows;
        const char *happened;
    } const cases[] = {
        {"open the calculator", {}, "start Calculator > Opening Calculator"},
        {"apri la calcolatrice", {{7, {"x", "Calc"}}}, "activate 7 > Opening Calculator"},
        {"close firefox",
         {{1, {"firefox"}}, {2, {"edit"}}, {3, {"Navigator"}}},
         "close 1 close 3 > Closing Firefox"},
        {"quit the editor", {}, "> ! Editor has no open window."},
        {"hide firefox", {{1, {"firefox"}}}, "minimize 1 > Firefox hidden"},
        {"search for c++ & \"rust\"\n$(id)",
         {},
         "open https://www.google.com/search?q=c%2B%2B%20%26%20%22rust%22%20%24%28id%29 > "
         "Searching for c++ & \"rust\" $(id)"},
        {"open www.example.org", {}, "open https://www.example.org > Opening example.org"},
        {"next song", {}, "next > Next"},
        {"window left", {{5, {"hidden"}, false}, {6, {"edit"}}}, "left 6 > "},
        {"maximize the window", {}, "> ! There's no open window."},
        {"close this window",
         {{5, {"hidden"}, false}, {6, {"edit"}, true, "Poem"}, {7, {"edit"}}},
         "close 6 > Closing the window “Poem”"},
        {"open bluetooth settings", {}, "settings bluetooth > Opening settings"},
        {"close the tab", {{2, {"edit"}}, {3, {"Firefox"}}}, "activate 2 press Ctrl+W > "},
        {"close the tab", {{4, {"xterm"}}}, "activate 4 press Ctrl+Shift+W > "},
        {"new tab", {{2, {"edit"}}, {3, {"Firefox"}}}, "activate 3 press Ctrl+T > "},
        {"new tab", {{2, {"edit"}}}, "> ! No browser is open."},
        {"go back", {{3, {"Firefox"}}, {2, {"edit"}}}, "activate 3 press Alt+Left > "},
        {"refresh",
         {{2, {"edit"}}, {3, {"Firefox"}}},
         "> ! The program in front has no pages to go through."},
        {"lock the screen", {}, "lock > "},
    };
    for (const auto &[said, windows, expected] : cases) {
        desktop.openWindows = windows;
        EXPECT_TRUE(say(said)) << said;
        // Waits for the whole line, not just for a toast, because some commands show none.
        EXPECT_TRUE(waitUntil([&] { return happened() == expected; }, 1s))
            << said << ": " << happened().toStdString();
    }
}

TEST_F(LocalRequests, KnowWhatIsInstalled) {
    EXPECT_TRUE(commands.knows("calcolatrice"));
    EXPECT_TRUE(commands.knows("this window"));
    EXPECT_FALSE(commands.knows("Pippo"));
    // "tema scuro" is no program, so knows() must not claim it, although opening an unknown name
    // is still a command that fails with a sentence.
    EXPECT_FALSE(commands.knows("tema scuro"));
    EXPECT_TRUE(say("apri Pippo"));
    EXPECT_EQ(happened(), "> ! I can't find pippo.");
}

TEST_F(LocalRequests, CloseJustWhatWasFound) {
    desktop.openWindows = {{.id = 6, .classes = {"edit"}, .title = "Poem"}};
    // find() settles which window is meant. Another one then comes to the front, and perform()
    // must still close 6 and not 7.
    const auto window = commands.find(deed::QuitApp{"this window"}, {});
    EXPECT_EQ(window->app, "the window “Poem”");
    desktop.openWindows.prepend({.id = 7, .classes = {"firefox"}});
    EXPECT_TRUE(runTask(commands.perform(*window)));
    EXPECT_EQ(desktop.notes, QStringList("close 6"));
    // With no window to close, find() returns nothing and says the reason itself.
    EXPECT_FALSE(commands.find(deed::QuitApp{"calculator"}, {}));
    EXPECT_EQ(io.spoken, QStringList("Calculator has no open window."));
}

TEST_F(LocalRequests, SayWhyTheyFail) {
    // The sentence depends on the command as well as the code: notFound means a program that
    // doesn't start in one case and nothing playing in the other.
    struct {
        Error::Code fault;
        const char *said, *sentence;
    } const cases[] = {
        {Error::Code::notFound, "open the calculator", "Calculator doesn't start."},
        {Error::Code::notFound, "pause", "Nothing is playing."},
        {Error::Code::timedOut, "lock the screen", "I couldn't do it: nobody answers."},
    };
    for (const auto &[fault, said, sentence] : cases) {
        desktop.fault = fault;
        EXPECT_TRUE(say(said));
        EXPECT_TRUE(waitUntil([&] { return shown == QString("! ") + sentence; }, 1s))
            << said << ": " << shown.toStdString();
    }
}

TEST_F(LocalRequests, ReachTheUsersFolders) {
    // The tilde stands for the temporary home, whose path differs from run to run.
    const auto expect = [&](const char *said, QString expected) {
        expected.replace('~', home.path());
        say(said);
        EXPECT_TRUE(waitUntil([&] { return happened() == expected; }, 1s))
            << said << ": " << happened().toStdString();
    };
    expect("open downloads", "> ! I can't find the folder Downloads.");
    expect("show my last download", "> ! No downloads");

    // half.iso is still being loaded, as the .part file beside it shows, and so is the .crdownload
    // file. That leaves old.zip as the last download.
    for (const char *file : {"old.zip", "half.iso", "half.iso.part", "more.zip.crdownload"})
        make(QString("Downloads/") + file);
    expect("open downloads", "open file://~/Downloads > Opening Downloads");
    expect("show my last download", "reveal ~/Downloads/old.zip > old.zip");

    expect("new folder", "reveal ~/Desktop/New folder > Folder created");
    // The name is taken by now, so a number is added instead of reusing the folder.
    expect("new folder", "reveal ~/Desktop/New folder 2 > Folder created");
    EXPECT_TRUE(QFileInfo(home.path() + "/Desktop/New folder 2").isDir());

    // The name comes from the manual clock, so this must run before the clock is advanced below.
    expect("take a screenshot",
           "screenshot ~/Pictures/Screenshot 2026-03-05 12.00.00.png > Screenshot saved");

    // The folder is opened but no window appears. The command is left waiting, and moving the
    // clock by ten seconds ends that wait without a real delay.
    desktop.showsFolders = false;
    say("open downloads");
    clock.advance(10s);
    EXPECT_TRUE(shown.startsWith("! I can't see any window open.")) << shown.toStdString();
}

} // namespace
