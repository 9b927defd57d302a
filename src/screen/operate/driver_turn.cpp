/*
 * Turns a model's free-form reply into typed actions. parse() gathers the entries of the JSON
 * objects in the reply into one list, finds a reader by the name of the action, and lets it build
 * the action or give nothing. Order matters throughout: reading stops at an action that ends the
 * run and at a known one whose fields are wrong. The first thing that made no sense is kept beside
 * the actions, so a turn can hold both.
 */
#include "screen/operate/driver_turn.h"

#include <QJsonArray>
#include <QRegularExpression>

#include "base/json.h"
#include "base/loose_json.h"
#include "base/one_of.h"
#include "screen/operate/key_combo.h"
#include "screen/perceive/grounding.h"

namespace vebo::DriverTurn {

namespace {

/// Nothing when a field that it needs is missing or wrong.
using Read = std::optional<ComputerAction>;

std::optional<ComputerTarget> target(const QJsonObject &object) {
    // An element number goes before a point when the reply has both.
    if (const auto number = Grounding::elementID(object))
        return *number;
    if (const auto point = Grounding::point({{"point_2d", object["point_2d"]}}))
        return *point;
    return std::nullopt;
}

template <act::Point::How how>
Read point(const QJsonObject &object) {
    const auto aim = target(object);
    return aim ? Read(act::Point{how, *aim, object["label"].toString()}) : std::nullopt;
}

Read drag(const QJsonObject &object) {
    const auto from = target(object);
    // The end of a drag is put under the names that target() knows. A to_id that is no number
    // becomes null, which leaves the choice to to_point_2d.
    const auto to = target({{"id", object["to_id"].isDouble() ? object["to_id"] : QJsonValue()},
                            {"point_2d", object["to_point_2d"]}});
    return from && to ? Read(act::Drag{*from, *to}) : std::nullopt;
}

Read scroll(const QJsonObject &object) {
    // A missing amount counts as 5, and the range keeps a scroll from being empty: 0 becomes 1, 50
    // becomes 20. Whatever isn't “up” goes down, so 3 without a direction gives -3.
    const int amount = int(std::clamp(object["amount"].toDouble(5), 1.0, 20.0));
    const bool isUp = object["direction"].toString().toLower() == "up";
    return act::Scroll{isUp ? amount : -amount, target(object)};
}

template <typename Action>
Read withText(const QJsonValue &text) {
    return text.isString() ? Read(Action{text.toString()}) : std::nullopt;
}

Read key(const QJsonObject &object) {
    const auto keys = KeyCombo::parse(object["keys"].toString());
    return keys ? Read(act::Key{*keys}) : std::nullopt;
}

Read openApp(const QJsonObject &object) {
    return object["name"] == "" ? std::nullopt : withText<act::OpenApp>(object["name"]);
}

Read openURL(const QJsonObject &object) {
    const QString address = object["url"].toString().trimmed();
    const QUrl url(address.contains("://") ? address : "https://" + address);
    const bool isPage = url.scheme() == "http" || url.scheme() == "https";
    return url.isValid() && isPage && !url.host().isEmpty() ? Read(act::OpenURL{url})
                                                            : std::nullopt;
}

Read menu(const QJsonObject &object) {
    QStringList path;
    for (const QJsonValue title : object["path"].toArray()) {
        if (!title.isString())
            return std::nullopt;
        path += title.toString();
    }
    // A title in the bar alone chooses nothing, so a path needs an item as well.
    return path.size() >= 2 ? Read(act::Menu{path}) : std::nullopt;
}

using Reader = Read (*)(const QJsonObject &);

/// Null for an action that isn't known.
Reader readerFor(const QJsonObject &object) {
    using enum act::Point::How;
    using Object = const QJsonObject &;
    // The names must be in lower case here, because the lookup lowers what the model wrote. A wait
    // is held between 0.2 and 5 seconds, with 1 when none is given. Done does without its summary,
    // but ask and draw are unreadable without their text.
    static const QHash<QString, Reader> readers{
        {"click", point<click>},
        {"left_click", point<click>},
        {"double_click", point<doubleClick>},
        {"doubleclick", point<doubleClick>},
        {"right_click", point<rightClick>},
        {"rightclick", point<rightClick>},
        {"hover", point<hover>},
        {"move", point<hover>},
        {"drag", drag},
        {"scroll", scroll},
        {"type", [](Object o) { return withText<act::Type>(o["text"]); }},
        {"key", key},
        {"open_app", openApp},
        {"open_url", openURL},
        {"menu", menu},
        {"wait",
         [](Object o) { return Read(act::Wait{std::clamp(o["seconds"].toDouble(1), 0.2, 5.0)}); }},
        {"done", [](Object o) { return Read(act::Done{o["summary"].toString()}); }},
        {"ask", [](Object o) { return withText<act::Ask>(o["question"]); }},
        {"draw", [](Object o) { return withText<act::Draw>(o["subject"]); }},
    };
    return readers.value(object["action"].toString().toLower());
}

QString wordsIn(const QString &text) {
    static const QRegularExpression fence("```\\w*"), letter("\\p{L}");
    // Code fences and bare punctuation between two lists are no words: a comma and a fence leave
    // an empty string.
    const QString words = QString(text).remove(fence).simplified();
    return words.contains(letter) ? words : QString();
}

/// Some models call the list "steps".
QJsonValue actionsIn(const QJsonObject &object) {
    // The key “actions” decides even when its value is useless. After it comes the object itself
    // as a single action, then a value that is an action or a list that starts with one, as in
    // {"steps": [{"action": "wait"}]}.
    if (object.contains("actions"))
        return object["actions"];
    const auto isAction = [](const QJsonValue &value) { return value["action"].isString(); };
    const auto list = std::ranges::find_if(
        object, [&](const QJsonValue &value) { return isAction(value) || isAction(value[0]); });
    return isAction(object)       ? QJsonValue(object)
           : list != object.end() ? QJsonValue(*list)
                                  : QJsonValue::Undefined;
}

/// All that is written as actions: in one list, in several, or one after the other. Words between
/// them leave open whether the former were only thought of.
QJsonArray listIn(const QString &reply, QString &unclear) {
    QJsonArray list;
    qsizetype end = 0;
    for (const JsonInText &one : jsonObjects(reply)) {
        const QJsonValue actions = actionsIn(one.object);
        if (actions.isUndefined())
            continue;
        // What stands before the first action is the model's thinking and isn't looked at. An
        // object without actions doesn't move end, so its text counts among the words here.
        if (!list.isEmpty() && unclear.isEmpty())
            unclear = wordsIn(reply.sliced(end, one.start - end));
        end = one.start + one.length;
        // A single action is added as it is; toArray() is then empty and the loop below adds
        // nothing.
        if (!actions.isArray())
            list += actions;
        for (const QJsonValue action : actions.toArray())
            list += action;
    }
    return list;
}

} // namespace

Turn parse(const QString &reply) {
    Turn turn;
    for (const QJsonValue entry : listIn(reply, turn.unclear)) {
        const Reader reader = readerFor(entry.toObject());
        const Read action = reader ? reader(entry.toObject()) : std::nullopt;
        // The model can know that it has finished only once it has seen what came of the others.
        if (action && isOneOf<act::Done, act::Ask, act::Draw>(*action)) {
            // So click, done gives the click alone, and done, click gives done alone.
            if (turn.actions.isEmpty())
                turn.actions = {*action};
            break;
        }
        // An unknown action is noted and passed over, while a known one with wrong fields ends the
        // reading, since what follows may build on it. With an unknown one in the middle, click,
        // fly, wait gives click and wait; click, key without keys, wait gives the click alone.
        if (action)
            turn.actions += *action;
        else if (turn.unclear.isEmpty())
            turn.unclear = entry.toString(Json::compact(entry.toObject()));
        if (reader && !action)
            break;
    }
    return turn;
}

} // namespace vebo::DriverTurn
