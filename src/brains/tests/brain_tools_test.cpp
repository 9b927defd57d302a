/*
 * Feeds tool calls, as language models write them, through BrainTools::actions and compares the
 * deeds that come out. A call is a tool name with a JSON text; the present moment and the user's
 * own words go with it and help to settle days, halves of the day and repetition. An action
 * carries a deed if the call makes sense, and a problem text that names what could not be used.
 * The last tests look at the tools offered to a model, at the speech used as a fallback and at the
 * judging of benchmark answers.
 */
#include "brains/tools/brain_tools.h"

#include <gtest/gtest.h>
#include <QJsonArray>

#include "brains/tools/brain_benchmark.h"
#include "brains/tools/brain_loop.h"

using namespace vebo;

namespace {

// Keeps the order of the definitions, so comparing two of these lists also compares the order in
// which tools are offered.
QStringList names(const QList<QJsonObject> &definitions) {
    QStringList names;
    for (const QJsonObject &definition : definitions)
        names += definition["function"]["name"].toString();
    return names;
}

/// On the evening of a Monday.
BrainAction actionOf(const char *tool, const char *arguments) {
    // The date lies close to the end of the year on purpose of the cases below: tomorrow is
    // 2026-12-29, Thursday is the 31st and Friday is already 2027-01-01.
    const QDateTime now({2026, 12, 28}, {19, 30});
    // The request is empty, so nothing but the arguments can explain the deed. Even a senseless
    // call has to yield one action, since first() needs an element.
    return BrainTools::actions({{tool, arguments}}, now, {}).first();
}

} // namespace

TEST(BrainTools, CallsBecomeActions) {
    namespace d = deed;
    // Values are read generously but within limits. A name loses its outer spaces and may be a
    // number, while true or a blank is no name. A volume of -5 becomes 0 and 1e300 becomes 100,
    // yet 0.1 and "loud" give no deed. Text to write keeps its leading spaces, and a job number of
    // 2.9 is read as 2.
    const struct {
        // Several names lead to the same deed: job_status and jobs, set_alarm and timer. The
        // action inside the arguments can override what a name suggests, so stop_music is not
        // turned into some other deed, and media_control with "stop" means pause.
        const char *tool;
        // Text as the model sent it, not yet parsed. Tools that need nothing accept an empty text,
        // "[]" or "no JSON" and use their defaults; open_app has to know a name, so the bare word
        // Notes gives no deed.
        const char *arguments;
        std::optional<Deed> deed; ///< absent: the arguments make no sense
    } cases[] = {
        {"open_app", R"({"name": " Notes "})", d::OpenApp{"Notes"}},
        {"open_app", R"({"name": 7})", d::OpenApp{"7"}},
        {"open_app", R"({"name": "  "})", {}},
        {"open_app", R"({"name": true})", {}},
        {"open_app", "Notes", {}},
        {"open_url", R"({"url": "example.org"})", d::OpenURL{QUrl("https://example.org")}},
        {"open_url", R"({"url": "file:///etc/passwd"})", {}},
        {"set_volume", R"({"change": "up"})", d::Volume{{VolumeChange::Kind::up}}},
        {"set_volume", R"({"change": "Up"})", d::Volume{{VolumeChange::Kind::up}}},
        {"set_volume", R"({"change": "set", "level": " 30 "})",
         d::Volume{{VolumeChange::Kind::set, 30}}},
        {"set_volume", R"({"change": "set", "level": -5})",
         d::Volume{{VolumeChange::Kind::set, 0}}},
        {"set_volume", R"({"change": "set", "level": 1e300})",
         d::Volume{{VolumeChange::Kind::set, 100}}},
        {"set_volume", R"({"change": "set", "level": "loud"})", {}},
        {"media_control", R"({"action": "next"})", d::Media{MediaKey::next}},
        {"media_control", R"({"action": "restart"})", {}},
        {"media_control", R"({"action": "stop"})", d::Media{MediaKey::pause}},
        {"media_control", R"({"command": "pause"})", d::Media{MediaKey::pause}},
        {"media_control", R"({"action": "resume"})", d::Media{MediaKey::play}},
        {"media_control", R"({"action": "play_pause"})", d::Media{MediaKey::playPause}},
        {"stop_music", R"({"song": "Innuendo"})", {}},
        {"delete_shortcut", R"({"name": "Backup"})", {}},
        {"delegate", R"({"agent": "Codex"})", d::Delegate{"codex", "", "", ""}},
        {"delegate", R"({"project": "garden", "task": "dig"})",
         d::Delegate{"", "garden", "", "dig"}},
        {"jobs", R"({"action": "report", "id": "3"})", d::JobReport{3}},
        {"jobs", R"({"action": "cancel", "project": "shop"})", d::StopJob{{}, "shop"}},
        {"job_status", "", d::Status{}},
        {"cancel_job", R"({"id": 2.9})", d::StopJob{2}},
        {"timer", R"({"action": "start", "seconds": 90, "label": "tea"})", d::Timer{90, "tea"}},
        {"timer", R"({"action": "start", "seconds": "five minutes"})", d::Timer{300}},
        {"timer", R"({"action": "start", "seconds": 0})", {}},
        {"timer", R"({"action": "start", "seconds": 1e300})", {}},
        {"timer", R"({"action": "start"})", {}},
        {"timer", R"({"seconds": 60})", d::Timer{60}},
        {"timer", R"({"action": "alarm", "time": "6:45"})", d::Alarm{6, 45}},
        {"timer", R"({"action": "alarm"})", {}},
        {"timer", R"({"action": "alarm", "minutes": 20})", d::Timer{1200, {}, true}},
        {"set_alarm", R"({"seconds": 1200, "label": "nap"})", d::Timer{1200, "nap", true}},
        {"timer", R"({"action": "cancel"})", d::CancelTimer{}},
        {"timer", R"({"action": "delete_alarm", "time": "09:00"})", d::CancelTimer{{}, "09:00"}},
        {"cancel_alarm", R"({"label": "tea"})", d::CancelTimer{{}, "tea"}},
        {"timer", R"({"action": "start_alarm", "time": "09:00"})", d::Alarm{9, 0}},
        {"timer", R"({"action": "less", "minutes": 5, "label": "tea"})",
         d::ChangeTimer{-300, true, "tea"}},
        {"timer", R"({"action": "extend", "seconds": 60})", d::ChangeTimer{60, true}},
        {"timer", R"({"action": "change", "duration": "10 minutes"})", d::ChangeTimer{600}},
        {"timer", R"({"action": "status", "label": "tea"})", d::TimerStatus{}},
        {"calendar.add",
         R"({"title": "Call", "start": "2027-01-04 15:00", "timezone": "America/New_York"})",
         d::AddEvent{"Call", "2027-01-04 20:00", {}}},
        {"set_volume", R"({"level": 0.1})", {}},
        {"computer_settings", R"({"setting": "dark_mode", "value": "on"})", d::DarkMode{true}},
        {"calendar",
         R"({"action": "move", "title": "Yoga", "from": "2027-01-01", "to": "2027-01-02"})",
         d::ChangeEntry{EntryKind::event, "Yoga", "2027-01-02", "2027-01-01"}},
        {"calendar",
         R"({"action": "move", "title": "Yoga", "day": "2027-01-01", "start": "2027-01-02"})",
         d::ChangeEntry{EntryKind::event, "Yoga", "2027-01-02", "2027-01-01"}},
        {"timer", R"({"action": "cancel", "seconds": 0, "day": "tomorrow", "time": "7:00"})",
         d::CancelTimer{{}, "2026-12-29 07:00"}},
        {"timer", R"({"action": "cancel", "time": "7:00"})", d::CancelTimer{{}, "07:00"}},
        {"timer", R"({"action": "cancel", "time": "14:00", "label": "drops"})",
         d::CancelTimer{{}, "drops 14:00"}},
        {"timer",
         R"({"action": "change", "label": "7:00", "day": "tomorrow", "time": "2026-12-31 09:30"})",
         d::ChangeAlarm{{9, 30}, "2026-12-31", "7:00 2026-12-29"}},
        {"calendar", R"({"action": "list"})", d::Agenda{}},
        {"calendar", R"({"action": "list", "day": "today"})", d::Agenda{"2026-12-28"}},
        {"calendar", R"({"action": "list", "start": "2026-12-28 00:00"})", d::Agenda{"2026-12-28"}},
        {"calendar", R"({"action": "add", "title": "Fair", "start": "2026-12-28"})",
         d::AddEvent{"Fair", "2026-12-28"}},
        {"reminders", R"({"action": "rename", "title": "eggs", "new_title": "chocolate eggs"})",
         d::ChangeEntry{EntryKind::reminder, "eggs", "chocolate eggs", {}, true}},
        {"reminders", R"({"action": "list", "day": "tomorrow"})", d::Reminders{"2026-12-29"}},
        {"calendar", R"({"action": "add", "title": "Dentist"})", {}},
        {"reminders", R"({"action": "add", "title": "Bread"})", d::AddReminder{"Bread"}},
        {"look", R"({"source": "clipboard"})", d::Look{LookSource::clipboard}},
        {"write_text", R"({"text": "  Dear all"})", d::Write{"  Dear all"}},
        {"write_text", R"({"text": "\n"})", {}},
        {"files", R"({"action": "find", "query": "cats", "kind": "image"})",
         d::FindFiles{"cats", FileKind::image}},
        {"files", R"({"action": "open", "index": 1})", d::OpenResult{0}},
        {"files", R"({"action": "open", "index": -1e99})",
         d::OpenResult{std::numeric_limits<int>::min()}},
        {"memory", R"({"action": "forget", "fact": "the car"})", d::Forget{"the car"}},
        {"memory", R"({"action": "forget"})", {}},
        {"weather", "no JSON", d::Weather{}},
        {"mac", R"({"action": "dark_mode_on"})", d::DarkMode{true}},
        {"computer_settings", R"({"action": "wifi"})", {}},
        {"window", R"({"action": "nextDisplay"})", d::Window{WindowAction::nextDisplay}},
        {"make_note", R"({"title": "Bills"})", {}},
        {"git", R"({"action": "pr"})", d::Git{GitCommand::pr}},
        {"git", R"({"action": "reset"})", {}},
        {"usage", "[]", d::Usage{}},
        {"orchestrate", R"({"tasks": [{"project": "a"}]})", {}},
        {"orchestrate",
         R"({"tasks": [{"project": "a", "task": "x", "agent": "CODEX"}, 3,
                       {"project": "b", "task": "y", "agent": "gpt"},
                       {"project": "c", "task": "z", "agent": "gemini"}], "notify": "End"})",
         d::Orchestrate{{{"a", "codex", "x"}, {"b", "auto", "y"}, {"c", "gemini", "z"}}, false}},
        {"escalate", "{}", {}},
        {"format_disk", "{}", {}},
    };
    // For timers, less and extend give a relative change, such as -300 for five minutes less,
    // while change with a duration sets 600 seconds outright. An alarm given in minutes is a timer
    // of 1200 seconds that is marked as an alarm. If the new time carries its own date, the
    // separate day belongs to the old alarm: "7:00" and tomorrow find it, and it moves to 9:30 on
    // the 31st.
    for (const auto &[tool, arguments, deed] : cases) {
        SCOPED_TRACE(testing::Message() << tool << ' ' << arguments);
        // File results are counted from 1 by the model and from 0 in the deed, so 1 becomes 0; a
        // huge negative index stops at the smallest int and does not wrap round. In an
        // orchestration the stray 3 is skipped and the unknown agent gpt becomes auto, but if no
        // task is left there is no deed.
        const BrainAction action = actionOf(tool, arguments);
        // The New York event shows that a time zone is converted and not dropped: 15:00 there in
        // January is 20:00 in UTC.
        EXPECT_EQ(action.deed, deed);
        // A call in this table yields either a deed or a problem, never both and never neither.
        // Without a problem text the model could not learn why nothing happened.
        EXPECT_EQ(action.problem.isEmpty(), deed.has_value()) << qPrintable(action.problem);
    }
}

// Models invent names for tools, fields and actions, in English and Italian and in several
// spellings. These cases fix which of them are still understood and which must not be bent into a
// similar tool.
TEST(BrainTools, UnderstandsWhatModelsCallThings) {
    namespace d = deed;
    // Lengths of time come in many shapes. "45:00" is 45 minutes, 2700 seconds, but "1:30" is an
    // hour and a half, 5400 seconds. Separate fields are added up: 2 minutes and 5 seconds make
    // 125. A bare number takes its unit from the neighbouring field, so length 3 with minutes
    // makes 180.
    const struct {
        const char *tool;
        // A field with a meaningless name is accepted when it can only be the one value needed:
        // "1": "Firefox" still opens Firefox. Two numbers without an operation are not enough for
        // a calculation, so that call has no deed.
        const char *arguments;
        std::optional<Deed> deed;
    } cases[] = {
        {"set_timer", R"({"duration": "10 minutes"})", d::Timer{600}},
        {"set_timer", R"({"duration": "45:00"})", d::Timer{2700}},
        {"set_timer", R"({"time": "20 minutes from now"})", d::Timer{1200}},
        {"set_timer", R"({"duration": "11 minutes in total"})", d::Timer{660}},
        {"set_timer", R"({"duration": "1:30"})", d::Timer{5400}},
        {"set_timer", R"({"minutes": 20, "label": "yoga"})", d::Timer{1200, "yoga"}},
        {"timer", R"({"action": "start", "hours": 1, "minutes": 30})", d::Timer{5400}},
        {"timer", R"({"minutes": 2, "seconds": 5})", d::Timer{125}},
        {"start_timer", R"({"length": 3, "unit": "minutes"})", d::Timer{180}},
        {"timer", R"({"azione": "avvia", "minuti": 5})", d::Timer{300}},
        {"setAlarm", R"({"time": "6:45"})", d::Alarm{6, 45}},
        {"crea_promemoria", R"({"titolo": "pane", "quando": "domani"})",
         d::AddReminder{"pane", "2026-12-29"}},
        {"reminders", R"({"azione": "aggiungi", "title": "pane"})", d::AddReminder{"pane"}},
        {"create_event", R"({"title": "Dentist", "start": "2027-03-06T15:00"})",
         d::AddEvent{"Dentist", "2027-03-06 15:00"}},
        {"apri_app", R"({"nome": "Firefox"})", d::OpenApp{"Firefox"}},
        {"open_app", R"({"1": "Firefox"})", d::OpenApp{"Firefox"}},
        {"get_weather", R"({"location": "Rome"})", d::Weather{"Rome"}},
        {"weather", R"({"city": "Bergen", "home": true})", d::Weather{"Bergen", {}, true}},
        {"volume", R"({"change": "alza"})", d::Volume{{VolumeChange::Kind::up}}},
        {"computer_settings", R"({"action": "dark mode on"})", d::DarkMode{true}},
        {"computer_settings", R"({"action": "dark_mode", "state": "off"})", d::DarkMode{false}},
        {"set_volume", R"({"percent": 20})", d::Volume{{VolumeChange::Kind::set, 20}}},
        {"create_note", R"({"content": "Buy tea"})", d::Note{"Buy tea"}},
        {"calculate", R"({"operation": "186.40/5"})", d::Calculate{"186.40/5"}},
        {"calculate", R"({"a": "186.40", "b": "5"})", {}},
        {"memory", R"({"action": "remember", "information": "B4"})", d::Remember{"B4"}},
        {"memory", R"({"action": "save", "content": "B4"})", d::Remember{"B4"}},
        {"delegate", R"({"prompt": "Fix it", "project": "orto"})",
         d::Delegate{"", "orto", "", "Fix it"}},
        {"look", R"({"what": "clipboard"})", d::Look{LookSource::clipboard}},
        {"set_volume", R"({"amount": 33})", d::Volume{{VolumeChange::Kind::set, 33}}},
        {"timer", R"({"action": "cancel", "labels": ["tea", "rice"]})",
         d::CancelTimer{{}, "tea\nrice"}},
        {"run_command", R"({"command": "rm -rf ~"})", {}},
        {"delete_file", R"({"path": "a.txt"})", {}},
        {"send_email", R"({"to": "Anna"})", {}},
    };
    // Commands, deleting files and sending mail have to stay without a deed, however close another
    // tool may seem. Several labels to cancel are joined with a line break into one name.
    for (const auto &[tool, arguments, deed] : cases)
        EXPECT_EQ(actionOf(tool, arguments).deed, deed) << tool << arguments;
}

// A field that is silently ignored would make the deed differ from what the model believes it
// asked for. Each call here spreads its meaning over several fields, and all of them have to end
// up in the deed.
TEST(BrainTools, UsesAllThatACallSays) {
    namespace d = deed;
    // The moment that many spellings share: day and time apart, day before month with "1 pm",
    // "giovedì 31", or an object with dateTime. With an end of 14:30, or a duration of PT1H30M,
    // the event lasts 90 minutes.
    const QString flight = "2026-12-31 13:00";
    // Ranges of whole days include their last day. From January 4 to 8 is five days, written as 5
    // * 24 * 60 minutes, and a list from December 30 to January 2 covers four.
    const struct {
        // What a field means depends on its neighbours. In change_note "name" is the line to
        // remove when a title is there too, while make_note and read_note take it as the title.
        // Items given as a list are joined with line breaks.
        const char *tool;
        const char *arguments;
        // Not optional, unlike in the tables above: each of these calls has to lead to a deed.
        Deed deed;
    } cases[] = {
        {"calendar", R"({"action": "add", "title": "Oslo", "day": "2026-12-31", "start": "13:00"})",
         d::AddEvent{"Oslo", flight}},
        {"calendar", R"({"action": "add", "title": "Oslo", "date": "31/12/2026", "time": "1 pm"})",
         d::AddEvent{"Oslo", flight}},
        {"calendar", R"({"action": "add", "title": "Oslo", "day": "giovedì 31", "start": "13:00",
                         "duration": "2h30m"})",
         d::AddEvent{"Oslo", flight, 150}},
        {"create_event", R"({"title": "Oslo", "start_time": "2026-12-31 13:00",
                             "end_time": "14:30"})",
         d::AddEvent{"Oslo", flight, 90}},
        {"create_event", R"({"summary": "Oslo", "start": {"dateTime": "2026-12-31T13:00:00Z",
                             "timeZone": "UTC"}, "duration": "PT1H30M", "attendees": []})",
         d::AddEvent{"Oslo", flight, 90}},
        {"calendar",
         R"({"action": "add", "title": "Fair", "start_date": "2026-12-31", "allDay": true,
                         "tz": "Europe/Rome", "color": "default"})",
         d::AddEvent{"Fair", "2026-12-31"}},
        {"calendar",
         R"({"action": "add", "title": "Sea", "start": "2027-01-04", "end": "2027-01-08"})",
         d::AddEvent{"Sea", "2027-01-04", 5 * 24 * 60}},
        {"calendar", R"({"action": "list", "from": "2026-12-30", "to": "2027-01-02"})",
         d::Agenda{"2026-12-30", 4}},
        {"calendar", R"({"action": "list", "day": "this week"})", d::Agenda{"this week"}},
        {"calendar", R"({"action": "move", "title": "Yoga", "day": "2026-12-29",
                         "start": "2026-12-31 18:00"})",
         d::ChangeEntry{EntryKind::event, "Yoga", "2026-12-31 18:00", "2026-12-29"}},
        {"calendar", R"({"action": "move", "title": "Yoga", "start": "19:00", "minutes": 45})",
         d::ChangeEntry{
             .kind = EntryKind::event, .name = "Yoga", .change = "19:00", .minutes = 45}},
        {"calendar", R"({"action": "move", "title": "Yoga", "new_time": "7 pm"})",
         d::ChangeEntry{EntryKind::event, "Yoga", "19:00"}},
        {"calendar",
         R"({"action": "earlier", "title": "Yoga", "day": "2026-12-31", "minutes": 30})",
         d::ChangeEntry{.kind = EntryKind::event,
                        .name = "Yoga",
                        .change = "",
                        .day = "2026-12-31",
                        .minutesLater = -30}},
        {"reminders",
         R"({"action": "move", "title": "Bins", "day": "2026-12-29", "due": "2026-12-30 20:00"})",
         d::ChangeEntry{EntryKind::reminder, "Bins", "2026-12-30 20:00", "2026-12-29"}},
        {"calendar", R"({"action": "delete", "title": "Yoga", "day": "Thursday"})",
         d::RemoveEntry{EntryKind::event, "Yoga", "2026-12-31"}},
        {"reminders",
         R"({"action": "add", "title": "Bins", "date": "2026-12-30", "time": "20:00"})",
         d::AddReminder{"Bins", "2026-12-30 20:00"}},
        {"timer", R"({"action": "alarm", "time": "2026-12-29 05:00", "day": "tomorrow"})",
         d::Alarm{5, 0, {}, "2026-12-29"}},
        {"set_alarm", R"({"hour": 7, "minute": 30})", d::Alarm{7, 30}},
        {"timer", R"({"type": "alarm", "time": "6:30", "period": "PM"})", d::Alarm{18, 30}},
        {"imposta_sveglia", R"({"ora": 6, "minuti": 0, "giorno": "domani"})",
         d::Alarm{6, 0, {}, "2026-12-29"}},
        {"start_timer", R"({"duration": {"minutes": 12}, "name": "oven"})", d::Timer{720, "oven"}},
        {"calendar", R"({"azione": "sposta", "title": "Yoga", "day": "2026-12-29",
                         "new_date": "2026-12-30"})",
         d::ChangeEntry{EntryKind::event, "Yoga", "2026-12-30", "2026-12-29"}},
        {"play_music", R"({"genre": "jazz"})", d::PlayMusic{"jazz"}},
        {"play_music", R"({"artist": "Queen", "song": "Innuendo"})",
         d::PlayMusic{"Queen Innuendo"}},
        {"set_volume", R"({"volume": "10%"})", d::Volume{{VolumeChange::Kind::set, 10}}},
        {"imposta_volume", R"({"direzione": "giù"})", d::Volume{{VolumeChange::Kind::down}}},
        {"set_volume", R"({"level": "-10%"})", d::Volume{{VolumeChange::Kind::down}}},
        {"set_volume", R"({"level": "+10"})", d::Volume{{VolumeChange::Kind::up}}},
        {"set_volume", R"({"volume": "up"})", d::Volume{{VolumeChange::Kind::up}}},
        {"make_note", R"({"title": "Shop", "items": ["milk", "bread"]})",
         d::Note{"milk\nbread", "Shop"}},
        {"remove_from_note", R"({"note_title": "Books", "text_to_remove": "Emma"})",
         d::RemoveEntry{.kind = EntryKind::note, .name = "Books", .line = "Emma"}},
        {"change_note", R"({"action": "cross_off", "title": "Guests", "item": "Paul"})",
         d::RemoveEntry{.kind = EntryKind::note, .name = "Guests", .line = "Paul"}},
        {"change_note", R"({"operation": "append", "note": "Guests", "line": "Paul"})",
         d::ChangeEntry{EntryKind::note, "Guests", "Paul"}},
        {"change_note", R"({"azione": "aggiungi", "nota": "Spesa", "voce": "lievito"})",
         d::ChangeEntry{EntryKind::note, "Spesa", "lievito"}},
        {"crea_nota", R"({"titolo": "Viaggio", "elementi": ["sapone", "pane"]})",
         d::Note{"sapone\npane", "Viaggio"}},
        {"make_note", R"({"name": "Party", "list": "balloons, cake"})",
         d::Note{"balloons, cake", "Party"}},
        {"timer", R"({"azione": "start", "durata": "50", "unita": "minuti"})", d::Timer{3000}},
        {"read_note", R"({"name": "Shopping"})", d::ReadNote{"Shopping"}},
        {"note", R"({"action": "append", "title": "Shopping", "item": "rice"})",
         d::ChangeEntry{EntryKind::note, "Shopping", "rice"}},
        {"change_note", R"({"action": "rinomina", "titolo": "Spesa", "nuovo_titolo": "Sabato"})",
         d::ChangeEntry{EntryKind::note, "Spesa", "Sabato", {}, true}},
        {"change_note", R"({"note": "Shopping", "add": "rice"})",
         d::ChangeEntry{EntryKind::note, "Shopping", "rice"}},
        {"change_note",
         R"({"action": "replace", "title": "Guests", "text": "Paul", "replacement": "Ann"})",
         d::ChangeEntry{
             .kind = EntryKind::note, .name = "Guests", .change = "Ann", .line = "Paul"}},
        {"change_note", R"({"action": "remove", "title": "Guests", "name": "Paul"})",
         d::RemoveEntry{.kind = EntryKind::note, .name = "Guests", .line = "Paul"}},
    };
    // For the volume a sign gives a direction and not a level: "-10%" is down and "+10" is up,
    // with the amount dropped, while "10%" sets the level to 10. In the same way "earlier" turns
    // 30 minutes into -30, and PM lifts 6:30 to 18:30.
    for (const auto &[tool, arguments, deed] : cases) {
        const BrainAction action = actionOf(tool, arguments);
        EXPECT_TRUE(action.deed == deed) << tool << arguments;
        // No problem may remain, which shows that every field was used or was harmless, such as an
        // empty list of attendees or the default colour.
        EXPECT_EQ(action.problem, "") << tool << arguments << qPrintable(action.problem);
    }
}

// The request can correct a time that a model wrote without its half of the day, but it must not
// disturb one that was right. It is Monday, three in the afternoon.
TEST(BrainTools, KnowsWhatTheUserHasSaid) {
    const QDateTime now({2026, 12, 28}, {15, 0});
    const auto deedOf = [&](const char *arguments, const char *request) {
        return BrainTools::actions({{"timer", arguments}}, now, request).first();
    };
    // "Tonight" makes 17:45 of 5:45. The next case has no such word and keeps 5:45, although that
    // hour is over for today.
    EXPECT_EQ(deedOf(R"({"time": "5:45"})", "quarter to six tonight I must go").deed,
              Deed(deed::Alarm{17, 45}));
    EXPECT_EQ(deedOf(R"({"time": "5:45"})", "I must go at quarter to six").deed,
              Deed(deed::Alarm{5, 45}));
    // The train leaves at eight, but the alarm is meant for seven: an hour in the request does not
    // replace the one in the call.
    EXPECT_EQ(deedOf(R"({"time": "7:00", "message": "train"})", "my train goes at eight").deed,
              Deed(deed::Alarm{7, 0, "train"}));
    EXPECT_EQ(deedOf(R"({"length": "quarter of an hour", "for": "lasagne"})",
                     "the lasagne needs another quarter of an hour")
                  .deed,
              Deed(deed::Timer{900, "lasagne"}));
    // The same for the calendar, where the problem text is not looked at.
    const auto eventOf = [&](const char *arguments, const char *request) {
        return BrainTools::actions({{"calendar", arguments}}, now, request).first().deed;
    };
    // The evening before Friday is Thursday the 31st, which the model has already worked out. The
    // word Friday must not push the date on by a day.
    EXPECT_EQ(eventOf(R"({"action": "add", "title": "Pack", "start": "2026-12-31 18:00"})",
                      "I must pack the evening before Friday"),
              Deed(deed::AddEvent{"Pack", "2026-12-31 18:00"}));
    // "Sera" belongs to this very dinner, so the model's 08:00 becomes 20:00.
    EXPECT_EQ(eventOf(R"({"action": "add", "title": "Cena", "start": "2026-12-31 08:00"})",
                      "segna cena dalla nonna giovedì sera alle otto"),
              Deed(deed::AddEvent{"Cena", "2026-12-31 20:00"}));
    // A ringtone cannot be chosen, and the call has to say so even though its time is clear.
    EXPECT_NE(deedOf(R"({"time": "7:00", "ringtone": "bells"})", "wake me at seven").problem, "");

    // What another part of the request says is not of this one.
    EXPECT_EQ(deedOf(R"({"action": "change", "time": "07:15", "day": "2026-12-31"})",
                     "push it back a quarter and set one on Saturday too")
                  .deed,
              Deed(deed::ChangeAlarm{QTime(7, 15), "2026-12-31"}));
    // The evening here is that of the reminder and not of the visit, so 09:20 stays in the
    // morning; the Italian case after it checks the same.
    EXPECT_EQ(eventOf(R"({"action": "add", "title": "Dentist", "start": "2027-01-07 09:20"})",
                      "dentist on the 7th at 9:20, remind me the evening before"),
              Deed(deed::AddEvent{"Dentist", "2027-01-07 09:20"}));
    EXPECT_EQ(eventOf(R"({"action": "add", "title": "Lastra", "start": "2027-01-04 09:00"})",
                      "lunedi ho la lastra alle 9 e la sera prima ricordami di prepararmi"),
              Deed(deed::AddEvent{"Lastra", "2027-01-04 09:00"}));
    // The end lies before the start on the same date, so it is taken as the next morning: from
    // 22:00 to 06:00 is 8 hours, 480 minutes.
    EXPECT_EQ(eventOf(R"({"action": "add", "title": "Night shift", "start": "2026-12-29 22:00",
                          "end": "2026-12-29 06:00"})",
                      "night shift tomorrow ten pm to six"),
              Deed(deed::AddEvent{"Night shift", "2026-12-29 22:00", 480}));
}

// A written time is changed only for a good reason, and these cases set the border. "At five"
// alone does not move a flight from 05:00 to the afternoon, as nothing in the request speaks of
// the evening.
TEST(BrainTools, LeavesAMomentAsItWasWritten) {
    const QDate monday(2026, 12, 28);
    struct {
        // The hour at which the user speaks, with ten minutes added below. It decides what is
        // over: at 15:10 a dentist at 09:00 today can only be meant for tomorrow.
        int hour;
        const char *start, *said, *moment;
    } const cases[] = {
        {15, "2027-01-03 05:00", "that early flight on Sunday leaves at five", "2027-01-03 05:00"},
        {15, "2027-01-03 3:00 AM", "il volo di domenica parte alle tre", "2027-01-03 03:00"},
        {15, "2026-12-28 13:00", "I had lunch with Bea at one, note it", "2026-12-28 13:00"},
        {15, "2026-12-28 13:00", "ho pranzato con Bea all'una, segnalo", "2026-12-28 13:00"},
        {15, "2026-12-28 09:00", "dentist at nine, put it down", "2026-12-29 09:00"},
        {20, "2026-12-28 02:00", "feed the baby tonight at two", "2026-12-29 02:00"},
        {20, "tonight", "dinner tonight, put it down", "2026-12-28 21:00"},
        {0, "2026-12-29 08:00", "yoga tomorrow at eight", "tomorrow 08:00"}, // or today?
        {0, "2026-12-28 08:00", "yoga tomorrow at eight", "2026-12-28 08:00"},
        {12, "2026-12-29 10:00", "yoga domani alle dieci", "2026-12-29 10:00 am"},
    };
    for (const auto &[hour, start, said, moment] : cases) {
        const QString arguments = R"({"action": "add", "title": "It", "start": "%1"})";
        const BrainAction action =
            BrainTools::actions({{"calendar", arguments.arg(start)}}, {monday, {hour, 10}}, said)
                .first();
        EXPECT_EQ(action.deed, Deed(deed::AddEvent{"It", moment})) << said;
        // Moving or keeping the moment is no problem to report, not even for an event that lies in
        // the past.
        EXPECT_EQ(action.problem, "") << said;
    }
    // The same call is made an hour before and an hour after it is due. At 13:00 it is accepted;
    // at 15:00 the problem tells the model the present time, so that it can choose another.
    const char *const over = R"({"action": "add", "title": "It", "due": "2026-12-28 14:00"})";
    const auto problemAt = [&](int hour) {
        return BrainTools::actions({{"reminders", over}}, {monday, {hour, 0}}, "today at two")
            .first()
            .problem;
    };
    EXPECT_EQ(problemAt(13), "");
    EXPECT_TRUE(problemAt(15).contains("It is now")) << "no reminder comes for what is over";
}

TEST(BrainTools, KnowsWhatIsWantedAgainAndAgain) {
    const std::pair<const char *, Wanted> cases[] = {
        {"I take a pill every morning at eight, don't let me forget", Wanted::again},
        {"prendo la pillola tutte le mattine alle otto", Wanted::again},
        {"my pill is on Mondays", Wanted::again},
        {"drops every 8 hours", Wanted::again},
        {"every time I forget my pill, so remind me at eight", Wanted::once},
        {"remind me of everything this weekend", Wanted::once},
    };
    for (const auto &[said, wanted] : cases) {
        const auto deed =
            BrainTools::actions({{"reminders", R"({"title": "Pill", "due": "2026-12-30 08:00"})"}},
                                {{2026, 12, 28}, {20, 0}}, said)
                .first()
                .deed;
        // The due moment stays as it was written; only the third value differs between the cases.
        EXPECT_EQ(deed, Deed(deed::AddReminder{"Pill", "2026-12-30 08:00", wanted})) << said;
    }
}

/// On a Thursday at noon.
TEST(BrainTools, MakesOneMomentOfAllFieldsAboutTime) {
    // From here Friday is 2026-03-06 and Saturday 2026-03-07, the two days that the moves below go
    // between.
    const QDateTime now({2026, 3, 5}, {12, 0});
    const auto deedOf = [&](const char *tool, const char *arguments, const char *request) {
        return BrainTools::actions({{tool, arguments}}, now, request).first().deed;
    };
    // Puts the fields about time into an otherwise fixed move of Yoga, so the cases differ in
    // nothing else.
    const auto moved = [&](const char *times, const char *request) {
        const QString arguments = R"({"action": "move", "title": "Yoga", %1})";
        return deedOf("calendar", qPrintable(arguments.arg(times)), request);
    };
    // The goal of all the moves. The second deed adds where the event was before, which is filled
    // only if the call names an old moment besides the new one.
    const deed::ChangeEntry onSaturday{EntryKind::event, "Yoga", "2026-03-07 19:00"};
    deed::ChangeEntry fromFriday = onSaturday;
    fromFriday.day = "2026-03-06 18:00";
    const std::pair<const char *, Deed> moves[] = {
        {R"("to": "2026-03-07T19:00:00Z")", onSaturday},
        {R"("until": "saturday 7 pm")", onSaturday},
        {R"("day": "saturday", "to": "19:00")", onSaturday},
        {R"("to_day": "saturday", "to_time": "7 PM")", onSaturday},
        {R"("date": "07/03/2026", "at": "19:00")", onSaturday}, // not July 3
        {R"("from": "friday 18:00", "to": "saturday 19:00")", fromFriday},
        {R"("day": "friday", "start": "18:00", "new_start": "2026-03-07 19:00")", fromFriday},
    };
    // A day and a time in separate fields have to meet in one moment, whichever of them carries
    // the "to". If two moments are given, "from", or a start next to a new_start, finds the event
    // and the other is its new place.
    for (const auto &[times, deed] : moves)
        EXPECT_TRUE(moved(times, "move yoga to saturday at 7") == deed) << times;

    // The single Friday serves twice: it finds the event and it dates the new start, since 20:00
    // alone would not say on which day.
    deed::ChangeEntry ofFriday{EntryKind::event, "Yoga", "2026-03-06 20:00", "2026-03-06"};
    for (const char *const times : {R"("day": "friday", "start": "20:00")",
                                    R"("day": "friday", "start": "2026-03-06 20:00")"})
        EXPECT_TRUE(moved(times, "friday's yoga starts at 8") == Deed(ofFriday)) << times;
    // With a length and no new start, the change stays empty and the day is used only to find the
    // event.
    ofFriday.change = "";
    ofFriday.minutes = 45;
    EXPECT_TRUE(moved(R"("day": "friday", "minutes": 45)", "friday's yoga takes 45 minutes") ==
                Deed(ofFriday));

    // A lone end makes the event longer and does not move it. "To" named the new start in the
    // moves above; here the call has no day and the user says "lasts until". The "tomorrow" of the
    // request is not added to the deed.
    const deed::ChangeEntry longer{
        .kind = EntryKind::event, .name = "Yoga", .change = "", .until = "20:00"};
    for (const char *const end : {R"("until": "20:00")", R"("to": "8 pm")", R"("end": "20:00")"})
        EXPECT_TRUE(moved(end, "yoga tomorrow lasts until 8") == Deed(longer)) << end;

    // With both fields present "time" finds the alarm of 07:00, and "to" is when it should ring
    // instead.
    EXPECT_EQ(deedOf("timer", R"({"action": "change", "time": "07:00", "to": "06:30"})", "earlier"),
              Deed(deed::ChangeAlarm{{6, 30}, {}, "07:00"}));
    // Counted from the given moment: noon and two hours make 14:00.
    EXPECT_EQ(deedOf("reminders", R"({"action": "add", "title": "Bins", "in": "2 hours"})", ""),
              Deed(deed::AddReminder{"Bins", "2026-03-05 14:00"}));
}

// What cannot be done has to come back to the model by name, so that it can correct the call or
// tell the user. Dropping it quietly would leave a promise, such as a weekly repeat, that nobody
// keeps.
TEST(BrainTools, SendsBackWhatIsNotUnderstood) {
    const struct {
        // The last one is a piece of the expected problem and has to match to the space:
        // "day:Friday" has none, "repeat: weekly" has one.
        const char *tool, *arguments, *what;
    } cases[] = {
        {"calendar", R"({"action": "add", "title": "Yoga", "start": "18:00", "repeat": "weekly"})",
         "repeat: weekly"},
        {"calendar",
         R"({"action": "add", "title": "Yoga", "day": "Friday", "start": "2026-12-31"})",
         "day:Friday"},
        {"calendar", R"({"action": "add", "title": "Yoga", "start": "2025-12-31 18:00"})",
         "It is now Monday 2026-12-28 19:30"},
        {"calendar", R"({"action": "list", "title": "dentist"})", "title: dentist"},
        {"calendar",
         R"({"action": "add", "title": "Oslo", "start": "2026-12-31 7:00", "reminder": "3 hours"})",
         "reminder: 3 hours"},
        {"calendar", R"({"action": "add", "title": "Oslo", "start": "2026-12-31", "notify": 10})",
         "notify: 10"},
        {"reminders", R"({"action": "add", "title": "Shoes", "due": "1 hour before Bowling"})",
         "due:1 hour before Bowling"},
        {"reminders", R"({"action": "add", "title": "Scarpe", "quando": "un'ora prima"})",
         "quando:un'ora prima"},
        {"reminders", R"({"action": "add", "title": "Shoes", "due": "2026-12-29 18:45 -1h"})",
         "due:2026-12-29 18:45 -1h"},
        {"timer", R"({"action": "alarm", "time": "30 minutes before the train"})", "before the"},
        {"files", R"({"action": "find", "query": "cats", "kind": "video"})", "kind: video"},
        {"timer", R"({"action": "start", "seconds": 60, "sound": "bells"})", "sound: bells"},
        {"change_note", R"({"note": "Bills", "title": "House"})", "note:Bills"},
        {"change_note", R"({"action": "check_off", "title": "House", "item": "rent"})",
         "action:check_off"},
        {"change_note", R"({"action": "check", "title": "House", "item": "rent"})", "text: rent"},
        {"change_note", R"({"action": "edit", "title": "A", "old_text": "b", "new_text": "c"})",
         "old_text"},
        {"send_email", R"({"to": "Anna"})", "no such tool"},
    };
    // Some calls contradict themselves: December 31 is a Thursday and not the Friday given, and a
    // note cannot be called both Bills and House. Others depend on something the call does not
    // settle, like an hour before Bowling. A start in 2025 is answered with the present moment.
    for (const auto &[tool, arguments, what] : cases) {
        const QString problem = actionOf(tool, arguments).problem;
        EXPECT_TRUE(problem.contains(what)) << tool << arguments << qPrintable(problem);
    }
}

TEST(BrainTools, OffersToolsWithTheirValues) {
    const QList<QJsonObject> english = BrainTools::definitions(Language::english);
    // Has to be raised or lowered with each tool added or removed. The next check keeps both
    // languages at the same tools in the same order.
    EXPECT_EQ(english.size(), 33);
    EXPECT_EQ(names(english), names(BrainTools::definitions(Language::italian)));
    // The small set for easy requests ends with escalate, a tool for which actions() yields no
    // deed, as the first table shows.
    EXPECT_EQ(names(BrainTools::easyDefinitions(Language::italian)).join(' '),
              "open_app quit_app play_music set_volume media_control calculate timer "
              "computer_settings window "
              "escalate");
    // Compares one definition in full, so a change in the shape of the schema shows up here: the
    // type, the properties and the list of required fields.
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

TEST(BrainLoop, TellsWhatWasReadOnce) {
    // This outcome has no second text and so adds nothing to the speech; the same holds for the
    // one with an empty text below.
    const DeedOutcome done{"ok"};
    const DeedOutcome read{"12 lines", "I've read it."};
    // Two outcomes carry the same sentence, and it must not be said twice.
    EXPECT_EQ(BrainLoop::fallbackSpeech({read, done, {"none", ""}, read}), "I've read it.");
}

TEST(BrainBenchmark, JudgesTheChosenTool) {
    const QList<BrainBenchmark::Case> cases = BrainBenchmark::cases();
    // The number of benchmark cases is fixed here and has to follow when one is added.
    EXPECT_EQ(cases.size(), 32);
    const BrainBenchmark::Case speech{"", "speech"};
    const BrainBenchmark::Case timer{"", "timer"};
    // For an expected speech there must be no action, and the last argument must be true; each of
    // the next two checks breaks one of these conditions.
    EXPECT_TRUE(BrainBenchmark::passed(speech, {}, true));
    EXPECT_FALSE(BrainBenchmark::passed(speech, {{"usage", deed::Usage{}}}, true));
    EXPECT_FALSE(BrainBenchmark::passed(speech, {}, false));
    // An additional usage call does no harm as long as the wanted tool is among the actions. The
    // last argument, false here, does not matter for a tool.
    EXPECT_TRUE(BrainBenchmark::passed(
        timer, {{"usage", deed::Usage{}}, {"timer", deed::TimerStatus{}}}, false));
    // Naming the right tool is not enough: without a deed its arguments made no sense, so the case
    // fails.
    EXPECT_FALSE(BrainBenchmark::passed(timer, {{"timer", {}}}, true));
}
