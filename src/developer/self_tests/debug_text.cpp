#include "developer/self_tests/debug_text.h"

#include "base/case_name.h"
#include "base/enum_names.h"

namespace vebo {

namespace {

/// The cases that aren't called as their types are.
template <typename Case>
constexpr const char *otherName = nullptr;
// clang-format off
template <> constexpr const char *otherName<VolumeChange> = "volume";
template <> constexpr const char *otherName<MediaKey> = "media";
template <> constexpr const char *otherName<TimerRequest> = "timer";
template <> constexpr const char *otherName<CalendarRequest> = "calendar";
template <> constexpr const char *otherName<ReminderRequest> = "reminders";
template <> constexpr const char *otherName<LookSource> = "look";
template <> constexpr const char *otherName<FileRequest> = "files";
template <> constexpr const char *otherName<MemoryRequest> = "memory";
template <> constexpr const char *otherName<ComputerAction> = "computer";
template <> constexpr const char *otherName<OrchestrationPlan> = "orchestrate";
template <> constexpr const char *otherName<WindowAction> = "window";
// clang-format on

struct Writer {
    template <typename... Cases>
    static QString text(const std::variant<Cases...> &value) {
        return std::visit([](const auto &chosen) { return caseText(chosen); }, value);
    }

    template <typename Case>
    static QString caseText(const Case &chosen) {
        const QString name = otherName<Case> ? QString(otherName<Case>) : caseName<Case>();
        if constexpr (std::is_empty_v<Case>)
            return name;
        else
            return name + '(' + text(chosen) + ')';
    }

    static QString text(int number) { return QString::number(number); }
    static QString text(bool flag) { return flag ? "true" : "false"; }
    static QString text(const QString &words) { return '"' + words + '"'; }
    static QString text(const QUrl &url) { return url.toString(); }

    template <typename Value>
    static QString text(const std::optional<Value> &value) {
        return value ? text(*value) : "nil";
    }

    template <typename Value>
    static QString text(const QList<Value> &values) {
        QStringList items;
        for (const Value &value : values)
            items += '(' + text(value) + ')';
        return '[' + items.join(", ") + ']';
    }

    /// An enumeration, or a case with a single member. Those with more follow.
    template <typename Value>
    static QString text(const Value &value) {
        if constexpr (std::is_enum_v<Value>) {
            return enumName(value);
        } else {
            const auto &[member] = value;
            return text(member);
        }
    }

    /// `names` has a word for each of the values.
    static QString labelled(const QString &names, const auto &...values) {
        QStringList items{text(values)...};
        for (int index = 0; index < items.size(); ++index)
            items[index].prepend(names.section(' ', index, index) + ": ");
        return items.join(", ");
    }

    // clang-format off
    static QString text(const intent::Timer &a) { return labelled("seconds label", a.seconds, a.label); }
    static QString text(const intent::Alarm &a) { return labelled("hour minute label day", a.hour, a.minute, a.label, a.day); }
    static QString text(const intent::Weather &a) { return labelled("city day", a.city, a.day); }
    static QString text(const intent::FindFiles &a) { return labelled("query kind", a.query, a.kind); }
    static QString text(const intent::SwitchSession &a) { return labelled("project agent", a.project, a.agent); }
    static QString text(const intent::Ask &a) { return labelled("agent prompt project newSession", a.agent, a.prompt, a.project, a.newSession); }
    static QString text(const music::Enqueue &a) { return labelled("what next", a.what, a.next); }
    static QString text(const music::MakePlaylist &a) { return labelled("query name", a.query, a.name); }
    static QString text(const SelectionTask &a) { return labelled("kind detail", a.kind, a.detail); }
    static QString text(const VolumeChange &a) { return labelled("kind level", a.kind, a.level); }
    static QString text(const action::Delegate &a) { return labelled("agent project session task", a.agent, a.project, a.session, a.task); }
    static QString text(const action::Jobs &a) { return labelled("action id", a.action, a.id); }
    static QString text(const action::Weather &a) { return labelled("city day", a.city, a.day); }
    static QString text(const action::MakeNote &a) { return labelled("text title", a.text, a.title); }
    static QString text(const action::Git &a) { return labelled("command project", a.command, a.project); }
    static QString text(const StartTimer &a) { return labelled("seconds label", a.seconds, a.label); }
    static QString text(const SetAlarm &a) { return labelled("hour minute label day", a.hour, a.minute, a.label, a.day); }
    static QString text(const CancelTimers &a) { return labelled("label kind", a.label, a.kind); }
    static QString text(const ListEvents &a) { return labelled("day days", a.day, a.days); }
    static QString text(const AddEvent &a) { return labelled("title start minutes", a.title, a.start, a.minutes); }
    static QString text(const AddReminder &a) { return labelled("title due", a.title, a.due); }
    static QString text(const FindFiles &a) { return labelled("query kind", a.query, a.kind); }
    static QString text(const OpenFile &a) { return labelled("index query", a.index, a.query); }
    static QString text(const OrchestrationPlan &a) { return labelled("tasks notifyEach", a.tasks, a.notifyEach); }
    static QString text(const OrchestrationPlan::Task &a) { return labelled("project agent task", a.project, a.agent, a.task); }
    // clang-format on
};

} // namespace

QString debugText(const Intent &intent) {
    return Writer::text(intent);
}

QString debugText(const BrainAction &action) {
    return Writer::text(action);
}

QString debugText(const QList<BrainAction> &actions) {
    QStringList items;
    for (const BrainAction &action : actions)
        items += debugText(action);
    return items.join(", ");
}

} // namespace vebo
