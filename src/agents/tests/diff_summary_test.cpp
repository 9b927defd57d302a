/*
 * Checks how the output of git becomes counted file changes, and how those become a spoken
 * sentence, a list for a model, the coloured kinds of diff lines and a commit message. All of it
 * works on strings and values made here, without a repository. The expected texts are in English
 * and Italian, since plural and word order differ between them.
 */
#include "agents/projects/diff_summary.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

// Files are numbered across the three kinds, so statsOf(2, 1, 1) holds src/0.txt to src/3.txt.
// Each has 2 lines added and 1 deleted, which makes the totals +8 −4.
DiffStats statsOf(int modified, int added, int deleted) {
    DiffStats stats;
    const auto append = [&](int count, FileChange::Status status) {
        for (int file = 0; file < count; ++file)
            stats.files.append({QString("src/%1.txt").arg(stats.files.size()), status, 2, 1});
    };
    append(modified, FileChange::Status::modified);
    append(added, FileChange::Status::added);
    append(deleted, FileChange::Status::deleted);
    return stats;
}

} // namespace

TEST(DiffSummary, ReadsWhatGitPrints) {
    using enum FileChange::Status;
    // The fields are separated by null characters, which lets a path contain spaces; the bars
    // stand for them here to keep the text readable.
    const auto ended = [](QString fields) { return fields.replace('|', QChar::Null); };
    const DiffStats stats = DiffSummary::parse(
        ended("3\t1\tsrc/a b.txt|-\t-\tlogo.png|0\t9\told.txt|7\t7\tunnamed|noise|"),
        ended("M|src/a b.txt|A|logo.png|D|old.txt|T|link|noise|"));
    // The second list decides which files there are: "unnamed" has counts but no status and is
    // dropped, while "link" has a status but no counts and stays with zeros. The dashes of a
    // binary file count as zero, a changed type is a modification, and the incomplete "noise" at
    // the end is ignored.
    EXPECT_EQ(stats.files, (QList<FileChange>{{"src/a b.txt", modified, 3, 1},
                                              {"logo.png", added},
                                              {"old.txt", deleted, 0, 9},
                                              {"link", modified}}));
    EXPECT_EQ(stats.total(&FileChange::added), 3);
    // 1 for the modified file and 9 for the deleted one; the 7 of "unnamed" would show here if it
    // were counted.
    EXPECT_EQ(stats.total(&FileChange::deleted), 10);
}

TEST(DiffSummary, SaysWhatHasChanged) {
    struct Case {
        DiffStats stats;
        const char *english;
        const char *italian;
    };
    // Two names are said at most, without their folder, and the others are counted: of four files,
    // "0.txt, 1.txt and 2 more". Without modified files the sentence starts with the new or
    // deleted ones.
    const Case cases[] = {
        {{}, "No files changed.", "Nessun file modificato."},
        {statsOf(1, 0, 0), "1 file changed: 0.txt; +2 −1.", "1 file modificato: 0.txt; +2 −1."},
        {statsOf(2, 1, 1), "2 files changed, 1 new and 1 deleted: 0.txt, 1.txt and 2 more; +8 −4.",
         "2 file modificati, 1 nuovo e 1 eliminato: 0.txt, 1.txt e altri 2; +8 −4."},
        {statsOf(0, 3, 0), "3 new files: 0.txt, 1.txt and 1 more; +6 −3.",
         "3 file nuovi: 0.txt, 1.txt e un altro; +6 −3."},
        {statsOf(0, 0, 2), "2 files deleted: 0.txt, 1.txt; +4 −2.",
         "2 file eliminati: 0.txt, 1.txt; +4 −2."},
    };
    for (const Case &c : cases) {
        EXPECT_EQ(DiffSummary::spoken(c.stats, Language::english), c.english);
        EXPECT_EQ(DiffSummary::spoken(c.stats, Language::italian), c.italian);
    }
}

TEST(DiffSummary, ListsTheFirstFilesForAModel) {
    const QStringList lines =
        DiffSummary::observation(statsOf(24, 1, 0), "shop", Language::italian).split('\n');
    // One heading and the first 20 of the 25 files. The heading still counts them all: 25 × 2 = 50
    // added and 25 deleted lines.
    ASSERT_EQ(lines.size(), 21);
    EXPECT_EQ(lines[0], "MODIFICHE in shop: 25 file, +50 −25");
    EXPECT_EQ(lines[1], "- modificato src/0.txt (+2 −1)");
    // The counts are left out after a file that has none, but stay in the heading.
    EXPECT_EQ(
        DiffSummary::observation({{{"a", FileChange::Status::added}}}, "shop", Language::english),
        "CHANGES in shop: 1 file, +0 −0\n- new a");
}

TEST(DiffSummary, TellsTheLinesOfADiffApart) {
    using enum DiffLine::Kind;
    const QString diff = "diff --git a/a b/a\n--- a/a\n+++ b/a\n@@ -1 +1 @@\n-x\n+y\n\n z\n";
    // The empty line isn't shown but keeps its number, so " z" has 7 and not 6. Seven lines are
    // left, which just fits the limit of 7.
    EXPECT_EQ(DiffSummary::lines(diff, 7), (QList<DiffLine>{{0, header, "diff --git a/a b/a"},
                                                            {1, header, "--- a/a"},
                                                            {2, header, "+++ b/a"},
                                                            {3, hunk, "@@ -1 +1 @@"},
                                                            {4, removed, "-x"},
                                                            {5, added, "+y"},
                                                            {7, context, " z"}}));
    const QList<DiffLine> cut = DiffSummary::lines(diff, 6);
    // Six lines and the ellipsis, which takes the number of the first line that was left out.
    EXPECT_EQ(cut.size(), 7);
    EXPECT_EQ(cut.last(), (DiffLine{7, context, "…"}));
    // An empty diff still gives one line, a default one.
    EXPECT_EQ(DiffSummary::lines("", 6), QList{DiffLine()});
}

TEST(DiffSummary, CutsACommitMessageBetweenWords) {
    // Twelve times five characters less the last space make 59, and the added "e" makes 60, the
    // longest message that is kept whole. With one more, the last word goes and eleven remain.
    const QString sixty = QString("abcd ").repeated(12).trimmed() + 'e';
    EXPECT_EQ(DiffSummary::fallbackCommitMessage(' ' + sixty + '\n'), "Vebo: " + sixty);
    EXPECT_EQ(DiffSummary::fallbackCommitMessage(sixty + 'f'),
              "Vebo: " + QString("abcd ").repeated(11).trimmed() + "…");
    // A single word of 61 letters has no space to cut at, so nothing of it is left but the
    // ellipsis.
    EXPECT_EQ(DiffSummary::fallbackCommitMessage(QString(61, 'a')), "Vebo: …");
}
