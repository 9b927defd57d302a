/*
 * Runs an UpdateNotifier against a local HTTP server and checks what reaches the setup model, the
 * toast and the fake desktop. The server reads status and body when a request arrives, so a test
 * changes them before it starts a check. One test goes through start() and the manual clock; the
 * others that need the notifier run its tasks directly, and the last one checks how UpdateFeed
 * picks its address.
 */
#include "skills/updates/update_notifier.h"

#include <QJsonDocument>

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/setup_state.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "skills/updates/update_feed.h"
#include "testing/http_server.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A feed with the next build, and these changes.
QByteArray feed(const QJsonObject &changes = {}) {
    // One above the running build, so the feed stays newer whatever build the tests are compiled
    // as. The key "unknown" shows that a field the notifier doesn't know spoils nothing.
    QJsonObject json{{"version", "2.0"},
                     {"build", UpdateFeed::currentBuild() + 1},
                     {"url", "https://example.org/vebo"},
                     {"sha256", "00"},
                     {"size", 1},
                     {"minimumSystemVersion", "12"},
                     {"unknown", true}};
    // A change replaces the default of the same key, so each case differs from a good feed in one
    // place.
    for (const QString &key : changes.keys())
        json[key] = changes[key];
    return QJsonDocument(json).toJson();
}

struct Updates : testing::Test {
    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    QByteArray status = "200 OK", body = feed();
    HttpServer site{[this](const QByteArray &, QTcpSocket &connection) {
        connection.write("HTTP/1.1 " + status + "\r\nContent-Length: " +
                         QByteArray::number(body.size()) + "\r\n\r\n" + body);
    }};
    UpdateNotifier updates{io, *desktop.applications, site.url()};

    Updates() {
        Settings::shared().setLocaleID("en-US");
        // Settings are shared by all tests of the process: a build announced in an earlier one
        // would keep the toast away here.
        Settings::shared().setAnnouncedBuild(0);
    }
};

TEST_F(Updates, ANewerBuildIsAnnouncedOnceAndShownEveryDay) {
    updates.start();
    ASSERT_TRUE(waitUntil([&] { return io.model().setup().update(); }));
    EXPECT_EQ(io.toast(), "Vebo 2.0 is available: download it from Settings → General.");

    // Emptied so that the second wait can only end through a new check, which comes when 23 + 1
    // hours have passed.
    io.model().setup().setUpdate({});
    clock.sleep(23h);
    clock.advance(1h);
    ASSERT_TRUE(waitUntil([&] { return io.model().setup().update(); }));
    EXPECT_EQ(io.toast(), "");
}

TEST_F(Updates, AnyOtherAnswerLeavesNoTrace) {
    // Among them are a build equal to the running one, a number too large for an integer, a number
    // given as a string, and addresses that aren't https.
    const std::pair<QByteArray, QByteArray> answers[] = {
        {"500 No", feed()},
        {"200 OK", "<html>"},
        {"200 OK", "[]"},
        {"200 OK", feed({{"build", UpdateFeed::currentBuild()}})},
        {"200 OK", feed({{"build", 1e30}})},
        {"200 OK", feed({{"build", "99"}})},
        {"200 OK", feed({{"sha256", QJsonValue::Null}})},
        {"200 OK", feed({{"url", ""}})},
        {"200 OK", feed({{"url", "http://example.org/vebo"}})},
        {"200 OK", feed({{"url", "file:///bin/sh"}})},
        {"200 OK", feed({{"notes", 3}})},
    };
    for (const auto &answer : answers) {
        std::tie(status, body) = answer;
        runTask(updates.check());
        EXPECT_FALSE(io.model().setup().update() || io.model().notch().toast()) << body.constData();
    }
}

TEST_F(Updates, TheBrowserOpensTheAddressOfANewerBuild) {
    // Before a check there is no address to open. The single note expected below shows that this
    // first call did nothing.
    runTask(updates.downloadUpdate());
    runTask(updates.check());
    runTask(updates.downloadUpdate());
    EXPECT_EQ(desktop.takeNotes(), QStringList("open https://example.org/vebo"));
}

TEST(UpdateFeed, AStandInMustBeOnThisMachine) {
    EXPECT_EQ(UpdateFeed::address("http://127.0.0.1:8/a"), QUrl("http://127.0.0.1:8/a"));
    // An https address on another host is passed over: the result is the same as for an empty
    // argument.
    EXPECT_EQ(UpdateFeed::address("https://example.org/a"), UpdateFeed::address({}));
}

} // namespace
