/*
 * Saves a memory of exchanges and focus to a JSON file and loads it again, checking what is kept,
 * what is cut and what is refused.
 */
#include "brains/router/brain_memory.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

#include "base/vebo_files.h"

using namespace vebo;

TEST(BrainMemory, KeepsTheNewestOverARestart) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("brain.json");
    const QDateTime now(QDate(2026, 3, 5), QTime(12, 0), Qt::UTC);
    BrainMemory kept;
    // Sets the focus on codex and shop; of the 300 characters of the task 120 are kept.
    kept.record({"Fix the login", "codex · shop", now},
                {.agent = AITarget::codex, .project = "shop", .task = QString(300, 'x')});
    // With the records before and after it this makes 22, of which 20 stay: the login and "0" drop
    // out, so "1" is first. The empty focus changes nothing, so codex is still remembered.
    for (int i = 0; i < 20; ++i)
        kept.record({QString::number(i), "answer", now}, {});
    // A project without a task moves the focus but adds no last task.
    kept.record({"garden", "focus garden", now}, {.project = "garden"});
    ASSERT_TRUE(VeboFiles::save(kept, path));
    const BrainMemory memory = VeboFiles::loadAs<BrainMemory>(path);
    EXPECT_EQ(memory, kept);
    EXPECT_EQ(memory.exchanges.size(), 20);
    EXPECT_EQ(memory.exchanges.first().said, "1");
    EXPECT_EQ(memory.focusAgent, AITarget::codex);
    EXPECT_EQ(memory.focusProject, "garden");
    EXPECT_EQ(memory.lastTaskByProject, (QMap<QString, QString>{{"shop", QString(120, 'x')}}));
}

TEST(BrainMemory, SetsAsideWhatMakesNoSense) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("brain.json");
    // One unknown agent, unreadable date or missing list spoils the whole file, as does broken
    // JSON.
    for (const char *content :
         {R"({"exchanges": [], "lastTaskByProject": {}, "focusAgent": "hal"})",
          R"({"exchanges": [{"said": "a", "did": "b", "date": "soon"}], "lastTaskByProject": {}})",
          R"({"lastTaskByProject": {}})", "{"}) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(content) > 0);
        file.close();
        EXPECT_EQ(VeboFiles::loadAs<BrainMemory>(path), BrainMemory()) << content;
        EXPECT_FALSE(QFile::exists(path)) << content;
    }
}
