/*
 * Tells BrainResilience of failures, silences and successes and checks for how long it then passes
 * over a model, a provider or nothing at all. Time is a plain value in Memory that the tests move
 * themselves, and it goes into each call together with the target. The ledger is a second,
 * separate reason for a target to be unusable: it counts what was used on a day.
 */
#include "brains/online/brain_resilience.h"

#include <gtest/gtest.h>

#include "brains/online/token_ledger.h"

using namespace vebo;
using Kind = BrainTarget::Kind;

namespace {

// The first two share a provider and differ in the model, which shows whether a rest holds for one
// model or for the whole provider. The third has the same model name elsewhere and has to stay
// untouched.
const BrainTarget groq{Kind::free, "groq", "a"};
const BrainTarget groqOther{Kind::free, "groq", "b"};
const BrainTarget kilo{Kind::free, "kilo", "a"};
const BrainTarget claude{Kind::claude, {}, "opus"};

/// A memory that is told what happened, one second after the other.
struct Memory {
    BrainResilience resilience;
    TokenLedger ledger;
    QDateTime now{QDate(2026, 3, 5), QTime(12, 0)};

    // Status 0 stands for a failure without an HTTP answer. The default question is the same each
    // time, which matters where refusals are weighed by question.
    void fail(const BrainTarget &target, int status, std::optional<milliseconds> wait = {},
              const QString &question = "why") {
        const auto kind = status ? UpperError::Kind::http : UpperError::Kind::failed;
        resilience.failed(target, {kind, "No", status, wait}, question, now);
    }
    void hearNothing(const BrainTarget &target) {
        resilience.failed(target, {UpperError::Kind::silent}, "why", now);
    }
    /// For how many seconds nothing is expected of it.
    int silence(const BrainTarget &target) const {
        int seconds = 0;
        while (resilience.isSilent(target, now.addSecs(seconds)))
            ++seconds;
        return seconds;
    }
    bool isUsable(const BrainTarget &target) const {
        return resilience.isUsable(target, now, ledger);
    }
    /// For how many seconds the target rests.
    int rest(const BrainTarget &target) const {
        // Tries one second after the other without moving now. The loop ends only if the target
        // becomes usable again, so a rejected key of a free provider is tested with isUsable
        // instead.
        int seconds = 0;
        while (!resilience.isUsable(target, now.addSecs(seconds), ledger))
            ++seconds;
        return seconds;
    }
};

} // namespace

TEST(BrainResilience, WaitsLongerForABusyModelEachTime) {
    Memory memory;
    // The rest doubles from 3 seconds with each failure; after 384 it would be 768, but it stops
    // at 600.
    for (const int seconds : {3, 6, 12, 24, 48, 96, 192, 384, 600, 600}) {
        memory.fail(groq, 429);
        EXPECT_EQ(memory.rest(groq), seconds);
    }
    EXPECT_TRUE(memory.isUsable(groqOther));
    // A success clears the count, so the next failure costs 3 seconds again. The provider is
    // remembered as good for this lane only.
    memory.resilience.succeeded(groq, Lane::quick);
    EXPECT_EQ(memory.resilience.lastGood(Lane::quick), "groq");
    EXPECT_EQ(memory.resilience.lastGood(Lane::think), "");
    memory.fail(groq, 429);
    EXPECT_EQ(memory.rest(groq), 3);
    // A wait named by the provider replaces the doubling: 30 seconds, not 6. Two hours are cut to
    // one, and zero means no rest at all.
    memory.fail(groq, 429, 30s);
    EXPECT_EQ(memory.rest(groq), 30);
    memory.fail(groq, 429, 2h);
    EXPECT_EQ(memory.rest(groq), 3600);
    memory.fail(groq, 429, 0s);
    EXPECT_TRUE(memory.isUsable(groq));
}

TEST(BrainResilience, LeavesARefusedModelAlone) {
    Memory memory;
    memory.fail(groq, 404);
    EXPECT_EQ(memory.rest(groq), 600);
    EXPECT_TRUE(memory.isUsable(groqOther));
}

TEST(BrainResilience, AQuestionThatIsRefusedSpeaksAgainstItself) {
    for (const int status : {400, 403, 413, 422}) {
        Memory memory;
        memory.fail(groq, status, {}, "a novel");
        // The same question refused twice counts once, since the question may be to blame. Only
        // when a different one is refused too does the model rest, for 600 seconds.
        memory.fail(groq, status, {}, "a novel");
        EXPECT_TRUE(memory.isUsable(groq));
        memory.fail(groq, status, {}, "a word");
        EXPECT_EQ(memory.rest(groq), 600);
        EXPECT_TRUE(memory.isUsable(groqOther));
    }
}

TEST(BrainResilience, PassesOverTheSilent) {
    Memory memory;
    // Silence doubles from 15 seconds up to 120 and holds for the provider: model a hears nothing,
    // model b is passed over.
    for (const int seconds : {15, 30, 60, 120, 120}) {
        memory.hearNothing(groq);
        EXPECT_EQ(memory.silence(groqOther), seconds);
    }
    EXPECT_EQ(memory.silence(kilo), 0);
    // An answer from elsewhere, even an error, shows that the network works. With a single silent
    // provider that changes nothing, so its 120 seconds stay.
    memory.fail(claude, 500);
    EXPECT_EQ(memory.silence(groq), 120);

    // When two were silent, it was the network.
    memory.hearNothing(groq);
    memory.hearNothing(kilo);
    EXPECT_EQ(memory.resilience.silentProviders(), 2);
    memory.fail(claude, 500);
    EXPECT_EQ(memory.resilience.silentProviders(), 0);
    EXPECT_EQ(memory.silence(groq), 0);
}

TEST(BrainResilience, GivesAFailingProviderAMinute) {
    for (const int status : {0, 402, 500}) {
        Memory memory;
        // Failures of both models add up: four are borne, the fifth rests the provider for 60
        // seconds. The second round shows that the count starts anew after the rest.
        for (int round = 0; round < 2; ++round) {
            for (int failures = 0; failures < 4; ++failures)
                memory.fail(failures % 2 ? groq : groqOther, status);
            EXPECT_TRUE(memory.isUsable(groq));
            memory.fail(groq, status);
            EXPECT_EQ(memory.rest(groqOther), 60);
            EXPECT_TRUE(memory.isUsable(kilo));
            memory.now = memory.now.addSecs(60);
        }
        memory.fail(groq, status);
        // The success of one model clears the count of its provider, so one failure before it and
        // four after it do not make five.
        memory.resilience.succeeded(groqOther, Lane::quick);
        for (int failures = 0; failures < 4; ++failures)
            memory.fail(groq, status);
        EXPECT_TRUE(memory.isUsable(groq));
    }
}

TEST(BrainResilience, RemembersARejectedKeyUntilItChanges) {
    Memory memory;
    memory.fail(groq, 404);
    memory.fail(groqOther, 401);
    // After a day the rest for the 404 is long over; what remains is the key rejected for the
    // other model, which counts for the whole provider.
    memory.now = memory.now.addDays(1);
    EXPECT_FALSE(memory.isUsable(groq));
    memory.fail(groq, 404);
    // A new key also lifts the fresh rest of the model, not just the rejection. Claude, by
    // contrast, rests only a minute after a 401.
    memory.resilience.keyChanged("groq");
    EXPECT_TRUE(memory.isUsable(groq));
    memory.fail(claude, 401);
    EXPECT_EQ(memory.rest(claude), 60);
}

TEST(BrainResilience, StaysBelowWhatIsFree) {
    // At groq each model has its own limit, so model b stays usable at 194,000 tokens; at
    // lightning the models share one. The next day both begin again.
    const struct {
        BrainTarget target;
        int tokens;
        bool isUsable, isOtherModelUsable;
    } cases[] = {
        {groq, 193'999, true, true},
        {groq, 194'000, false, true},
        {{Kind::free, "lightning", "a"}, 969'999, true, true},
        {{Kind::free, "lightning", "a"}, 970'000, false, false},
    };
    for (const auto &[target, tokens, isUsable, isOtherModelUsable] : cases) {
        Memory memory;
        memory.ledger.record(target, TokenUsage{tokens, 0}, 0, 0, memory.now.date());
        EXPECT_EQ(memory.isUsable(target), isUsable);
        EXPECT_EQ(memory.isUsable({Kind::free, target.provider, "b"}), isOtherModelUsable);
        memory.now = memory.now.addDays(1);
        EXPECT_TRUE(memory.isUsable(target));
    }
    Memory memory;
    const BrainTarget openrouter{Kind::free, "openrouter", "a"};
    // Here requests are counted and not tokens: the fiftieth is still allowed, and after it the
    // target is used up.
    for (int requests = 0; requests < 50; ++requests) {
        EXPECT_TRUE(memory.isUsable(openrouter));
        memory.ledger.record(openrouter, {}, 1, 1, memory.now.date());
    }
    EXPECT_FALSE(memory.isUsable(openrouter));
}
