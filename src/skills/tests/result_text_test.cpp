/*
 * Follows a finished text from the request it answers until it is pasted into a window, waits on
 * the notch page, or is taken back. The writer and the note of the user's place run over a fake
 * desktop, so a test reads the outcome from three spots: the desktop's notes of what was
 * activated, marked and pasted, the page, and the spoken sentences. The place is noted before a
 * text arrives, and the later comparison with it decides between writing and showing. The fake
 * does not type for the tests: they set the field's contents by hand after a paste, before the
 * next change looks for its old text there.
 */
#include "skills/text/result_text.h"

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_screen.h"
#include "skills/desktop/app_catalog.h"
#include "skills/text/front_text.h"
#include "skills/text/typing_place.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct ResultPage : ::testing::Test {
    ResultPage() {
        // Spoken sentences are compared word for word, so the language has to be fixed before a
        // test runs.
        Settings::shared().setLocaleID("en-US");
        desktop.openWindows = {{7, {"editor"}}};
    }
    // The named slot holds the task while the four seconds pass. Without it the insertion would
    // have no owner while it waits for the clock.
    void insert() {
        const TaskSlot inserting(result.insert());
        clock.advance(4s);
    }

    // The order of these members matters: each one takes references to those above it, and they
    // are destroyed in reverse.
    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    AppCatalog catalog{clock, *desktop.applications};
    FrontText front{io.model(), desktop};
    TextWriter writer{clock, desktop, catalog, front};
    TypingPlace place{clock, desktop, catalog, front, writer};
    ResultText result{io, desktop, front, writer, place};

    /// The user works in window 7, in the field of this name.
    void userTypesIn(const QString &name, UINode::Role role = UINode::Role::field) {
        UINode node = fakeNode(role, name);
        node.isFocused = true;
        // The field hangs under window 7, and its name makes the key under which the tests set its
        // text: "Letter" is read from contents["/Letter"].
        desktop.screen->controls[7] = fakeNode(UINode::Role::window, "Title", {}, {node});
    }
    /// A brain answers this request with a text.
    void write(const QString &request, const QString &text,
               std::optional<WritePlace> there = std::nullopt) {
        // The place has to be noted before the text is there, as it is when a user asks and then
        // waits. The second that follows keeps asking and writing apart.
        place.note();
        clock.advance(1s);
        runTask(result.put(*result.find({text, there}, request)));
    }
    void change(const QString &text) {
        const TaskSlot changing(result.change(text));
        clock.advance(4s);
    }
    // Takes the newest undo of kind text out of the history, so a second call reaches the change
    // before it. The undo function is declared ahead of the group and so outlives the task that it
    // starts.
    void takeBack() {
        const WayBack undo = io.history().takeUndo(io.history().last(History::Kind::text));
        TaskGroup undoing;
        undoing.start(undo());
        clock.advance(4s);
    }
    bool isOnPage(const QString &text) {
        return io.model().notch().isExpanded() && io.model().notch().page() == NotchPage::result &&
               io.model().everyday().resultText() == text;
    }
};

// The word "here" is what asks for writing at the cursor. The same request without it leaves the
// text on the page.
const QString letterHere = "write a letter to Anna here";

TEST_F(ResultPage, GoesBackToWhereItCameFrom) {
    result.show("Better words", 7);
    EXPECT_EQ(io.model().notch().page(), NotchPage::result);
    EXPECT_TRUE(io.model().everyday().resultCanInsert());
    insert();
    EXPECT_FALSE(io.model().notch().isExpanded());
    EXPECT_EQ(desktop.takeNotes(),
              (QStringList{"activate 7", "activate 7", "paste Better words Ctrl+V"}));
    // The paste goes through Ctrl+V, yet the clipboard must end as empty as it began.
    EXPECT_EQ(desktop.clipboard, std::nullopt);
}

TEST_F(ResultPage, ComesBackToBeCopiedWhereItsProgramIsGone) {
    // Window 9 is not among the open ones, which hold just window 7, and the fault makes the
    // desktop answer that it found nothing.
    result.show("Better words", 9);
    desktop.fault = Error::Code::notFound;
    insert();
    EXPECT_EQ(desktop.clipboard, std::nullopt);
    EXPECT_EQ(io.spoken.last(),
              "That window is closed or has changed: I haven't replaced anything.");
    EXPECT_TRUE(io.model().notch().isExpanded());
    EXPECT_EQ(io.model().notch().page(), NotchPage::result);
    // After the failure the page no longer offers to insert, as there is no window left to go back
    // to. The text itself stays to be copied.
    EXPECT_FALSE(io.model().everyday().resultCanInsert());
}

// Walks a chain forwards and back: "The roof leaks." becomes "It leaks." and then "Oh, it leaks.".
// The first undo pastes "It leaks.", the second the sentence that was marked at the start.
TEST_F(ResultPage, GivesWayToWhatItReplaced) {
    userTypesIn("Letter");
    desktop.selection = "The roof leaks.";
    desktop.selectionOwner = 7;
    result.show("It leaks.", {"The roof leaks.", 7});
    insert();
    EXPECT_EQ(desktop.takeNotes().last(), "paste It leaks. Ctrl+V");
    // From here on nothing is marked, so the change has to find its earlier text in the field's
    // contents.
    desktop.selection.reset();
    desktop.screen->contents["/Letter"] = "Dear Anna,\nIt leaks.";
    change("Oh, it leaks.");
    desktop.screen->contents["/Letter"] = "Dear Anna,\nOh, it leaks.";
    takeBack();
    EXPECT_EQ(desktop.takeNotes().last(), "paste It leaks. Ctrl+V");
    desktop.screen->contents["/Letter"] = "Dear Anna,\nIt leaks.";
    takeBack();
    EXPECT_EQ(desktop.takeNotes().last(), "paste The roof leaks. Ctrl+V");
}

TEST_F(ResultPage, ReplacesWhatItCameFromAndNothingElse) {
    userTypesIn("Letter");
    result.show("It leaks.", {"The roof leaks.", 7});
    desktop.selection = "Bring the keys.";
    desktop.selectionOwner = 7;
    desktop.screen->contents["/Letter"] = "The roof leaks. Bring the keys.";
    insert();
    // The user has meanwhile marked another sentence, so the original is marked afresh before the
    // paste. The second note is the one that counts, as activating the window comes first.
    EXPECT_EQ(desktop.takeNotes().mid(1, 1), QStringList("mark The roof leaks."));

    result.show("It leaks.", {"The roof leaks.", 7});
    // The original sentence is gone from the field. Pasting now would overwrite the sentence about
    // the keys, so the text goes to the page.
    desktop.screen->contents["/Letter"] = "Bring the keys.";
    insert();
    EXPECT_EQ(desktop.takeNotes().filter("paste"), QStringList());
    EXPECT_TRUE(isOnPage("It leaks."));
}

// A text written a moment ago does not make the next one its new version: the marked words are
// another matter, so the correction waits on the page and can be inserted from there.
TEST_F(ResultPage, OfSomethingElseThatIsMarkedIsANewMatter) {
    userTypesIn("Letter");
    write(letterHere, "The roof leaks.");
    desktop.takeNotes();
    desktop.selection = "Bring teh keys.";
    desktop.selectionOwner = 7;
    write("fix the spelling", "Bring the keys.", WritePlace::marked);
    EXPECT_EQ(desktop.takeNotes(), QStringList());
    EXPECT_TRUE(isOnPage("Bring the keys."));
    EXPECT_TRUE(io.model().everyday().resultCanInsert());
}

TEST_F(ResultPage, OfASummaryCanOnlyBeCopied) {
    // A text shown with no source has no window to return to. Inserting it does nothing and leaves
    // the page open, while copying works.
    result.show("In short", std::nullopt);
    EXPECT_FALSE(io.model().everyday().resultCanInsert());
    insert();
    EXPECT_TRUE(io.model().notch().isExpanded());
    result.copy();
    EXPECT_EQ(desktop.clipboard, "In short");
}

TEST_F(ResultPage, ANewTextIsWrittenWhereItIsWantedAndNowhereElse) {
    userTypesIn("Letter");
    write("write me a letter to Anna", "Dear Anna");
    EXPECT_TRUE(isOnPage("Dear Anna"));
    EXPECT_EQ(desktop.takeNotes(), QStringList());
    io.model().notch().collapse();
    clock.advance(1s);

    write(letterHere, "Dear Anna");
    EXPECT_EQ(desktop.takeNotes(), (QStringList{"activate 7", "paste Dear Anna Ctrl+V"}));
    EXPECT_FALSE(io.model().notch().isExpanded());
    clock.advance(1s);

    write("write me a letter to Anna", "Dear Anna");
    write("put it into the document", "Dear Anna");
    // Both requests ran, but there is one paste: the first text went to the page. The second
    // begins with a space, which parts it from the "Dear Anna" written into the same field before.
    EXPECT_EQ(desktop.takeNotes().filter("paste"), QStringList("paste  Dear Anna Ctrl+V"));
}

TEST_F(ResultPage, ATextIsNotWrittenOverAnythingOrIntoAnythingElse) {
    // Each case alters one thing between the noting of the place and the writing: words get
    // marked, another window comes to the front, the focus moves to another field, or the focused
    // element is a button of the same name.
    const std::function<void()> cases[] = {
        [&] { // something is marked
            desktop.selection = "The contract";
            desktop.selectionOwner = 7;
            desktop.screen->marked = Accessibility::Marked::textToEdit;
        },
        [&] { desktop.openWindows = {{8, {"chat"}}, {7, {"editor"}}}; },
        [&] { userTypesIn("Search"); },
        [&] { userTypesIn("Letter", UINode::Role::button); },
    };
    for (const auto &change : cases) {
        // Selection, windows and focus are set back before the place is noted, so that a case
        // differs from the noted place by its own change.
        desktop.selection.reset();
        desktop.openWindows = {{7, {"editor"}}};
        userTypesIn("Letter");
        place.note();
        clock.advance(1s);
        change();
        runTask(result.put(*result.find({"Dear Anna"}, letterHere)));
        EXPECT_TRUE(isOnPage("Dear Anna"));
        EXPECT_TRUE(io.spoken.last().startsWith("I haven't written anything there"));
        EXPECT_EQ(desktop.takeNotes().filter("paste"), QStringList());
        io.model().notch().collapse();
        clock.advance(1s);
    }
}

TEST_F(ResultPage, WhatIsWrittenChangesAndGoesInItsPlace) {
    userTypesIn("Letter");
    write(letterHere, "Dear Anna, I miss you");
    // The old text is looked up within the whole field. Here it stands after a date line, and just
    // that part is marked and replaced.
    desktop.screen->contents["/Letter"] = "5 May\nDear Anna, I miss you";
    desktop.takeNotes();
    EXPECT_EQ(result.latest(), "Dear Anna, I miss you");
    change("Dear Anna");
    EXPECT_EQ(desktop.takeNotes(),
              (QStringList{"activate 7", "mark Dear Anna, I miss you", "paste Dear Anna Ctrl+V"}));

    desktop.screen->contents["/Letter"] = "5 May\nDear Anna";
    takeBack();
    EXPECT_EQ(desktop.takeNotes().last(), "paste Dear Anna, I miss you Ctrl+V");

    desktop.screen->contents["/Letter"] = "The user has written on";
    change("Hi Anna");
    EXPECT_TRUE(isOnPage("Hi Anna"));
    EXPECT_EQ(desktop.takeNotes().filter("paste"), QStringList());
}

TEST_F(ResultPage, AnotherTextStandsBesideTheLast) {
    userTypesIn("Letter");
    write("write a line to Tom here", "Dear Tom");
    desktop.screen->contents["/Letter"] = "Dear Tom";
    // A line for somebody else is no version of the last one, in English or Italian: nothing may
    // be marked, or the line to Tom would be lost.
    for (const char *request : {"write a line to Anna here", "scrivi qui una riga per Anna"}) {
        desktop.takeNotes();
        write(request, "Dear Anna");
        EXPECT_EQ(desktop.takeNotes().filter("mark"), QStringList()) << request;
    }
    write("write a limerick about cats", "There was a cat");
    EXPECT_TRUE(isOnPage("There was a cat"));
    EXPECT_EQ(desktop.takeNotes(), QStringList());
}

TEST_F(ResultPage, AllOfItIsWhatWasWrittenOnePieceAfterTheOther) {
    userTypesIn("Letter");
    write("write a line to Tom here", "Dear Tom,");
    write("write here that I miss him", "I miss you.");
    desktop.screen->contents["/Letter"] = "Dear Tom, I miss you.";
    io.history().add({History::Kind::question, "in French"});
    desktop.takeNotes();
    change("Tu me manques.");
    EXPECT_TRUE(desktop.takeNotes().contains("mark  I miss you."));
    desktop.screen->contents["/Letter"] = "Dear Tom, Tu me manques.";
    io.history().add({History::Kind::question, "all of that in French"});
    change("Cher Tom, tu me manques.");
    EXPECT_TRUE(desktop.takeNotes().contains("mark Dear Tom, Tu me manques."));
}

// With nothing written into a window, the versions replace each other on the page. The first undo
// brings back the earlier letter, and the second closes the notch and leaves no latest text.
TEST_F(ResultPage, OnItsPageAVersionFollowsTheOther) {
    write("write me a letter to Anna", "Dear Anna, I miss you");
    write("with a bit more love", "Dearest Anna");
    EXPECT_TRUE(isOnPage("Dearest Anna"));
    takeBack();
    EXPECT_TRUE(isOnPage("Dear Anna, I miss you"));
    takeBack();
    EXPECT_FALSE(io.model().notch().isExpanded());
    EXPECT_EQ(result.latest(), "");
}

} // namespace
