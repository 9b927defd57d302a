/*
 * Checks how a spoken English or Italian phrase leads to an installed program, and when the list
 * of programs is read again. The catalog gets its programs from a fake desktop and its time from a
 * manual clock, and finds nothing until a reload has finished, which onReload reports. The table
 * of phrases runs against one list, so a change to an entry can shift the result of phrases that
 * name another.
 */
#include "skills/desktop/app_catalog.h"

#include "platform/fake/fake_desktop.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// As a usual desktop describes some of its programs.
QList<AppEntry> installed() {
    // Entries compete here: three are a TextEditor, and Avahi Zeroconf Browser has "Browser" in
    // its name without being a WebBrowser, so "browser" must still give Firefox.
    return {
        {"/a/cal", "GNOME Calendar", {"gnome-calendar"}, {"GNOME", "Office", "Calendar"}},
        {"/a/calc", "Calculator", {"gnome-calculator", "Calcolatrice"}, {"Calculator"}},
        {"/a/code", "Visual Studio Code", {"code", "Text Editor"}, {"Development", "TextEditor"}},
        {"/a/pad", "Mousepad", {"mousepad"}, {"TextEditor"}, {}, {"Text Editor", "Notepad"}},
        {"/a/text",
         "Text Editor",
         {"gnome-text-editor", "Editor di testo"},
         {"TextEditor"},
         {"gnome-text-editor"}},
        {"/a/web", "Web", {"epiphany"}, {"Network", "WebBrowser"}},
        {"/a/fox",
         "Firefox",
         {"firefox", "Web Browser"},
         {"Network", "WebBrowser"},
         {},
         {},
         false,
         {"x-scheme-handler/http"}},
        {"/a/writer", "Writer", {"lowriter"}, {"Office"}, {}, {"Word Processor"}},
        {"/a/links", "Links", {"links"}, {"Network", "WebBrowser"}, {}, {}, true},
        {"/a/dns", "Avahi Zeroconf Browser", {"avahi-discover"}, {"Network"}},
        {"/a/roller", "File Roller", {"file-roller"}, {"Utility", "Archiving"}},
        {"/a/rename", "Bulk Rename", {"thunar"}, {"Utility"}},
        {"/a/thunar", "Thunar File Manager", {"thunar"}, {"System", "FileManager"}},
        {"/a/vlc", "VLC", {"vlc", "Media player"}, {"AudioVideo", "Audio", "Player", "Video"}},
        {"/a/rhythm", "Rhythmbox", {"rhythmbox"}, {"AudioVideo", "Audio", "Player"}},
        {"/a/sound", "Sound settings", {"pavucontrol"}, {"Audio", "Settings"}},
        {"/a/mail", "Evolution", {"evolution"}, {"Email"}, {}, {"Posta", "Groupware Suite"}},
        {"/a/gram", "Telegram Desktop", {"telegram-desktop"}, {"Network"}},
        {"/a/people", "People", {"gnome-contacts"}, {"Office", "ContactManagement"}},
        {"/a/settings", "Settings", {"gnome-control-center", "Impostazioni"}, {"Settings"}},
    };
}

TEST(AppCatalog, FindsProgramsByWhatPeopleCallThem) {
    ManualClock clock;
    FakeDesktop desktop;
    desktop.installed = installed();
    AppCatalog catalog(clock, *desktop.applications);
    int reloads = 0;
    catalog.onReload = [&] { ++reloads; };
    // Nothing has been loaded yet, so even a phrase that works below finds nothing.
    EXPECT_FALSE(catalog.find("calendario"));
    catalog.reload();
    // The reload ends later than the call; without this wait the table could run against an empty
    // catalog.
    ASSERT_TRUE(waitUntil([&] { return reloads == 1; }));

    // An article can change the result: "text editor" gives the program of that name, while "a
    // text editor" gives Mousepad. Forms that are slightly off count too, such as "fire fox" and
    // "the words processor".
    const std::pair<const char *, const char *> cases[] = {
        {"calendario", "GNOME Calendar"},
        {"calculator", "Calculator"},
        {"calcolatrice", "Calculator"},
        {"the calculator app", "Calculator"},
        {"l'app calcolatrice", "Calculator"},
        {"l'editor di testo", "Mousepad"},
        {"internet", "Firefox"},
        {"code", "Visual Studio Code"},
        {"vs code", "Visual Studio Code"},
        {"my email", "Evolution"},
        {"la mia posta", "Evolution"},
        {"links", "Links"},
        {"text editor", "Text Editor"},
        {"un editor di testo", "Mousepad"},
        {"a text editor", "Mousepad"},
        {"my contact list", "People"},
        {"notepad", "Mousepad"},
        {"web browser", "Firefox"},
        {"browser", "Firefox"},
        {"gestore file", "Thunar File Manager"},
        {"files", "Thunar File Manager"},
        {"thunar", "Thunar File Manager"},
        {"musica", "Rhythmbox"},
        {"impostazioni", "Settings"},
        {"fire fox", "Firefox"},
        {"secondo", ""},
        {"tema scuro", ""},
        {"sito del comune", ""},
        {"cronologia di ieri", ""},
        {"pippo", ""},
        {"porta", ""},
        {"test", ""},
        {"processo", ""},
        {"word processor", "Writer"},
        {"the words processor", "Writer"},
        {"word", "Writer"},
        {"posta", "Evolution"},
        {"telegram", "Telegram Desktop"},
        {"", ""},
    };
    // A miss becomes a default entry, so it is compared like a hit instead of reading an absent
    // value.
    for (const auto &[spoken, name] : cases)
        EXPECT_EQ(catalog.find(spoken).value_or(AppEntry()).name, name) << spoken;
    // The open window has the class of Text Editor, which tips "the editor" towards it, though "a
    // text editor" gave Mousepad above.
    const AppWindow written{.classes = {"gnome-text-editor"}};
    EXPECT_EQ(catalog.find("the editor", {written})->name, "Text Editor") << "the one that runs";

    desktop.installed += AppEntry{"/a/new", "Pippo"};
    // Changes come at 0, 4 and 8 s, and the clock then stands at 12 s. A wait of five seconds from
    // the first change would have ended at 5 s; as each change begins it anew, the reload comes
    // only by 13 s.
    for (int i = 0; i < 3; ++i) {
        desktop.applications->onChange();
        clock.advance(4s);
    }
    EXPECT_EQ(reloads, 1);
    clock.advance(1s);
    EXPECT_TRUE(waitUntil([&] { return reloads == 2; }));
    EXPECT_TRUE(catalog.find("pippo"));
}

} // namespace
