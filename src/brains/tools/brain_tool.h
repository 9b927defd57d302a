#pragma once

#include "base/text.h"
#include "brains/tools/tool_args.h"
#include "model/deeds/deed.h"

namespace vebo {

// Schemas of parameters
inline const QJsonObject textSchema{{"type", "string"}};
inline const QJsonObject integerSchema{{"type", "integer"}};

/// One argument of a tool.
struct ToolParameter {
    const char *name;
    QJsonObject schema = textSchema;
    bool isRequired = false;
    Text description = {};
    bool isTime = false; ///< read together with all that a call says about time
};

/// Nothing when the arguments of a call make no sense.
using MadeDeed = std::optional<Deed>;

/// The case of Deed that holds this one value.
template <typename Case, typename Value>
MadeDeed holding(const std::optional<Value> &value) {
    return value ? MadeDeed(Case{*value}) : std::nullopt;
}

/// A tool that brains may call, and how its call becomes a deed.
struct BrainTool {
    const char *name;
    Text description;
    QList<ToolParameter> parameters;
    MadeDeed (*deed)(const ToolArgs &args);
    bool isOffered = true; ///< else it is only understood
};

/// A tool that needs one text alone.
template <typename Case>
BrainTool forText(const char *name, Text description, const char *parameter) {
    return {.name = name,
            .description = description,
            .parameters = {{.name = parameter, .isRequired = true}},
            .deed = [](const ToolArgs &args) { return holding<Case>(args.onlyText()); }};
}

/// The tools of one area.
using ToolFamily = QList<BrainTool>;

/// The schema of a parameter with these values.
QJsonObject oneOf(const QStringList &values);
template <typename Enum>
QJsonObject oneOf() {
    return oneOf(textsOf(enumValues<Enum>, enumName<Enum>));
}

/// The definition that language models get.
QJsonObject definition(const BrainTool &tool, Language language);

} // namespace vebo
