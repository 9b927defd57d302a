/*
 * Searches and opens files in a temporary home made to be awkward, with links in circles, a pipe,
 * a hidden folder and files of set ages. FileSkill puts its hits into the everyday state, where
 * the tests read them, and opening by number or by words starts from those hits. FakeDesktop notes
 * what would have been opened or revealed. Ages are counted from the manual clock, so they don't
 * depend on the day of the run.
 */
#include "skills/files/file_skill.h"

#include <QDir>
#include <sys/stat.h>

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class FileRequests : public ::testing::Test {
protected:
    FileRequests() {
        qputenv("HOME", home.path().toUtf8());
        Settings::shared().setLocaleID("en-US");
        make("Documents/Contratto_2026.PDF", 2);
        make("Documents/old/contratto vecchio.pdf", 400);
        make("Documents/contratto.txt", 1);
        make("Documents/letter.txt", 5, "Caro Marco,\nil café è pagato.");
        make("Documents/$(x) notes", 3);
        make("Pictures/Mare al tramonto.jpeg", 1);
        make(".hidden/contratto.pdf", 1);
        make("Documents/Fattura maggio.ods", 30);
        make("Documents/report.csv", 1);
        make("Downloads/x91.zip", 1);
        make("Downloads/manual.pdf", 9);
        // Leads back to the home folder, so a search that follows it without noticing would go
        // round and find files twice.
        QFile::link(home.path(), home.path() + "/Documents/home");
        // Reading it would never end.
        mkfifo(QFile::encodeName(home.path() + "/pipe.txt").constData(), 0600);
        // A link out of the home folder. The folder "fatture" is reachable only through it, and
        // the link inside it forms another circle.
        QFile::link(elsewhere.path(), home.path() + "/Disk");
        QDir(elsewhere.path()).mkpath("budgets/fatture");
        QFile::link(elsewhere.path(), elsewhere.path() + "/itself");
    }
    void make(const QString &path, int daysOld, const QByteArray &text = "nothing") {
        const QString whole = home.path() + '/' + path;
        QDir().mkpath(QFileInfo(whole).path());
        QFile file(whole);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(text);
        // The text has to be written out before the time is set, as a later write would make the
        // file new again.
        file.flush();
        file.setFileTime(clock.now().addDays(-daysOld), QFile::FileModificationTime);
    }
    // Keeps the order of the results, which the tests compare too.
    QStringList found() {
        QStringList names;
        for (const FileHit &hit : io.model().everyday().fileResults())
            names += hit.name;
        return names;
    }

    QTemporaryDir home, elsewhere;
    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    FileSkill skill{io, *desktop.applications};
};

TEST_F(FileRequests, FindByNameThenByText) {
    struct {
        const char *query;
        FileKind kind;
        QStringList names;
    } const cases[] = {
        {"contratto", FileKind::pdf, {"Contratto_2026.PDF", "contratto vecchio.pdf"}},
        {"contratto 2026", FileKind::any, {"Contratto_2026.PDF"}},
        {"mare", FileKind::image, {"Mare al tramonto.jpeg"}},
        {"fatture", FileKind::folder, {"fatture"}},
        {"cafe pagato", FileKind::any, {"letter.txt"}},
        {"$(notes); *", FileKind::any, {"$(x) notes"}},
        {"", FileKind::image, {"Mare al tramonto.jpeg"}},
        {"", FileKind::any, {}},
        {"unicorn", FileKind::any, {}},
        {"fatture", FileKind::spreadsheet, {"Fattura maggio.ods"}},
        {"porte", FileKind::any, {}},
        {"I downloaded yesterday", FileKind::any, {"x91.zip"}},
        {"che ho scaricato", FileKind::any, {"x91.zip", "manual.pdf"}},
        {"di ieri", FileKind::document, {"contratto.txt"}},
    };
    for (const auto &[query, kind, names] : cases) {
        runTask(skill.find(query, kind));
        EXPECT_EQ(found(), names) << query;
    }
}

TEST_F(FileRequests, AreAnswered) {
    const DeedOutcome outcome = runTask(skill.find("contratto", FileKind::pdf));
    EXPECT_EQ(outcome.text, "1. Contratto_2026.PDF — Documents — 2 days ago\n"
                            "2. contratto vecchio.pdf — old — 400 days ago");
    // find() doesn't speak itself: it returns the list as text and a shorter sentence as the
    // answer.
    EXPECT_TRUE(io.spoken.isEmpty());
    EXPECT_TRUE(io.model().notch().isExpanded());
    EXPECT_EQ(io.model().notch().page(), NotchPage::files);

    EXPECT_EQ(outcome.answer, "I found 2 files, the first is Contratto_2026.PDF.");
    EXPECT_EQ(runTask(skill.find("unicorn", FileKind::any)).answer,
              "I can't find files for “unicorn”.");
    EXPECT_FALSE(io.model().notch().isExpanded()) << "the page has nothing left to show";
}

TEST_F(FileRequests, EndWithANewerOne) {
    QString outcome;
    // The skill and the outcome are parameters, not captures, so the coroutine keeps its own
    // references to them.
    const auto find = [](FileSkill &skill, QString &outcome) -> Task<> {
        outcome = (co_await skill.find("contratto", FileKind::any)).text;
    };
    // Starts the older search without waiting for its end, so that the next one overtakes it. It
    // must then finish with a notice and leave the newer results alone.
    const TaskSlot older(find(skill, outcome));
    runTask(skill.find("mare", FileKind::any));
    EXPECT_EQ(outcome, "a newer search has begun");
    EXPECT_EQ(found(), QStringList("Mare al tramonto.jpeg"));
}

TEST_F(FileRequests, OnlyShowPrograms) {
    // make() sets no permission to execute, so these are told by ending or content: "installer"
    // has no ending, and the last ending of "bill.pdf.desktop" counts. They are revealed in their
    // folder, not started.
    for (const char *name : {"setup.EXE", "game.jar", "bill.pdf.desktop", "installer"}) {
        make(name, 1, "#!/bin/sh\n");
        const QString path = home.filePath(name);
        runTask(skill.open(path));
        EXPECT_EQ(desktop.takeNotes(), QStringList("reveal " + path));
    }
}

TEST_F(FileRequests, OpenWhatWasFound) {
    // "open it" means something only once a search has put its results into the history.
    EXPECT_FALSE(io.history().goOn("open it"));
    runTask(skill.find("contratto", FileKind::pdf));
    EXPECT_TRUE(io.history().goOn("open it"));

    const QString documents = "open file://" + home.path() + "/Documents/";
    // Joins what was opened and what was said, less the common folder. Index 0 is the first hit
    // and -1 the last, and the words look among the hits before they start a new search.
    const auto opened = [&](std::optional<int> index, std::optional<QString> query) {
        io.spoken.clear();
        runTask(skill.open(deed::OpenResult{index, query}));
        return (desktop.takeNotes() + io.spoken).join('|').remove(documents);
    };
    EXPECT_EQ(opened(0, {}), "Contratto_2026.PDF");
    EXPECT_FALSE(io.model().notch().isExpanded());
    EXPECT_EQ(io.toast(), "Opening Contratto_2026.PDF");
    EXPECT_EQ(opened(-1, {}), "old/contratto%20vecchio.pdf");
    EXPECT_EQ(opened(5, {}), "There's no such result.");
    EXPECT_EQ(opened({}, "vecchio"), "old/contratto%20vecchio.pdf");
    EXPECT_EQ(opened({}, "letter"), "letter.txt") << "a new search";
    // The result outlives its file, so opening has to notice that it's gone. With neither index
    // nor words, the hit from the search before is meant.
    QFile::remove(home.path() + "/Documents/letter.txt");
    EXPECT_EQ(opened({}, {}), "I can't find letter.txt.");
    desktop.fault = Error::Code::notFound;
    EXPECT_EQ(opened({}, "mare"), "No program opens Mare al tramonto.jpeg.");
}

} // namespace
