#include "agents/projects/usage_store.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

#include "base/vebo_files.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

class UsageStoreTest : public testing::Test {
protected:
    QString english() const { return store.ledger().render(clock.now(), Language::english); }
    QString italian() const { return store.ledger().render(clock.now(), Language::italian); }

    QTemporaryDir folder;
    QString path = folder.filePath("usage.json");
    ManualClock clock; // 5 March 2026, 12:00
    UsageStore store{path, clock};
};

} // namespace

TEST_F(UsageStoreTest, TellsWhatTheAgentsHaveUsedToday) {
    EXPECT_EQ(english(), "No agent jobs today.");
    EXPECT_EQ(italian(), "Oggi nessun lavoro degli agenti.");
    for (int job = 0; job < 3; ++job)
        store.countJob();
    store.record({40'000, 7'000, 0.42});
    store.record({1'000, 0, {}});
    store.update({"Codex", 90, 10080, {}});
    store.update({"Codex", 37, 300, QDateTime(QDate(2026, 3, 5), QTime(16, 5))});
    store.update({"Another", 5, 60, QDateTime(QDate(2026, 3, 5), QTime(11, 0))});
    EXPECT_EQ(english(), "Today: 3 jobs, 48k tokens (41k in, 7k out), estimated cost $0.42. "
                         "Another: 5% of the limit. "
                         "Codex: 37% of the 5-hour limit, resets today at 16:05.");
    EXPECT_EQ(italian(), "Oggi: 3 lavori, 48k token (41k in entrata, 7k in uscita), costo stimato "
                         "0,42 $. Another: 5% del limite. "
                         "Codex: 37% del limite di 5 ore, si azzera oggi alle 16:05.");
    EXPECT_EQ(UsageStore(path, clock).ledger(), store.ledger());
}

TEST_F(UsageStoreTest, ShortensTheNumberOfTokens) {
    struct Case {
        qint64 tokens;
        const char *shown;
    };
    for (const Case &c : {Case{999, "999"}, Case{1000, "1k"}, Case{1499, "1k"}, Case{1500, "2k"},
                          Case{999'999, "1000k"}, Case{1'000'000, "1,0M"}}) {
        UsageLedger ledger;
        ledger.record({c.tokens}, clock.now().date());
        EXPECT_EQ(ledger.render(clock.now(), Language::italian),
                  QString("Oggi: 0 lavori, %1 token (%1 in entrata, 0 in uscita).").arg(c.shown));
    }
}

TEST_F(UsageStoreTest, KeepsAMonth) {
    UsageLedger ledger;
    const QDate first(2026, 2, 20);
    for (int day = 0; day < 40; ++day)
        ledger.countJob(first.addDays(day));
    EXPECT_EQ(ledger.toJson()["days"].toObject().size(), 31);
    EXPECT_EQ(ledger.on(first.addDays(39)).jobs, 1);
    EXPECT_EQ(ledger.on(first.addDays(8)).jobs, 0);
}

TEST_F(UsageStoreTest, StartsAnewWhenTheFileMakesNoSense) {
    for (const char *text : {"{\"days\": {}}", "{\"days\": {\"2026-03-05\": {\"jobs\": 1}}, "
                                               "\"limits\": {}}"}) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly | QFile::Truncate));
        file.write(text);
        file.close();
        UsageStore fresh(path, clock);
        EXPECT_EQ(fresh.ledger(), UsageLedger());
        fresh.countJob();
        EXPECT_EQ(UsageStore(path, clock).ledger().on(clock.now().date()).jobs, 1);
    }
}
