/*
 * Keeps the fixed facts of the pages in one table, and answers from it how high a page is, what it
 * is called, where its back button leads and to which family it belongs. The functions are
 * look-ups without any state of their own. title() chooses the language anew at each call.
 */
#include "model/notch/notch_page.h"

#include "base/case_table.h"
#include "base/text.h"

namespace vebo {

namespace {

// A page has exactly one family, so isSettings() and isReading() are never both true.
enum Family { plain, inSettings, reading };

struct PageFacts {
    double height = 0;
    Text title;
    std::optional<NotchPage> parent = std::nullopt; ///< to which its back button leads
    Family family = plain;
};

using enum NotchPage;
// Fields go by position, so a row that names a family has to name a parent before it. What a row
// leaves out keeps its default: home has no parent and is plain. Parents form chains that must
// end, as from conversation to history to home. A new page needs its row here.
constexpr CaseTable<NotchPage, PageFacts> pages({
    {home, {280, {"Vebo", "Vebo"}}},
    {jobs, {360, {"Lavori", "Jobs"}, home}},
    {settings, {420, {"Impostazioni", "Settings"}, home, inSettings}},
    {voice, {380, {"Voce", "Voice"}, settings, inSettings}},
    {ai, {380, {"AI", "AI"}, settings, inSettings}},
    {general, {380, {"Generale", "General"}, settings, inSettings}},
    {permissions, {330, {"Permessi", "Permissions"}, settings, inSettings}},
    {onboarding, {380, {"Benvenuto", "Welcome"}}},
    {files, {330, {"File", "Files"}, home}},
    {memory, {330, {"Memoria", "Memory"}, settings, inSettings}},
    {agents, {400, {"Agenti", "Agents"}, settings, inSettings}},
    {diff, {420, {"Modifiche", "Changes"}, jobs, reading}},
    {privacy, {400, {"Privacy", "Privacy"}, settings, inSettings}},
    {reply, {210, {"Rispondi a Vebo", "Reply to Vebo"}}},
    {result, {300, {"Ecco", "Here it is"}}},
    {setup, {240, {"Modelli gratuiti", "Free models"}}},
    {history, {430, {"Cronologia", "History"}, home, reading}},
    {conversation, {500, {"Conversazione", "Conversation"}, history, reading}},
    {music, {268, {"In riproduzione", "Now Playing"}, home}},
});

} // namespace

double height(NotchPage page) {
    return pages[page].height;
}

QString title(NotchPage page) {
    return localized(pages[page].title);
}

std::optional<NotchPage> parentOf(NotchPage page) {
    return pages[page].parent;
}

// True for the settings page itself as well as for those under it.
bool isSettings(NotchPage page) {
    return pages[page].family == inSettings;
}

bool isReading(NotchPage page) {
    return pages[page].family == reading;
}

} // namespace vebo
