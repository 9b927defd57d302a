/*
 * Checks the ledger that counts the agents' jobs, tokens and costs by day and tells today's in a
 * sentence, in English or Italian. Jobs, usage and limits are put in separately and come together
 * in the rendered text. A second ledger on the same file shows what was saved, and the clock moved
 * by hand decides which day is today and which days are too old.
 */
#include "agents/projects/usage_ledger.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

#include "base/vebo_files.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

class UsageLedgerTest : public testing::Test {
protected:
    QString english() const { return ledger.render(Language::english); }
    QString italian() const { return ledger.render(Language::italian); }

    QTemporaryDir folder;
    QString path = folder.filePath("usage.json");
    ManualClock clock; // 5 March 2026, 12:00
    // Comes last because it is made from the path and the clock above; at first the file does not
    // exist, which means an empty ledger.
    UsageLedger ledger{path, clock};
};

} // namespace

TEST_F(UsageLedgerTest, TellsWhatTheAgentsHaveUsedToday) {
    EXPECT_EQ(english(), "No agent jobs today.");
    EXPECT_EQ(italian(), "Oggi nessun lavoro degli agenti.");
    for (int job = 0; job < 3; ++job)
        ledger.countJob();
    ledger.record({40'000, 7'000, 0.42});
    // Has no cost, so the sum stays at $0.42, while its tokens still count: 40k + 1k in and 7k out
    // make 48k.
    ledger.record({1'000, 0, {}});
    ledger.update({"Codex", 90, 10080, {}});
    // Takes the place of the weekly limit told before, although that one was fuller.
    ledger.update({"Codex", 37, 300, QDateTime(QDate(2026, 3, 5), QTime(16, 5))});
    // Its reset at 11:00 is already past at noon, and no reset is told. It stands before Codex in
    // the text, though it was reported last.
    ledger.update({"Another", 5, 60, QDateTime(QDate(2026, 3, 5), QTime(11, 0))});
    EXPECT_EQ(english(), "Today: 3 jobs, 48k tokens (41k in, 7k out), estimated cost $0.42. "
                         "Another: 5% of the limit. "
                         "Codex: 37% of the 5-hour limit, resets today at 16:05.");
    EXPECT_EQ(italian(), "Oggi: 3 lavori, 48k token (41k in entrata, 7k in uscita), costo stimato "
                         "0,42 $. Another: 5% del limite. "
                         "Codex: 37% del limite di 5 ore, si azzera oggi alle 16:05.");
    // The first ledger still exists, so its changes must already be in the file and not wait for
    // its end.
    EXPECT_EQ(UsageLedger(path, clock).render(Language::english), english());
}

TEST_F(UsageLedgerTest, ShortensTheNumberOfTokens) {
    struct Case {
        qint64 tokens;
        const char *shown;
    };
    // Thousands are rounded, so 1499 gives 1k and 1500 gives 2k. The unit is chosen before
    // rounding, which is why 999,999 is told as "1000k" and only a full million as "1,0M", with
    // the Italian comma.
    for (const Case &c : {Case{999, "999"}, Case{1000, "1k"}, Case{1499, "1k"}, Case{1500, "2k"},
                          Case{999'999, "1000k"}, Case{1'000'000, "1,0M"}}) {
        // A file for each case keeps the numbers from adding up.
        UsageLedger fresh(folder.filePath(QString::number(c.tokens)), clock);
        fresh.record({c.tokens});
        EXPECT_EQ(fresh.render(Language::italian),
                  QString("Oggi: 0 lavori, %1 token (%1 in entrata, 0 in uscita).").arg(c.shown));
    }
}

TEST_F(UsageLedgerTest, KeepsAMonth) {
    // Taken before the loop, which moves the clock.
    const QDate first = clock.now().date();
    for (int day = 0; day < 40; ++day, clock.advance(24h))
        ledger.countJob();
    // Jobs were counted on days 0 to 39. Day 9 is still there and day 8 is gone, so 31 days are
    // kept, today included.
    for (const auto &[day, jobs] : {std::pair(39, 1), {9, 1}, {8, 0}})
        EXPECT_EQ(ledger.on(first.addDays(day)).jobs, jobs);
}

TEST_F(UsageLedgerTest, StartsAnewWhenTheFileMakesNoSense) {
    // The second text has a job for today, but it is not taken over: a file is used whole or not
    // at all.
    for (const char *text : {"{\"days\": {}}", "{\"days\": {\"2026-03-05\": {\"jobs\": 1}}, "
                                               "\"limits\": {}}"}) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly | QFile::Truncate));
        file.write(text);
        // Closing writes the text out before the ledger reads the file.
        file.close();
        UsageLedger fresh(path, clock);
        EXPECT_EQ(fresh.render(Language::english), "No agent jobs today.");
        fresh.countJob();
        // One job, not two: the new count has replaced the old content in the file.
        EXPECT_EQ(UsageLedger(path, clock).on(clock.now().date()).jobs, 1);
    }
}
