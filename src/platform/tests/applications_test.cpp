/*
 * Writes desktop entries into temporary folders, to which the XDG variables point, and checks what
 * becomes of them: which are listed, what command an Exec line gives, which program opens a
 * document or a settings page, and whether new files are noticed. Programs that are really started
 * are mostly `touch`, so a file with the expected name proves that the right one ran with the
 * right arguments. Starting doesn't wait for the program, so these checks poll for the file.
 */
#include "platform/applications.h"

#include <QDir>
#include <QStandardPaths>

#include "platform/linux/xdg/desktop_entry.h"
#include "system/process/process_runner.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

void write(const QString &path, const QString &text) {
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(text.toUtf8());
}

/// A system folder and the user's own one.
class InstalledApplications : public ::testing::Test {
protected:
    // Members are made before this body runs, so `applications` exists before the variables are
    // set, and listing has to look them up when it is asked. Tests of onChange make an object of
    // their own afterwards, which watches the right folders from its start.
    InstalledApplications() {
        qputenv("XDG_DATA_DIRS", system.path().toUtf8());
        qputenv("XDG_DATA_HOME", own.path().toUtf8());
        qputenv("XDG_CONFIG_HOME", config.path().toUtf8());
    }
    // The group at the end has a Name and an Exec too. A reader that doesn't stop at the end of
    // the main group would take "Something else" for the program's name. `file` may contain a
    // folder, as in "sub/deep".
    void install(const QString &file, const QString &lines, const QTemporaryDir &where) {
        write(where.path() + "/applications/" + file + ".desktop",
              "# A comment\n[Desktop Entry]\nType=Application\n" + lines +
                  "\n[Desktop Action new]\nName=Something else\nExec=false\n");
    }

    /// Whether a program was started that leaves its name in the user's folder.
    bool opened(const char *program) {
        const QString file = own.path() + '/' + program;
        // Removing the file lets the same name be checked again later in a test.
        return waitUntil([&] { return QFile::exists(file); }) && QFile::remove(file);
    }

    QTemporaryDir system, own, config;
    std::unique_ptr<Applications> applications = Applications::ofSystem();
};

TEST_F(InstalledApplications, AreThoseOfTheMenu) {
    install("org.calc",
            "Name=Calculator\nName[it]=Calcolatrice\nGenericName=Adds\n"
            "Exec=/usr/bin/calc --gui %U\nCategories=Utility;Calculator;\n"
            "StartupWMClass=Calc",
            system);
    install("sub/deep", "Name=Deep\nExec=true", system);
    // This one and the next two are left out, each for its own reason: it asks not to be shown,
    // the program it tries is missing, or it belongs to another desktop.
    install("hidden", "Name=Hidden\nExec=true\nNoDisplay=true", system);
    install("gone", "Name=Gone\nExec=true\nTryExec=no-such-program", system);
    install("kde", "Name=Only there\nExec=true\nOnlyShowIn=KDE;", system);
    install("editor", "Name=Editor\nExec=true", system);
    // The same file name in the user's folder replaces the system's entry, so "Editor" must not
    // appear beside "My editor".
    install("editor", "Name=My editor\nExec=true", own);
    install("removed", "Name=Removed\nExec=true", system);
    // An entry of the user's that says no more than Hidden=true takes the system's one off the
    // list.
    install("removed", "Hidden=true", own);
    install("top", "Name=Top\nExec=top\nTerminal=true", system);
    write(config.path() + "/mimeapps.list", "[Default Applications]\ntext/plain=editor.desktop\n");

    QMap<QString, AppEntry> all;
    for (const AppEntry &app : runTask(applications->list()))
        all[app.name] = app;
    // The map sorts by name, so the order in which list() gives them isn't tested.
    EXPECT_EQ(all.keys(), (QStringList{"Calculator", "Deep", "My editor", "Top"}));
    EXPECT_EQ(all["My editor"].preferredFor, QStringList{"text/plain"});
    EXPECT_TRUE(all["Top"].needsTerminal);
    const AppEntry &calculator = all["Calculator"];
    EXPECT_EQ(calculator.keys, (QStringList{"calc", "Calculator", "Calcolatrice"}));
    EXPECT_EQ(calculator.genericNames, QStringList{"Adds"});
    EXPECT_EQ(calculator.categories, (QStringList{"Utility", "Calculator"}));
    // The entry's file name counts as a window class as well, before the one that StartupWMClass
    // gives.
    EXPECT_EQ(calculator.windowClasses, (QStringList{"org.calc", "Calc"}));
}

TEST_F(InstalledApplications, AreStartedWithTheArgumentsOfTheirEntry) {
    // Backslashes are undone twice, first as in any value of the file, then inside the double
    // quotes: \\$ becomes \$ and then $. Single quotes mean nothing here and stay. Without a
    // document %U vanishes, %c is the entry's name and %% a single percent sign. %u passes the
    // address as it is, %f the decoded path, which remains one argument despite its space. An Exec
    // without such a field gets the document at its end.
    struct {
        const char *exec, *document;
        QStringList command;
    } const cases[] = {
        {"a", "", {"a"}},
        {"a --x=1  \"b c\" ''", "", {"a", "--x=1", "b c", "''"}},
        {R"(a "\\$(id) \\"quoted\\" \\\\")", "", {"a", R"($(id) "quoted" \)"}},
        {"a %U --name=%c 100%% %i", "", {"a", "--name=It", "100%"}},
        {"a %u", "https://x.org/?q=%24(id)%20%22", {"a", "https://x.org/?q=%24(id)%20%22"}},
        {"a -f %f", "file:///tmp/two%20words", {"a", "-f", "/tmp/two words"}},
        {"a --file=%f", "file:///tmp/two%20words", {"a", "--file=/tmp/two words"}},
        {"a", "file:///tmp/x", {"a", "file:///tmp/x"}},
    };
    for (const auto &[exec, document, command] : cases) {
        install("it", QString("Name=It\nExec=") + exec, own);
        const DesktopEntry entry(own.path() + "/applications/it.desktop");
        EXPECT_EQ(entry.command(QUrl(document)), command) << exec;
    }
}

TEST_F(InstalledApplications, RunNothingThatStandsInAFilesName) {
    // Has something in it for each way in which a shell could split, expand or end a word.
    const QString name = R"(/a $(echo x) `echo y`; 'z" \ .pdf)";
    // The field stands within code for sh: bare, in single quotes and in double quotes. Each time
    // printf must give back the very name, so the quoting has to suit what is around the field.
    for (const char *field : {"%f", "'%f'", R"(\\"%f\\")"}) {
        install("it", QString(R"(Exec=/bin/sh -c "printf %%s )") + field + '"', own);
        const QStringList command = DesktopEntry(own.path() + "/applications/it.desktop")
                                        .command(QUrl::fromLocalFile(name));
        EXPECT_EQ(runTask(ProcessRunner::run(command[0], command.mid(1), {}, 1min)).output, name)
            << field;
    }
}

TEST_F(InstalledApplications, AreNoticedInANewFolder) {
    // Neither this folder nor the one above it exists when the watching begins.
    qputenv("XDG_DATA_HOME", (own.path() + "/not/yet").toUtf8());
    const auto watching = Applications::ofSystem();
    bool hasChanged = false;
    watching->onChange = [&] { hasChanged = true; };
    // The first file brings all the folders with it, the second a new subfolder, and the third
    // comes into a subfolder that has to be watched by then. The flag is reset after each, so that
    // every file needs its own notice.
    for (const char *file : {"a", "inner/b", "inner/c"}) {
        write(own.path() + "/not/yet/applications/" + file + ".desktop", "");
        EXPECT_TRUE(waitUntil([&] { return std::exchange(hasChanged, false); })) << file;
    }
}

TEST_F(InstalledApplications, KnowWhichOneIsTheSettings) {
    install("matecc", "Name=Control Center\nExec=true\nCategories=Settings;", system);
    // Nothing in the entry says "impostazioni": the word comes from its category, Settings. Should
    // the list be empty, value(0) gives an empty entry and the check merely fails.
    EXPECT_TRUE(runTask(applications->list()).value(0).keys.contains("impostazioni"));
}

TEST_F(InstalledApplications, ReallyStart) {
    // If a shell saw this name, it would run the parts in it, and no file of exactly this name
    // would appear.
    const QString made = own.path() + "/$(id) `id`;x";
    install("touch",
            "Name=Touch\nExec=touch \"" +
                QString(made).replace("$", R"(\\$)").replace("`", R"(\\`)") + '"',
            own);
    ASSERT_TRUE(runTask(applications->start({.path = own.path() + "/applications/touch.desktop"})));
    EXPECT_TRUE(waitUntil([&] { return QFile::exists(made); }));

    install("broken", "Name=Broken\nExec=no-such-program", own);
    const auto failed =
        runTask(applications->start({.path = own.path() + "/applications/broken.desktop"}));
    // A missing program is reported by start() itself.
    ASSERT_FALSE(failed);
    EXPECT_EQ(failed.error().code, Error::Code::notFound);
}

TEST_F(InstalledApplications, OpenDocumentsAsTheUserPrefers) {
    const QUrl page("https://x.org/a%20b");
    const auto browser = [&](const QString &name, const char *types) {
        install(name,
                "Name=" + name + "\nExec=touch " + own.path() + '/' + name +
                    " %u\nPath=" + own.path() + "\nMimeType=" + types,
                system);
    };
    // XDG_DATA_DIRS no longer includes /usr/share, where the MIME database stands.
    QFile::link("/usr/share/mime", system.path() + "/mime"); // the kinds of files there are
    // No program is there yet that takes https.
    EXPECT_FALSE(runTask(applications->open(page)));

    browser("any", "text/html;x-scheme-handler/https;inode/directory;text/plain;");
    EXPECT_TRUE(runTask(applications->open(page)));
    EXPECT_TRUE(opened("any"));

    browser("favourite", "");
    // The first choice isn't installed, so the second is taken. It is the user's choice that
    // counts, as "favourite" names no types of its own.
    write(config.path() + "/mimeapps.list",
          "[Default Applications]\nx-scheme-handler/https=gone.desktop;favourite.desktop;\n");
    EXPECT_TRUE(runTask(applications->open(page)));
    EXPECT_TRUE(opened("favourite"));
    // The preference is for https alone, so a folder still goes to "any", which lists
    // inode/directory.
    EXPECT_TRUE(runTask(applications->open(QUrl::fromLocalFile(own.path()))));
    EXPECT_TRUE(opened("any"));
    write(own.path() + "/program.cpp", "int main() {}");
    EXPECT_TRUE(runTask(applications->open(QUrl::fromLocalFile(own.path() + "/program.cpp"))));
    EXPECT_TRUE(opened("any")) << "source code is plain text, too";
}

TEST_F(InstalledApplications, TellOfNewOnes) {
    // Here the folder is there before the watching begins, and it is the system's, not the user's.
    QDir(system.path()).mkdir("applications");
    const auto watched = Applications::ofSystem();
    bool hasChanged = false;
    watched->onChange = [&] { hasChanged = true; };
    install("new", "Name=New\nExec=true", system);
    EXPECT_TRUE(waitUntil([&] { return hasChanged; }));
}

TEST_F(InstalledApplications, OpenThePageOfTheSettings) {
    EXPECT_FALSE(runTask(applications->openSettings("wifi")));
    const QString touch = "Name=Settings\nExec=touch " + own.path() + '/';
    // Passed over until the desktop is GNOME, so the first call falls back on the general settings
    // program.
    install("gnome-wifi-panel", touch + "page\nOnlyShowIn=GNOME", system);
    install("systemsettings", touch + "all", system);
    EXPECT_TRUE(runTask(applications->openSettings("wifi")));
    EXPECT_TRUE(opened("all"));
    // Several names may stand here, with colons between them, and one that matches is enough.
    qputenv("XDG_CURRENT_DESKTOP", "ubuntu:GNOME");
    EXPECT_TRUE(runTask(applications->openSettings("wifi")));
    EXPECT_TRUE(opened("page"));
    // There is no panel for sound, so even on GNOME the general program opens.
    EXPECT_TRUE(runTask(applications->openSettings("sound")));
    EXPECT_TRUE(opened("all"));
}

} // namespace
