/*
 * Drives a chat application's window through a fake desktop and checks that a prompt gets there
 * and its reply comes back. The first tests feed the parts that judge text fields, find the reply
 * and gather the shown text with tables and small trees. The others use a fixture in which start()
 * runs the provider and waitFor() takes turns: showWindow() lets the pretended application react
 * to the last note of the desktop, then the clock moves and the run looks again. Events and
 * desktop notes are kept as strings, so order can be compared as well as content.
 */
#include "agents/providers/desktop_chat/composer_heuristics.h"
#include "agents/providers/desktop_chat/desktop_chat_provider.h"
#include "agents/providers/desktop_chat/reply_extractor.h"
#include "agents/tests/provider_fixture.h"
#include "model/settings.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_screen.h"
#include "platform/fake/played_wayland.h"

using namespace vebo;

namespace {

using Role = UINode::Role;

ShownText text(const QString &words) {
    return {ShownText::Kind::text, words};
}
ShownText button(const QString &label) {
    return {ShownText::Kind::button, label};
}
const ShownText field{ShownText::Kind::field};

/// A chat application in the window 7, behind an editor in which the user works.
struct DesktopChat : testing::Test {
    ManualClock clock;
    FakeDesktop desktop;
    // Read through a lambda when the run asks, so a test can lock the screen after the tools were
    // made.
    bool isLocked = false;
    std::shared_ptr<ChatTools> tools = std::make_shared<ChatTools>(ChatTools{
        .clock = clock,
        .desktop = desktop,
        .installed = {},
        .isScreenLocked = [this] { return isLocked; },
        .click =
            [this](QPointF point) {
                // A click gives the field the keyboard; the next showWindow() then draws the
                // composer as focused.
                takesKeyboard = true;
                return ready(desktop.perform(QString("click %1,%2").arg(point.x()).arg(point.y())));
            }});
    AIProvider provider = chatProvider(AITarget::chatgpt, tools);
    std::shared_ptr<AIRun> run;
    QStringList events;

    // How the application behaves
    bool takesKeyboard = true;
    // When false, a paste is noted by the desktop but its text doesn't show up in the field.
    bool takesPaste = true;
    // What stands between the search field and the composer; sent prompts and replies are appended
    // here.
    std::vector<UINode> thread{fakeNode(Role::text, "Hello. How can I help you?")};
    QStringList reply{"Boil the pasta until it is done."};

    DesktopChat() {
        setUserLanguage(Language::english);
        Settings::shared().setReturnToPreviousApp(true);
        desktop.installed = {{.path = "/apps/chatgpt.desktop", .windowClasses = {"chatgpt"}}};
        const QRectF frame(0, 0, 800, 600);
        // The first window of the list is the one in front. Window 3 is the user's editor, to
        // which the run returns at the end.
        desktop.openWindows = {{.id = 3, .classes = {"editor"}, .frame = {900, 0, 500, 600}},
                               {.id = 7, .classes = {"chatgpt"}, .frame = frame}};
        // The user's own clipboard, which has to be there again after a prompt was delivered.
        desktop.clipboard = "mine";
        desktop.screen->contents["/Message"] = "";
    }

    // Returns the provider's error if it doesn't start at all. Failures after that arrive as
    // events, so a test for them needs waitFor().
    Result<> start(const QString &prompt, RunOptions options = {}) {
        const auto started = runTask(provider(prompt, options, [this](const AIEvent &event) {
            events += std::visit(Shown(), event);
        }));
        if (!started)
            return std::unexpected(started.error());
        run = *started;
        return {};
    }

    /// Lets the application do what it has been told, until the run says this or a minute is over.
    void waitFor(const QString &event) {
        // 600 steps of 100 ms make the minute. The window is drawn before the clock moves, so that
        // the run's next look finds the effect of its last command.
        for (int steps = 0; steps < 600 && !events.contains(event); ++steps) {
            showWindow();
            clock.advance(100ms);
        }
        EXPECT_TRUE(events.contains(event)) << events.join(" | ").toStdString();
    }

    void showWindow() {
        // Without any notes, value(-1) gives an empty string, and none of the reactions below
        // applies.
        const QString last = desktop.notes.value(desktop.notes.size() - 1);
        // The last note stays the same over several calls. Without the look at the first window,
        // the second call would move the editor to the front again.
        if (last == "activate 7" && desktop.openWindows.first().id != 7)
            desktop.openWindows.move(1, 0);
        QString &content = desktop.screen->contents["/Message"];
        // "paste " has six characters, so mid(6) is the pasted text. The look at the end of the
        // content keeps one paste from being entered again at each call. After Ctrl+A the text
        // replaces what was there; otherwise it is appended.
        if (last.startsWith("paste ") && takesPaste && !content.endsWith(last.mid(6)))
            content = (desktop.notes.contains("press Ctrl+A") ? "" : content) + last.mid(6);
        // Sends the field's content as a message and lets the reply follow at once. Clearing the
        // field makes this happen once for a Return, though the note is seen again at later calls.
        if (last == "press Return" && !content.isEmpty()) {
            thread.push_back(fakeNode(Role::other, {}, {}, {fakeNode(Role::text, content)}));
            for (const QString &line : reply)
                thread.push_back(fakeNode(Role::other, {}, {}, {fakeNode(Role::text, line)}));
            content.clear();
        }
        UINode composer = fakeNode(Role::field, "Message", QRectF(100, 20, 400, 40));
        composer.isFocused = takesKeyboard;
        // A second field that comes first in the tree: the run has to pick the composer by its
        // label and not by its place.
        std::vector<UINode> all{fakeNode(Role::field, "Search", QRectF(0, 500, 90, 40))};
        all.insert(all.end(), thread.begin(), thread.end());
        all.push_back(composer);
        desktop.screen->controls[7] = fakeNode(Role::webArea, "Chat", {}, all);
    }
};

} // namespace

TEST(ComposerHeuristics, KnowsTheFieldForMessages) {
    const struct {
        bool isMultiLine;
        QStringList labels;
        std::optional<int> score;
    } cases[] = {
        {true, {"Message ChatGPT"}, 4},
        {false, {"ASK anything…"}, 3},
        {true, {}, 1},
        {false, {"Name"}, std::nullopt},
        {true, {"Search", "Message"}, std::nullopt},
        {true, {"Cerca"}, std::nullopt},
        {true, {"Curl command"}, std::nullopt},
        {false, {"Tasks"}, 3},
    };
    for (const auto &[isMultiLine, labels, score] : cases)
        EXPECT_EQ(ComposerHeuristics::score(isMultiLine, labels), score)
            << labels.join('|').toStdString();
}

TEST(ComposerHeuristics, SeesThatAPromptHasArrived) {
    const QString prompt = "Perché «il» cielo è\nblu, e non rosso?";
    // Letter case, accents, quotation marks, the line break and the closing question mark may
    // differ, and more text may follow the prompt.
    for (const char *content :
         {"perche \"il\" CIELO e blu, e non rosso", "Perché il cielo è blu, e non rosso? E poi"})
        EXPECT_TRUE(ComposerHeuristics::promptLanded(content, prompt));
    EXPECT_FALSE(ComposerHeuristics::promptLanded("Ask anything", prompt));
    EXPECT_FALSE(ComposerHeuristics::promptLanded(std::nullopt, prompt));
    // Without a letter or digit there is nothing to compare, so even equal texts don't count as an
    // arrival.
    EXPECT_FALSE(ComposerHeuristics::promptLanded("?!", "?!"));
}

TEST(ReplyExtractor, FindsTheReplyToThePrompt) {
    const QString ask = "What grows here?";
    // 160 characters, of which the application shows the first 80 and an ellipsis: a shortened
    // prompt has to be recognised, too.
    const QString longAsk = QString("why ").repeated(40);
    const ShownText reply = text("Tomatoes, basil and mint grow here.");
    // No state means that the prompt wasn't found among the shown texts. The flag after the text
    // says that the reply is still being written, which a stop button tells. Status lines, labels
    // of buttons, times and the name of the model next to the field are not part of the reply.
    const struct {
        QString prompt;
        std::vector<ShownText> shown;
        std::optional<ReplyState> state;
    } cases[] = {
        {ask,
         {text(ask), text("Thinking"), reply, button("Stop generating")},
         {{reply.text, true}}},
        {ask, {text(ask), reply, text("Copy"), text("Retry"), text("10:42 PM")}, {{reply.text}}},
        {ask, {text(ask), reply, text("GPT five"), field}, {{reply.text}}},
        {ask, {text(ask), text("Thought for 3 seconds"), text("Basil.")}, {{"Basil."}}},
        // Of a list that ends the reply, nothing is lost.
        {ask,
         {text(ask), reply, text("basil"), text("mint"), button("Copy"), text("GPT five"), field},
         {{reply.text + "\nbasil\nmint"}}},
        {ask, {text(ask), text("Old reply, long enough."), text(ask), reply}, {{reply.text}}},
        {longAsk, {text(longAsk.left(80) + "… Show more"), reply}, {{reply.text}}},
        {ask, {text("You said: " + ask), reply}, {{reply.text}}},
        {ask, {text("Something else"), reply}, std::nullopt},
        {ask, {text(ask), field, text("Below, there is more."), button("Stop")}, {{"", true}}},
        {"?", {text("?")}, std::nullopt},
    };
    for (const auto &[prompt, shown, state] : cases)
        EXPECT_EQ(ReplyExtractor::state(shown, prompt), state);
}

TEST(ShownText, KeepsTheWordsOfALineTogether) {
    const auto words = [](const QString &text) { return fakeNode(Role::text, text); };
    const auto group = [](std::vector<UINode> inner) {
        return fakeNode(Role::other, {}, {}, std::move(inner));
    };
    // Pieces in one group form one line: "Add ", the nested "black pepper" and "." become "Add
    // black pepper.", while two links beside each other are joined with a space. Buttons and
    // fields stay entries of their own, since the reply is judged by them.
    const UINode page = fakeNode(
        Role::webArea, "Chat", {},
        {group({words("Add "), fakeNode(Role::text, {}, {}, {words("black pepper")}), words(".")}),
         group({words("• "), group({words("400 g of pasta")})}),
         group({fakeNode(Role::link, "Home"), fakeNode(Role::link, "About")}),
         fakeNode(Role::button, "Copy"), fakeNode(Role::field, "Message")});
    EXPECT_EQ(ShownText::of(page), (std::vector{text("Add black pepper."), text("• 400 g of pasta"),
                                                text("Home About"), button("Copy"), field}));
}

TEST_F(DesktopChat, CarriesAPromptThereAndTheReplyBack) {
    ASSERT_TRUE(start("A recipe, please", {.newChat = true}));
    waitFor("finished - -");
    EXPECT_EQ(events, (QStringList{"started -", "Sent ChatGPT",
                                   "so far Boil the pasta until it is done.", "finished - -"}));
    // The order is the point: the clipboard is given back after the paste and before Return, and
    // the editor comes to the front once the prompt is sent.
    EXPECT_EQ(desktop.notes,
              (QStringList{"activate 7", "press Ctrl+N", "focus /Message", "paste A recipe, please",
                           "clipboard back", "press Return", "activate 3"}));
    EXPECT_EQ(desktop.clipboard, "mine");
}

TEST_F(DesktopChat, PressesNoReturnWhenThePasteIsSwallowed) {
    takesPaste = false;
    ASSERT_TRUE(start("A recipe, please"));
    waitFor("failed Couldn't see the text in ChatGPT's field — nothing was sent");
    EXPECT_FALSE(desktop.notes.contains("press Return"));
    // The prompt stays on the clipboard here, unlike after a delivery, so the user can paste it by
    // hand.
    EXPECT_EQ(desktop.clipboard, "A recipe, please");
}

TEST_F(DesktopChat, ClicksIntoAFieldThatDoesNotTakeTheKeyboard) {
    takesKeyboard = false;
    ASSERT_TRUE(start("A recipe, please"));
    waitFor("Sent ChatGPT");
    // The middle of the composer: 100 + 400 / 2 = 300 and 20 + 40 / 2 = 40.
    EXPECT_EQ(desktop.notes.filter("click"), QStringList("click 300,40"));
}

TEST_F(DesktopChat, LeavesThePromptOnTheClipboardWithoutAField) {
    ASSERT_TRUE(start("A recipe, please"));
    // Five seconds in all. waitFor() would be of no use here, because its showWindow() draws the
    // very field that must be missing.
    for (int tries = 0; tries < 50; ++tries) // its window shows nothing
        clock.advance(100ms);
    EXPECT_EQ(events.last(),
              "failed Couldn't find ChatGPT's text field — the prompt is on your clipboard");
    EXPECT_EQ(desktop.clipboard, "A recipe, please");
    EXPECT_EQ(desktop.notes, QStringList("activate 7"));
}

TEST_F(DesktopChat, ACancelledPromptIsNotSentNorItsRestWithTheNext) {
    ASSERT_TRUE(start("The first prompt"));
    // Small steps stop the run right after its paste, before it goes on to press Return.
    while (!desktop.notes.contains("paste The first prompt")) {
        showWindow();
        clock.advance(50ms);
    }
    // Puts the pasted text into the field, where it is left over after the cancellation.
    showWindow();
    run->cancel();
    EXPECT_EQ(events, (QStringList{"started -", "failed Cancelled"}));

    // The next one starts only when the clipboard is the user's again.
    bool hasEnded = false;
    // The run is passed by value, so the coroutine holds a share of it for as long as it waits.
    const auto end = [](std::shared_ptr<AIRun> one, bool *flag) -> Task<> {
        co_await one->ended();
        *flag = true;
    };
    const TaskSlot ending(end(run, &hasEnded));
    // The end is pinned to a tenth of a second: still open 100 ms before longestPaste has passed,
    // and reached with the next 100 ms.
    clock.advance(TextBridge::longestPaste - 100ms);
    EXPECT_FALSE(hasEnded);
    clock.advance(100ms);
    EXPECT_TRUE(hasEnded);
    EXPECT_FALSE(desktop.notes.contains("press Return"));

    ASSERT_TRUE(start("Another question"));
    waitFor("Sent ChatGPT");
    showWindow();
    // thread[0] is the greeting, so this is the first message ever sent. It would begin with "The
    // first prompt" if the run hadn't pressed Ctrl+A before its paste.
    EXPECT_EQ(thread[1].children.front().name, "Another question");
}

TEST_F(DesktopChat, KeysGoNowhereElse) {
    ASSERT_TRUE(start("A recipe, please"));
    while (!desktop.notes.contains("paste A recipe, please")) {
        showWindow();
        clock.advance(50ms);
    }
    // showWindow() won't undo this, because the last note is now the paste and no longer "activate
    // 7". The text does land in the field, yet Return must not be pressed while the editor is in
    // front.
    std::swap(desktop.openWindows[0], desktop.openWindows[1]); // the user has gone back
    waitFor("failed Couldn't see the text in ChatGPT's field — nothing was sent");
    EXPECT_FALSE(desktop.notes.contains("press Return"));

    isLocked = true;
    desktop.notes.clear();
    ASSERT_TRUE(start("A recipe, please"));
    waitFor("failed The screen is locked — nothing was sent");
    // With a locked screen, not even the window is activated.
    EXPECT_EQ(desktop.notes, QStringList());
}

TEST_F(DesktopChat, SaysWhereTheReplyIsWhenItCannotBeRead) {
    reply = {"Boil the pasta until it is done."};
    ASSERT_TRUE(start("A recipe, please"));
    waitFor("Sent ChatGPT");
    // With the prompt gone from the thread, there is no place after which a reply could be looked
    // for. The run still finishes, and says where to read it.
    thread.clear(); // another conversation
    desktop.notes.clear();
    waitFor("finished - -");
    EXPECT_EQ(events[2], "note Sent — open ChatGPT to read the reply");
}

TEST_F(DesktopChat, NeedsTheApplicationAndADesktopThatAllowsIt) {
    // The application is known by the name of its desktop file: with this one Claude is found and
    // ChatGPT is not.
    desktop.installed.first().path = "/apps/com.anthropic.Claude.desktop";
    EXPECT_EQ(start("Hello").error().message, "ChatGPT is not installed");
    EXPECT_TRUE(chatApplication(AITarget::claude, desktop.installed));
    // While this object lives, the provider refuses to start.
    const PlayedWayland wayland;
    EXPECT_EQ(start("Hello").error().code, Error::Code::refused);
}
