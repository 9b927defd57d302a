/*
 * Checks whether a folder counts as trusted by Claude and by Codex, as read from their settings
 * files in the home folder. The fixture makes a repository with a second working copy outside it,
 * writes those files for a test and removes them afterwards. A yes for the repository has to reach
 * its subfolders and real working copies, but not a folder that merely claims to be one.
 */
#include "agents/projects/folder_trust.h"

#include "agents/tests/folder_trust.h"
#include "agents/tests/repository.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

struct FolderTrustTest : testing::Test {
    FolderTrustTest() {
        repository.write("src/a.txt", "a");
        repository.commitAll();
        // Needs the commit before it, since a working copy is checked out from one.
        repository.git({"worktree", "add", "-q", copy});
    }
    ~FolderTrustTest() override {
        // Both files lie in the home folder and would otherwise be found by the next test.
        QFile::remove(QDir::homePath() + "/.claude.json");
        QFile::remove(settings);
    }

    void writeSettings(const QByteArray &text) const {
        // Opening a file for writing doesn't create the folder it belongs in.
        QDir().mkpath(QFileInfo(settings).path());
        QFile file(settings);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(text);
    }

    const QString settings = QDir::homePath() + "/.codex/config.toml";
    const Repository repository;
    const QTemporaryDir outside;
    // Made from the path of outside, which therefore has to be declared first.
    const QString copy = outside.filePath("copy");
};

TEST_F(FolderTrustTest, HoldsBelowAFolderAndInItsOtherWorkingCopies) {
    EXPECT_FALSE(FolderTrust::byClaude(repository.path()));
    trust(repository.path());
    writeSettings("[projects.\"" + repository.path().toUtf8() + "\"]\ntrust_level = \"trusted\"\n");
    // Only the first of these is named in the settings; the trust in the others has to be derived
    // from it.
    for (const QString &folder : {repository.path(), repository.path() + "/src", copy}) {
        EXPECT_TRUE(FolderTrust::byClaude(folder)) << qPrintable(folder);
        EXPECT_TRUE(FolderTrust::byCodex(folder)) << qPrintable(folder);
    }

    // Whoever made this folder claims that it is such a copy.
    const QTemporaryDir stranger;
    // In a working copy .git is a small file that names its entry in the repository. Copied, it
    // still points there, but that entry leads back to the original copy and not to this folder.
    ASSERT_TRUE(QFile::copy(copy + "/.git", stranger.filePath(".git")));
    EXPECT_FALSE(FolderTrust::byClaude(stranger.path()));
    EXPECT_FALSE(FolderTrust::byCodex(stranger.path()));
}

TEST_F(FolderTrustTest, IsReadFromTheSettingsOfCodex) {
    const QByteArray table = "[projects.'" + repository.path().toUtf8() + "']\n";
    // Both kinds of quotes and a comment after the value are accepted. A trust_level counts only
    // within the project's own table: not after the header of another one, nor when the project's
    // header is commented out.
    const std::pair<QByteArray, bool> cases[] = {
        {table + "trust_level = 'trusted' # yes\n", true},
        {table + "trust_level = \"untrusted\"\n", false},
        {table + "[other]\ntrust_level = \"trusted\"\n", false},
        {"# " + table + "trust_level = \"trusted\"\n", false},
    };
    for (const auto &[text, isTrusted] : cases) {
        writeSettings(text);
        EXPECT_EQ(FolderTrust::byCodex(repository.path()), isTrusted) << text.toStdString();
    }
}

} // namespace
