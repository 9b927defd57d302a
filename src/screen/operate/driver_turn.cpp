#include "screen/operate/driver_turn.h"

#include <QJsonArray>
#include <QRegularExpression>

#include "base/loose_json.h"
#include "base/one_of.h"
#include "screen/operate/key_combo.h"
#include "screen/perceive/grounding.h"

namespace vebo::DriverTurn {

namespace {

constexpr qsizetype mostActions = 4;

/// Nothing when a field that it needs is missing or wrong.
using Read = std::optional<ComputerAction>;

std::optional<ComputerTarget> target(const QJsonObject &object) {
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
    const auto to = target({{"id", object["to_id"].isDouble() ? object["to_id"] : QJsonValue()},
                            {"point_2d", object["to_point_2d"]}});
    return from && to ? Read(act::Drag{*from, *to}) : std::nullopt;
}

Read scroll(const QJsonObject &object) {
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
    return path.size() >= 2 ? Read(act::Menu{path}) : std::nullopt;
}

using Reader = Read (*)(const QJsonObject &);

/// Null for an action that isn't known.
Reader readerFor(const QJsonObject &object) {
    using enum act::Point::How;
    using Object = const QJsonObject &;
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

/// Some models leave out all but the list.
QJsonArray bareListIn(const QString &reply) {
    static const QRegularExpression opening(R"(\[\s*\{)");
    LooseJson json(reply, std::max<qsizetype>(reply.indexOf(opening), 0));
    const QJsonArray list = json.value().toArray();
    return json.isWhole() && list.at(0)["action"].isString() ? list : QJsonArray();
}

/// Others write one action after the other; what words part from the last was only thought of.
QJsonArray rowIn(QString reply) {
    QJsonArray row;
    while (const auto last =
               lastJsonObject(reply, [](auto &one) { return one["action"].isString(); })) {
        if (!row.isEmpty() && last->start + last->length != reply.size())
            break;
        row.prepend(last->object);
        static const QRegularExpression gap(R"([\s,]+$)");
        reply = reply.first(last->start).remove(gap);
    }
    return row;
}

QJsonArray listIn(const QString &reply) {
    if (const auto turn = lastJsonObject(reply, [](auto &one) { return one.contains("actions"); }))
        return turn->object["actions"].toArray();
    if (const QJsonArray list = bareListIn(reply); !list.isEmpty())
        return list;
    return rowIn(reply);
}

} // namespace

QList<ComputerAction> parse(const QString &reply) {
    const QJsonArray list = listIn(reply);
    if (!std::all_of(list.begin(), list.end(),
                     [](const QJsonValue &one) { return one.isObject(); }))
        return {};
    QList<ComputerAction> actions;
    for (const QJsonValue entry : list) {
        const Reader reader = readerFor(entry.toObject());
        if (!reader)
            continue;
        const Read action = reader(entry.toObject());
        // The model can know that it has finished only once it has seen what came of the others.
        if (action && isOneOf<act::Done, act::Ask, act::Draw>(*action))
            return actions.isEmpty() ? QList{*action} : actions;
        if (!action || actions.size() == mostActions)
            break;
        actions += *action;
    }
    return actions;
}

} // namespace vebo::DriverTurn
