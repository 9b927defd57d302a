#include "language/intent_json.h"

#include "base/case_name.h"
#include "base/enum_names.h"

namespace vebo {
namespace {

class Writer {
public:
    template <typename... Cases>
    void add(const std::variant<Cases...> &value) {
        std::visit(
            [this]<typename Case>(const Case &chosen) {
                json.append(caseName<Case>());
                addMembers(chosen);
            },
            value);
    }

    QJsonArray json;

private:
    void addMembers(const intent::Timer &timer) { addAll(timer.seconds, timer.label); }
    void addMembers(const intent::Alarm &alarm) { addAll(alarm.hour, alarm.minute, alarm.label); }
    void addMembers(const intent::CancelTimer &cancel) { add(cancel.alarm); }
    void addMembers(const intent::Agenda &agenda) { add(agenda.day); }
    void addMembers(const intent::Note &note) { add(note.text); }
    void addMembers(const intent::OpenResult &open) { add(open.index); }
    void addMembers(const intent::Git &git) {
        add(git.command);
        if (git.project)
            add(*git.project);
    }
    void addMembers(const intent::StopJob &stop) { addAll(stop.project, stop.agent); }
    void addMembers(const intent::Weather &weather) {
        const auto withoutState = [](const QString &city) { return city.section(u',', 0, 0); };
        addAll(weather.city.transform(withoutState), weather.day);
    }
    void addMembers(const intent::FindFiles &find) { addAll(find.query, find.kind); }
    void addMembers(const intent::SwitchSession &to) { addAll(to.project, to.agent); }
    void addMembers(const intent::PlayMusic &play) { add(play.what); }
    void addMembers(const intent::PlayMix &mix) { add(mix.mood); }
    void addMembers(const intent::Ask &ask) {
        addAll(ask.agent, ask.prompt, ask.project, ask.newSession);
    }
    // Two values keep the spelling that readers of this output know.
    void addMembers(const intent::SettingsPane &settings) {
        add("x-apple.systempreferences:" + settings.page);
    }
    void addMembers(const intent::OpenFolder &open) {
        if (open.folder == FolderKind::cloud)
            json.append("iCloud");
        else
            add(open.folder);
    }
    void addMembers(const music::Enqueue &enqueue) { addAll(enqueue.what, enqueue.next); }
    void addMembers(const music::MakePlaylist &make) { addAll(make.query, make.name); }

    /// All others have one member or none.
    template <typename Case>
    void addMembers(const Case &only) {
        if constexpr (!std::is_empty_v<Case>) {
            const auto &[member] = only;
            add(member);
        }
    }

    void addAll(const auto &...members) { (add(members), ...); }

    void add(int number) { json.append(number); }
    void add(bool flag) { json.append(flag); }
    void add(const QString &text) { json.append(text); }
    void add(const QUrl &url) { json.append(url.toString()); }

    template <typename Enum>
        requires std::is_enum_v<Enum>
    void add(Enum value) {
        json.append(enumName(value));
    }

    template <typename Value>
    void add(const std::optional<Value> &value) {
        if (value)
            add(*value);
        else
            json.append(QJsonValue::Null);
    }

    void add(const VolumeChange &change) {
        add(change.kind);
        if (change.kind == VolumeChange::Kind::set)
            add(change.level);
    }

    void add(const SelectionTask &task) {
        add(task.kind);
        if (task.kind != SelectionTask::Kind::explain)
            add(task.detail);
    }
};

} // namespace

QJsonArray toJson(const Intent &intent) {
    Writer writer;
    writer.add(intent);
    return writer.json;
}

QString intentName(const Intent &intent) {
    return std::visit([]<typename Case>(const Case &) { return caseName<Case>(); }, intent);
}

} // namespace vebo
