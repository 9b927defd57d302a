/*
 * Taps through the settings and onboarding pages and compares the page with the shared Settings
 * object. A switch or choice is found by a name that is also the name of its property in Settings,
 * so one string serves for the item and the value. These settings outlive each test, which is why
 * values that a tap changed are put back. Pages replace each other over time, and the tests wait
 * for that before they search for items.
 */
#include "model/notch/notch.h"
#include "model/state/brains_state.h"
#include "model/state/setup_state.h"
#include "testing/run_task.h"
#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

/// Tall enough for all of a page.
struct SettingsPages : testing::Test {
    Settings &settings = Settings::shared();
    ShownView view{R"(
        PageRouter { width: 584; height: 2000; pageHeight: 2000; heightAround: 0 })"};

    SettingsPages() { settings.setLocaleID("en-US"); }
    // Put back here as well, since one test changes the language and later tests compare English
    // texts.
    ~SettingsPages() override { settings.setLocaleID("en-US"); }

    void show(NotchPage page) {
        view.model.notch().setPage(page);
        // While pages change, the former one can still be there. A single scroll area and no
        // headline from the home page mean that only one page of rows is left.
        EXPECT_TRUE(waitUntil([&] {
            return view.items("rows.scroll").size() == 1 && view.items("home.headline").isEmpty();
        }));
    }
    QString text(const char *name) { return view.item(name).property("text").toString(); }
};

TEST_F(SettingsPages, EverySwitchFlipsItsSettingAndKeepsItsItem) {
    const std::pair<NotchPage, std::vector<const char *>> pages[] = {
        {NotchPage::voice,
         {"mediaGuard", "pauseWakeOnCalls", "listenAfterReply", "wakeWordEnabled"}},
        {NotchPage::ai, {"fullAuto", "returnToPreviousApp"}},
        {NotchPage::general,
         {"petScenes", "notchRing", "earcons", "launchAtLogin", "dictationHotKey", "holdToTalk",
          "morningBriefing", "codexDrawing"}},
        {NotchPage::privacy, {"onlineVision", "pauseWakeOnCalls"}},
    };
    for (const auto &[page, switches] : pages) {
        show(page);
        for (const char *name : switches) {
            QQuickItem &item = view.item(name);
            const bool before = settings.property(name).toBool();
            // Two taps, there and back, so the setting ends as it began: from true it goes to
            // false and then to true.
            for (const bool expected : {!before, before}) {
                view.tap(item);
                EXPECT_EQ(settings.property(name), expected) << name;
                EXPECT_EQ(item.property("isOn"), expected) << name;
                // Changing the setting must not build the row anew. The reference above would then
                // point to an item on its way out, so the test stops here.
                ASSERT_EQ(&view.item(name), &item) << name;
            }
        }
    }
}

TEST_F(SettingsPages, AChoiceWritesItsValueInItsType) {
    const struct {
        NotchPage page;
        const char *setting;
        // The value at the right end of the control, which need not be the largest: for the idle
        // minutes it is -1.
        QVariant last;
    } choices[] = {
        {NotchPage::voice, "spokenReplies", "off"}, {NotchPage::voice, "micAwayMinutes", 0},
        {NotchPage::voice, "speechRate", 260.0},    {NotchPage::ai, "brainMode", "pro"},
        {NotchPage::ai, "defaultTarget", "gemini"}, {NotchPage::ai, "brainIdleMinutes", -1},
        {NotchPage::general, "mascot", "classic"}};
    for (const auto &[page, setting, last] : choices) {
        show(page);
        const QVariant before = settings.property(setting);
        const QList<QQuickItem *> sliders =
            view.items(QByteArray(setting).append(".slider").constData());
        QQuickItem &item = sliders.isEmpty() ? view.item(setting) : *sliders.first();
        // Aims at the right end: in a width of 300, x = 280 falls into the last choice, while a
        // slider is tapped at 299 to reach its maximum.
        view.tap(item, {item.width() - (sliders.isEmpty() ? 20 : 1), item.height() / 2});
        EXPECT_EQ(settings.property(setting), last) << setting;
        // The next choices and tests begin with the value that was there before.
        settings.setProperty(setting, before);
    }
}

TEST_F(SettingsPages, ItalianRelabelsThePageAtOnce) {
    show(NotchPage::onboarding);
    // The first step has nothing to go back to.
    EXPECT_TRUE(view.items("onboarding.back").isEmpty());
    // The point lies on the choice for Italian. The page is not shown anew afterwards, so its
    // texts have to follow by themselves.
    view.tap(view.item("localeID"), {30, 10});
    EXPECT_EQ(text("onboarding.greeting.title"), "Ciao, sono Vebo");
    EXPECT_EQ(text("onboarding.next"), "Avanti");
}

TEST_F(SettingsPages, OneProviderAtATimeIsUnfolded) {
    // Groq is the one provider with a row in the model, and the only one below that offers to
    // remove a key.
    view.model.brains().setBrainRows({{.id = "groq"}});
    show(NotchPage::ai);
    const auto chipsAfter = [&](const char *header) {
        view.tap(view.item(header));
        // The provider that was open folds up over time, so its chips could be counted too if this
        // did not wait.
        EXPECT_TRUE(waitUntil([&] { return view.items("provider.steps").size() <= 1; }));
        return std::pair(view.items("provider.paste").size(), view.items("provider.remove").size());
    };
    EXPECT_EQ(chipsAfter("provider.groq.header"), std::pair(1ll, 1ll));
    EXPECT_EQ(chipsAfter("provider.gemini.header"), std::pair(1ll, 0ll));
    EXPECT_EQ(chipsAfter("provider.kilo.header"), std::pair(0ll, 0ll)) << "it needs no key";
    // A second tap on the open provider folds it, and none is left open.
    view.tap(view.item("provider.kilo.header"));
    EXPECT_TRUE(view.items("provider.steps").isEmpty());
}

TEST_F(SettingsPages, ADownloadShowsHowFarItIsAndThatItFailed) {
    view.model.setup().setOnboardingStep(2);
    view.model.brains().setBrainState({LocalBrainStatus::State::missingModel, "m"});
    // The percentage is cut, not rounded: 0.427 shows as 42%, where rounding would give 43%.
    view.model.brains().setPullFraction(0.427);
    show(NotchPage::onboarding);
    EXPECT_EQ(text("local.progress"), "42%");
    // While a fraction is set, progress takes the place of the download button.
    EXPECT_TRUE(view.items("local.download").isEmpty());

    // Without a fraction no download is running, so the button returns and the toast tells of the
    // failure.
    view.model.brains().setPullFraction({});
    view.model.notch().showToast({"Download failed", "xmark"}, 3s);
    EXPECT_EQ(text("toast.title"), "Download failed");
    EXPECT_EQ(text("local.download"), "Download the model");
}

} // namespace
