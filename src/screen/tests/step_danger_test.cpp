/*
 * Checks that Return on an entry chosen in a file manager is told as opening a program if the file
 * behind it is one, even where the entry bears another name than the file.
 */
#include "screen/operate/step_danger.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "base/text.h"
#include "testing/run_task.h"

using namespace vebo;

TEST(OpenedProgram, IsKnownWhateverItIsCalledInAFileManager) {
    setUserLanguage(Language::english);
    const QTemporaryDir home;
    // The entry comes without a folder, so its file has to be found from HOME.
    qputenv("HOME", home.path().toUtf8());
    const auto make = [&](const char *name, const char *content) {
        // The file closes as the lambda ends, so its content is written before dangerOf looks for
        // it.
        QFile file(home.filePath(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(content);
    };
    make("x1.desktop", "[Desktop Entry]\nType=Application\nName=Invoice\nExec=true\n");
    make("letter.txt", "Dear Anna");

    const RunningApp files{.name = "Files", .categories = {"FileManager"}, .windows = {{}}};
    const auto opened = [&](const char *name, const RunningApp &app) {
        return runTask(
            dangerOf({.action = act::Key{Qt::Key_Return}, .app = app, .chosen = {name}}, {}));
    };
    EXPECT_EQ(opened("Invoice", files), "open x1.desktop, which is a program");
    EXPECT_EQ(opened("letter.txt", files), "");
    // The same choice means nothing in a program that isn't a file manager.
    EXPECT_EQ(opened("Invoice", {.name = "Editor", .windows = {{}}}), "");
}
