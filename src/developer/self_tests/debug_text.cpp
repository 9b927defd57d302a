#include "developer/self_tests/debug_text.h"

#include "base/case_name.h"
#include "base/enum_names.h"
#include "base/text.h"

namespace vebo {

namespace {

struct Writer {
    template <typename... Cases>
    static QString text(const std::variant<Cases...> &value) {
        return std::visit([](const auto &chosen) { return caseText(chosen); }, value);
    }

    static QString text(const Intent &intent) {
        return text(static_cast<const IntentCases &>(intent));
    }
    static QString text(const Deed &deed) { return text(static_cast<const DeedCases &>(deed)); }

    template <typename Case>
    static QString caseText(const Case &chosen) {
        const QString name = caseName<Case>();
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
    static QString text(const intent::Write &a) { return text(a.text); }
    static QString text(const intent::Timer &a) { return labelled("seconds label", a.seconds, a.label); }
    static QString text(const intent::Alarm &a) { return labelled("hour minute label day", a.hour, a.minute, a.label, a.day); }
    static QString text(const intent::Weather &a) { return labelled("city day", a.city, a.day); }
    static QString text(const intent::FindFiles &a) { return labelled("query kind", a.query, a.kind); }
    static QString text(const intent::SwitchSession &a) { return labelled("project agent", a.project, a.agent); }
    static QString text(const intent::Ask &a) { return labelled("agent prompt project newSession", a.agent, a.prompt, a.project, a.newSession); }
    static QString text(const deed::TakeBack &a) { return labelled("what isGone", a.what, a.isGone); }
    static QString text(const deed::StopJob &a) { return labelled("id project agent", a.id, a.project, a.agent); }
    static QString text(const deed::PlayMusic &a) { return text(a.what); }
    static QString text(const deed::PlayMix &a) { return text(a.mood); }
    static QString text(const music::Enqueue &a) { return labelled("what next", a.what, a.next); }
    static QString text(const music::MakePlaylist &a) { return labelled("query name", a.query, a.name); }
    static QString text(const SelectionTask &a) { return labelled("kind detail", a.kind, a.detail); }
    static QString text(const VolumeChange &a) { return labelled("kind level", a.kind, a.level); }
    static QString text(const deed::CancelTimer &a) { return labelled("alarm label", a.alarm, a.label); }
    static QString text(const deed::ChangeAlarm &a) { return labelled("time day name", a.time.toString("HH:mm"), a.day, a.name); }
    static QString text(const deed::ChangeTimer &a) { return labelled("seconds areMore label", a.seconds, a.areMore, a.label); }
    static QString text(const deed::Agenda &a) { return labelled("day days", a.day, a.days); }
    static QString text(const deed::AddEvent &a) { return labelled("title start minutes", a.title, a.start, a.minutes); }
    static QString text(const deed::AddReminder &a) { return labelled("title due", a.title, a.due); }
    static QString text(const deed::CompleteReminder &a) { return text(a.title); }
    static QString text(const deed::RemoveEntry &a) { return labelled("kind name", a.kind, a.name); }
    static QString text(const deed::ChangeEntry &a) { return labelled("kind name change", a.kind, a.name, a.change); }
    static QString text(const deed::Forget &a) { return text(a.fact); }
    static QString text(const deed::QuitApp &a) { return text(a.app); }
    static QString text(const deed::RunShortcut &a) { return text(a.name); }
    static QString text(const deed::Note &a) { return labelled("text title", a.text, a.title); }
    static QString text(const deed::OpenResult &a) { return labelled("index query", a.index, a.query); }
    static QString text(const deed::Delegate &a) { return labelled("agent project session task", a.agent, a.project, a.session, a.task); }
    static QString text(const deed::Orchestrate &a) { return labelled("tasks notifyEach", a.tasks, a.notifyEach); }
    static QString text(const deed::Orchestrate::Task &a) { return labelled("project agent task", a.project, a.agent, a.task); }
    static QString text(const deed::Git &a) { return labelled("command project agent", a.command, a.project, a.agent); }
    // clang-format on
};

} // namespace

QString debugText(const Intent &intent) {
    return Writer::text(intent);
}

QString debugText(const BrainAction &action) {
    return action.deed ? Writer::text(*action.deed) : "unknown(\"" + action.tool + "\")";
}

QString debugText(const QList<BrainAction> &actions) {
    return textsOf(actions, [](const BrainAction &one) { return debugText(one); }).join(", ");
}

} // namespace vebo
