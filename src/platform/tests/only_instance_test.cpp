#include "platform/only_instance.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

#include "testing/run_task.h"

using namespace vebo;

TEST(OnlyInstance, TheSecondCallsTheFirst) {
    const QTemporaryDir folder;
    int calls = 0;
    const auto countCall = [&] { ++calls; };
    const QString lockFile = folder.filePath("vebo.lock");
    {
        const OnlyInstance first(lockFile, countCall);
        EXPECT_TRUE(first.isFirst());
        EXPECT_TRUE(OnlyInstance(folder.filePath("other.lock"), countCall).isFirst());
        EXPECT_FALSE(OnlyInstance(lockFile, countCall).isFirst());
        EXPECT_TRUE(waitUntil([&] { return calls == 1; }));
    }
    EXPECT_TRUE(OnlyInstance(lockFile, countCall).isFirst());
    EXPECT_TRUE(OnlyInstance("/proc/nowhere/vebo.lock", countCall).isFirst());
}
