/*
 * Makes deeds of calls that search for files or open one of the results found.
 */
#include "brains/tools/tool_families.h"

namespace vebo {

static MadeDeed files(const ToolArgs &args) {
    const auto query = args.string("query");
    // A query without an action is a search. Without either, the action is empty and nothing comes
    // of it.
    const QString action = args.string("action").value_or(query ? "find" : "");
    if (action == "find" && query)
        return deed::FindFiles{*query, args.choice<FileKind>("kind").value_or(FileKind::any)};
    if (action == "open") {
        auto index = args.integer("index"); // brains count from 1
        // Result 1 becomes index 0. A missing index isn't greater than 0, so it is never
        // dereferenced and stays missing.
        if (index > 0)
            --*index;
        return deed::OpenResult{index, query};
    }
    return std::nullopt;
}

ToolFamily fileTools() {
    return {
        {.name = "files",
         .description =
             {"File sul computer: find cerca per nome o contenuto (query, kind), open apre "
              "il risultato numero index (1 = primo)",
              "Files on the computer: find searches by name or content (query, kind), open "
              "opens result number index (1 = first)"},
         .parameters = {{"action", oneOf({"find", "open"}), true},
                        {"query"},
                        {"kind", oneOf<FileKind>()},
                        {"index", integerSchema}},
         .deed = files},
    };
}

} // namespace vebo
