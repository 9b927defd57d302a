/*
 * Checks how sessions and workspace folders become a list of projects, and how a project is found
 * by a spoken name. Folders are first traced back to their repository, scratch folders drop out,
 * and what remains is sorted by latest activity and cut to a limit. The helpers give sessions a
 * day in March 2026, so expected orders can be read from the day numbers.
 */
#include "agents/projects/project_registry.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

QDateTime day(int number) {
    return QDateTime(QDate(2026, 3, number), QTime(12, 0));
}

SessionSummary session(const QString &folder, int updated, AITarget agent = AITarget::codex) {
    return {.target = agent, .cwd = folder, .updatedAt = day(updated)};
}

QStringList paths(const QList<Project> &projects) {
    QStringList result;
    for (const Project &project : projects)
        result.append(project.path);
    return result;
}

} // namespace

TEST(ProjectRegistry, SessionsBelongToTheRepositoryBehindTheirFolder) {
    const QList<Project> projects = ProjectRegistry::build(
        {session("/home/me/shop/.codex/worktrees/x", 1), session("/home/me/shop/", 3),
         session("/home/me/shop/.vebo/worktrees/job-3-k2p9qa", 2, AITarget::claudeCode),
         session("/home/me/orto", 2)},
        {{"/home/me/shop", day(9)}, {"/home/me/new", day(4)}}, 200, "/home/me");
    // The worktrees and the slash at the end all lead to "/home/me/shop". Its workspace entry of
    // day 9 does not count, since it has sessions: their latest, day 3, puts it behind "new" with
    // day 4.
    ASSERT_EQ(paths(projects), (QStringList{"/home/me/new", "/home/me/shop", "/home/me/orto"}));
    EXPECT_EQ(projects[0], (Project{"new", "/home/me/new", {}, day(4)}));
    EXPECT_EQ(projects[1].name, "shop");
    EXPECT_EQ(projects[1].lastActivity, day(3));
    QList<int> days;
    for (const SessionSummary &known : projects[1].sessions)
        days.append(known.updatedAt.date().day());
    EXPECT_EQ(days, (QList{3, 2, 1}));
    EXPECT_EQ(projects[1].sessionsOf(AITarget::claudeCode).size(), 1);
    EXPECT_TRUE(projects[2].sessionsOf(AITarget::gemini).isEmpty());
}

TEST(ProjectRegistry, APartOfARepositoryIsAProjectInItsWorktreesToo) {
    // The path below the worktree is kept: "job-2-a/web" becomes "mono/web", not "mono".
    const QList<Project> projects = ProjectRegistry::build(
        {session("/home/me/mono/web", 1), session("/home/me/mono/.vebo/worktrees/job-2-a/web", 2)},
        {}, 200, "/home/me");
    EXPECT_EQ(paths(projects), QStringList{"/home/me/mono/web"});
}

TEST(ProjectRegistry, LeavesOutFoldersThatServedForAMoment) {
    QList<SessionSummary> sessions;
    // "/tmpfoo" merely starts like "/tmp" and must stay, so the comparison has to respect whole
    // folder names.
    for (const char *folder :
         {"/home/me", "/home/me/", "/tmp", "/tmp/demo", "/private/var/folders/xy/T/run",
          "/home/me/Library/Application Support/Claude/scratch-workspaces/abc", "/tmpfoo", "/", ""})
        sessions.append(session(folder, 1));
    const QList<Project> projects = ProjectRegistry::build(sessions, {}, 200, "/home/me");
    // All have the same day, and the order is that of the names "/", "tmpfoo" and "~". By path,
    // the empty one would come first.
    EXPECT_EQ(paths(projects), (QStringList{"/", "/tmpfoo", ""}));
    EXPECT_EQ(projects[0].name, "/");
    EXPECT_EQ(projects[2].name, "~");
    // A home that itself lies below "/tmp" does not make its folders scratch.
    EXPECT_FALSE(ProjectRegistry::isScratch("/tmp/home/orto", "/tmp/home"));
}

TEST(ProjectRegistry, KeepsTheLatest) {
    // With room for two, "/c" is the latest, and "/a" wins the tie with "/b" although it is given
    // later.
    const QList<WorkspaceFolder> folders{{"/b", day(1)}, {"/c", day(2)}, {"/a", day(1)}};
    EXPECT_EQ(paths(ProjectRegistry::build({}, folders, 2, "/home/me")), (QStringList{"/c", "/a"}));
}

TEST(ProjectRegistry, FindsAProjectByItsSpokenName) {
    // "shop-front" stands first on purpose: the exact name must win over an earlier one that only
    // begins with it.
    const QList<Project> projects{{"shop-front"}, {"shop"}, {"app2"}};
    EXPECT_EQ(ProjectRegistry::find("shop", projects)->name, "shop");
    // "due" is Italian for two, so a spoken number matches the digit in "app2".
    EXPECT_EQ(ProjectRegistry::find("app due", projects)->name, "app2");
    EXPECT_FALSE(ProjectRegistry::find("garden", projects));
}
