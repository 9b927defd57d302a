/*
 * Checks that SystemKeychain keeps keys outside the process. A second object with the same name
 * plays the next start of the program: it has to load a key before it can give it.
 */
#include "platform/system_keychain.h"

#include <gtest/gtest.h>
#include <QProcess>

#include "testing/run_task.h"

using namespace vebo;

TEST(SystemKeychain, KeepsSecretsForTheNextStart) {
    SystemClock clock;
    SystemKeychain store(clock, "vebo-tests");
    ASSERT_TRUE(runTask(store.setKey("first", "a")));
    // The secret comes first, then the name it is kept under, so this replaces "first".
    ASSERT_TRUE(runTask(store.setKey("sécond", "a")));

    SystemKeychain later(clock, "vebo-tests");
    ASSERT_TRUE(runTask(later.load({"a", "never stored"})));
    EXPECT_EQ(later.key("a"), "sécond");
    EXPECT_EQ(later.key("never stored"), std::nullopt);

    ASSERT_TRUE(runTask(later.setKey(std::nullopt, "a")));
    ASSERT_TRUE(runTask(later.setKey(std::nullopt, "a"))); // gone is gone
    SystemKeychain last(clock, "vebo-tests");
    ASSERT_TRUE(runTask(last.load({"a"})));
    EXPECT_EQ(last.key("a"), std::nullopt);
}

TEST(SystemKeychain, OutlivesARestartOfTheService) {
    SystemClock clock;
    SystemKeychain store(clock, "vebo-tests");
    ASSERT_TRUE(runTask(store.setKey("first", "b")));
    // The new daemon takes the place of the running one and reads its password from the pipe, so
    // nobody is asked. The store made before this must still work with it.
    const QString restart = "printf test | gnome-keyring-daemon --replace --unlock "
                            "--components=secrets --daemonize >/dev/null";
    ASSERT_EQ(QProcess::execute("sh", {"-c", restart}), 0);
    EXPECT_TRUE(runTask(store.setKey("second", "b")));
}
