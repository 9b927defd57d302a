/*
 * Tries the keychain store on a fake in memory, whose `mood` decides whether it works, refuses or
 * waits for a password. The tests compare what `key` answers with what `stored` holds, and time
 * passes only when they advance the clock.
 */
#include <gtest/gtest.h>

#include "platform/fake/memory_keychain.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class KeychainStoreTest : public testing::Test {
protected:
    // Stands before the store, which is constructed with a reference to it.
    ManualClock clock;
    MemoryKeychain store{clock};

    /// The error, or nothing when it worked.
    std::optional<Error::Code> set(std::optional<QString> value) {
        const Result<> result = runTask(store.setKey(std::move(value), "a"));
        return result ? std::nullopt : std::optional(result.error().code);
    }
};

} // namespace

TEST_F(KeychainStoreTest, AnswersFromMemoryWhatItHasReadOnce) {
    store.stored = {{"a", "secret"}, {"b", ""}};
    EXPECT_EQ(store.key("a"), std::nullopt);
    ASSERT_TRUE(runTask(store.load({"a", "b", "c"})));
    // From here on the keychain refuses, so "secret" has to come from what `load` read. The empty
    // "b" and the absent "c" both count as no key.
    store.mood = MemoryKeychain::Mood::refuses;
    EXPECT_EQ(store.key("a"), "secret");
    EXPECT_EQ(store.key("b"), std::nullopt);
    EXPECT_EQ(store.key("c"), std::nullopt);
}

TEST_F(KeychainStoreTest, AKeyThatCantBeReplacedOrRemovedStays) {
    ASSERT_EQ(set("old"), std::nullopt);
    store.mood = MemoryKeychain::Mood::refuses;
    EXPECT_EQ(set("new"), Error::Code::refused);
    EXPECT_EQ(set(std::nullopt), Error::Code::refused);
    EXPECT_EQ(store.key("a"), "old");
    EXPECT_EQ(store.stored["a"], "old");
    store.mood = MemoryKeychain::Mood::works;
    // An empty value removes the key: its entry goes from `stored` instead of staying there as "".
    EXPECT_EQ(set(""), std::nullopt);
    EXPECT_EQ(store.key("a"), std::nullopt);
    EXPECT_TRUE(store.stored.isEmpty());
}

TEST_F(KeychainStoreTest, WaitsFiveSecondsForAStoreThatAsksForItsPassword) {
    store.mood = MemoryKeychain::Mood::asksForItsPassword;
    std::optional<Result<>> result;
    // Takes references as parameters and captures nothing, as a coroutine's captures live in the
    // lambda and not in its own frame.
    const auto write = [](KeychainStore &keys, std::optional<Result<>> &outcome) -> Task<> {
        outcome = co_await keys.setKey("secret", "a");
    };
    const TaskSlot slot(write(store, result));
    clock.advance(4999ms);
    EXPECT_FALSE(result);
    clock.advance(1ms);
    ASSERT_TRUE(result);
    EXPECT_EQ(result->error().code, Error::Code::timedOut);
}
