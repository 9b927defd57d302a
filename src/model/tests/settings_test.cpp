/*
 * Checks how settings travel between memory and their JSON file. Each test has a file of its own
 * in a temporary folder, which it fills by write or through the setters and reads back by stored,
 * past the Settings object. The cases cover defaults, unusable values, a damaged file and changes
 * made by others while a Settings object is in use.
 */
#include "model/settings.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QTemporaryDir>

#include "base/vebo_files.h"

using namespace vebo;

namespace {

class SettingsTest : public testing::Test {
protected:
    QTemporaryDir folder;
    // Declared after the folder, because members are initialised in that order and the path needs
    // the folder.
    QString path = folder.filePath("settings.json");

    // A failed ASSERT leaves only this helper; the test that called it goes on.
    void write(const QJsonObject &stored) const {
        ASSERT_TRUE(VeboFiles::save(QJsonDocument(stored), path));
    }
    QJsonObject stored() const { return VeboFiles::load(path).value().object(); }
};

} // namespace

TEST_F(SettingsTest, StoresOnlyWhatWasTouched) {
    Settings settings(path);
    EXPECT_TRUE(settings.mediaGuard());
    EXPECT_EQ(settings.brainModel(), "qwen3.5:4b");
    // True is the default already, so this setter must not even create the file.
    settings.setMediaGuard(true);
    EXPECT_FALSE(QFile::exists(path));
    settings.setMediaGuard(false);
    settings.setFreeModels({{"p", {"a", "b"}}});
    settings.setDefaultTarget(AITarget::codex);
    settings.setLastBriefing(QDateTime::fromSecsSinceEpoch(1'700'000'000));
    // The whole object is compared, so a default that slipped into the file, such as the brain's
    // model, would fail the test.
    EXPECT_EQ(stored(), (QJsonObject{{"wakeMediaGuard", false},
                                     {"defaultTarget", "codex"},
                                     {"lastBriefing", 1'700'000'000},
                                     {"freeModels", QJsonObject{{"p", QJsonArray{"a", "b"}}}}}));

    // A second object has only the file to go by, which shows that the values survive being
    // written and read.
    const Settings again(path);
    EXPECT_FALSE(again.mediaGuard());
    EXPECT_EQ(again.freeModels(), settings.freeModels());
    EXPECT_EQ(again.defaultTarget(), AITarget::codex);
    EXPECT_EQ(again.lastBriefing(), settings.lastBriefing());
}

TEST_F(SettingsTest, FollowsTheDefaultWhereTheStoredValueMakesNoSense) {
    // Each value fails in its own way: an unknown name, wrong capitals, a zero date, a text for a
    // number, a number for a list, and a number beyond any int.
    write({{"defaultTarget", "someone"},
           {"brainMode", "PRO"},
           {"lastBriefing", 0},
           {"speechRate", "fast"},
           {"freeModels", QJsonObject{{"p", 1}}},
           {"brainIdleMinutes", 1e300}});
    const Settings settings(path);
    EXPECT_EQ(settings.defaultTarget(), AITarget::claude);
    EXPECT_EQ(settings.brainMode(), BrainMode::saver);
    EXPECT_EQ(settings.lastBriefing(), std::nullopt);
    EXPECT_EQ(settings.speechRate(), 190);
    EXPECT_EQ(settings.freeModels(), StringLists());
    EXPECT_EQ(settings.brainIdleMinutes(), 30);
}

TEST_F(SettingsTest, KeepsAHalfFileAside) {
    write({{"voiceName", "Alice"}, {"weatherCity", "Torino"}});
    QFile file(path);
    // Half of the file is no longer valid JSON, and nothing is salvaged from it: the voice is the
    // default again.
    ASSERT_TRUE(file.resize(file.size() / 2));
    Settings settings(path);
    EXPECT_EQ(settings.voiceName(), "system");
    settings.setEarcons(false);
    // The new file holds only the new setting; the damaged one remains beside it under ".bad".
    EXPECT_EQ(stored().keys(), QStringList("earcons"));
    EXPECT_TRUE(QFile::exists(path + ".bad"));
}

TEST_F(SettingsTest, KeepsWhatIsWrittenIntoTheFileMeanwhile) {
    Settings settings(path);
    settings.setEarcons(false);
    // Written past the Settings object, which must take up ntfyServer at its next change instead
    // of overwriting it.
    write({{"earcons", false}, {"ntfyServer", "https://example.org"}});
    settings.setNotchRing(false);
    EXPECT_EQ(stored(), (QJsonObject{{"earcons", false},
                                     {"notchRing", false},
                                     {"ntfyServer", "https://example.org"}}));
    QFile(path).resize(9);
    settings.setPetScenes(false);
    // Nine bytes can't be parsed, so the three settings known before must come from memory;
    // petScenes is the fourth.
    EXPECT_EQ(stored().size(), 4);
}

TEST_F(SettingsTest, UnmutingBringsBackTheFormerChoice) {
    Settings settings(path);
    settings.setSpokenReplies(SpokenReplies::all);
    // Muting twice must not remember "off" as the former choice, and unmuting twice must not lose
    // it.
    for (const bool muted : {true, true, false, false})
        settings.setMuted(muted);
    EXPECT_EQ(settings.spokenReplies(), SpokenReplies::all);

    settings.setVoicedReplies(SpokenReplies::off);
    settings.setSpokenReplies(SpokenReplies::off);
    settings.setMuted(false);
    // With "off" as the former choice too, unmuting would change nothing, so it turns to ai.
    EXPECT_EQ(settings.spokenReplies(), SpokenReplies::ai);
}

TEST_F(SettingsTest, TakesNoHugeNumbers) {
    write({{"speechRate", 1e300}, {"lastBriefing", 1e300}});
    const Settings settings(path);
    EXPECT_EQ(settings.speechRate(), 190);
    EXPECT_EQ(settings.lastBriefing(), std::nullopt);
}
