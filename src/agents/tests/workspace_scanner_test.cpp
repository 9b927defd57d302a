#include "agents/projects/workspace_scanner.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>

using namespace vebo;

TEST(WorkspaceScanner, FindsProjectsTwoLevelsDeep) {
    const QTemporaryDir root;
    const QDir folder(root.path());
    for (const char *path :
         {"shop/.git", "shop/web/.git", "clients/acme/.git", "clients/acme/web/.git",
          "clients/plain", "a/b/c/.git", ".archive/x/.git"})
        folder.mkpath(path);
    QStringList found;
    for (const WorkspaceFolder &project : WorkspaceScanner::scan({"/nowhere", root.path()})) {
        found.append(folder.relativeFilePath(project.path));
        EXPECT_TRUE(project.modified.isValid());
    }
    found.sort();
    EXPECT_EQ(found, (QStringList{"clients/acme", "shop"}));
}
