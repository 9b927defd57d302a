/*
 * Switches the login item on and off in a temporary configuration folder and looks for the desktop
 * entry there.
 */
#include "platform/login_item.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QFile>
#include <QTemporaryDir>

using namespace vebo;

TEST(LoginItem, StandsInTheAutostartFolderWhileItIsWanted) {
    const QTemporaryDir folder;
    qputenv("XDG_CONFIG_HOME", folder.path().toUtf8());
    QFile entry(folder.filePath("autostart/vebo.desktop"));
    ASSERT_TRUE(setLoginItem(true));
    ASSERT_TRUE(entry.open(QFile::ReadOnly));
    EXPECT_TRUE(entry.readAll().contains(
        "Exec=\"" + QFile::encodeName(QCoreApplication::applicationFilePath())));
    ASSERT_TRUE(setLoginItem(false));
    EXPECT_FALSE(entry.exists());
    // Removing an entry that is already gone counts as a success.
    EXPECT_TRUE(setLoginItem(false));
    // Nobody can make a folder in /proc, so the entry can't be written.
    qputenv("XDG_CONFIG_HOME", "/proc/nowhere");
    EXPECT_FALSE(setLoginItem(true));
}
