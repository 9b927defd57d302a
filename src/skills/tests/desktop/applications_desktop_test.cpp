/*
 * Drives LocalCommands and TextSkill on the real desktop, with two small programs installed in the
 * user's menu. A sentence is parsed, performed and answered, and then the window list is polled
 * until it shows the result. The steps build on each other: the windows that one leaves open, and
 * their order, are what the next expects.
 */
#include <QDir>

#include "language/intent_parser.h"
#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "skills/desktop/local_commands.h"
#include "skills/text/front_text.h"
#include "skills/text/text_skill.h"
#include "testing/run_task.h"
#include "testing/stand_in.h"

using namespace vebo;

namespace {

/// A program in the user's menu that notes each of its starts.
void install(const QString &name, const QString &category) {
    const QString folder = qEnvironmentVariable("XDG_DATA_HOME") + "/applications/";
    QDir().mkpath(folder);
    QFile entry(folder + name + ".desktop");
    ASSERT_TRUE(entry.open(QFile::WriteOnly));
    entry.write(QString("[Desktop Entry]\nType=Application\nName=%1\nCategories=%2;\n"
                        "StartupWMClass=%1\n"
                        "Exec=\"%3\" %1 %4/%1.txt\n")
                    .arg(name, category, standIn("fake-editor"), QDir::homePath())
                    .toUtf8());
}

TEST(ApplicationRequests, WorkOnTheDesktop) {
    Settings::shared().setLocaleID("it-IT");
    // Of those that the machine has, one may be called what is asked for.
    const QByteArray installed = qgetenv("XDG_DATA_DIRS");
    // The environment belongs to the whole process, so the guard puts it back even when an
    // assertion leaves the test early.
    const auto restore = qScopeGuard([&] { qputenv("XDG_DATA_DIRS", installed); });
    qputenv("XDG_DATA_DIRS", "/nowhere");
    install("Conti", "Calculator");
    install("Appunti", "TextEditor");
    SystemClock clock;
    Desktop desktop = Desktop::real(clock);
    AppCatalog catalog(clock, *desktop.applications);
    catalog.reload();
    // The reload finishes later, and a command given before that wouldn't find the programs.
    ASSERT_TRUE(waitUntil([&] { return catalog.find("conti").has_value(); }));

    FakeSkillIO io(clock);
    LocalCommands commands(io, desktop, catalog);
    const auto say = [&](const char *text) {
        return std::visit(
            [&](const auto &intent) {
                // Only intents that LocalCommands has an overload for are run. The others compile
                // to the fixed answer.
                if constexpr (requires { commands.perform(intent); })
                    return runTask(commands.perform(intent)).value().text;
                else
                    return QString("no command");
            },
            IntentParser::parse(text));
    };
    // Compares the whole list in order, front window first, and keeps asking because windows
    // change some time after the command has returned.
    const auto isOpen = [&](const QStringList &classes) {
        const auto front = [&] {
            QStringList all;
            for (const AppWindow &window : desktop.windows->list())
                all += window.classes.last() + (window.isVisible ? "" : " (hidden)");
            return all;
        };
        return waitUntil([&] { return front() == classes; });
    };

    EXPECT_EQ(say("apri la calcolatrice"), "Apro Conti");
    EXPECT_TRUE(isOpen({"Conti"}));
    EXPECT_EQ(say("apri appunti"), "Apro Appunti");
    // Waits for the new window, as the next line reads the list just once.
    runTask(commands.openedWindow());
    EXPECT_EQ(desktop.windows->list().first().classes.last(), "Appunti");
    EXPECT_TRUE(isOpen({"Appunti", "Conti"}));
    EXPECT_EQ(say("apri la calcolatrice"), "Apro Conti");
    EXPECT_TRUE(isOpen({"Conti", "Appunti"})) << "not a second one";
    EXPECT_EQ(say("nascondi appunti"), "Appunti nascosta");
    EXPECT_TRUE(isOpen({"Conti", "Appunti (hidden)"}));

    FrontText front(io.model(), desktop);
    TextWriter writer(clock, desktop, catalog, front);
    TextSkill text(io, desktop, front, writer);
    // Conti is in front, as Appunti is hidden. Shell signs, quotes, the accent and the line break
    // must arrive in its file unchanged.
    EXPECT_EQ(runTask(text.write("$(id) \"è\"\n;")), DeedOutcome{"written"});
    QFile written(QDir::homePath() + "/Conti.txt");
    ASSERT_TRUE(written.open(QFile::ReadOnly));
    EXPECT_EQ(written.readAll(), "$(id) \"è\"\n;");

    EXPECT_EQ(say("chiudi la calcolatrice"), "Chiudo Conti");
    EXPECT_TRUE(isOpen({"Appunti (hidden)"}));
}

} // namespace
