#include "brains/tools/tool_fitting.h"

#include <QJsonArray>

#include "base/json.h"
#include "brains/tools/tool_words.h"

namespace vebo::ToolFitting {

namespace {

/// The name that these words mean, unless two fit equally well.
std::optional<qsizetype> meant(const QStringList &words, const QStringList &names) {
    constexpr double leastLikeness = 0.55;
    std::optional<qsizetype> likeliest;
    double best = leastLikeness;
    for (qsizetype place = 0; place < names.size(); ++place) {
        const double likeness = ToolWords::likeness(words, ToolWords::split(names[place]));
        if (likeness == best)
            likeliest.reset();
        if (likeness <= best)
            continue;
        best = likeness;
        likeliest = place;
    }
    return likeliest;
}

/// The value as the parameter lists it; otherwise as it is.
QJsonValue fitted(const QJsonValue &value, const ToolParameter &parameter) {
    const QStringList choices = parameter.schema["enum"].toVariant().toStringList();
    if (choices.isEmpty() || choices.contains(value.toString()))
        return value;
    const auto choice = meant(ToolWords::split(value.toString()), choices);
    return choice ? QJsonValue(choices[*choice]) : value;
}

bool isListed(const QJsonValue &value, const ToolParameter &parameter) {
    const QJsonArray choices = parameter.schema["enum"].toArray();
    return choices.isEmpty() || choices.contains(value);
}

/// What a model has said apart: {"action": "dark_mode", "state": "on"}
QString wordsOf(const QJsonObject &values) {
    QStringList words;
    for (const QJsonValue &value : values)
        words += value.isBool() ? (value.toBool() ? "on" : "off") : value.toString();
    return words.join(' ');
}

/// What else a model has said by the tool's name: "set" of "set_timer".
QString besides(const QString &name, const QString &tool) {
    QStringList words = ToolWords::split(name);
    for (const QString &word : ToolWords::split(tool))
        words.removeAll(word);
    return words.join(' ');
}

/// A value without a name has its place.
bool isFor(const QString &key, const ToolParameter &parameter) {
    return !key.isEmpty() &&
           (key.front().isDigit() ||
            ToolWords::likeness(ToolWords::split(key), ToolWords::split(parameter.name)) > 0.55);
}

} // namespace

const BrainTool *find(const QString &name, const QList<BrainTool> &tools) {
    QStringList names;
    for (const BrainTool &tool : tools)
        names.append(tool.name);
    const qsizetype exact = names.indexOf(name);
    const auto place = exact < 0 ? meant(ToolWords::split(name), names) : exact;
    return place ? &tools[*place] : nullptr;
}

ToolArgs arguments(const ToolCall &call, const BrainTool &tool) {
    QJsonObject given = Json::object(call.argumentsJSON);
    QJsonObject known;
    for (const ToolParameter &parameter : tool.parameters)
        if (const QString name = parameter.name; given.contains(name))
            known[name] = fitted(given.take(name), parameter);
    for (const ToolParameter &parameter : tool.parameters) {
        const QString name = parameter.name;
        if (known.contains(name))
            continue;
        const QStringList keys = given.keys();
        const auto key =
            std::ranges::find_if(keys, [&](const QString &one) { return isFor(one, parameter); });
        if (key != keys.end())
            known[name] = fitted(given.take(*key), parameter);
        else if (const QString words = besides(call.name, tool.name);
                 parameter.isRequired && parameter.schema.contains("enum") && !words.isEmpty())
            known[name] = fitted(words, parameter); // "set_timer", but not "delete_file"
    }
    for (const ToolParameter &parameter : tool.parameters)
        if (const QString name = parameter.name;
            known.contains(name) && !isListed(known[name], parameter))
            known[name] = fitted(known[name].toString() + ' ' + wordsOf(given), parameter);
    for (auto other = given.begin(); other != given.end(); ++other)
        known.insert(other.key(), other.value());
    return ToolArgs(known);
}

} // namespace vebo::ToolFitting
