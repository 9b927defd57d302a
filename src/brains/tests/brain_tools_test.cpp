#include "brains/tools/brain_tools.h"

#include <gtest/gtest.h>
#include <QJsonArray>

#include "brains/tools/brain_benchmark.h"
#include "brains/tools/brain_loop.h"

using namespace vebo;

namespace {

QStringList names(const QList<QJsonObject> &definitions) {
    QStringList names;
    for (const QJsonObject &definition : definitions)
        names += definition["function"]["name"].toString();
    return names;
}

} // namespace

TEST(BrainTools, CallsBecomeActions) {
    namespace a = action;
    const struct {
        const char *tool;
        const char *arguments;
        std::optional<BrainAction> action; ///< absent: the arguments make no sense
    } cases[] = {
        {"open_app", R"({"name": " Notes "})", a::OpenApp{"Notes"}},
        {"open_app", R"({"name": 7})", a::OpenApp{"7"}},
        {"open_app", R"({"name": "  "})", {}},
        {"open_app", R"({"name": true})", {}},
        {"open_app", "Notes", {}},
        {"set_volume", R"({"change": "up"})", VolumeChange{VolumeChange::Kind::up}},
        {"set_volume", R"({"change": "Up"})", {}},
        {"set_volume", R"({"change": "set", "level": " 30 "})",
         VolumeChange{VolumeChange::Kind::set, 30}},
        {"set_volume", R"({"change": "set", "level": -5})",
         VolumeChange{VolumeChange::Kind::set, 0}},
        {"set_volume", R"({"change": "set", "level": 1e300})",
         VolumeChange{VolumeChange::Kind::set, 100}},
        {"set_volume", R"({"change": "set", "level": "loud"})",
         VolumeChange{VolumeChange::Kind::set, 50}},
        {"media_control", R"({"action": "next"})", MediaKey::next},
        {"media_control", R"({"action": "restart"})", {}},
        {"delegate", R"({"agent": "Codex"})", a::Delegate{AITarget::codex, "", "new", ""}},
        {"delegate", R"({"project": "garden"})", {}},
        {"jobs", R"({"action": "report", "id": "3"})", a::Jobs{JobsAction::report, 3}},
        {"job_status", "", a::Jobs{JobsAction::status}},
        {"cancel_job", R"({"id": 2.9})", a::Jobs{JobsAction::cancel, 2}},
        {"timer", R"({"action": "start", "seconds": 90, "label": "tea"})", StartTimer{90, "tea"}},
        {"timer", R"({"action": "start", "seconds": "five minutes"})", StartTimer{300}},
        {"timer", R"({"action": "start", "seconds": 0})", {}},
        {"timer", R"({"action": "start", "seconds": 1e300})", {}},
        {"timer", R"({"action": "start"})", {}},
        {"timer", R"({"action": "alarm", "time": "6:45"})", SetAlarm{6, 45}},
        {"timer", R"({"action": "alarm"})", {}},
        {"timer", R"({"action": "cancel"})", CancelTimers{}},
        {"calendar", R"({"action": "list"})", ListEvents{}},
        {"calendar", R"({"action": "add", "title": "Dentist"})", {}},
        {"reminders", R"({"action": "add", "title": "Bread"})", AddReminder{"Bread"}},
        {"look", R"({"source": "clipboard"})", LookSource::clipboard},
        {"write_text", R"({"text": "  Dear all"})", a::WriteText{"  Dear all"}},
        {"write_text", R"({"text": "\n"})", {}},
        {"files", R"({"action": "find", "query": "cats", "kind": "video"})", FindFiles{"cats"}},
        {"files", R"({"action": "open", "index": 1})", OpenFile{0}},
        {"files", R"({"action": "open", "index": -1e99})",
         OpenFile{std::numeric_limits<int>::min()}},
        {"memory", R"({"action": "forget", "fact": "the car"})", ForgetFact{"the car"}},
        {"memory", R"({"action": "forget"})", {}},
        {"weather", "no JSON", a::Weather{}},
        {"mac", R"({"action": "dark_mode_on"})", ComputerAction::darkModeOn},
        {"computer_settings", R"({"action": "wifi"})", {}},
        {"window", R"({"action": "nextDisplay"})", WindowAction::nextDisplay},
        {"make_note", R"({"title": "Bills"})", {}},
        {"git", R"({"action": "pr"})", a::Git{GitCommand::pr}},
        {"git", R"({"action": "reset"})", {}},
        {"usage", "[]", a::Usage{}},
        {"orchestrate", R"({"tasks": [{"project": "a"}]})", {}},
        {"orchestrate",
         R"({"tasks": [{"project": "a", "task": "x", "agent": "CODEX"}, 3,
                       {"project": "b", "task": "y", "agent": "gpt"}], "notify": "End"})",
         OrchestrationPlan{{{"a", "codex", "x"}, {"b", "auto", "y"}}, false}},
        {"escalate", "{}", {}},
        {"format_disk", "{}", {}},
    };
    for (const auto &[tool, arguments, action] : cases) {
        SCOPED_TRACE(testing::Message() << tool << ' ' << arguments);
        EXPECT_EQ(BrainTools::actions({{tool, arguments}}),
                  QList<BrainAction>{action.value_or(a::Unknown{tool})});
    }
}

TEST(BrainTools, OffersToolsWithTheirValues) {
    const QList<QJsonObject> english = BrainTools::definitions(Language::english);
    EXPECT_EQ(english.size(), 24);
    EXPECT_EQ(names(english), names(BrainTools::definitions(Language::italian)));
    EXPECT_EQ(names(BrainTools::definitions(Language::english, {"calculate", "files", "nothing"})),
              (QStringList{"calculate", "files"}));
    EXPECT_EQ(names(BrainTools::easyDefinitions(Language::italian)).join(' '),
              "open_app quit_app play_music set_volume media_control calculate timer "
              "computer_settings window "
              "escalate");
    EXPECT_EQ(
        english.first(),
        QJsonObject(
            {{"type", "function"},
             {"function",
              QJsonObject{{"name", "open_app"},
                          {"description", "Opens an app"},
                          {"parameters",
                           QJsonObject{{"type", "object"},
                                       {"properties",
                                        QJsonObject{{"name", QJsonObject{{"type", "string"}}}}},
                                       {"required", QJsonArray{"name"}}}}}}}));
}

TEST(BrainLoop, AsksAgainWhileThereIsSomethingToRead) {
    const ToolOutcome done{"ok"};
    const ToolOutcome read{"12 lines", "I've read it."};
    EXPECT_FALSE(BrainLoop::needsFollowUp({done, done}, 1));
    EXPECT_TRUE(BrainLoop::needsFollowUp({done, read}, 2));
    EXPECT_FALSE(BrainLoop::needsFollowUp({done, read}, 3));
    EXPECT_EQ(BrainLoop::fallbackSpeech({read, done, {"none", ""}, read}),
              "I've read it. I've read it.");
    EXPECT_EQ(BrainLoop::followUpTools({LookSource::screen}), (QStringList{"files", "calculate"}));
    EXPECT_EQ(BrainLoop::followUpTools({action::Usage{}, LookSource::selection}),
              (QStringList{"write_text", "files", "calculate"}));
}

TEST(BrainBenchmark, JudgesTheChosenTool) {
    const QList<BrainBenchmark::Case> cases = BrainBenchmark::cases();
    EXPECT_EQ(cases.size(), 32);
    const BrainBenchmark::Case speech{"", "speech"};
    const BrainBenchmark::Case timer{"", "timer"};
    EXPECT_TRUE(BrainBenchmark::passed(speech, {}, true));
    EXPECT_FALSE(BrainBenchmark::passed(speech, {action::Usage{}}, true));
    EXPECT_FALSE(BrainBenchmark::passed(speech, {}, false));
    EXPECT_TRUE(BrainBenchmark::passed(timer, {action::Usage{}, AskTimers{}}, false));
    EXPECT_FALSE(BrainBenchmark::passed(timer, {action::Unknown{"timer"}}, true));
}
