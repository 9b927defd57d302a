/*
 * Tests the TokenLedger's sums per model and provider, its window of days, its spoken summary and
 * its way through a file. The day is passed in with each call rather than read from a clock, so
 * the results don't depend on when the tests run.
 */
#include "brains/online/token_ledger.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

#include "base/vebo_files.h"

using namespace vebo;
using Kind = BrainTarget::Kind;

namespace {

const QDate today(2026, 3, 31);
const BrainTarget groq{Kind::free, "groq", "a"};
const BrainTarget claude{Kind::claude, {}, "opus"};

} // namespace

TEST(TokenLedger, CountsAnswers) {
    TokenLedger ledger;
    ledger.record(groq, TokenUsage{10, 2}, 999, 999, today);
    // Without a reported usage, the last two numbers are turned into tokens: 401 adds 100 and 3
    // adds 1, so the entry ends at 10 + 100 = 110 and 2 + 1 = 3 over three requests. Where a usage
    // is given, as above, the 999s don't count.
    ledger.record(groq, {}, 401, 3, today);
    ledger.record(groq, {}, 0, 0, today);
    EXPECT_EQ(ledger.on(today)["free/groq/a"], (TokenLedger::Entry{110, 3, 3, true}));
    ledger.record({Kind::free, "groq", "b"}, TokenUsage{1, 1}, 0, 0, today);
    ledger.record({Kind::free, "groq2", "a"}, TokenUsage{1, 1}, 0, 0, today);
    // 110 + 3 from model a and 1 + 1 from model b. groq2 stays out, so a provider's name is
    // compared whole and not as a beginning.
    EXPECT_EQ(ledger.usedOf("groq", today).tokens, 115);
    EXPECT_EQ(ledger.usedOf("groq", today).requests, 4);
}

TEST(TokenLedger, KeepsThirtyDays) {
    TokenLedger ledger;
    // The last day recorded, 31 March, settles what stays: 2 March is the thirtieth day counting
    // back, 1 March is too old, and 1 April, which lies after it, is dropped too.
    for (const QDate day : {QDate(2026, 4, 1), QDate(2026, 3, 1), QDate(2026, 3, 2), today})
        ledger.record(groq, {}, 1, 1, day);
    EXPECT_TRUE(ledger.on(QDate(2026, 3, 1)).isEmpty());
    EXPECT_FALSE(ledger.on(QDate(2026, 3, 2)).isEmpty());
    EXPECT_TRUE(ledger.on(QDate(2026, 4, 1)).isEmpty());
}

TEST(TokenLedger, SaysWhatWasUsed) {
    const struct {
        int free, paid;
        QString italian, english;
    } cases[] = {
        {0, 0, "Oggi non ho ancora usato token online.", "No online tokens used yet today."},
        {10'000, 2'345, "Oggi 12.345 token: 10.000 gratis (81%), 2.345 sui modelli a pagamento.",
         "Today 12,345 tokens: 10,000 free (81%), 2,345 on paid models."},
        {2, 1, "Oggi 3 token: 2 gratis (67%), 1 sui modelli a pagamento.",
         "Today 3 tokens: 2 free (67%), 1 on paid models."},
    };
    for (const auto &[free, paid, italian, english] : cases) {
        TokenLedger ledger;
        ledger.record(groq, TokenUsage{free, 0}, 0, 0, today);
        ledger.record(claude, TokenUsage{0, paid}, 0, 0, today);
        EXPECT_EQ(ledger.spoken(Language::italian, today), italian);
        EXPECT_EQ(ledger.spoken(Language::english, today), english);
        EXPECT_EQ(ledger.spoken(Language::english, today.addDays(1)), cases[0].english);
    }
}

TEST(TokenLedger, SurvivesARestartAndADamagedFile) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("token-ledger.json");
    EXPECT_EQ(VeboFiles::loadAs<TokenLedger>(path), TokenLedger());
    TokenLedger ledger;
    ledger.record(groq, TokenUsage{10, 2}, 0, 0, today);
    ledger.record(claude, TokenUsage{3, 4}, 0, 0, today);
    ASSERT_TRUE(VeboFiles::save(ledger, path));
    EXPECT_EQ(VeboFiles::loadAs<TokenLedger>(path), ledger);

    // Cut-off JSON, a wrong outermost type and a day with an incomplete entry: each has to give an
    // empty ledger and leave nothing at the path.
    for (const char *damaged :
         {"{\"days\": {\"2026-", "[]", R"({"days": {"d": {"free/groq/a": {"input": 1}}}})"}) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(damaged);
        file.close();
        EXPECT_EQ(VeboFiles::loadAs<TokenLedger>(path), TokenLedger()) << damaged;
        EXPECT_FALSE(QFile::exists(path)) << "it was not set aside";
    }
}
