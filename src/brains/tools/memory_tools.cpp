/*
 * Turns a brain's call into a deed that remembers or forgets one fact. The parameter table and the
 * function that reads it sit together here, so a new action needs a change in both.
 */
#include "brains/tools/tool_families.h"

namespace vebo {

static MadeDeed memory(const ToolArgs &args) {
    // A call without an action counts as remember, but an unknown action makes no deed.
    const QString action = args.string("action").value_or("remember");
    const auto fact = args.string("fact");
    if (action == "remember")
        return holding<deed::Remember>(fact);
    if (action == "forget")
        return holding<deed::Forget>(fact);
    return std::nullopt;
}

ToolFamily memoryTools() {
    return {
        {.name = "memory",
         .description = {"Memoria a lungo termine: remember salva un'informazione sull'utente, "
                         "forget la cancella (fact)",
                         "Long-term memory: remember stores a fact about the user, forget deletes "
                         "it (fact)"},
         .parameters = {{"action", oneOf({"remember", "forget"}), true},
                        {.name = "fact", .isRequired = true}},
         .deed = memory},
    };
}

} // namespace vebo
