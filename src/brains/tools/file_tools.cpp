#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

MadeAction files(const ToolArgs &args) {
    const auto action = args.string("action");
    const auto query = args.string("query");
    if (action == "find" && query)
        return FindFiles{*query, args.choice<FileKind>("kind").value_or(FileKind::any)};
    if (action == "open") {
        auto index = args.integer("index"); // brains count from 1
        if (index > 0)
            --*index;
        return OpenFile{index, query};
    }
    return std::nullopt;
}

} // namespace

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
         .action = files},
    };
}

} // namespace vebo
