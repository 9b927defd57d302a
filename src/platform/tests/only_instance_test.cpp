/*
 * Starts several instances in one process and checks that a lock file lets in one at a time, and
 * that a later one hands its wish to the first.
 */
#include "platform/only_instance.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

#include "testing/run_task.h"

using namespace vebo;

TEST(OnlyInstance, TheSecondCallsTheFirst) {
    const QTemporaryDir folder;
    using enum OnlyInstance::Wish;
    QList<OnlyInstance::Wish> wishes;
    const auto note = [&](OnlyInstance::Wish wish) { wishes += wish; };
    const QString lockFile = folder.filePath("vebo.lock");
    {
        const OnlyInstance first(lockFile, open, note);
        EXPECT_TRUE(first.isFirst());
        EXPECT_TRUE(OnlyInstance(folder.filePath("other.lock"), open, note).isFirst());
        for (const auto wish : {open, talk, type}) {
            wishes.clear();
            // This instance lives only for the statement, yet its wish must arrive.
            EXPECT_FALSE(OnlyInstance(lockFile, wish, note).isFirst());
            EXPECT_TRUE(waitUntil([&] { return wishes == QList{wish}; }));
        }
    }
    // The first went with its block, so the lock is free again.
    EXPECT_TRUE(OnlyInstance(lockFile, open, note).isFirst());
    EXPECT_TRUE(OnlyInstance("/proc/nowhere/vebo.lock", open, note).isFirst());
}
