/*
 * Turns a deed into a Telling: its aim, the word people use for such things, and the name, text,
 * moment or length that belong to it. tellingOf() hands the variant to Tellings, where overload
 * resolution picks the operator() for the kind that it holds. What an overload leaves out keeps
 * the defaults of Telling, and nothing is stored between calls.
 */
#include "assistant/turns/telling.h"

#include <QTime>

#include "base/one_of.h"

namespace vebo {

namespace {

const char *callingOf(EntryKind kind) {
    return kind == EntryKind::event      ? V::called::calendar
           : kind == EntryKind::reminder ? V::called::reminders
                                         : V::called::notes;
}

/// "Every day" is no moment.
QString momentOf(QTime time, const std::optional<QString> &day) {
    // Empty days are ruled out before front(), which needs a character. For 7:30 a day of
    // "2030-05-04" gives "07:30 2030-05-04"; a day in words leaves "07:30".
    const bool isDate = day && !day->isEmpty() && day->front().isDigit();
    return time.toString("HH:mm") + (isDate ? ' ' + *day : QString());
}

// Lists without field names follow the order in Telling: aim, calling, name, text, moment,
// seconds. Three of these are strings, so reordering them there would mix them up here without an
// error.
struct Tellings {
    using enum Aim;

    // What is written down
    Telling operator()(const deed::AddEvent &d) const {
        return {.aim = note, .calling = V::called::calendar, .text = d.title, .moment = d.start};
    }
    Telling operator()(const deed::AddReminder &d) const {
        return {note, V::called::reminders, {}, d.title, d.due.value_or("")};
    }
    Telling operator()(const deed::Note &d) const {
        return {note, V::called::notes, d.title.value_or(""), d.text};
    }
    Telling operator()(const deed::Alarm &d) const {
        return {.aim = note,
                .calling = V::called::alarms,
                .moment = momentOf(QTime(d.hour, d.minute), d.day)};
    }
    Telling operator()(const deed::ChangeAlarm &d) const {
        return {.calling = V::called::alarms, .moment = momentOf(d.time, d.day)};
    }
    Telling operator()(const deed::Timer &d) const {
        return {.aim = note, .calling = V::called::timers, .seconds = d.seconds};
    }
    Telling operator()(const deed::ChangeTimer &d) const {
        // The sign goes: five minutes less (-300) and five more both tell of 300 seconds.
        return {change, V::called::timers, d.label.value_or(""), {}, {}, std::abs(d.seconds)};
    }

    // What ends, opens or changes
    Telling operator()(const deed::RemoveEntry &d) const {
        // If a single line goes, that line is both name and text, and the name of its entry isn't
        // told.
        return {end, callingOf(d.kind), d.line.value_or(d.name), d.line.value_or(""),
                d.day.value_or("")};
    }
    Telling operator()(const deed::ChangeEntry &d) const {
        // A new name or a changed line is text. Without either, a note gets the change as text
        // that is written down, while for an event or reminder the change is its new moment.
        return d.isName || d.line
                   ? Telling{change, callingOf(d.kind), d.line.value_or(d.name), d.change}
               : d.kind == EntryKind::note
                   ? Telling{note, callingOf(d.kind), d.name, d.change}
                   : Telling{change, callingOf(d.kind), d.name, {}, d.change};
    }
    Telling operator()(const deed::CompleteReminder &d) const {
        return {end, V::called::reminders, d.title};
    }
    Telling operator()(const deed::CancelTimer &d) const {
        // The outer test asks whether it is known what rings, the inner one which of the two it
        // is. A label such as "07:30" is told as name and as moment.
        return {end,
                !d.alarm   ? V::called::whatRings
                : *d.alarm ? V::called::alarms
                           : V::called::timers,
                d.label.value_or(""),
                {},
                d.label && d.label->contains(':') ? *d.label : QString()}; // an alarm's hour
    }
    Telling operator()(const deed::Forget &d) const { return {end, V::called::memory, d.fact}; }
    Telling operator()(const deed::LastDownload &) const { return {open, V::called::downloads}; }
    Telling operator()(const deed::OpenApp &d) const { return {open, V::called::programs, d.app}; }
    Telling operator()(const deed::QuitApp &d) const { return {end, V::called::programs, d.app}; }
    Telling operator()(const deed::Wifi &d) const {
        return {d.on ? change : end, V::called::network};
    }
    Telling operator()(const deed::Bluetooth &d) const {
        return {d.on ? change : end, V::called::network, "Bluetooth"};
    }

    // What people speak of without a name
    Telling operator()(const OneOf<deed::Volume, deed::Music, deed::Media> auto &) const {
        // The constraint makes this a better match than the plain template at the end, which would
        // take these kinds too.
        return {.calling = V::called::sound};
    }
    Telling operator()(const deed::PlayMix &) const { return {play, V::called::sound}; }
    Telling operator()(const deed::PlayMusic &d) const { return {play, V::called::sound, d.what}; }
    Telling operator()(const deed::Focus &) const { return {.calling = V::called::notifications}; }
    Telling operator()(const deed::TakeBack &) const { return {.calling = V::called::lastDeed}; }
    Telling operator()(const deed::Remember &) const { return {.calling = V::called::memory}; }
    Telling operator()(const deed::Write &) const { return {.calling = V::called::notes}; }
    // A new kind of deed compiles without an overload of its own and lands here, as a change of
    // the display.
    Telling operator()(const auto &) const { return {}; }
};

} // namespace

Telling tellingOf(const Deed &deed) {
    return std::visit(Tellings(), deed);
}

} // namespace vebo
