/*
 * Sorts out the command line before anything is started: answer() prints what can be settled in
 * the terminal and gives an exit status, or nothing if the program is to go on, and wish() then
 * tells what a running instance should do.
 */
#include "command_line.h"

#include <algorithm>
#include <cstdio>

#include "platform/clipboard.h"
#include "platform/screens.h"

namespace vebo {

static constexpr const char *help =
    R"(Vebo is a voice assistant that lives at the top of the screen.

  vebo             starts it; one that runs already opens for the keyboard
  vebo --talk      has the running one listen
  vebo --type      has the running one open its page for typing
  vebo --help
  vebo --version

“Quit Vebo” ends it, and so does Ctrl+C here.
)";

bool CommandLine::has(std::string_view word) const {
    return std::ranges::find(words_, word) != words_.end();
}

std::optional<int> CommandLine::answer() const {
    const auto isUnknown = [](std::string_view word) {
        static constexpr std::string_view known[] = {"--talk", "--type", keepClipboardOption};
        return word.starts_with("--") && std::ranges::find(known, word) == std::end(known);
    };
    if (has("--help") || has("-h")) {
        std::fputs(help, stdout);
        return 0;
    }
    if (has("--version")) {
        std::puts("Vebo " VEBO_VERSION);
        return 0;
    }
    if (const auto unknown = std::ranges::find_if(words_, isUnknown); unknown != words_.end()) {
        // The words are views of whole arguments from argv, so data() ends with a null character,
        // as %s needs.
        std::fprintf(stderr, "vebo: there is no %s; see vebo --help\n", unknown->data());
        return 2;
    }
    // This comes last so that the help, the version and a mistyped option are answered without a
    // display too.
    if (!Screens::canBeReached()) {
        std::fputs("vebo: there is no display here; start it on the desktop\n", stderr);
        return 1;
    }
    return std::nullopt;
}

OnlyInstance::Wish CommandLine::wish() const {
    using enum OnlyInstance::Wish;
    // With both options, --talk wins.
    return has("--talk") ? talk : has("--type") ? type : open;
}

} // namespace vebo
