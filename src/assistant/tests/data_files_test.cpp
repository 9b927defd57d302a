#include <QTemporaryDir>

#include "agents/jobs/job_records.h"
#include "assistant/tests/assistant_fixture.h"
#include "model/state/everyday_state.h"
#include "skills/desktop/note_file.h"
#include "testing/full_disk.h"
#include "testing/run_task.h"

using namespace vebo;

TEST_F(AssistantTest, OnAFullDiskChangesHoldAndAreSaidToBeUnsaved) {
    const FullDisk disk;
    EXPECT_EQ(said("wake me at 7"),
              "Alarm set for tomorrow at 7:00 in the morning. But I couldn't save it: it holds "
              "only while I'm running.");
    EXPECT_EQ(model.everyday().timers().size(), 1);

    said("mic off");
    EXPECT_FALSE(Settings::shared().wakeWordEnabled());
    clock.advance(1ms);
    EXPECT_TRUE(waitUntil([&] {
        voice->endLine();
        return voice->asked.size() == 2;
    }));
    EXPECT_EQ(voice->asked.at(1).text,
              "I couldn't save that setting: it holds only while I'm running.");
    Settings::shared().setWakeWordEnabled(true);
}

TEST(DataFiles, ANoteThatFailsLeavesNoFile) {
    const QTemporaryDir folder;
    const FullDisk disk;
    EXPECT_FALSE(writeNote(folder.path(), "milk", {}));
    EXPECT_TRUE(QDir(folder.path()).isEmpty());
}

static void loadJobs(const QString &path) {
    PetSignals pet;
    const JobManager jobs({}, pet);
    JobRecords(jobs, path).load();
}

TEST(DataFiles, OfTheWrongShapeAreSetAside) {
    const std::pair<QByteArray, void (*)(const QString &)> cases[] = {
        {"[1]", [](const QString &path) { Settings(path).setEarcons(false); }},
        {R"({"jobs": 1})", loadJobs},
        {R"({"jobs": [1]})", loadJobs},
    };
    for (const auto &[content, use] : cases) {
        const QTemporaryDir folder;
        const QString path = folder.filePath("file.json");
        ASSERT_TRUE(VeboFiles::write(content, path));
        use(path);
        EXPECT_EQ(VeboFiles::read(path + ".bad").value_or(""), content);
    }
}
