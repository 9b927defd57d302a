
/*
 * Makes timers, alarms and reminders out of sentences, cancels them and answers questions about
 * them. The rows fill slots such as {duration}, {day}, {days}, {time} and {label}, and the
 * handlers turn these into intents. Lengths of time go through DurationParser. Clock times go
 * through hourOf, which also keeps whether the half of the day was left unsaid; reminders and
 * alarms then settle or pass on that doubt in different ways.
 */
#include <QRegularExpression>

#include "language/duration_parser.h"
#include "language/sentences/sentence.h"
#include "language/sentences/values.h"
#include "language/text_normalizer.h"
#include "language/time_reader.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/time.h"
#include "language/when.h"
#include "language/words_of_text.h"

namespace vebo::sentences {

namespace {

/// "la pasta" without its article, as a name, and without "invece".
std::optional<QString> label(const Found &found) {
    // A row names the thing with either slot, and handlers need not know which one was filled.
    const Words named = found["label"], bare = found["bare label"];
    // What is left may be nothing, in which case the timer or alarm has no name instead of an
    // empty one.
    return unlessEmpty((named ? named : bare).skip(V::beforeThings).trim(V::instead).name());
}

// Serves plain timers, "another one for ..." and reminders after a length of time. The last kind
// becomes a timer too, with the task as its label.
Match startTimer(const Found &found) {
    const Words length = found["duration"]; // else "da 4 per le uova"
    const Words text = found["text"];       // all of what is to be done: "take 2 pills"
    // {count} comes from "un altro da 4 per le uova", where minutes are understood: "4" is parsed
    // as "4 minuti". The result is dereferenced below, so these slots must accept only what
    // DurationParser can read.
    const auto seconds = DurationParser::seconds(length ? length.normalized()
                                                        : found["count"].normalized() + " minuti");
    // A task is kept whole, while a label loses its article. With neither slot filled the timer is
    // unnamed.
    return intent::Timer{*seconds, text ? text.name() : label(found)};
}

// "Wake me in 20 minutes" gives a length and no clock time, so it becomes a timer marked as waking
// instead of an intent::Alarm.
Match wake(const Found &found) {
    const auto seconds = DurationParser::seconds(found["duration"].normalized());
    return intent::Timer{.seconds = *seconds, .isToWake = true};
}

/// The part of the day may stand beside either: "domani sera alle 8". Bare is "at three", but not
/// "at 3 am", "at 03:00" or "at three in the night".
When hourOf(const Words &day, const Words &time) {
    // The day's words go before the time, so that "domani sera" and "alle 8" are read together as
    // an evening hour. A date is left out, because its number could run into the hour that follows
    // it.
    const QString part = isDate(day) ? QString() : day.normalized(); // "il venti | sette"
    const Request both(part + ' ' + time.normalized());
    // The last reading is taken, since the hour stands at the end of the joined text. There has to
    // be at least one, so {time} must hold something TimeReader recognises.
    const SpokenTime said = TimeReader(both.words()).all().last();
    // From 12 on, an hour already tells its half of the day: "at 15" is not bare even without
    // further words, while "at three" is.
    return {{}, said.time, said.isBare && said.time->hour() < 12};
}

/// At which the user wants to be reminded, as CalendarSkill reads it: "domani 9:00", "6:30 pm".
std::optional<QString> reminderTime(const Words &day, const Words &time, const Words &task) {
    // The hour goes out in one of three forms: "15:00" for one from noon on, "3:00 am" for a
    // morning hour that was said as such, and "3:00" without a suffix when no day was given and
    // the half stays open.
    When when = hourOf(day, time);
    if (!when.time)
        return std::nullopt;
    // For tasks with these words, a bare hour that likelyTime(true) would leave unchanged counts
    // as settled. It then gets " am" below like an hour said with "am".
    if (task.containsAnyOf(V::ofTimetables))
        when.isBare = when.isBare && when.likelyTime(true) != when.time;
    // Read after the step above, which may have cleared isBare; the suffix depends on the final
    // value.
    const bool isOpen = when.isBare;
    const int own = when.time->hour();
    // With a day, a bare hour is settled here by likelyTime. Without one the spoken hour is kept,
    // except midnight, which goes through likelyTime as well. The minutes are taken as said in
    // both cases.
    const QTime due(day || own == 0 ? when.likelyTime().hour() : own, when.time->minute());
    // The test is on the spoken hour and not on the one in due: a bare 3 that likelyTime moved to
    // 15 must not become "15:00 am", and isOpen prevents that.
    return due.toString("H:mm") + (own < 12 && !isOpen ? " am" : "");
}

/// "Martedì a otto" is in a week, and no hour.
bool isDayInAWeek(const Found &found) {
    // The time slot alone can't tell the two apart, as "alle otto" fills it with "otto" too. Only
    // the sentence shows whether "a" stood before it. "A quindici" is likewise two weeks from the
    // day and not three in the afternoon.
    constexpr V::Phrase later[] = {"a otto", "a quindici"};
    constexpr V::Phrase counts[] = {"otto", "quindici"};
    return found["time"].isOneOf(counts) && found.sentence().holds(later);
}

// Builds the due text from a day and a time, in that order. Either may be missing: the rows also
// take a day alone.
Match addReminder(const Found &found) {
    if (isDayInAWeek(found))
        return std::nullopt;
    const Words text = found["text"], days = found["days"], time = found["time"];
    // {days} wins over {day}, and further down its words are kept whole, where a single day is
    // reduced by dayNamed.
    const Words day = days ? days : found["day"];
    constexpr V::Phrase today[] = {"oggi", "questa", "questo", "this", "today"};
    // Such a phrase is passed on as it was said, without a fixed hour. "Oggi" alone is one word
    // and goes on to the steps below, as does "domani sera", which doesn't begin with one of
    // these.
    if (!time && day.count() > 1 && isOneOf(day[0], today)) // "this afternoon", which may soon end
        return intent::AddReminder{text.name(), day.normalized()};
    QStringList due;
    if (day)
        due += days ? days.normalized() : dayNamed(day).value_or(day.normalized());
    // dayNamed has dropped the part of the day, so it is put back as an hour: "tomorrow evening"
    // ends as "tomorrow 18:00" and "tomorrow afternoon" as "tomorrow 15:00". Night counts as
    // evening. "Tomorrow morning" gets no hour and stays "tomorrow".
    constexpr V::Phrase evening[] = {"sera", "notte", "evening", "night"};
    constexpr V::Phrase afternoon[] = {"pomeriggio", "afternoon"};
    // A spoken time comes first, so "domani sera alle 8" doesn't also get 18:00.
    if (time)
        due += reminderTime(day, time, text).value_or(QString());
    else if (day.containsAnyOf(evening) || day.containsAnyOf(afternoon)) // "domani sera"
        due += day.containsAnyOf(evening) ? "18:00" : "15:00";
    return intent::AddReminder{text.name(), due.join(' ')};
}

// Nothing in the sentence is read. The row chooses by the template argument: true for alarms,
// false for timers, and the intent carries no name.
template <bool alarm>
Match cancel(const Found &) {
    return intent::CancelTimer{alarm};
}

/// "the tea timer", "my 7 am alarm"
template <bool alarm>
Match cancelNamed(const Found &found) {
    // The name follows the order of this list and not that of the sentence: "the alarm at 7 on
    // monday" puts the day before the time. Whatever looks the alarm up has to expect that order.
    QStringList name;
    // A slot is a const char *, so the comparison goes through std::string_view to compare the
    // text and not the addresses. Only the label needs its article removed.
    for (const char *slot : {"label", "duration", "day", "time"})
        if (found[slot])
            name += slot == std::string_view("label") ? *label(found) : found[slot].normalized();
    return intent::CancelTimer{alarm, name.join(' ')};
}

} // namespace

// Stands outside the unnamed namespace, unlike the other handlers here, so tables in other files
// can use it as well. It answers std::nullopt for a day in a week, for free days in {day} and for
// a time that can't be read.
Match setAlarm(const Found &found) {
    if (isDayInAWeek(found))
        return std::nullopt;
    const Words days = found["days"];
    // An alarm holds one day or a repetition. Free days in {day} are neither; in {days} they are
    // not refused.
    if (found["day"].holds(V::freeDays))
        return std::nullopt; // both days
    // As in addReminder, {days} comes before {day}.
    const When when = hourOf(days ? days : found["day"], found["time"]);
    if (!when.time)
        return std::nullopt;
    // A task is preferred to a label, and an empty one counts as none, so that the label still
    // gets its turn.
    const auto reminder = unlessEmpty(found["text"].name());
    constexpr int earliest = 5; // at which people get up
    constexpr V::Phrase telling[] = {"tell", "know", "dimmi", "sapere"};
    // True when the hour may be taken as said, however early. "Wake me at 7" passes. "Wake me at
    // 3" doesn't, being before 5, and "tell me when it's 7" doesn't either, because someone asking
    // for the time may well mean the evening.
    const bool mayBeNight =
        when.time->hour() >= earliest && !found.sentence().containsAnyOf(telling);
    // The last value keeps the hour's doubt only if it was bare and mayBeNight is false: true for
    // "wake me at 3", false for "wake me at 7" and for "wake me at 3 am". Without any day the
    // fourth value is empty.
    return intent::Alarm{when.time->hour(), when.time->minute(), reminder ? reminder : label(found),
                         days ? std::optional(days.normalized()) : dayNamed(found["day"]),
                         !mayBeNight && when.isBare};
}

namespace {

// The names in braces are those the handlers look up, so a slot and its handler must change
// together. What a reminder is timed by decides its handler: "remind me in 10 minutes to ..." goes
// to startTimer, "remind me tomorrow to ..." to addReminder. An alarm after a length of time goes
// to wake and one at an hour to setAlarm. The last row answers with a constant TimerStatus for
// timers and alarms alike, so the day or word it matches is not passed on.
constexpr Sentence table[] = {
    {"[<metti>] [<un nuovo>] (timer|conto alla rovescia) [di|da|per|tra] {duration} [<per cosa>]|"
     "[<metti>] [<un nuovo>] (timer|conto alla rovescia) (per|chiamato) {label} (di|da|tra|per) "
     "{duration}|<metti> (il|un) timer (per|<di>) {label} (a|di|da) {duration}|"
     "<metti> (il|un) timer [a|per|di|da] {duration}|[<metti>] [un] timer {bare label} [da|di] "
     "{duration}",
     "[<set>] [<a new>] (timer|countdown) [for|of|to|at|with|from] {duration} [<for what>]|"
     "[<set>] [<a new>] (timer|countdown) (for|called|named) {label} [for|of|in|to] {duration}|"
     "[<set>] [<a new>] {duration} (timer|countdown) [<for what>]|<set> (a|an) {duration} {label} "
     "timer|<set> <the> timer (for|to|at) {duration} [(for|to) {label}]|<set> [<a new>] timer to "
     "(go off|ring) in {duration}|[<set>] [<a new>] ({bare label} timer|timer {bare label}) "
     "[for|of] {duration}",
     startTimer},
    {"(<e anche> (uno|un altro)|un altro|ancora uno) ((di|da|per) {duration} [<per cosa>]|"
     "per {label} [di|da] {duration}|da {count} per {label})",
     "(<and also> (one|another|another one|one more|a (second|third|new) [one])|another|another "
     "one|one more|a (second|third|new) one) ((for|of) {duration} [<for what>]|(for|called|named) "
     "{label} [for|of|in] {duration})",
     startTimer},
    {"(ricordami|avvisami|avvertimi|dimmi) (tra|fra) {duration} [(di|che|per) {text}]|"
     "(ricordami|avvisami|avvertimi) (di|che) {text} (tra|fra) {duration}|"
     "ricordami {label} (tra|fra) {duration}|"
     "(tra|fra) {duration} (ricordami|avvisami|avvertimi|dimmi) (di|che) {text}|"
     "(tra|fra) {duration} (ricordami {text}|avvisami|avvertimi)|"
     "(chiamami|avvisami|avvertimi) (tra|fra) {duration}|"
     "(fammi sapere|avvisami|avvertimi|dimmi) quando (passano|finiscono|(sono|e) "
     "(passati|passate|passata)) {duration}",
     "((remind|alert|tell|notify|warn|ping) me|<set> a reminder) (in|for) {duration} "
     "[(to|that|about) {text}]|(remind|alert|tell|notify) me (to|that|about) {text} in {duration} "
     "[from now]|in {duration} (remind|alert|tell|notify) me (to|that|about) {text}|"
     "(let me know|call me) (in|after) {duration} [from now]",
     startTimer},
    {"(svegliami|[<metti>] [una|la] sveglia) (tra|fra) {duration}|(tra|fra) {duration} svegliami",
     "(wake me [up]|get me up) (in|after) {duration} [from now]|in {duration} wake me [up]|"
     "[<set>] [<a new>] alarm ((in|for|after) {duration} [from now]|{duration} from now)",
     wake},
    {"<ricordami> <a quell ora> (di|che) {text}|<ricordami> <di> {text} <a quell ora>|"
     "<a quell ora> <ricordami> (di|che) {text}|<ricordami> ({day}|{days}) di {text}|"
     "<ricordami> <di> {text} [entro] ({day}|{days})|({day}|{days}) <ricordami> di {text}",
     "<remind me> <at that time> (to|that|about) {text}|<remind me> (to|about) {text} "
     "<at that time>|<at that time> <remind me> (to|that|about) {text}|<remind me> [on] "
     "({day}|{days}) (to|about) {text}|<remind me> (to|about) {text} [on|by] ({day}|{days})|"
     "[on] ({day}|{days}) <remind me> to {text}",
     addReminder},

    {"[<metti>] [<un nuovo>] ([la] sveglia|[l] allarme) [per svegliarmi] <quando> "
     "[(per ricordarmi [di]|per|chiamata) {label}]|(svegliami|sveglia|[ricordati di|devo|dovrei] "
     "(svegliarmi|alzarmi)|essere (svegliato|svegliata)) <quando>|[per] {day} mi devo svegliare "
     "<alle> {time}|alle {time} svegliami|([per] {day}|{days}) (alle {time} svegliami|"
     "(svegliami|devo (svegliarmi|alzarmi)|[<metti>] [<un nuovo>] [la] sveglia) <alle> {time})|"
     "(dimmi|fammi sapere) quando (sono|e) [le|l|la] {time}|[<metti>] [una] sveglia [alle|per le] "
     "{time} {bare label}",
     "[<set>] [<a new>|my|the] ([morning|wake up] alarm|wake up call) [clock] [set] [up|on] "
     "[for me] [[to] (go off|ring|wake [me] [up])] <when> [to (wake me [up]|(get|wake) up)] "
     "[(to remind me (to|of|about)|to|for|called|named) {label}]|(wake me [up]|(wake|get) up|"
     "be woken [up]|get me up|(i (have|need) to|make sure i [m]) [get|be|wake] up) <when>|"
     "[<set>] [<a new>] alarm (called|named|to) {label} <when>|[<set>] [<a new>] {time} alarm "
     "[for {day}] [(to|for|called|named) {label}]|[<set>] [a] {days} alarm [<at>] {time}|"
     "[on] {day} (wake me [up]|get me up|[<set>] [<a new>] alarm) <at> {time}|"
     "(tell me|let me know|alert me) when it (s|is) {time}|[<set>] [<a new>] alarm [for|at] {time} "
     "{bare label}",
     setAlarm},

    {"[<anzi>] (<annulla>|<basta>|lascia stare|dimentica) [tutti] [<il>] [<mio>] (timer|conto "
     "alla rovescia)",
     "[<oh no>] (<cancel>|forget [about]|<never mind>) [all] [of] [<the>] [current] "
     "(timer|timers|countdown)|[turn|shut|switch] [all] [of] [<the>] (timer|timers) off",
     cancel<false>},
    {"[<anzi>] (<annulla>|<basta>|lascia stare|dimentica) [tutte] [<il>] [<mio>] "
     "(sveglia|sveglie)",
     "[<oh no>] (<cancel>|forget [about]|<never mind>) [all] [of] [<the>] [current] "
     "(alarm|alarms)|[turn|shut|switch] [all] [of] [<the>] (alarm|alarms) off",
     cancel<true>},

    {"(<annulla>|lascia perdere|dimentica) [<il>] [<mio>] (timer|conto alla rovescia) "
     "(<di>|da|per|chiamato) [<il>] ({duration}|{label})",
     "(<cancel>|forget [about]) [<the>] ({duration}|{label}) (timer|countdown)|(<cancel>|forget "
     "[about]) [<the>] (timer|countdown) (of|for|called|named) [<the>] ({duration}|{label})",
     cancelNamed<false>},
    {"(<annulla>|lascia perdere|dimentica) [<il>] [<mio>] sveglia ([<di>|per] {day}|[[<di>|per] "
     "{day}] (delle|dell|alle|all) {time}|(per|chiamata) {label})",
     "(<cancel>|forget [about]) [<the>] ([{day} [s]] {time}|{day} [s]|{label}) alarm|(<cancel>|"
     "forget [about]) [<the>] alarm ((for|at) {time} [[on|for] {day}]|(for|on) {day} [at {time}]|"
     "(for|called|named) {label})",
     cancelNamed<true>},

    {"quanti minuti mancano|timer attivi|(a che punto e|e finito) il timer|il timer e finito|"
     "[per] che ora e la sveglia|a che ora mi devo svegliare [{day}]|quanto [tempo] "
     "(manca|resta|rimane) [ancora] [(al|alla|del|della|sul|alla "
     "fine del) (timer|sveglia) [<di> [<il>] {word}]]|(che|quali|quanti|quante) (timer|sveglie) ho "
     "[impostato|impostate|attivi|attive|messo]|<mostra> [tutti|tutte] [<il>] [<mio>] "
     "(timer|sveglie) [impostati|impostate|attivi|attive]|([a] che ora|quando) "
     "(e [impostata]|suona|suonera|ho|ho (messo|impostato)) [<il>] [<mio>] [prossima] "
     "(sveglia|timer) [[per|di] {day}]|(ho|controlla se ho|ci sono|c e) (sveglie|timer|[la|una] "
     "sveglia|un timer) [impostate|impostata|attivi|attivo] [[per] {day}]|"
     "tra quanto (suona|finisce) [<il>] (sveglia|timer)|ho messo [la|una] sveglia|"
     "la sveglia e (attiva|impostata)",
     "did (i|you) set (an|my|the) (alarm|timer) [for {day}|<when>]|is [<the>] (timer|alarm) "
     "[still] (done|running|over|on|set)|how (much time|long|much longer|many minutes) "
     "[is|are|do i have] [left|remaining] [(on|for|of|until|till|before) [<the>] [{word}] "
     "(timer|alarm) [(goes off|rings|ends|is (up|over|done))]]|(what s|how much is) left on "
     "[<the>] timer|time left|timer status|(check|how s|how is) [<the>] timer|"
     "will <the> alarm (go off|ring) [{day}|<when>]|are [<the>] alarms (set|on)|"
     "(what s|what is) [<the>] alarm set (to|for|at)|when [<the>] alarm is|"
     "(what|which|how many) (timers|alarms) are set [for {day}]|[<show>] (what|which|how many) "
     "(timers|alarms) "
     "(do i have|did i set|i have|have i|are|are there) [set] [on|up]|(do i have|are there|is "
     "there) [any|an|a] (timers|alarms|alarm|timer) [set] [on|up|for [{day}|<when>]]|"
     "<show> [all] [of] [<the>] [current|active] [set] (alarms|timers|alarm) "
     "[preset|set|i have [set]]|(when|what|what time) (is|do i have|did i set|will|does) [<the>] "
     "[next] (alarm|timer) [set] [for|to|go off|ring] [{day}]|is [<the>|an] alarm [set|on] "
     "[for <when>]",
     is<intent::TimerStatus{}>},
};

} // namespace

// The table can't be named from other files; its rows are reached through this object.
const Sentences timers = table;

} // namespace vebo::sentences
