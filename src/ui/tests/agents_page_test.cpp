/*
 * Taps through the agents page in a real view and checks what it asks for and what it shows. The
 * fixture registers `Asked` as the receiver of the page's actions and turns the notch to that
 * page; the tests then change the model or the shared settings and watch the view follow. The
 * second test reads the drawn page with a barcode reader.
 */
#include <QProcess>
#include <QTemporaryDir>

#include "model/jobs/hook_actions.h"
#include "model/jobs/phone_actions.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "testing/run_task.h"
#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

// Only notes each request and changes no state, so a test has to set the outcome itself.
struct Asked : QObject, HookActions, PhoneActions {
    void connectHooks() override { asked += "connect"; }
    void disconnectHooks() override { asked += "disconnect"; }
    void setPhoneApprovals(bool on) override { asked += on ? "phone on" : "phone off"; }
    void sendPhoneTest() override { asked += "test"; }

    QStringList asked;
};

struct AgentsPage : testing::Test {
    AgentsPage() {
        view.model.addActions(&actions);
        view.model.notch().setPage(NotchPage::agents);
        // The router starts from the home page; its headline must be gone before a test taps
        // anything.
        EXPECT_TRUE(waitUntil([&] { return view.items("home.headline").isEmpty(); }));
    }
    // The settings are shared by the whole process and would carry the switch into the next test.
    ~AgentsPage() override { Settings::shared().setNtfyEnabled(false); }

    ShownView view{R"(
        Rectangle {
            width: 580; height: 700
            color: "black"
            PageRouter { anchors.fill: parent; pageHeight: 700; heightAround: 0 }
        })"};
    Asked actions;
};

TEST_F(AgentsPage, PassesOnWhatIsTapped) {
    view.tap(view.item("agents.connectChip"));
    // Plays the part of the real action, after which the same chip asks to disconnect.
    view.model.jobs().setHooksConnected(true);
    view.tap(view.item("agents.connectChip"));
    view.tap(view.item("agents.phone"));
    // The test chip exists only while phone messages are enabled.
    EXPECT_TRUE(view.items("agents.testChip").isEmpty());
    Settings::shared().setNtfyEnabled(true);
    view.tap(view.item("agents.testChip"));
    view.model.notch().showToast({"Test sent"}, 2s);
    EXPECT_EQ(view.item("toast.title").property("text"), "Test sent");
    view.tap(view.item("agents.phone"));
    EXPECT_EQ(actions.asked,
              QStringList({"connect", "disconnect", "phone on", "test", "phone off"}));

    // The starting value isn't fixed here, so the test only expects it to flip.
    const bool announces = Settings::shared().announceExternal();
    view.tap(view.item("announceExternal"));
    EXPECT_NE(Settings::shared().announceExternal(), announces);
}

TEST_F(AgentsPage, APhoneCanReadTheAddressFromIt) {
    Settings::shared().setNtfyServer("https://ntfy.example.org/");
    Settings::shared().setNtfyTopic("vebo-7k2m9qa4x1c8v5b3n6d0f2gh");
    Settings::shared().setNtfyEnabled(true);
    const QTemporaryDir folder;
    ASSERT_TRUE(view.draw().save(folder.filePath("page.png")));

    QProcess reader;
    reader.start("zbarimg", {"--quiet", "--raw", "--nodbus", folder.filePath("page.png")});
    ASSERT_TRUE(reader.waitForFinished());
    // The server already ends in a slash, and the address must not get a second one. The line
    // break comes from the reader.
    EXPECT_EQ(reader.readAll(), "https://ntfy.example.org/vebo-7k2m9qa4x1c8v5b3n6d0f2gh\n");
}

} // namespace
