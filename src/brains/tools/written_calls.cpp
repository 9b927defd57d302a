#include "brains/tools/written_calls.h"

#include <QRegularExpression>

#include "base/json.h"
#include "base/loose_json.h"
#include "brains/tools/brain_tools.h"

namespace vebo {

namespace {

using Keys = std::initializer_list<const char *>;

/// The value of the first of these keys that is there, taken out of the object.
QJsonValue takeFirst(QJsonObject &object, Keys keys) {
    for (const char *key : keys)
        if (object.contains(QLatin1StringView(key)))
            return object.take(QLatin1StringView(key));
    return QJsonValue::Undefined;
}

/// The calls that one JSON value stands for.
class Collector {
public:
    QList<ToolCall> calls;
    bool hasLost = false;

    /// False when it is something else.
    bool take(const QJsonValue &value) {
        QJsonObject object = value.toObject();
        const QJsonValue actions = takeFirst(object, {"actions", "azioni", "tool_calls"});
        if (actions.isUndefined())
            return value.isArray() ? takeAll(value.toArray()) : takeCall(object, false);
        const QJsonArray all = actions.isObject() ? QJsonArray{actions} : actions.toArray();
        for (const QJsonValue &action : all)
            hasLost |= !takeCall(action.toObject(), true);
        return true;
    }
    bool add(const QString &name, const QJsonObject &arguments) {
        const bool areInside = arguments.size() == 1 && arguments.begin()->isObject();
        calls.append({name, Json::compact(areInside ? arguments.begin()->toObject() : arguments)});
        return true;
    }

private:
    bool takeAll(const QJsonArray &values) {
        bool isMeant = false;
        for (const QJsonValue &value : values)
            isMeant |= value.isObject() && take(value);
        return isMeant;
    }

    /// With `isAction` any name is that of a tool.
    bool takeCall(QJsonObject object, bool isAction) {
        if (const QJsonValue function = object.value("function"); function.isObject())
            return takeCall(function.toObject(), true);
        // {"timer": {"seconds": 60}}
        if (object.size() == 1 && object.begin()->isObject() &&
            !BrainTools::toolCalled(object.begin().key()).isEmpty())
            return add(object.begin().key(), object.begin()->toObject());

        const bool isTool = isAction || object.contains("tool") || object.contains("arguments");
        const QString name =
            takeFirst(object, {"tool", "name", "function", "strumento"}).toString();
        if (name.isEmpty() || !(isTool || !BrainTools::toolCalled(name).isEmpty()))
            return false;
        const QJsonValue arguments =
            takeFirst(object, {"args", "arguments", "parameters", "argomenti", "parametri"});
        if (arguments.isString())
            return add(name, Json::object(arguments.toString()));
        if (arguments.isArray() && arguments[0].isObject()) { // one call for each
            for (const QJsonValue &one : arguments.toArray())
                add(name, one.toObject());
            return true;
        }
        return add(name, arguments.isObject() ? arguments.toObject() : object);
    }
};

/// Whether the call lies in a program. Some models fence their calls, too: "```python make_note(…".
bool isInProgram(const QString &text, qsizetype place, const QString &tool) {
    static const QRegularExpression fence(R"(\A\w*\s*\z)");
    const QStringView before = QStringView(text).first(place);
    if (before.count(u"```") % 2 == 0)
        return false;
    const QString program = before.sliced(before.lastIndexOf(u"```") + 3).toString();
    return !program.startsWith("tool") && !(tool.contains('_') && program.contains(fence));
}

/// Where a call begins. One without JSON, "make_note(…", or with its name before that, is captured
/// by its name: it must be called like a tool and have arguments, unlike "the window(s)" and the
/// functions in a program.
struct Beginning {
    qsizetype start = 0;
    qsizetype end = 0;
    QString tool;
    QChar closing = u')';
};

std::optional<Beginning> nextBeginning(const QString &text, qsizetype from) {
    static const QRegularExpression form(
        R"((?:\[\s*)?\{\s*(?=["'“}]|\w+\s*:)|)"
        R"((?<![^\s\[])(?:<function=)?([A-Za-z]\w+(?:\.\w+)?)(?:\(|>?\s*(\{))(?=\s*(?:[){}]|["'“\d]|\w+\s*[:=])))");
    for (auto matches = form.globalMatch(text, from); matches.hasNext();) {
        const auto match = matches.next();
        const QString tool = match.captured(1);
        const bool isTool = BrainTools::names().contains(tool.section('.', 0, 0)) ||
                            BrainTools::names().contains(tool.section('.', -1)) ||
                            (tool.contains('_') && !BrainTools::toolCalled(tool).isEmpty());
        const bool hasJson = match.hasCaptured(2);
        if (tool.isEmpty() || (isTool && !isInProgram(text, match.capturedStart(), tool)))
            return Beginning{match.capturedStart(), match.capturedEnd(), tool,
                             hasJson ? u'}' : u')'};
        if (hasJson) // "Noted {"
            return Beginning{match.capturedStart(2), match.capturedEnd(2), {}};
    }
    return std::nullopt;
}

/// Whether a sentence goes on behind it, as in a text that the model reads out.
bool isInSentence(const QString &text, qsizetype end) {
    static const QRegularExpression form(R"([^\S\n]+\p{Ll})");
    return form.match(text, end, {}, QRegularExpression::AnchorAtOffsetMatchOption).hasMatch();
}

/// However the lines and the quotation marks are written.
QString bare(QString text) {
    static const QRegularExpression quote("[“”‘’«»']"), layout(R"([\s\\]+)");
    return text.replace(quote, "\"").remove(layout);
}

bool stands(const QString &call, const QString &read) {
    return bare(read).contains(bare(call));
}

/// Whether each of its fields stands there, for it may be written in another form now.
bool stands(const ToolCall &call, const QString &read) {
    const QJsonObject fields = Json::object(call.argumentsJSON);
    return !fields.isEmpty() && std::ranges::all_of(fields.keys(), [&](const QString &name) {
        return stands(Json::compact({{name, fields[name]}}).chopped(1).sliced(1), read);
    });
}

/// Takes "Tool call: calendar" away, which stands before a call's arguments, maybe with a line that
/// ends in "Input:". Gives the tool's name.
QString takeName(QString &words) {
    static const QRegularExpression form(
        R"((?:\A|\n)[^\n.!?]*?\b(\w+)(?:\W*\n[^\n:]*:)?\W*(?:```\w*\s*)?\z)");
    const auto match = form.match(words);
    if (!BrainTools::names().contains(match.captured(1)))
        return {};
    words.truncate(match.capturedStart());
    return match.captured(1);
}

/// "I'll call make_note now"
bool namesTool(const QString &words) {
    static const QRegularExpression program("```.*?(?:```|\\z)|`[^`\n]*`",
                                            QRegularExpression::DotMatchesEverythingOption);
    static const QRegularExpression name(R"((?<![\w.])[a-z]+_[a-z_]+(?![\w(]))");
    const QString prose = QString(words).remove(program);
    for (auto matches = name.globalMatch(prose); matches.hasNext();)
        if (BrainTools::names().contains(matches.next().captured()))
            return true;
    return false;
}

} // namespace

QString WrittenCalls::wordsBefore(const QString &text, const QString &read) {
    const auto call = nextBeginning(text, 0);
    const bool isCall = call && !call->tool.isEmpty() && !stands(text.sliced(call->start), read);
    const QString words = isCall ? text.first(call->start) : text;
    return namesTool(words) ? QString() : words;
}

WrittenCalls WrittenCalls::of(const QString &answer, const QString &read) {
    // What stands in a program stays as it is.
    static const QRegularExpression remains(
        R"(```(?!(?:json|tool\w*|\w*\s+)?```).*?```(*SKIP)(*FAIL)|)"
        R"(```(?:json|tool\w*|\w*\s+)?(?:```|\z)|</?(?:tool_call|function)\b[^>\n]*>|\[\s*\])",
        QRegularExpression::DotMatchesEverythingOption);
    static const QRegularExpression wordsAndMark(R"([^\s`]\s*`\z)");
    WrittenCalls found;
    QList<QList<ToolCall>> groups;
    qsizetype at = 0;
    while (const auto call = nextBeginning(answer, at)) {
        found.words += QStringView(answer).sliced(at, call->start - at);
        Collector collector;
        LooseJson json(answer, call->tool.isEmpty() ? call->start : call->end);
        bool isCall = !call->tool.isEmpty();
        if (isCall) {
            collector.add(call->tool, json.members(call->closing));
        } else {
            const QJsonValue value = json.value();
            isCall = collector.take(value);
            if (const QString tool = isCall ? QString() : takeName(found.words); !tool.isEmpty())
                isCall = collector.add(tool, value.toObject());
        }
        const bool isExample = found.words.contains(wordsAndMark) && // "Like this: `{…}`"
                               QStringView(answer).sliced(json.end()).startsWith(u'`');
        const bool isQuoted =
            !collector.calls.isEmpty() &&
            (isExample || stands(answer.sliced(call->start, json.end() - call->start), read) ||
             std::ranges::any_of(collector.calls,
                                 [&](const ToolCall &one) { return stands(one, read); }) ||
             (call->tool.isEmpty() && isInSentence(answer, json.end())));
        at = isCall ? json.end() : call->end;
        if (!isCall)
            found.words += QStringView(answer).sliced(call->start, at - call->start);
        if (isCall && isExample) { // without its quotation marks
            found.words.chop(1);
            ++at;
        }
        if (!isCall || isQuoted)
            continue;
        found.hasLost |= collector.hasLost || !json.isWhole();
        if (json.isWhole() && !groups.contains(collector.calls)) // some models repeat themselves
            groups.append(collector.calls);
    }
    found.words += QStringView(answer).sliced(at);
    found.words.remove(remains);
    for (const QList<ToolCall> &group : groups)
        found.calls += group;
    found.hasLost |= found.calls.isEmpty() && namesTool(found.words);
    return found;
}

} // namespace vebo
