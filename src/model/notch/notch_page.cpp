#include "model/notch/notch_page.h"

#include "base/enum_names.h"
#include "base/text.h"
#include "model/settings.h"

namespace vebo {

namespace {

enum Family { plain, inSettings, reading };

struct PageFacts {
    NotchPage page;
    double height;
    Text title;
    Family family = plain;
    bool scrolls = false;
};

using enum NotchPage;
constexpr PageFacts pages[] = {
    {home, 280, {"Vebo", "Vebo"}, plain, true},
    {jobs, 360, {"Lavori", "Jobs"}},
    {settings, 420, {"Impostazioni", "Settings"}, inSettings},
    {voice, 380, {"Voce", "Voice"}, inSettings},
    {ai, 380, {"AI", "AI"}, inSettings},
    {general, 380, {"Generale", "General"}, inSettings},
    {permissions, 330, {"Permessi", "Permissions"}, inSettings, true},
    {onboarding, 380, {"Benvenuto", "Welcome"}},
    {files, 330, {"File", "Files"}},
    {memory, 330, {"Memoria", "Memory"}, inSettings},
    {agents, 400, {"Agenti", "Agents"}, inSettings},
    {diff, 420, {"Modifiche", "Changes"}, reading},
    {privacy, 400, {"Privacy", "Privacy"}, inSettings},
    {reply, 210, {"Rispondi a Vebo", "Reply to Vebo"}},
    {result, 300, {"Ecco", "Here it is"}},
    {setup, 240, {"Modelli gratuiti", "Free models"}, plain, true},
    {history, 430, {"Cronologia", "History"}, reading},
    {conversation, 500, {"Conversazione", "Conversation"}, reading},
    {music, 268, {"In riproduzione", "Now Playing"}},
};

constexpr bool allInOrder = [] {
    for (int index = 0; index < enumCount<NotchPage>; ++index) {
        if (pages[index].page != static_cast<NotchPage>(index))
            return false;
    }
    return std::size(pages) == enumCount<NotchPage>;
}();
static_assert(allInOrder);

const PageFacts &facts(NotchPage page) {
    return pages[static_cast<int>(page)];
}

} // namespace

double height(NotchPage page) {
    return facts(page).height;
}

QString title(NotchPage page) {
    return localized(facts(page).title);
}

bool isSettings(NotchPage page) {
    return facts(page).family == inSettings;
}

bool isReading(NotchPage page) {
    return facts(page).family == reading;
}

bool needsScroll(NotchPage page) {
    return facts(page).scrolls;
}

} // namespace vebo
