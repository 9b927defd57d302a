/*
 * Flattens an Intent into one JSON array, the name of its case first and then its members in
 * order. The short form starts from the full one, cuts it to the length that its readers know and
 * then rewrites single values, so a new member shows up in the full form at once and in the short
 * one by the rules of knownSize.
 */
#include "language/intent_json.h"

#include "base/case_name.h"
#include "base/enum_names.h"
#include "base/members.h"
#include "language/day_phrase.h"

namespace vebo {
namespace {

// All overloads append to the same array, so a member that is itself a struct is spread out in
// place and not nested.
class Writer {
public:
    template <typename... Cases>
    void add(const std::variant<Cases...> &value) {
        std::visit(
            [this]<typename Case>(const Case &chosen) {
                json.append(caseName<Case>());
                add(chosen);
            },
            value);
    }

    QJsonArray json;

private:
    template <typename Struct>
        requires std::is_aggregate_v<Struct>
    void add(const Struct &value) {
        // The comma fold runs from left to right, which keeps the order of members(). A case
        // without members adds nothing after its name.
        std::apply([&](const auto &...each) { (add(each), ...); }, members(value));
    }

    template <typename Enum>
        requires std::is_enum_v<Enum>
    void add(Enum value) {
        json.append(enumName(value));
    }

    // An absent value still takes its place as null, so that those after it keep their positions.
    template <typename Value>
    void add(const std::optional<Value> &value) {
        if (value)
            add(*value);
        else
            json.append(QJsonValue::Null);
    }

    void add(int number) { json.append(number); }
    void add(bool flag) { json.append(flag); }
    void add(const QString &text) { json.append(text); }
    void add(const QUrl &url) { json.append(url.toString()); }
    void add(const Found &) {} // no words say that
    void add(Wanted) {}        // the day says it
    // Not a template, so it is preferred to the overload for optionals above: a place leaves no
    // trace, not even a null.
    void add(const std::optional<WritePlace> &) {}
};

/// How many values readers of vebo-parse know.
qsizetype knownSize(const QString &intent, const QJsonArray &json) {
    if (intent == "status")
        return 1;
    if (intent == "alarm")
        return 4;
    if (intent == "weather" || intent == "timer" || (intent == "git" && !json[2].isNull()))
        return 3;
    for (const char *name : {"cancelTimer", "agenda", "note", "openResult", "playMusic", "playMix"})
        if (intent == name)
            return 2;
    // The counts include the name. A volume other than "set", an "explain" and a git without
    // detail are cut to the name and one value.
    const bool hasDetail = intent == "volume"      ? json[1] == "set"
                           : intent == "selection" ? json[1] != "explain"
                           : intent == "git"       ? false
                                                   : true;
    return hasDetail ? json.size() : 2;
}

} // namespace

QJsonArray toJson(const Intent &intent) {
    Writer writer;
    writer.add(intent);
    return writer.json;
}

QJsonArray toShortJson(const Intent &intent) {
    QJsonArray json = toJson(intent);
    const QString name = json[0].toString();
    // "domani sera" ends in "sera", so five characters go, the word and its space, and "domani"
    // stays.
    if (name == "agenda") // they know no part of a day
        if (const QString day = json[1].toString(), part = day.section(' ', -1);
            DayPhrase::partOfDay(part))
            json[1] = day.chopped(part.size() + 1);
    // The size is asked for again in each round. When git has lost its null detail, json[2] is
    // undefined and not null, so the answer turns from 2 to 3, and the loop still ends.
    while (json.size() > knownSize(name, json))
        json.removeLast();
    // Comes after the cut, because knownSize counts on the full layout.
    if (name == "stopJob")
        json.removeAt(1); // its number
    else if (name == "weather" && json[1].isString())
        json[1] = json[1].toString().section(u',', 0, 0); // without the state
    else if (name == "settingsPane")
        json[1] = "x-apple.systempreferences:" + json[1].toString();
    else if (name == "openFolder" && json[1] == "cloud")
        json[1] = "iCloud";
    return json;
}

QString intentName(const Intent &intent) {
    return std::visit([]<typename Case>(const Case &) { return caseName<Case>(); }, intent);
}

} // namespace vebo
