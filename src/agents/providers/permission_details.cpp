/*
 * Turns an agent's request for permission, or its questions, into what the user gets to see. For
 * Claude a first summary comes from ClaudeStreamParser; the tool's name then decides what replaces
 * it and what is shown as detail, and the end fills an empty summary and drops a detail that
 * repeats it. A rule for always allowing is worked out apart from that, the narrowest first.
 * Codex's questions take a shorter way, sharing just the reading of options.
 */
#include "agents/providers/permission_details.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/characters.h"
#include "base/json.h"
#include "model/jobs/always_rule.h"
#include "system/agent_programs/claude_stream.h"

namespace vebo {

namespace {

using Json::filled;

/// The first words of a plan, without the signs of a heading.
QString titleOf(const QString &plan) {
    // "## Fix the login" becomes "Fix the login". The signs go before shortening, so that they
    // don't use up any of the 90.
    static const QRegularExpression headingSigns("^[# ]+");
    for (const QString &line : plan.split(anyLineBreak()))
        if (QString title = line.trimmed(); !title.isEmpty())
            return shortened(title.remove(headingSigns), 90);
    return {};
}

/// The removed lines, then the new ones.
QString previewOf(const QJsonValue &edit) {
    // A side for which filled() gives nothing is left out, so that no lone marker stands for it.
    QStringList sides;
    if (const auto before = filled(edit["old_string"]))
        sides.append(markLines(*before, "- "));
    if (const auto after = filled(edit["new_string"]))
        sides.append(markLines(*after, "+ "));
    return sides.join('\n');
}

std::optional<QString> previewOfEdits(const QJsonObject &input) {
    QStringList previews;
    // Several edits come in a list. Without one, the input itself is taken as the single edit, as
    // it has the two strings at its top.
    for (const QJsonValue edit : input["edits"].toArray({input}))
        if (const QString preview = previewOf(edit); !preview.isEmpty())
            previews.append(preview);
    return previews.isEmpty() ? std::nullopt : std::optional(previews.join("\n⋯\n"));
}

/// "mcp__browser__open_tab" reads "browser · open_tab".
QString outsideToolName(const QString &tool) {
    // Skipping empty parts makes the double underscores count as one: the example gives mcp,
    // browser, open and tab, and joining from the third restores "open_tab". A name with fewer
    // than three parts stays as it is.
    const QStringList parts = tool.split('_', Qt::SkipEmptyParts);
    return parts.size() < 3 ? tool : parts[1] + " · " + parts.sliced(2).join('_');
}

QString anySummary(const QString &tool, const QJsonObject &input) {
    // The first key with a text wins. Failing these, the whole input is shown, or the tool's name
    // if that is empty too.
    for (const char *key : {"prompt", "query", "url", "path", "pattern"})
        if (const auto text = filled(input[QLatin1StringView(key)]))
            return *text;
    return input.isEmpty() ? tool : Json::compact(input);
}

/// The rule for this alone, though the agent may suggest more. A star in it would stand for
/// anything.
std::optional<QString> exactRule(const QString &tool, const QJsonObject &input) {
    // Besides the star, a question mark, a square bracket or a line break also rules out an exact
    // rule; suggestedRule() is asked then.
    static const QRegularExpression signs(R"([*?\[\]\n])");
    const QString path = input["file_path"].toString();
    const QString command = input["command"].toString();
    if (tool == "Bash" && !command.isEmpty() && !command.contains(signs))
        return "Bash(" + command + ')';
    // Reading "/home/a/x" gives "Read(//home/a/x)". Every other tool with such a path gets an
    // "Edit" rule, and a relative path gets none.
    if (path.startsWith('/') && !path.contains(signs)) // with two slashes it isn't the project's
        return (tool == "Read" ? "Read(/" : "Edit(/") + path + ')';
    return std::nullopt;
}

/// The agent's own rule, where the question can say plainly what that allows.
std::optional<QString> suggestedRule(const QString &tool, const QJsonArray &suggestions) {
    const auto adding = std::ranges::find_if(suggestions, [](const QJsonValue &change) {
        return change["type"] == "addRules" && change["behavior"] == "allow";
    });
    const QJsonArray rules =
        adding != suggestions.end() ? adding->toObject()["rules"].toArray() : QJsonArray();
    // A change with several rules, or with one for another tool, would allow more than the
    // question is about, so it isn't offered. Without a suitable change the list is empty and ends
    // here as well.
    if (rules.size() != 1 || rules[0]["toolName"] != tool)
        return std::nullopt;
    // A rule without content is the tool's bare name; "npm test" for Bash gives "Bash(npm test)".
    // Either way allowedBesides() has the last word.
    const QString what = rules[0]["ruleContent"].toString();
    const QString rule = what.isEmpty() ? tool : tool + '(' + what + ')';
    return allowedBesides(rule) ? std::optional(rule) : std::nullopt;
}

QList<AgentQuestion::Option> optionsOf(const QJsonValue &question) {
    QList<AgentQuestion::Option> options;
    for (const QJsonValue option : question["options"].toArray())
        if (const auto label = filled(option["label"]))
            options.append({*label, option["description"].toString()});
    return options;
}

QList<AgentQuestion> questionsOf(const QJsonValue &questions) {
    QList<AgentQuestion> result;
    for (const QJsonValue json : questions.toArray())
        if (const auto question = filled(json["question"]))
            result.append({*question, json["header"].toString(), *question, optionsOf(json),
                           json["multiSelect"].toBool()});
    return result;
}

} // namespace

// "a\nb" with "- " gives "- a\n- b". The first line has no line break before it, so it gets its
// marker separately.
QString markLines(QString text, const QString &marker) {
    return marker + text.replace('\n', '\n' + marker);
}

PermissionRequest PermissionDetails::claude(const QString &tool, const QJsonObject &input,
                                            const QJsonArray &suggestions) {
    PermissionRequest details{.toolName = tool,
                              .summary = ClaudeStreamParser::summarize(tool, input)};
    // No rule is offered unless the agent suggested something. The suggestion itself is looked at
    // only when there is no exact rule.
    if (!suggestions.isEmpty())
        details.always =
            exactRule(tool, input).or_else([&] { return suggestedRule(tool, suggestions); });
    if (tool == "AskUserQuestion") {
        details.questions = questionsOf(input["questions"]);
        if (!details.questions.isEmpty())
            details.summary = details.questions.first().question;
    } else if (tool == "ExitPlanMode") {
        details.plan = filled(input["plan"]);
        if (details.plan)
            details.summary = titleOf(*details.plan);
    } else if (tool == "Bash") {
        details.detail = filled(input["description"]);
    } else if (tool == "Edit" || tool == "MultiEdit") {
        details.detail = previewOfEdits(input);
    } else if (tool == "Write") {
        details.detail = filled(input["content"]);
    } else if (tool == "WebFetch") {
        details.detail = filled(input["prompt"]);
    } else if (tool.startsWith("mcp__")) {
        details.summary = outsideToolName(tool);
        if (!input.isEmpty())
            details.detail = Json::compact(input);
    } else if (!input.isEmpty()) {
        // A tool without a branch of its own shows its whole input, so that nothing the agent
        // passes stays hidden.
        details.detail = Json::compact(input);
        if (const auto prompt = filled(input["prompt"]))
            details.summary = *prompt; // its description may tell another story
    }
    // This has to come before the comparison below, as it may choose the very text that is already
    // the detail: for an input of {"a":1} both can be that object, and then it is shown once.
    if (details.summary.isEmpty())
        details.summary = anySummary(tool, input);
    if (details.detail == details.summary)
        details.detail.reset();
    return details;
}

QList<AgentQuestion> PermissionDetails::codexQuestions(const QJsonObject &parameters) {
    QList<AgentQuestion> result;
    // A question needs both strings; one without them is left out, and the others keep their
    // order.
    for (const QJsonValue json : parameters["questions"].toArray())
        if (json["id"].isString() && json["question"].isString())
            result.append({json["id"].toString(), json["header"].toString(),
                           json["question"].toString(), optionsOf(json)});
    return result;
}

} // namespace vebo
