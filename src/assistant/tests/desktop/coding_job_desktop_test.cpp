#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QTemporaryDir>

#include "agents/tests/repository.h"
#include "testing/stand_in.h"
#include "testing/vebo_test.h"

using namespace vebo;

namespace {

/// The user of a coding agent, who sees the notch in the pictures that it takes of itself.
class CodingJobTest : public VeboTest {
protected:
    const Repository project;
    const QTemporaryDir pictures;
    const QString home = QDir::homePath();

    void SetUp() override {
        project.write("a.txt", "1\n");
        project.commitAll();
        project.write(".fake-claude", "ask Bash npm test; question; write done.txt x; text Done.");
        QDir(home).mkpath("Desktop/workspace");
        QDir(home).mkpath(".local/bin");
        QFile::link(project.path(), home + "/Desktop/workspace/orto");
        QFile::link(standIn("fake-claude"), home + "/.local/bin/claude");
    }
    void TearDown() override {
        VeboTest::TearDown();
        QFile::remove(home + "/.local/bin/claude");
    }

    void startWith(const QString &request) {
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("VEBO_COMMAND", request);
        environment.insert("VEBO_SNAPSHOT_DIR", pictures.path());
        start(environment);
    }

    /// Looks at the next picture.
    void look() {
        const QString next =
            pictures.filePath(QString("live-%1.json").arg(seen_, 2, 10, QChar('0')));
        ASSERT_TRUE(waitUntil([&] {
            QFile file(next);
            items_ = file.open(QFile::ReadOnly)
                         ? QJsonDocument::fromJson(file.readAll())["items"].toArray()
                         : QJsonArray();
            return !items_.isEmpty();
        }));
        ++seen_;
    }
    QJsonObject item(const QString &name) const {
        for (const QJsonValue &item : items_)
            if (item["name"] == name && item["visible"].toBool())
                return item.toObject();
        return {};
    }
    void click(const QString &name) {
        const QJsonObject shown = item(name);
        ASSERT_FALSE(shown.isEmpty()) << name.toStdString();
        const QPointF middle(shown["x"].toDouble() + shown["width"].toDouble() / 2,
                             shown["y"].toDouble() + shown["height"].toDouble() / 2);
        user.click(QPoint(360, 0) + middle.toPoint()); // the notch's window is in the middle
    }
    /// Until another card is there: what is asked just now takes no answer for a moment.
    template <typename Answer>
    void answer(const QString &title, Answer give) {
        const auto isAsked = [&] { return item("permissionCard.title")["text"] == title; };
        for (int looks = 0; looks < 10 && !isAsked(); ++looks)
            look();
        ASSERT_TRUE(isAsked()) << title.toStdString();
        for (int tries = 0; tries < 3 && isAsked(); ++tries) {
            give();
            look();
        }
        EXPECT_FALSE(isAsked()) << title.toStdString();
    }

private:
    int seen_ = 0;
    QJsonArray items_;
};

} // namespace

TEST_F(CodingJobTest, IsAskedForAnswersByHandAndEnds) {
    startWith("claude code, fix the tests in project orto");
    answer("Claude Code wants to use Bash", [&] { click("permissionCard.allow"); });
    answer("Claude Code asks you · 1/3", [&] { click("question.option.1"); });
    answer("Claude Code asks you · 2/3", [&] {
        click("question.option.0");
        click("permissionCard.send");
    });
    answer("Claude Code asks you · 3/3", [&] {
        click("question.field.input");
        user.type("notes");
        user.press({"Return"});
    });
    EXPECT_TRUE(waitUntil([&] { return QFile::exists(project.path() + "/done.txt"); }));
}
