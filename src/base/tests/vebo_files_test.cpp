/*
 * Checks how JSON files are saved and loaded, in a temporary folder made anew for each test of the
 * fixture, and how dates are written as text. The names in the folder show what a save or a load
 * has left behind.
 */
#include "base/vebo_files.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>
#include <sys/resource.h>
#include <unistd.h>

using namespace vebo;

namespace {

class VeboFilesTest : public testing::Test {
protected:
    QTemporaryDir folder;
    QString path = folder.filePath("facts.json");

    static QJsonDocument number(int value) {
        return QJsonDocument(QJsonObject{{"b", 1}, {"a", value}});
    }
    QStringList names() const { return QDir(folder.path()).entryList(QDir::Files, QDir::Name); }
    void write(const QByteArray &bytes) const {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(bytes);
    }
};

} // namespace

TEST_F(VeboFilesTest, ReplacesTheWholeFileForItsUserAlone) {
    ASSERT_TRUE(VeboFiles::save(number(1), path));
    ASSERT_TRUE(VeboFiles::save(number(2), path));
    EXPECT_EQ(VeboFiles::load(path).value()["a"].toInt(), 2);
    EXPECT_EQ(names(), QStringList("facts.json"));
    EXPECT_EQ(QFile::permissions(path) & (QFile::ReadGroup | QFile::ReadOther), 0);
    EXPECT_EQ(VeboFiles::load(path + "x").error().code, Error::Code::notFound);
}

TEST_F(VeboFilesTest, SetsAsideWhatItCannotRead) {
    write("{ \"a\": 1, \"b");
    EXPECT_EQ(VeboFiles::load(path).error().code, Error::Code::invalid);
    ASSERT_TRUE(VeboFiles::save(number(1), path));
    write("");
    EXPECT_EQ(VeboFiles::load(path).error().code, Error::Code::invalid);
    // The second broken file gets a number because the first still has the plain name, so neither
    // is lost.
    EXPECT_EQ(names(), QStringList({"facts.json.bad", "facts.json.bad2"}));
}

TEST_F(VeboFilesTest, KeepsTheOldFileWhenTheDiskIsFull) {
    ASSERT_TRUE(VeboFiles::save(number(1), path));
    // A limit on the size of files fails a write half-way, as a full disk does.
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // By default this signal ends the process when a write goes past the limit; ignored, it lets
    // the write fail with an error.
    signal(SIGXFSZ, SIG_IGN);
    // 1000 bytes are too few for the 5000 letters below. The hard limit stays as it was, so that
    // the soft one can be raised again.
    const rlimit small{1000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    const auto saved = VeboFiles::save(QJsonDocument(QJsonObject{{"a", QString(5000, 'x')}}), path);
    setrlimit(RLIMIT_FSIZE, &before);

    EXPECT_FALSE(saved);
    EXPECT_EQ(VeboFiles::load(path).value()["a"].toInt(), 1);
    EXPECT_EQ(names(), QStringList("facts.json"));
}

TEST_F(VeboFilesTest, SaysSoWhenItCannotWrite) {
    // A folder that is gone refuses even root, whom permissions don't stop.
    EXPECT_FALSE(VeboFiles::save(number(1), folder.filePath("gone/facts.json")));
}

TEST(VeboFiles, DatesKeepTheirSecond) {
    const QDateTime date(QDate(2026, 12, 11), QTime(0, 20, 31), Qt::OffsetFromUTC, 3600);
    // 00:20:31 at one hour ahead of UTC is 23:20:31 of the day before.
    EXPECT_EQ(VeboFiles::fromDate(date), "2026-12-10T23:20:31Z");
    // Dates compare by their instant, so the one read as UTC equals the one with an offset.
    EXPECT_EQ(VeboFiles::toDate("2026-12-10T23:20:31Z"), date);
    EXPECT_EQ(VeboFiles::dayKey(QDate(2026, 3, 5)), "2026-03-05");
}
