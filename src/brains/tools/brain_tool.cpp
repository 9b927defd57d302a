/*
 * Builds the JSON by which a model learns of a tool. The parameters of the table become the
 * properties of one object schema, and the names of the required ones are listed beside them, as
 * JSON Schema wants it.
 */
#include "brains/tools/brain_tool.h"

#include <QJsonArray>

namespace vebo {

QJsonObject oneOf(const QStringList &values) {
    return {{"type", "string"}, {"enum", QJsonArray::fromStringList(values)}};
}

QJsonObject definition(const BrainTool &tool, Language language) {
    QJsonObject properties;
    QJsonArray required;
    for (const ToolParameter &parameter : tool.parameters) {
        // A copy, since the description in the chosen language is added to it while the tool's own
        // schema stays the same for both languages.
        QJsonObject schema = parameter.schema;
        if (!parameter.description.isEmpty())
            schema["description"] = parameter.description.in(language);
        properties[parameter.name] = schema;
        if (parameter.isRequired)
            required.append(parameter.name);
    }
    return {{"type", "function"},
            {"function", QJsonObject{{"name", tool.name},
                                     {"description", tool.description.in(language)},
                                     {"parameters", QJsonObject{{"type", "object"},
                                                                {"properties", properties},
                                                                {"required", required}}}}}};
}

} // namespace vebo
