/*
 * Edits the text of the settings in memory, leaving files to the caller. `install` first strips
 * Vebo's entries and then appends one per event, so running it twice still leaves one for each.
 * `uninstall` does only the stripping. `isInstalled` builds the same commands again and looks for
 * them, so a changed socket path or token counts as not installed.
 */
#include "agents/hooks/hook_installer.h"

#include <algorithm>
#include <span>

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include "agents/hooks/hook_protocol.h"
#include "base/enum_names.h"
#include "base/text.h"

namespace vebo::HookInstaller {

namespace {

using enum HookEvent::Kind;
// Takes the enumerators before `other`, which works only while `other` comes last and the values
// count up from 0.
constexpr auto events = std::span(enumValues<HookEvent::Kind>).first<size_t(other)>();
constexpr auto route = "http://localhost/vebo/";

/// The seconds for which the agent waits for the hook.
int timeout(HookEvent::Kind event) {
    return event == permissionRequest ? 60 : 5;
}

// Makes one literal word for the shell. A quote inside closes the string, adds an escaped quote
// and opens it again: it's becomes 'it'\''s'.
QString quoted(QString text) {
    return '\'' + text.replace('\'', R"('\'')") + '\'';
}

/// It succeeds whatever happens, so that without Vebo the agent notices nothing.
QString command(const QString &socket, const QString &token, HookEvent::Kind event) {
    // curl gives up two seconds before the agent's own limit: 58 of 60 for a permission request, 3
    // of 5 otherwise. With `-f` a refusal prints no body, and `|| true` hides the exit code. The
    // job header stands in double quotes so that the shell fills in the variable when the hook
    // runs; unset, it is empty.
    return QString("%1 -sf --max-time %2 --unix-socket %3 -H 'Content-Type: application/json' "
                   "-H \"X-Vebo-Job: ${VEBO_JOB:-}\" --data-binary @- %4 || true")
        .arg(curl, QString::number(timeout(event) - 2), quoted(socket),
             quoted(route + token + '/' + HookProtocol::eventName(event)));
}

// Matches by the form of an entry, not by its token or socket, so entries written with other
// values are found as well. Both a `url` entry and a `command` entry can match.
bool isVebos(const QJsonValue &entry) {
    const QString url = entry["url"].toString(), line = entry["command"].toString();
    return (url.startsWith("http://127.0.0.1:") && url.contains("/vebo/")) ||
           (line.contains("--unix-socket") && line.contains(route));
}

/// What is left empty goes too.
void replaceOrRemove(QJsonObject &object, const QString &key, const auto &value) {
    if (value.isEmpty())
        object.remove(key);
    else
        object[key] = value;
}

// A group without Vebo's entries stays as it is, and one that held nothing else disappears.
QJsonArray withoutVebo(const QJsonArray &groups) {
    QJsonArray kept;
    for (const QJsonValue &group : groups) {
        const QJsonArray entries = group["hooks"].toArray();
        QJsonArray others;
        std::remove_copy_if(entries.begin(), entries.end(), std::back_inserter(others), isVebos);
        if (others.size() == entries.size()) {
            kept.append(group);
        } else if (!others.isEmpty()) {
            // Copying the group keeps its other keys; only the list of hooks is replaced.
            QJsonObject rest = group.toObject();
            rest["hooks"] = others;
            kept.append(rest);
        }
    }
    return kept;
}

// Events whose value is no array, or an empty one, are left alone. `before` stays unchanged for
// the loop and for the comparison after it.
QJsonObject withoutVebo(QJsonObject settings) {
    const QJsonObject before = settings.value("hooks").toObject();
    QJsonObject hooks = before;
    for (const QString &event : before.keys())
        if (const QJsonArray groups = before[event].toArray(); !groups.isEmpty())
            replaceOrRemove(hooks, event, withoutVebo(groups));
    // Without a change the key isn't touched, so an empty or unexpected `hooks` value of the
    // user's survives.
    if (hooks != before)
        replaceOrRemove(settings, "hooks", hooks);
    return settings;
}

// Blank text counts as an empty object, so installing can start from nothing. An array at the top
// level is an error, like broken JSON.
Result<QJsonObject> read(const QByteArray &settings) {
    const QJsonDocument document = QJsonDocument::fromJson(settings);
    if (settings.trimmed().isEmpty() || document.isObject())
        return document.object();
    return failure(Error::Code::invalid, localized("~/.claude/settings.json non è un JSON valido",
                                                   "~/.claude/settings.json is not valid JSON"));
}

std::unexpected<Error> unknownHooks() {
    return failure(Error::Code::invalid,
                   localized("non capisco gli hook in ~/.claude/settings.json",
                             "I don't understand the hooks in ~/.claude/settings.json"));
}

bool isAbsent(const QJsonValue &value) {
    return value.isUndefined() || value.isNull();
}

} // namespace

Result<QByteArray> install(const QByteArray &settings, const QString &socket,
                           const QString &token) {
    QJsonObject document = withoutVebo(TRY(read(settings)));
    // A value of another type is refused here, because `toObject` would turn it into an empty
    // object and the user's content would be lost.
    if (!isAbsent(document.value("hooks")) && !document.value("hooks").isObject())
        return unknownHooks();
    QJsonObject hooks = document.value("hooks").toObject();
    for (const HookEvent::Kind event : events) {
        const QString name = HookProtocol::eventName(event);
        if (!isAbsent(hooks.value(name)) && !hooks.value(name).isArray())
            return unknownHooks();
        const QJsonObject entry{{"type", "command"},
                                {"command", command(socket, token, event)},
                                {"timeout", timeout(event)}};
        // Vebo's entry goes in a group of its own behind the user's groups.
        hooks[name] = hooks.value(name).toArray() << QJsonObject{{"hooks", QJsonArray{entry}}};
    }
    document["hooks"] = hooks;
    return QJsonDocument(document).toJson();
}

Result<QByteArray> uninstall(const QByteArray &settings) {
    return QJsonDocument(withoutVebo(TRY(read(settings)))).toJson();
}

// One missing event is enough for false. Broken JSON gives no entries, and so false too.
bool isInstalled(const QByteArray &settings, const QString &socket, const QString &token) {
    const QJsonValue hooks = QJsonDocument::fromJson(settings)["hooks"];
    return std::ranges::all_of(events, [&](HookEvent::Kind event) {
        for (const QJsonValue group : hooks[HookProtocol::eventName(event)].toArray())
            for (const QJsonValue entry : group["hooks"].toArray())
                if (entry["command"] == command(socket, token, event))
                    return true;
        return false;
    });
}

} // namespace vebo::HookInstaller
