/*
 * Names the tool behind an action by using the variant's index as the index of a table.
 */
#include "model/actions/brain_action.h"

#include <array>

namespace vebo {

QString toolName(const BrainAction &action) {
    // Keep the order of BrainAction: a TimerRequest has index 9 and so gets "timer". The assertion
    // below notices a missing name, but not two that are swapped.
    static constexpr std::array names{"open_app",     "quit_app",   "web_search",
                                      "play_music",   "set_volume", "media_control",
                                      "calculate",    "delegate",   "jobs",
                                      "timer",        "calendar",   "reminders",
                                      "look",         "write_text", "files",
                                      "memory",       "weather",    "computer_settings",
                                      "run_shortcut", "make_note",  "git",
                                      "orchestrate",  "window",     "unknown",
                                      "usage"};
    static_assert(names.size() == std::variant_size_v<BrainAction>);
    return names[action.index()];
}

} // namespace vebo
