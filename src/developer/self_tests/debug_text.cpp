/*
 * Writes an intent as a short call for the reports, by way of its short JSON: the first element is
 * the name, the rest are the values.
 */
#include "developer/self_tests/debug_text.h"

#include <QJsonDocument>
#include <QMap>

#include "language/intent_json.h"

namespace vebo {

QString debugText(const Intent &intent) {
    // What the values are, where there may be several
    static const QMap<QString, QStringList> names{
        {"addEvent", {"title", "start", "minutes"}},
        {"addReminder", {"title", "due"}},
        {"agenda", {"day", "days"}},
        {"alarm", {"hour", "minute", "label", "day"}},
        {"ask", {"agent", "prompt", "project", "newSession"}},
        {"cancelTimer", {"alarm", "label"}},
        {"findFiles", {"query", "kind"}},
        {"git", {"command", "project", "agent"}},
        {"note", {"text", "title"}},
        {"openResult", {"index", "query"}},
        {"selection", {"kind", "detail"}},
        {"stopJob", {"project", "agent"}},
        {"switchSession", {"project", "agent"}},
        {"timer", {"seconds", "label"}},
        {"volume", {"kind", "level"}},
        {"weather", {"city", "day"}},
    };
    const QJsonArray json = toShortJson(intent);
    const QString name = json[0].toString();
    QStringList values;
    // Nulls are left out, but `place` still counts them, so later values keep their own labels: a
    // timer without seconds gives timer(label: "tea").
    for (qsizetype place = 1; place < json.size(); ++place)
        if (!json[place].isNull()) {
            const QString label = names.value(name).value(place - 1);
            // Wraps the value in an array to have it written as JSON, then cuts off the two
            // brackets: 600 becomes [600] and then 600, while text keeps its quotes.
            const QByteArray value =
                QJsonDocument(QJsonArray{json[place]}).toJson(QJsonDocument::Compact);
            values += (label.isEmpty() ? "" : label + ": ") + value.sliced(1).chopped(1);
        }
    return values.isEmpty() ? name : name + '(' + values.join(", ") + ')';
}

} // namespace vebo
