#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

MadeAction memory(const ToolArgs &args) {
    const auto action = args.string("action");
    const auto fact = args.string("fact");
    if (action == "remember")
        return holding<RememberFact>(fact);
    if (action == "forget")
        return holding<ForgetFact>(fact);
    return std::nullopt;
}

} // namespace

ToolFamily memoryTools() {
    return {
        {.name = "memory",
         .description = {"Memoria a lungo termine: remember salva un'informazione sull'utente, "
                         "forget la cancella (fact)",
                         "Long-term memory: remember stores a fact about the user, forget deletes "
                         "it (fact)"},
         .parameters = {{"action", oneOf({"remember", "forget"}), true},
                        {.name = "fact", .isRequired = true}},
         .action = memory},
    };
}

} // namespace vebo
