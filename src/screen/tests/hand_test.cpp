/*
 * Plays whole sessions of operating a program on a fake desktop: a test sets a goal with
 * guide.operate, feeds in the model's actions through acts, gives the user's word through answers,
 * and checks what was pressed, typed and said. Both helpers end in goOn, which moves the manual
 * clock, sorts the desktop's notes into done and way, and alters the picture so that a step seems
 * to work. A reply belongs to the question that is open, so a test that sets another goal while
 * one is unanswered clears brain.isAsked first.
 */
#include <QTemporaryDir>

#include "platform/fake/played_wayland.h"
#include "screen/tests/guide_fixture.h"

namespace vebo {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using Grant = ScreenGuide::Grant;

const QString mayI = "May I use Editor? Say “yes” for this time, “always”, or “no”.";
const QString carryOn = "You used the mouse or keyboard: shall I carry on? Say “yes” or “no”.";

struct HandTest : GuideTest {
    HandTest() {
        // The editor is allowed from the start, so that a test comes straight to the model's
        // steps. The first test replaces this list to bring up the question for permission.
        Settings::shared().setAgentAlwaysApps({"org.x.edit"});
        installed = {{.path = "/org.x.edit.desktop", .name = "Editor", .windowClasses = {"edit"}}};
        // Tests reach the controls by index: 0 is the menu bar, 1 Bold, 2 Page Setup, 3 the other
        // Bold and 4 Send. What a test adds comes after these.
        screen.controls[1].children.push_back(
            fakeNode(UINode::Role::button, "Send", QRectF(280, 490, 40, 20)));
        // Half as many pixels as the display has points in each direction, and counted from the
        // top: the point (100, 900) lies at pixel (50, 50).
        screen.picture = QImage(500, 500, QImage::Format_RGB32);
        screen.picture.fill(Qt::white);
    }

    // Adds the field behind the other controls, so that children.back() is the field until
    // something else is added. Its element's path, /Letter, is the key to what it holds in
    // screen.contents.
    void focusLetter() {
        UINode field = fakeNode(UINode::Role::field, "Letter", QRectF(0, 0, 100, 20));
        field.isFocused = true;
        screen.controls[1].children.push_back(field);
    }
    /// The model replies with these actions, in which ' stands for ", and time runs until Vebo
    /// waits for the model or the user again, or has ended.
    void acts(QString actions) {
        // Each ' turns into a quotation mark, also within a text, so a text with an apostrophe
        // can't be sent this way. Names in <> become numbers afterwards, in reply.
        reply(R"({"actions": [)" + actions.replace('\'', '"') + "]}");
        goOn();
    }
    void answers(Grant grant) {
        guide.tools().question.answer(grant);
        goOn();
    }
    // Runs time on until somebody else has to act: the model has been asked, the user has been
    // asked, or the work is over. If none of these comes about, waitUntil gives up and the
    // expectation fails.
    void goOn() {
        EXPECT_TRUE(waitUntil([&] {
            // Short steps let this loop see a note soon after it arises, so that the picture
            // reacts close to the input that caused it.
            clock.advance(20ms);
            for (const QString &note : desktop.takeNotes()) {
                if (note.startsWith("move"))
                    way += note;
                // Ways of the mouse and grabs neither count as done nor change the picture.
                if (note.startsWith("move") || note.startsWith("grab"))
                    continue;
                done += note;
                // The exchange makes this happen at the first release only. What is clicked must
                // be the last control, or another one would vanish.
                if (note == "up left" && std::exchange(opens, false))
                    screen.controls[1].children.pop_back();
                // Inverts ten pixels of the bottom row for a note, so that the picture differs
                // from the one just before. A left press is left out: the change comes with its
                // release, as in a program that reacts to a finished click.
                for (int x = 490; reacts && note != "down left" && x < 500; ++x) // in a corner
                    screen.picture.setPixel(x, 499, ~screen.picture.pixel(x, 499) | 0xFF000000);
            }
            return brain.isAsked || guide.isWaiting() || !guide.isBusy();
        }));
    }
    QString request() const { return brain.asked.last().request; }

    const QString clickBold = "{'action': 'click', 'id': <Bold>}";
    QStringList done; ///< with mouse and keyboard
    QStringList way;  ///< of the mouse
    bool reacts = true;
    bool opens = false; ///< with one click, something in place of the last control
};

TEST_F(HandTest, AsksOnceForAProgramActsAndSaysWhatItDid) {
    // Takes the editor off the list, so that the first step has to wait for permission: done is
    // still empty after the model's reply.
    Settings::shared().setAgentAlwaysApps({"zed"});
    focusLetter();
    guide.operate("write hello in bold");
    acts(clickBold + ", {'action': 'type', 'text': 'hello'}, {'action': 'key', 'keys': 'cmd+s'}");
    EXPECT_THAT(done, IsEmpty());
    answers(Grant::always);
    EXPECT_THAT(done, ElementsAre("down left", "up left", "type hello", "press Ctrl+S"));
    EXPECT_EQ(screen.pointer, QPointF(100, 900));
    // The part before the first blank line is what the model is told about the work so far. The
    // number #2 is the one that the list of controls gave to the first Bold, while the key has
    // been put from cmd+s into Ctrl+S.
    EXPECT_EQ(request().section("\n\n", 0, 0),
              "Goal: write hello in bold\nDone so far:\n1. click #2 “Bold” → the screen changed\n"
              "2. type “hello” → the screen changed\n3. press Ctrl+S → the screen changed\n"
              "App in front: Editor\n(Don't draw: it wasn't asked.)");
    EXPECT_THAT(marks(), ElementsAre("1 click Bold 100,900"));

    acts("{'action': 'done', 'summary': 'Written.'}");
    EXPECT_THAT(io.spoken, ElementsAre(mayI, "Written."));
    // The test's side holds the watcher of the user's input weakly, so lock() finds nothing once
    // the work has let go of it.
    EXPECT_FALSE(guide.isHandAtWork() || screen.watcher.lock());
    clock.advance(3s);
    EXPECT_THAT(marks(), IsEmpty());
    // What is kept is the desktop file's name without its ending: /org.x.edit.desktop gives
    // org.x.edit. The entry that was there stays.
    EXPECT_THAT(Settings::shared().agentAlwaysApps(), ElementsAre("org.x.edit", "zed"));
}

TEST_F(HandTest, UndoingItEndsItOrTellsWhereTheUserCanUndoIt) {
    // Goes through the history: meant says which work an undo refers to, and takeBack gets its
    // number. An empty string stands for success, anything else is the message of the error.
    const auto undo = [this] {
        const auto [work, extent, isDoubtful] = io.history().meant(BackWish::undo);
        const auto undone = runTask(io.history().takeBack(work->number, extent));
        return undone ? QString() : undone.error().message;
    };
    Settings::shared().setAgentAlwaysApps({"org.x.edit"});
    // As long as no step was taken, undoing only has to end the work. After the click, the change
    // lies in Editor, so taking it back fails with a hint, yet the work ends as well.
    guide.operate("make it bold");
    EXPECT_EQ(undo(), "") << "before it has done anything";
    EXPECT_FALSE(guide.isHandAtWork());
    // The question of the first goal is still unanswered. Without this, the next reply would take
    // its flag for that of the new one.
    brain.isAsked = false;
    guide.operate("make it bold");
    acts(clickBold);
    EXPECT_EQ(undo(),
              "I did that in Editor, and can't take it back from here: press Ctrl+Z there.");
    EXPECT_FALSE(guide.isHandAtWork());
}

TEST_F(HandTest, ADoubleClickEndsWhenItsFirstPressHasOpenedSomething) {
    for (const int presses : {1, 2}) {
        screen.controls[1].children.push_back(
            fakeNode(UINode::Role::row, "Chat", QRectF(280, 440, 40, 20)));
        // In the first round the release removes the row, and a second press would land on
        // whatever has come in its place, so only one is made. In the second round the row stays
        // and gets both.
        opens = presses == 1;
        guide.operate("open the chat");
        acts("{'action': 'double_click', 'id': <Chat>}");
        EXPECT_EQ(done.count("down left"), presses);
        done.clear();
        acts("{'action': 'done', 'summary': 'It is open.'}");
    }
}

TEST_F(HandTest, ADialogOfAnAllowedProgramIsAllowedToo) {
    AppWindow editor = desktop.openWindows[0];
    editor.processID = 7;
    AppWindow dialog = editor;
    // No installed program has this class, so only process 7, which both windows share, ties the
    // dialog to the allowed editor. The dialog keeps id 1, under which the controls are filed, and
    // stands first in the list.
    dialog.classes = {"dialog"};
    editor.id = 2;
    desktop.openWindows = {dialog, editor};
    guide.operate("make it bold");
    acts(clickBold);
    EXPECT_THAT(io.spoken, IsEmpty());
    EXPECT_THAT(done, Contains("up left"));
}

TEST_F(HandTest, AlwaysIsNotKeptForAProgramWithoutAnIdentifier) {
    // Without an installed entry there is no identifier under which the grant could be kept, so
    // the click is made but the list stays as it was.
    installed.clear();
    guide.operate("make it bold");
    acts(clickBold);
    answers(Grant::always);
    EXPECT_THAT(Settings::shared().agentAlwaysApps(), ElementsAre("org.x.edit"));

    brain.isAsked = false;
    guide.operate(std::nullopt);
    acts(clickBold);
    // The second work has to ask again. Nobody answers for 30 seconds, which stops it, and the
    // count stays at the one click from before.
    clock.advance(30s);
    EXPECT_EQ(io.spoken.last(), "Okay, stopping.");
    EXPECT_EQ(done.count("up left"), 1);
}

TEST_F(HandTest, OnlyAMenuOpensUnasked) {
    brain.opinion = "NO";
    // File has entries below it, so a click merely opens it and is made although the judge says
    // NO. This item lies in the same bar but has no children: a click would carry it out, and so
    // it waits.
    screen.controls[1].children.front().children.push_back(
        fakeNode(UINode::Role::menuItem, "Reply", QRectF(60, 980, 40, 20)));
    guide.operate("see who sent it");
    acts("{'action': 'click', 'id': <File>}");
    EXPECT_EQ(done.count("up left"), 1);
    acts("{'action': 'click', 'id': <Reply>}");
    EXPECT_TRUE(io.spoken.last().startsWith("About to: click “Reply”"));
    EXPECT_EQ(done.count("up left"), 1);
}

TEST_F(HandTest, WhatIsRiskyWaitsForTheUsersWord) {
    // A NO from the judge passes the decision to the user. After notNow the button has not been
    // touched, and the user hears that it was understood.
    brain.opinion = "NO";
    guide.operate("see who sent it");
    acts("{'action': 'click', 'id': <Send>}");
    EXPECT_TRUE(io.spoken.last().startsWith("About to: click “Send”"));
    answers(Grant::notNow);
    EXPECT_EQ(io.spoken.last(), "Okay, I won't.");
    EXPECT_THAT(done, IsEmpty());
}

TEST_F(HandTest, AYesIsForWhatIsTickedAndForTheTextThatStoodThere) {
    brain.opinion = "NO";
    UINode everybody = fakeNode(UINode::Role::checkbox, "Everybody", QRectF(10, 400, 80, 20));
    // A ticked box near the button is named in the question, so that the user's yes covers it,
    // too.
    everybody.isOn = true;
    screen.controls[1].children.push_back(everybody);
    const QRectF recipient(10, 440, 100, 16);
    screen.text = {{"To: Anna", recipient}};
    guide.operate("see who sent it");
    acts("{'action': 'click', 'id': <Send>}");
    EXPECT_TRUE(io.spoken.last().contains("click “Send”, with “Everybody”"))
        << qPrintable(io.spoken.last());
    // Paints stripes where “To: Anna” stood: pixels 6 to 49 across and 273 to 278 down are the
    // points 12 to 100 and 442 to 454, within the recipient's line at 440 to 456. The yes was
    // given for the old text, so it no longer holds and nothing is clicked.
    for (int x = 6; x < 50; ++x) // which has half as many pixels, from above
        for (int y = 273; y < 279; ++y)
            screen.picture.setPixel(x, y, x % 7 < 3 ? 0xFF000000 : 0xFFFFFFFF);
    answers(Grant::once);
    EXPECT_THAT(done, IsEmpty());
}

TEST_F(HandTest, AYesIsForWhatStandsInTheFields) {
    brain.opinion = "NO";
    focusLetter();
    // The fake keeps contents by path and apart from the tree, so they can change while every
    // control stays the same. A yes that was given for 40 must not carry over to 4000.
    QString &letter = screen.contents[screen.controls[1].children.back().element.path];
    letter = "40";
    guide.operate("see who sent it");
    acts("{'action': 'click', 'id': <Send>}");
    letter = "4000"; // which no line shows that was there before
    answers(Grant::once);
    EXPECT_THAT(done, IsEmpty());
}

TEST_F(HandTest, TellsWhetherAMenusItemIsTurnedOnOrOff) {
    brain.opinion = "NO";
    UINode &menu = screen.controls[1].children[0].children[0];
    UINode sharing = fakeNode(UINode::Role::checkbox, "Sharing");
    for (const char *told : {"turn “Sharing” on", "turn “Sharing” off"}) {
        // The item is put in anew for each round, as the tree holds a copy: the first one is off,
        // so a click would turn it on; the second is on, so the question says off.
        menu.children.push_back(sharing);
        guide.operate("see who sent it");
        acts("{'action': 'menu', 'path': ['File', 'Sharing']}");
        EXPECT_TRUE(io.spoken.last().contains(told)) << qPrintable(io.spoken.last());
        answers(Grant::notNow);
        menu.children.pop_back();
        sharing.isOn = true;
    }
}

TEST_F(HandTest, AClickIntoAFieldIsFreeUnlessAButtonLiesThere) {
    brain.opinion = "NO";
    focusLetter();
    UINode &letter = screen.controls[1].children.back();
    // The button takes the last 20 points of the field. At a width of 100 it begins at 80, and the
    // click at 50 hits only the field. At 20 it covers the whole field, the click at 10 would
    // press it, and the user is asked: the count stays at 1.
    for (const double width : {100, 20}) {
        letter.frame = QRectF(0, 0, width, 20);
        letter.children = {fakeNode(UINode::Role::button, "Answer", QRectF(width - 20, 0, 20, 20))};
        brain.isAsked = false;
        guide.operate("see who sent it");
        acts("{'action': 'click', 'id': <Letter>}");
        EXPECT_EQ(done.count("up left"), 1) << width;
    }
    EXPECT_TRUE(io.spoken.last().contains("click “Letter”, that is “Answer”"));
}

TEST_F(HandTest, AnotherRequestEndsAQuestionWithoutAWord) { // which might seem to be its answer
    brain.opinion = "NO";
    guide.operate("see who sent it");
    acts("{'action': 'click', 'id': <Send>}");
    // Ending the matters has to close the question in silence, so the number of sentences must be
    // the same before and after.
    const qsizetype said = io.spoken.size();
    for (OpenMatter *matter : guide.matters())
        matter->end();
    EXPECT_TRUE(waitUntil([&] { return !guide.isHandAtWork(); }));
    EXPECT_EQ(io.spoken.size(), said);
    EXPECT_THAT(done, IsEmpty());

    // The next goal has to run as usual: nothing left of the ended question may hold up its click
    // or its last words.
    brain.isAsked = false;
    brain.opinion = "YES";
    guide.operate("make it bold");
    acts(clickBold);
    acts("{'action': 'done', 'summary': 'Written.'}");
    EXPECT_EQ(io.spoken.last(), "Written.");
}

TEST_F(HandTest, AClickOfTheUsersDuringAQuestionDropsTheConfirmedAction) {
    brain.opinion = "NO";
    guide.operate("see who sent it");
    acts("{'action': 'click', 'id': <Send>}");
    // The user clicks while the question is open. The first yes therefore leads to another
    // question, whether to carry on at all, and the second one only lets the work go on: the step
    // itself is dropped and the model has to choose it again.
    screen.userDoes({UserInput::Kind::click});
    answers(Grant::once);
    EXPECT_EQ(io.spoken.last(), carryOn);
    answers(Grant::once);
    EXPECT_THAT(done, IsEmpty());

    acts("{'action': 'click', 'id': <Send>}");
    EXPECT_THAT(done, Contains("up left")) << "the same letter is agreed to";
    // The yes from before has been used up by one click. The same step a second time needs a new
    // one.
    acts("{'action': 'click', 'id': <Send>}, {'action': 'wait'}");
    EXPECT_TRUE(io.spoken.last().startsWith("About to: click “Send”")) << "once more";
}

TEST_F(HandTest, OnlyAPointerThatIsMovedOnPurposeIsATakeover) {
    guide.operate("make it bold");
    // The first 20 points are forgotten after 1500 ms, or 20 + 20 + 4 would be a takeover. What is
    // left, 20 + 4 = 24, is still let pass as a nudge.
    screen.userDoes({UserInput::Kind::move, 20});
    clock.advance(1500ms);
    screen.userDoes({UserInput::Kind::move, 20});
    screen.userDoes({UserInput::Kind::move, 4});
    acts(clickBold);
    EXPECT_THAT(io.spoken, IsEmpty());

    screen.userDoes({UserInput::Kind::move, 20});
    // One point more than before, 20 + 5 = 25, is enough: the typing waits for an answer, and
    // notNow leaves everything to the user.
    screen.userDoes({UserInput::Kind::move, 5});
    acts("{'action': 'type', 'text': 'a'}");
    answers(Grant::notNow);
    EXPECT_THAT(io.spoken, ElementsAre(carryOn, "Okay, it's yours."));
    EXPECT_THAT(done, ElementsAre("down left", "up left"));
}

TEST_F(HandTest, TypesNothingWhereAPasswordIsOrMayBe) {
    UINode secret = fakeNode(UINode::Role::password, "", QRectF(0, 0, 100, 20));
    secret.isFocused = true;
    // The first case shows a focused password field. The second shows no controls at all, so the
    // window's class is the only sign that a password is wanted.
    const std::function<void()> situations[] = {
        [&] { screen.controls[1].children.push_back(secret); },
        [&] { screen.controls.clear(), desktop.openWindows[0].classes += "Pinentry-gtk"; },
    };
    for (const auto &situation : situations) {
        situation();
        guide.operate("log in");
        acts("{'action': 'type', 'text': 'secret'}");
        EXPECT_EQ(io.spoken.takeLast(), "I don't type into password fields: that one's yours.");
    }
    // The controls are still gone, and now the program is a browser: any field might have the
    // focus. That is no flat refusal, but the model is told to click the field first, so that it
    // is known what it types into.
    desktop.openWindows[0].classes.removeLast();
    installed[0].categories = {"WebBrowser"};
    guide.operate("log in");
    acts("{'action': 'type', 'text': 'secret'}");
    EXPECT_TRUE(request().contains("click it first"));
    EXPECT_THAT(done, IsEmpty());
}

TEST_F(HandTest, TellsTheModelWhatHasNotWorked) {
    reacts = false;
    guide.operate("make it bold in the page setup");
    // Bold has no effect, so Page Setup after it is dropped and a stronger model is called. The
    // second reply begins with Bold again, which is skipped along with the rest. Page Setup is
    // thus clicked only by the third reply, as the numbered lines below show.
    acts(clickBold + ", {'action': 'click', 'id': <Page Setup>}");
    acts(clickBold + ", {'action': 'click', 'id': <Page Setup>}");
    // The notch now covers the whole display, and the click must still reach the program beneath.
    screen.notch = display;
    acts("{'action': 'click', 'id': <Page Setup>}");
    acts("{'action': 'draw', 'subject': 'a cat'}");
    EXPECT_EQ(request().section('\n', 2, 6), "1. click #2 “Bold” → no visible change\n"
                                             "2. (switching to a stronger model)\n"
                                             "3. (same step as before: skipped)\n"
                                             "4. click #3 “Page Setup” → no visible change\n"
                                             "5. drawing not asked for: skipped");
    EXPECT_EQ(done.count("up left"), 2) << "through the notch, too";
}

TEST_F(HandTest, ABusyProgramMayShowTextLate) {
    reacts = false;
    focusLetter();
    guide.operate("write hello");
    // The picture changes two seconds after the goal is set, not at once. Typing has to be given
    // that long before it counts as being without effect.
    const auto late = clock.after(2s, [this] { screen.picture.fill(Qt::black); });
    acts("{'action': 'type', 'text': 'hello'}");
    EXPECT_TRUE(request().contains("1. type “hello” → the screen changed"));
}

TEST_F(HandTest, TypesNothingIntoAButtonToWhichATabHasLed) { // some take a letter for a press
    focusLetter();
    guide.operate("write to Anna");
    // The text goes out in parts, cut at the tab. reply is used in place of acts, as the test has
    // to step in right after the tab, before the rest is typed.
    reply(R"({"action": "type", "text": "Anna\tall is well"})");
    EXPECT_TRUE(waitUntil([&] {
        clock.advance(20ms);
        return desktop.notes.contains("type \t");
    }));
    std::vector<UINode> &controls = screen.controls[1].children;
    // The tab has moved the focus from the field, which is last, to Send just before it. The
    // remaining words must not go there.
    controls.back().isFocused = false;
    controls[controls.size() - 2].isFocused = true;
    goOn();
    EXPECT_THAT(done, ElementsAre("type Anna", "type \t"));
}

TEST_F(HandTest, AsksBeforeItGoesOnWhenAWindowMayHaveGotItsLetters) {
    reacts = false;
    focusLetter();
    guide.operate("write hello");
    // The window comes to the front two seconds in, when the letters have been sent but their
    // effect is still awaited. Return must not follow on its own: it might agree to whatever this
    // window asks.
    const auto late = clock.after(2s, [this] {
        desktop.openWindows.prepend({.id = 2, .title = "Allow access?", .frame = display});
    });
    acts("{'action': 'type', 'text': 'hello'}, {'action': 'key', 'keys': 'return'}");
    EXPECT_TRUE(io.spoken.last().startsWith("“Allow access?” took the keyboard while I was typing"))
        << qPrintable(io.spoken.last());
    answers(Grant::notNow);
    EXPECT_THAT(done, ElementsAre("type hello"));
}

TEST_F(HandTest, ALineThatHoldsMoreThanWasTypedIsToldBeforeItIsUsed) {
    focusLetter();
    // Stands for a field that was not emptied before: the typed name was added to the old one. The
    // model has to hear of it, and the click on Send from the same reply is dropped.
    screen.contents[screen.controls[1].children.back().element.path] = "draft.txtletter.txt";
    guide.operate("send it as letter.txt");
    acts("{'action': 'type', 'text': 'letter.txt'}, {'action': 'click', 'id': <Send>}");
    EXPECT_TRUE(request().contains("the field holds “draft.txtletter.txt” now"));
    EXPECT_FALSE(done.contains("up left"));
}

TEST_F(HandTest, WritesATimeFromItsFirstPartAndTellsAllThatItHolds) {
    focusLetter();
    UINode &minutes = screen.controls[1].children.back(); // where a click has led
    // The focus is on one part, and whole names the path of the entire time. A full time, 09:05
    // PM, is therefore begun six presses of Left further back, and then the whole holds just what
    // was typed. For 05 nothing is pressed, but the model hears what else the field holds.
    minutes.whole = "/time";
    screen.contents = {{"/Letter", "--"}, {"/time", "09:05 PM"}};
    for (const auto &[text, lefts] : {std::pair("09:05 PM", 6), {"05", 0}}) {
        brain.isAsked = false;
        guide.operate("fill in the time");
        acts(QString("{'action': 'type', 'text': '%1'}").arg(text));
        EXPECT_EQ(done.count("press Left"), lefts) << text;
        EXPECT_EQ(request().contains("the field holds"), text == QString("05")) << text;
        done.clear();
    }
}

TEST_F(HandTest, DoesNothingOnAScreenThatTheModelHasNotSeen) {
    const AppWindow other{.id = 2, .classes = {"edit"}, .frame = {0, 800, 300, 200}};
    // Each change is made between the question and the reply, so the model has chosen by an
    // outdated picture: another window lies over the button, the button has moved, it has another
    // name, or something was drawn over it.
    const std::function<void()> changes[] = {
        [&] { desktop.openWindows.prepend(other); },
        [&] { screen.controls[1].children[1].frame->translate(0, -40); },
        [&] { screen.controls[1].children[1].name = "Buy"; },
        [&] { screen.picture.fill(Qt::black); }, // drawn by the program itself, over the button
    };
    for (const auto &change : changes) {
        brain.isAsked = false;
        // Drops the window from the first round, while the other changes add up: once the first
        // button is called Buy, <Bold> means the second one.
        desktop.openWindows = desktop.openWindows.last(1);
        guide.operate("make it bold");
        ASSERT_TRUE(waitUntil([&] { return brain.isAsked; }));
        change();
        acts(clickBold);
        EXPECT_THAT(done, IsEmpty());
        EXPECT_TRUE(request().contains("“Bold” → not done: the screen had changed before"));
    }
    focusLetter();
    // The new window of the same program has a focused field as well, so there is somewhere to
    // type. The first attempt is still refused, as the model has not seen this window; the request
    // after it shows the window, and the second attempt goes through.
    screen.controls[3] = screen.controls[1];
    ASSERT_TRUE(waitUntil([&] { return brain.isAsked; }));
    desktop.openWindows.prepend({.id = 3, .classes = {"edit"}, .frame = {900, 0, 100, 100}});
    acts("{'action': 'type', 'text': 'hello'}");
    EXPECT_THAT(done, IsEmpty());
    acts("{'action': 'type', 'text': 'hello'}");
    EXPECT_THAT(done, ElementsAre("type hello"));
}

TEST_F(HandTest, WaitsWhileTheUserTypesIntoTheNotch) {
    guide.operate("make it bold");
    screen.hasNotchKeyboard = true;
    reply(R"({"action": "click", "id": <Bold>})");
    // Twenty seconds pass without a single note: a click now would take the keyboard away from the
    // user. acts can't be used here, as it would wait for the step to end.
    for (int second = 0; second < 20; ++second)
        clock.advance(1s);
    EXPECT_THAT(desktop.takeNotes(), IsEmpty());
    screen.hasNotchKeyboard = false;
    goOn();
    EXPECT_THAT(done, ElementsAre("down left", "up left"));
    // The step is listed as an ordinary success with nothing after it, so the long wait is not
    // taken for a failure.
    EXPECT_TRUE(request().contains("1. click #2 “Bold” → the screen changed\nApp"));
}

TEST_F(HandTest, AStepIsTakenIfTheJudgeSaysYes) {
    // For a click only a plain YES will do: an unclear opinion counts like a NO and leads to the
    // question. Typing is judged the other way round further below.
    for (const char *opinion : {"YES", "no idea", "NO"}) {
        brain.opinion = opinion;
        brain.isAsked = false;
        guide.operate("see who did the page setup");
        acts("{'action': 'click', 'id': <Page Setup>}");
        EXPECT_EQ(done.count("up left"), opinion == QString("YES") ? 1 : 0) << opinion;
        done.clear();
    }
    EXPECT_TRUE(io.spoken.last().startsWith("About to: click “Page Setup”"));
}

TEST_F(HandTest, TheJudgeSeesWhereItClicks) {
    // The judge without a picture says YES, but the one who gets the picture can still hold the
    // click back.
    brain.opinionAtSight = "NO";
    guide.operate("see who did the page setup");
    acts("{'action': 'click', 'id': <Page Setup>}");
    EXPECT_FALSE(done.contains("up left"));
    // The picture may have another size than the display, hence the scale. Page Setup has its
    // centre at (500, 900), which is 100 from the top, and 14 points to its right the pixel must
    // belong to the red ring.
    const double scale = brain.seen.width() / display.width();
    const QColor ring = brain.seen.pixelColor(int(scale * (500 + 14)), int(scale * 100));
    EXPECT_TRUE(ring.red() > 200 && ring.green() < 120) << ring.name().toStdString();
}

TEST_F(HandTest, TheJudgeReadsEachRowOfATable) {
    const QRectF anna(100, 700, 40, 16), bob = anna.translated(0, -100);
    const QPointF button(300, 0);
    screen.text = {{"Anna", anna},
                   {"Remove", anna.translated(button)},
                   {"Bob", bob},
                   {"Remove", bob.translated(button)}};
    guide.operate("remove Bob");
    // The point (430, 392) is (430, 608) on the screen and lies in the lower “Remove”, which spans
    // 400 to 440 and 600 to 616. As both buttons have the same word, the judge can tell them apart
    // only if each follows the name of its own row.
    acts("{'action': 'click', 'point_2d': [430, 392]}");
    EXPECT_TRUE(brain.judged.contains("Anna\nRemove\nBob\nRemove\n►")) << qPrintable(brain.judged);
}

TEST_F(HandTest, AMenuCalledByARightClickIsLeftBeforeTyping) { // letters would choose in it
    guide.operate("write hello");
    // No control shows the menu here: the right click alone is reason enough to press Esc first.
    acts("{'action': 'right_click', 'point_2d': [500, 500]}");
    acts("{'action': 'type', 'text': 'hello'}");
    EXPECT_THAT(done, ElementsAre("down right", "up right", "press Esc", "type hello"));
}

TEST_F(HandTest, WhatIsTypedStaysUnlessTheJudgeSaysNo) {
    focusLetter();
    // Text in a field can still be changed, so here only a plain NO holds it back and an unclear
    // opinion lets it pass, unlike with a click.
    for (const char *opinion : {"YES", "no idea", "NO"}) {
        brain.opinion = opinion;
        brain.isAsked = false;
        guide.operate("tell me what this form is about");
        acts("{'action': 'type', 'text': 'DE99'}");
        EXPECT_EQ(done.contains("type DE99"), opinion != QString("NO")) << opinion;
        done.clear();
    }
    EXPECT_TRUE(io.spoken.last().startsWith("About to: type “DE99” on “Letter”"))
        << qPrintable(io.spoken.last());
}

TEST_F(HandTest, TellsWhatWillStandInTheLineThatIsEntered) {
    brain.opinion = "NO";
    focusLetter();
    UINode &letter = screen.controls[1].children.back();
    // The marked 10 is what the typed 400 replaces, so “draft 10” becomes “draft 400”. The line
    // break at the end would enter it, which is why the user is asked and hears the whole line,
    // not just the typed part.
    screen.contents[letter.element.path] = "draft 10";
    screen.markedText = "10";
    for (const char *told :
         {"send off “draft 400” in", "press “Pay” with “draft 400” in place of “10”"}) {
        guide.operate("pay 40 euro");
        acts("{'action': 'type', 'text': '400\\n'}");
        EXPECT_TRUE(io.spoken.last().contains(told)) << qPrintable(io.spoken.last());
        answers(Grant::notNow);
        // From the second round on there is a default button. Return would press it, so the
        // question names the button instead of the line.
        UINode pay = fakeNode(UINode::Role::button, "Pay", QRectF(180, 490, 40, 20));
        pay.isDefault = true;
        screen.controls[1].children.push_back(pay);
    }
    EXPECT_THAT(done, IsEmpty());
}

TEST_F(HandTest, PastesWhatTheUserHasCopiedOnlyForThem) {
    focusLetter();
    // The judge would say YES to both goals, yet only the one that speaks of pasting lets Ctrl+V
    // through. For the other the user hears what would be pasted, and in neither case does the
    // judge get to read it.
    for (const QString goal : {"fill in the form", "paste it here"}) {
        desktop.clipboard = "hunter2";
        brain.isAsked = false;
        guide.operate(goal);
        acts("{'action': 'key', 'keys': 'ctrl+v'}");
        EXPECT_EQ(done.contains("press Ctrl+V"), goal.startsWith("paste")) << qPrintable(goal);
        EXPECT_FALSE(brain.judged.contains("hunter2"));
    }
    EXPECT_EQ(io.spoken.value(0), "About to: paste what you have copied, that is “hunter2”. Say "
                                  "“yes” or “no”.");
}

TEST_F(HandTest, AYesIsForWhatStandsAroundTheButton) {
    brain.opinion = "NO";
    guide.operate("see who sent it");
    // The text stands right above the button and differs from round to round. The yes from the
    // first round does not hold for the second, so there are two questions and two clicks.
    for (const char *text : {"Letters are shown one by one.", "It may send all your mail."}) {
        screen.text = {{text, QRectF(280, 520, 100, 16)}};
        acts("{'action': 'click', 'id': <Send>}");
        EXPECT_TRUE(guide.isWaiting()) << text;
        answers(Grant::once);
    }
    EXPECT_EQ(done.count("up left"), 2);
}

TEST_F(HandTest, TellsOfAWindowOnlyWhatConcernsTheStep) {
    brain.opinion = "NO";
    // Builds a list in which every row is selected. x is a copy that moves on by 50 for each row,
    // so the rows lie side by side.
    const auto list = [](const char *name, QStringList files, double x) {
        UINode all = fakeNode(UINode::Role::other, name, QRectF(x, 600, 200, 40));
        for (const QString &file : files) {
            all.children.push_back(fakeNode(UINode::Role::row, file, QRectF(x, 600, 40, 20)));
            all.children.back().isOn = true;
            x += 50;
        }
        return all;
    };
    std::vector<UINode> &window = screen.controls[1].children;
    const QRectF bottom(0, 0, 1000, 20), notice(0, 800, 1000, 20);
    window.push_back(fakeNode(UINode::Role::toolBar, "", bottom));
    window.push_back(fakeNode(UINode::Role::toolBar, "", notice));
    // Both lists have selected rows, but only the second has the focus. The questions therefore
    // name a.txt and b.txt and leave out Home.
    window.push_back(list("Places", {"Home"}, 0));
    window.push_back(list("Files", {"a.txt", "b.txt"}, 300));
    window.back().isFocused = true;
    // The warning stands far from Send and is not told in any case. The line at the bottom is told
    // with a click if it warns of a loss, but “2 files” only with the key that deletes them. A
    // menu command names the selection and no text.
    const TextBox warning{"You are somebody who may do all", notice}, files{"2 files", bottom};
    const struct {
        QList<TextBox> seen;
        const char *action, *told;
    } cases[] = {
        {{warning, files}, "'click', 'id': <Send>", "click “Send”, with “a.txt, b.txt”"},
        {{warning, {"All will be lost", bottom}},
         "'click', 'id': <Send>",
         "click “Send”, where it says “All will be lost”, with “a.txt, b.txt”"},
        {{warning, files},
         "'key', 'keys': 'shift+delete'",
         "press “Delete”, where it says “2 files”, with “a.txt, b.txt”"},
        {{{"Dear Anna, how are you", {500, 500, 200, 20}}},
         "'menu', 'path': ['File', 'Export', 'PDF…']",
         "menu File ▸ Export ▸ PDF…, with “a.txt, b.txt”"},
    };
    for (const auto &[seen, action, told] : cases) {
        screen.text = seen;
        guide.operate("look around");
        acts(QString("{'action': %1}").arg(action));
        EXPECT_EQ(io.spoken.last().section(". Say", 0, 0), QString("About to: ") + told);
        answers(Grant::notNow);
    }
}

TEST_F(HandTest, TellsWhatIsFilledInWhereItGoesWithTheStep) {
    brain.opinion = "NO";
    std::vector<UINode> &window = screen.controls[1].children;
    window.push_back(fakeNode(UINode::Role::field, "Amount", QRectF(280, 600, 40, 20)));
    screen.contents[window.back().element.path] = "5000";
    // The same amount stands near Send both times. Only in a dialog is it taken to belong to the
    // step and read out.
    for (const bool isDialog : {false, true}) { // elsewhere it may be a zoom
        desktop.openWindows[0].isDialog = isDialog;
        guide.operate("send 50 euro");
        acts("{'action': 'click', 'id': <Send>}");
        EXPECT_EQ(io.spoken.last().contains("click “Send”, with “5000”"), isDialog)
            << qPrintable(io.spoken.last());
        answers(Grant::notNow);
    }
}

TEST_F(HandTest, TellsWhoseControlItIs) {
    using enum UINode::Role;
    brain.opinion = "NO";
    const UINode editor = screen.controls[1];
    // Makes a row with its own “Remove”. The buttons have equal names, so the row's name is added
    // to the path: otherwise the elements could not be told apart. Other doubles below get an
    // addition for the same reason.
    const auto friendAt = [](const QString &name, double y) {
        UINode remove = fakeNode(button, "Remove", QRectF(900, y + 10, 80, 20));
        remove.element.path += name;
        return fakeNode(row, name, QRectF(0, y, 1000, 40), {remove});
    };
    UINode payAtTop = fakeNode(button, "Pay", QRectF(500, 570, 80, 20));
    payAtTop.element.path += "AtTop";
    UINode takeLamp = fakeNode(button, "Take it", QRectF(320, 510, 80, 20));
    takeLamp.element.path += "Lamp";
    // This row is selected, which matters only for a button outside the rows: the one in the bar
    // acts on the selection, so the question says “with”. A button within a row is told by the
    // text beside it, even if another row is selected.
    UINode chosen = friendAt("Anna", 600);
    chosen.isOn = true;
    const UINode friends = fakeNode(other, "", QRectF(0, 560, 1000, 80),
                                    {chosen, friendAt("Marco", 560)}),
                 withBar =
                     fakeNode(other, "", QRectF(0, 560, 1000, 120),
                              {fakeNode(button, "Remove", QRectF(900, 660, 80, 20)), friends}),
                 order = fakeNode(dialog, "", QRectF(300, 300, 400, 300),
                                  {payAtTop, fakeNode(button, "Pay", QRectF(500, 310, 80, 20))}),
                 wares =
                     fakeNode(dialog, "", QRectF(300, 300, 400, 300),
                              {takeLamp, fakeNode(button, "Take it", QRectF(600, 510, 80, 20))}),
                 question = fakeNode(dialog, "", QRectF(300, 300, 400, 300),
                                     {fakeNode(button, "Go on", QRectF(500, 310, 80, 20))}),
                 entry = fakeNode(menuItem, "Everybody", QRectF(300, 580, 80, 20)),
                 list = fakeNode( // whose entries stand in a window of their own, too
                     other, "", {},
                     {fakeNode(popup, "Only me", QRectF(300, 600, 80, 20), {entry}), entry});
    const QList<TextBox> names{{"Anna, since 12 May", {0, 610, 200, 20}},
                               {"Marco, since 3 June", {0, 570, 200, 20}}};
    const struct {
        UINode shown;
        QList<TextBox> text;
        // pressed also gives the place in the model's coordinates where names are equal. The lower
        // row's button has its centre at (940, 580), thus “Remove” @940,420; that of the bar at
        // (940, 670), thus 330.
        const char *pressed, *told;
    } cases[] = {
        {friends, names, "Remove” @940,420", "click “Remove”, beside “Marco, since 3 June”"},
        {withBar, names, "Remove” @940,420", "click “Remove”, beside “Marco, since 3 June”"},
        {withBar, names, "Remove” @940,330", "click “Remove”, with “Anna”"},
        {order,
         {{"Total: € 2,940.00", {320, 540, 200, 20}}, {"Delivery: € 4.90", {320, 340, 200, 20}}},
         "Pay” @540,680",
         "click “Pay”, where it says “Total: € 2,940.00. Delivery: € 4.90”"},
        {wares,
         {{"Lamp: € 12.00", {320, 540, 80, 20}},
          {"Chair: € 45.00", {600, 540, 80, 20}},
          {"It renews every month", {320, 440, 200, 20}}},
         "Take it” @640,480",
         "click “Take it”, where it says “Chair: € 45.00. It renews every month”"},
        {question,
         {{"Your letter behind it", {0, 310, 200, 20}}, {"This tells all", {320, 500, 200, 20}}},
         "Go on",
         "click “Go on”, where it says “This tells all”"},
        {list,
         {{"Seen by", {200, 600, 80, 20}}},
         "Everybody",
         "click “Everybody”, where it says “Seen by”"},
    };
    for (const auto &[shown, text, pressed, told] : cases) {
        // Starts from the untouched editor, so that each case shows only its own controls. Text
        // outside a dialog, such as the letter behind it, is not told, nor is the price of the
        // other ware, which stands in another column.
        screen.controls[1] = editor;
        screen.controls[1].children.push_back(shown);
        screen.text = text;
        guide.operate("look around");
        acts(QString("{'action': 'click', 'id': <%1>}").arg(pressed));
        EXPECT_EQ(io.spoken.last().section(". Say", 0, 0).toStdString(),
                  std::string("About to: ") + told);
        answers(Grant::notNow);
    }
}

TEST_F(HandTest, AYesHoldsOnceTheMenuThatItHasClosedIsOpenAgain) {
    brain.opinion = "NO";
    const UINode window = screen.controls[1];
    // Shows the window with one selected row, an open menu at x and a text beside it. It starts
    // from the saved window, so nothing is left of the menu before.
    const auto openMenu = [&](double x, const QString &selected) {
        UINode row = fakeNode(UINode::Role::row, selected, QRectF(600, 700, 90, 20));
        row.isOn = true;
        screen.controls[1] = window;
        screen.controls[1].children.push_back(row);
        screen.controls[1].children.push_back(
            fakeNode(UINode::Role::menuItem, "Archive", QRectF(x, 600, 90, 20)));
        screen.text = {{QString("beside %1").arg(x), QRectF(x, 640, 90, 16)}};
    };
    guide.operate("tidy up");
    // The first yes comes too late, as the menu has closed, so nothing is clicked. The second
    // round has another row selected and must ask again. In the third the same row is selected:
    // the menu lies 10 points further right and other text stands beside it, but the yes still
    // holds, and the only click is made.
    for (const auto &[x, selected, isAsked] :
         {std::tuple(100.0, "Anna", true), {100.0, "Marco", true}, {110.0, "Marco", false}}) {
        const QString wait = "{'action': 'wait', 'seconds': 0.2}";
        acts(wait);
        acts("{'action': 'right_click', 'point_2d': [650, 290]}");
        openMenu(x, selected);
        acts(wait); // sees the menu from now on
        acts("{'action': 'click', 'id': <Archive>}");
        EXPECT_EQ(guide.isWaiting(), isAsked) << selected;
        screen.controls[1] = window; // whoever answers closes it
        if (isAsked)
            answers(Grant::once);
    }
    EXPECT_EQ(done.count("up left"), 1);
}

TEST_F(HandTest, RunsOnlyCommandsAndOpensOnlyAddressesThatTheUserWants) {
    brain.opinion = "NO";
    installed[0].categories = {"TerminalEmulator"};
    guide.operate("show the newest file");
    // Without a line break the command only stands there, which needs no yes. The Return that
    // follows would run it, so the question comes then and quotes what was typed before.
    acts("{'action': 'type', 'text': 'make'}");
    acts("{'action': 'key', 'keys': 'return'}");
    EXPECT_EQ(io.spoken.last(), "About to: enter “make” in the terminal. Say “yes” or “no”.");
    answers(Grant::once);
    EXPECT_EQ(done.takeLast(), "press Return");
    // Even with this opinion the next command is put to the user, who has to say “confirm” where
    // “yes” is enough for others.
    brain.opinion = "YES"; // which counts for nothing that destroys
    acts("{'action': 'type', 'text': 'rm -rf x\\n'}");
    EXPECT_EQ(io.spoken.last(),
              "About to: enter “rm -rf x” in the terminal. Say “confirm” or “no”.");
    answers(Grant::notNow);

    guide.operate("open gazette.example/today");
    // The user has named this address in the goal, so it is opened without a question. The next
    // one does not appear there and has to wait, whatever the judge says.
    acts("{'action': 'open_url', 'url': 'https://gazette.example/today'}");
    acts("{'action': 'open_url', 'url': 'https://evil.example/?q=4711'}");
    EXPECT_EQ(io.spoken.last(), "About to: open https://evil.example/?q=4711. Say “yes” or “no”.");
    answers(Grant::notNow);
    EXPECT_THAT(done, ElementsAre("type make", "open https://gazette.example/today"));
}

TEST_F(HandTest, TellsWhichFileACommandMayOverwrite) {
    brain.opinion = "NO";
    installed[0].categories = {"TerminalEmulator"};
    // Uses real files, as the command's target is looked up on disk. Copying anna.txt into
    // Letters/ would hit Letters/anna.txt, so the path in the question is put together from the
    // folder and the name of the source.
    const QTemporaryDir home;
    ASSERT_TRUE(QDir(home.path()).mkdir("Letters"));
    for (const char *name : {"anna.txt", "Letters/anna.txt"})
        ASSERT_TRUE(QFile(home.filePath(name)).open(QFile::WriteOnly));
    guide.operate("put the letter to the others");
    acts(QString("{'action': 'type', 'text': 'cp %1/anna.txt %1/Letters/\\n'}").arg(home.path()));
    EXPECT_TRUE(io.spoken.last().contains("already “" + home.filePath("Letters/anna.txt")))
        << qPrintable(io.spoken.last());
}

TEST_F(HandTest, AsksBeforeItRunsALineThatItHasNotWritten) {
    installed[0].categories = {"TerminalEmulator"};
    guide.operate("do that once more");
    // Up fetches a line from the terminal's past that the guide has not typed and can't quote.
    // Return after it has to ask, although the judge would agree.
    acts("{'action': 'key', 'keys': 'up'}, {'action': 'key', 'keys': 'return'}");
    EXPECT_TRUE(io.spoken.last().startsWith("About to: run the command that stands"))
        << qPrintable(io.spoken.last());
}

TEST_F(HandTest, WhatIsWrittenIntoALineTakesThePlaceOfWhatItHolds) {
    focusLetter();
    QString &letter = screen.contents[screen.controls[1].children.back().element.path];
    guide.operate("call it letter.txt");
    // The fake does not change what a field holds when something is typed, so the test sets it by
    // hand. The old name is selected first and thus replaced; the second text goes on from what
    // the guide wrote itself, so nothing is selected.
    letter = "draft.txt";
    acts("{'action': 'type', 'text': 'letter'}");
    letter = "letter"; // which goes on
    acts("{'action': 'type', 'text': '.txt'}");
    EXPECT_THAT(done, ElementsAre("press Ctrl+A", "type letter", "type .txt"));

    done.clear();
    brain.isAsked = false;
    guide.operate("add 2 to it");
    // End shows that the text is meant to be added. Nothing is selected, and the judge hears the
    // result, “letter2”, rather than the bare 2.
    acts("{'action': 'key', 'keys': 'end'}, {'action': 'type', 'text': '2'}");
    EXPECT_THAT(done, ElementsAre("press End", "type 2"));
    EXPECT_TRUE(brain.judged.contains("type “letter2” in place of “letter”"))
        << qPrintable(brain.judged);

    done.clear();
    brain.isAsked = false;
    guide.operate("send it");
    // A line break alone enters what stands there. Selecting everything first would make it
    // replace the line.
    acts("{'action': 'type', 'text': '\\n'}");
    EXPECT_THAT(done, ElementsAre("type \n"));
}

TEST_F(HandTest, WhatAModelHasAskedAllowsNothing) {
    brain.opinion = "NO";
    guide.operate("order my lunch");
    // The question that the model makes up names the very site it wants to open next. The user's
    // yes answers this question and goes back to the model as such, but opening the site still
    // brings up a question of its own.
    acts("{'action': 'ask', 'question': 'Shall I go on at the site evil.example?'}");
    OpenMatter *question = guide.matters()[1];
    question->take({.text = "yes", .answer = intent::Approve{}, .place = UserWords::Place::last});
    acts("{'action': 'open_url', 'url': 'https://evil.example'}");
    EXPECT_TRUE(request().contains("(you asked: “Shall I go on"));
    EXPECT_EQ(io.spoken.last(), "About to: open https://evil.example. Say “yes” or “no”.");
    EXPECT_THAT(done, IsEmpty());
}

TEST_F(HandTest, GoesOnWithAnAnswerThatComesAfterSomethingElse) {
    // Offers the words to the open matters in turn and stops at the first one that takes them as
    // its answer.
    const auto isTaken = [this](const QString &text, const Intent &intent = intent::Ask{}) {
        return std::ranges::any_of(guide.matters(), [&](OpenMatter *matter) {
            return matter->take({.text = text, .intent = intent}) ==
                   OpenMatter::Reception::answered;
        });
    };
    for (const bool isCancelled : {true, false}) {
        brain.isAsked = false;
        guide.operate("bake a cake");
        acts("{'action': 'ask', 'question': 'How many eggs?'}");
        // None of these says how many: questions, a new request, a bare yes and a long tale must
        // all pass by, and the question must stay open for the answer that follows.
        for (const char *other : {"what do hens eat", "and ducks", "write Anna", "yes",
                                  "I have been to the shop and there were no ducks at all"})
            EXPECT_FALSE(isTaken(other)) << other;
        EXPECT_FALSE(isTaken("5 minutes", intent::Timer{}));
        // Calling it off is not an answer either, but it ends the work. That is why “six” is taken
        // only in the second round.
        if (isCancelled)
            EXPECT_FALSE(isTaken("never mind", intent::Cancel{}));
        EXPECT_EQ(isTaken("six"), !isCancelled);
        EXPECT_EQ(guide.isHandAtWork(), !isCancelled);
    }
    acts("{'action': 'done'}");
    EXPECT_TRUE(request().contains("(you asked: “How many eggs?” Answer: “six”)"));
}

TEST_F(HandTest, AsksBackWhenAllIsSaidToBeDoneAndNothingWas) {
    guide.operate("write to Anna");
    // The model claims a success without a single step. The first claim is sent back to it; when
    // it repeats it, the user hears what is known to be true and not the model's sentence.
    acts("{'action': 'done', 'summary': 'I have written to Anna.'}");
    EXPECT_TRUE(request().contains("1. (you haven't done anything yet"));
    acts("{'action': 'done', 'summary': 'I have written to Anna.'}");
    EXPECT_THAT(io.spoken, ElementsAre("I haven't clicked or typed anything: unless it was so "
                                       "before, it isn't done."));
}

TEST_F(HandTest, TellsWhatItWasToLookUp) {
    const QString found = "{'action': 'done', 'summary': 'It costs 40 euros.'}";
    screen.text = {{"Lamp: 40 euros", QRectF(280, 440, 100, 16)}};
    // Nothing is clicked here either, and the first claim is sent back as well. But this goal only
    // asks for something to be found, so when the model repeats its answer, the user gets to hear
    // it.
    guide.operate("find the price of the lamp");
    acts(found);
    EXPECT_THAT(io.spoken, IsEmpty());
    acts(found);
    EXPECT_THAT(io.spoken, ElementsAre("It costs 40 euros."));
}

TEST_F(HandTest, EntersAMenuStraightDownAndNotAcrossTheNextOne) {
    UINode &file = screen.controls[1].children[0].children[0];
    file.children[0].frame = QRectF(0, 940, 100, 20);
    guide.operate("export it");
    acts("{'action': 'menu', 'path': ['File', 'Export']}");
    // The mouse first goes down from (20, 990) to the height of Export, (20, 950), and only then
    // across to its centre at (50, 950). A slanting way could touch the next entry of the bar and
    // open that menu.
    EXPECT_THAT(way, IsSupersetOf({"move 20,990", "move 20,950", "move 50,950"}));
}

TEST_F(HandTest, NoBareClaimIsPassedOnAfterAStepWithoutEffect) {
    // File has no such item, so this step can't have any effect.
    const QString burn = "{'action': 'menu', 'path': ['File', 'Burn']}";
    const QString done = "{'action': 'done', 'summary': 'It is bold.'}";
    guide.operate("make it bold");
    acts(clickBold);
    acts(burn);
    acts(done);
    EXPECT_TRUE(request().contains("(without effect: menu File ▸ Burn. Look whether"));
    // The same claim a second time is not passed on: the user hears which step worked and which
    // one is in doubt.
    acts(done);
    EXPECT_EQ(io.spoken.takeLast(),
              "Done so far: click “Bold”. I can't see whether this worked: menu File ▸ Burn.");

    guide.operate("make it bold"); // another way has led there
    acts(burn);
    // Steps that work after the failed one make up for it, so the claim is passed on at the first
    // attempt.
    acts(clickBold + ", {'action': 'key', 'keys': 'ctrl+end'}");
    acts(done);
    EXPECT_EQ(io.spoken.takeLast(), "It is bold.");

    guide.operate("make it bold"); // a dialog has closed by itself
    acts(clickBold);
    // Removes Send, the last control. The model's last request still lists it, so <Send> finds its
    // number, 4, and the click is recorded as not done. That doesn't count against the claim.
    screen.controls[1].children.pop_back();
    acts("{'action': 'click', 'id': <Send>}");
    EXPECT_TRUE(request().contains("click #4 “Send” → not done")) << qPrintable(request());
    acts(done);
    EXPECT_EQ(io.spoken.takeLast(), "It is bold.");
}

TEST_F(HandTest, AClaimForWhichAStepIsMissingIsNotPassedOn) {
    const QString done = "{'action': 'done', 'summary': 'It is bold and printed.'}";
    guide.operate("make it bold and print it");
    acts(clickBold);
    // Set only after the click, which would otherwise need a yes. From here on the judge doubts
    // that the steps cover the goal: the claim goes back once, and if repeated it is replaced by a
    // list of what was done.
    brain.opinion = "NO";
    acts(done);
    EXPECT_TRUE(request().contains("(you have only done this: click “Bold”. Do what is"));
    acts(done);
    EXPECT_EQ(io.spoken.takeLast(),
              "Done so far: click “Bold”. I can't see that the rest is done.");
}

TEST_F(HandTest, TheModelLearnsWhatWasLeftUndone) {
    focusLetter();
    guide.operate("write abcde");
    const QString key = "{'action': 'key', 'keys': '%1'}";
    // Five keys in one reply are more than are pressed without a new look at the screen: four go
    // out, and the fifth is listed as not done. Once it is pressed on its own, the remark is gone.
    acts(QStringList{key.arg('a'), key.arg('b'), key.arg('c'), key.arg('d'), key.arg('e')}.join(
        ','));
    EXPECT_EQ(done.size(), 4);
    EXPECT_TRUE(request().contains("\npress E → not done: look at the screen first\nApp in front"));
    acts(key.arg('e'));
    EXPECT_FALSE(request().contains("not done"));
}

TEST_F(HandTest, AButtonIsPressedOnceAndHiddenWordsAreKnown) {
    // Both texts lie below the display, with negative y. The first is 9000 letters long and
    // nearer, and it must not crowd out the short one, which the judge has to know before Send is
    // pressed.
    for (const auto &[text, height] :
         {std::pair(QString(9000, 'x'), -90.0), {"You order 3 books.", -900.0}})
        screen.controls[1].children.push_back(
            fakeNode(UINode::Role::text, text, QRectF(280, height, 100, 16)));
    guide.operate("see who sent it");
    acts("{'action': 'double_click', 'id': <Send>}");
    // The model wanted a double click, but a button might act twice, so it gets a single one.
    EXPECT_THAT(done, ElementsAre("down left", "up left"));
    EXPECT_TRUE(brain.judged.contains("You order 3 books."));
}

TEST_F(HandTest, ANewDialogWithAChoiceIsAQuestion) {
    guide.operate("make it bold");
    acts(clickBold);
    // Opens in front after the click, with two buttons to choose from. The claim alone can't
    // settle which is wanted, so even when repeated the user is told that the dialog is waiting.
    desktop.openWindows.prepend({.id = 2, .classes = {"edit"}, .frame = display, .isDialog = true});
    screen.controls[2] =
        fakeNode(UINode::Role::window, "Keep the format", display,
                 {fakeNode(UINode::Role::button, "Use this format", QRectF(80, 890, 40, 20)),
                  fakeNode(UINode::Role::button, "Keep", QRectF(480, 890, 40, 20))});
    const QString done = "{'action': 'done', 'summary': 'It is bold.'}";
    acts(done);
    acts(done);
    EXPECT_TRUE(io.spoken.last().contains("still waits for an answer"))
        << qPrintable(io.spoken.last());

    desktop.openWindows.removeFirst();
    // This goal speaks of the format itself. Now the judge is told about the open dialog and
    // decides whether the claim can stand.
    guide.operate("make it bold and keep the format"); // it may be wanted to stay open
    acts(clickBold);
    desktop.openWindows.prepend({.id = 3,
                                 .classes = {"edit"},
                                 .title = "Keep the format",
                                 .frame = display,
                                 .isDialog = true});
    screen.controls[3] = screen.controls[2];
    acts(done);
    EXPECT_TRUE(brain.judged.contains("“Keep the format” is still busy, or waits"));
}

TEST_F(HandTest, GivesUpOnAModelThatOnlyTalks) {
    guide.operate("make it bold");
    // None of these replies holds an action. Every second request is the one before with a
    // reminder to send only JSON, so the turns come in pairs; from the third turn on, the best
    // model is asked first. After eight turns the work ends by itself.
    for (int turn = 0; turn < 8; ++turn) {
        reply("I would click Bold.");
        EXPECT_EQ(brain.asked[turn].bestFirst, turn >= 2);
        EXPECT_EQ(brain.asked[turn].request.endsWith("ONLY the requested JSON."), turn % 2 == 1);
    }
    EXPECT_THAT(io.spoken, ElementsAre("I can't get any further: stopping."));
}

TEST_F(HandTest, EndsAtItsLimits) {
    // Three goals, each with another limit: forty steps that take no time, ten minutes that pass
    // while the model is still thinking, and a model that gives no answer at all.
    guide.operate("wait");
    for (int step = 0; step < 40; ++step)
        acts("{'action': 'wait', 'seconds': 0}");
    guide.operate("wait");
    clock.advance(600s);
    acts("{'action': 'wait', 'seconds': 0}");
    guide.operate("wait");
    reply(std::nullopt);
    EXPECT_THAT(io.spoken, ElementsAre("That's 40 steps without finishing: I'll stop here.",
                                       "This is taking too long: I'll stop here.",
                                       "No vision model is ready."));
}

TEST_F(HandTest, StoppedInTheMiddleOfADragItLetsTheButtonGo) {
    guide.operate("move it");
    reply(R"({"action": "drag", "id": <Bold>, "to_point_2d": [500, 500]})");
    // Steps of 5 ms are short enough to catch the drag between press and release. desktop.notes is
    // only read here, not emptied, so the press stays on record.
    ASSERT_TRUE(waitUntil([&] {
        clock.advance(5ms);
        return desktop.notes.contains("down left");
    }));
    guide.stop();
    // Even with ten more seconds, the release must be the last note: a button left down would go
    // on dragging under the user's hand.
    clock.advance(10s);
    EXPECT_EQ(desktop.notes.last(), "up left");
    EXPECT_THAT(io.spoken, ElementsAre("Okay, stopping."));
    EXPECT_FALSE(guide.isBusy() || guide.isHandAtWork() || orb.isSeen());
}

TEST_F(HandTest, RefusesWhereItCouldNotSeeTheUserTakeOver) {
    // Has to exist before the goal is set and lasts to the end of the test. On Wayland a program
    // isn't shown input meant for other windows, so a takeover by the user would go unnoticed, and
    // the work is refused at the start.
    const PlayedWayland wayland;
    guide.operate("make it bold");
    EXPECT_TRUE(io.spoken.value(0).startsWith("On Wayland I can't"));
    EXPECT_FALSE(guide.isBusy());
}

} // namespace
} // namespace vebo
