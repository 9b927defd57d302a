/*
 * Checks how a short remark after a deed changes one of its values. A deed is given as a list of
 * values, such as a moment, a length and a name, and correctionIn() returns the new value of the
 * one that the words fit, or nothing where they fit none or more than one reading. The last test
 * adds the previous correction, whose shift can make the same words ambiguous.
 */
#include "language/correction.h"

#include <gtest/gtest.h>

#include "language/second_thought.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

// The expected dates count from this Thursday: Friday is the 6th, Saturday the 7th.
const QDate thursday(2026, 3, 5);
const QDateTime now(thursday, QTime(12, 0));

// Writes a correction as one string, so that a single table can hold every kind of value: "900 s",
// "2026-03-06 08:00", "50%" or a bare name. "-" stands for no correction.
QString written(const std::optional<Correction> &correction) {
    // std::visit compiles only if there is an overload for each type that the value can hold, so a
    // new type needs one here too.
    struct Writer {
        QString operator()(std::chrono::seconds length) const {
            return QString("%1 s").arg(length.count());
        }
        QString operator()(const When &when) const { return when.text(); }
        QString operator()(int percent) const { return QString("%1%").arg(percent); }
        QString operator()(const Name &name) const { return name.text; }
    };
    return correction ? std::visit(Writer(), correction->value) : "-";
}

// Neither half is enough: "no" brings no new value, and "at eleven" does not object to the old
// one.
TEST(Correction, IsToldFromARemark) {
    for (const char *words : {"no eleven", "no, the milk", "anzi alle undici", "actually at nine"})
        EXPECT_TRUE(SecondThought::correctsLast(words)) << words;
    for (const char *words : {"oh nice", "at eleven", "no"})
        EXPECT_FALSE(SecondThought::correctsLast(words)) << words;
}

// A bare number takes its unit from the old value: "no, 15" turns ten minutes into 900 s, and "no,
// two" turns an hour into 7200 s. Words left over spoil the fit, which is why "call it rice and
// add salt" changes nothing.
TEST(Correction, ChangesWhatTheWordsFitWholly) {
    const QList<DeedValue> timer{600s, Name{"pasta"}}, hour{3600s, Name{}};
    const QList<DeedValue> alarm{When{thursday.addDays(1), QTime(7, 0)}, Name{}};
    // An hour without its half of the day follows the old one: "at ten" stays in the evening here
    // and becomes 22:00.
    const QList<DeedValue> evening{When{thursday, QTime(21, 0)}, Name{}};
    // With both an hour and a length, "make it 10" moves the start, while "ten more minutes" adds
    // to the length, 3600 + 600 = 4200 s. "At five" becomes 17:00 here, though it is 05:00 for
    // `late`, which starts at the same hour but has no length.
    const QList<DeedValue> haircut{When{thursday.addDays(2), QTime(9, 0)}, 3600s, Name{"Haircut"}};
    // The 40 in the name makes a bare "no, 12" unclear; "at 12" can mean just the hour.
    const QList<DeedValue> rolls{When{thursday.addDays(2), QTime(10, 0)}, Name{"40 rolls"}};
    const QList<DeedValue> far{When{thursday.addDays(9), QTime(9, 0)}, 3600s, Name{"Trip"}};
    const QList<DeedValue> flight{When{thursday.addDays(1), QTime(6, 0)}, 3600s, Name{"Flight"}};
    const QList<DeedValue> late{When{thursday.addDays(1), QTime(9, 0)}, Name{}};
    // A length of zero stands for something that has rung. More time then counts from nothing, so
    // "five more minutes" gives 300 s, as does a "snooze" without a length.
    const QList<DeedValue> volume{30}, rung{0s};
    const struct {
        QList<DeedValue> before;
        const char *words, *after;
    } cases[] = {
        {timer, "call it Anna's party instead", "Anna's party"},
        {timer, "no, 15", "900 s"},
        {timer, "anzi dodici", "720 s"},
        {timer, "make it 90 seconds", "90 s"},
        {timer, "no wait, make it a quarter of an hour", "900 s"},
        {timer, "facciamo 20 minuti", "1200 s"},
        {timer, "15", "-"},
        {timer, "no, at 8", "-"},
        {timer, "no, the rice", "-"},
        {timer, "wait 5 minutes", "-"},
        {timer, "call it rice", "rice"},
        {timer, "chiamalo riso", "riso"},
        {timer, "call it rice and add salt", "-"},
        {timer, "ten more minutes", "1200 s"},
        {timer, "5 more", "900 s"},
        {timer, "altri dieci minuti", "1200 s"},
        {timer, "give it another two minutes", "720 s"},
        {timer, "2 minuti in meno", "480 s"},
        {timer, "more", "-"},
        {timer, "one more song", "-"},
        {hour, "no, 45", "-"}, // minutes, most likely
        {hour, "no, two", "7200 s"},
        {hour, "no, 45 minutes", "2700 s"},
        {hour, "5 more", "3900 s"},
        {alarm, "no, 8", "2026-03-06 08:00"},
        {late, "no, at five", "2026-03-06 05:00"},
        {late, "no, at four", "2026-03-06 16:00"}, // a reminder, most likely
        {flight, "no, at five", "2026-03-06 05:00"},
        {flight, "no, at three", "2026-03-06 15:00"},
        {alarm, "move it to half past seven", "2026-03-06 07:30"},
        {alarm, "make it Saturday", "2026-03-07 07:00"},
        {alarm, "spostala alle 9", "2026-03-06 09:00"},
        {alarm, "half an hour later", "2026-03-06 07:30"},
        {alarm, "un'ora prima", "2026-03-06 06:00"},
        {alarm, "push it back an hour", "2026-03-06 08:00"},
        {alarm, "at 8 I have a meeting", "-"},
        {alarm, "no alarm tomorrow", "-"},
        {alarm, "no need", "-"},
        {evening, "no, at ten", "2026-03-05 22:00"},
        {haircut, "move it to 10", "2026-03-07 10:00"},
        {haircut, "make it 10", "2026-03-07 10:00"},
        {haircut, "make it two hours", "7200 s"},
        {haircut, "ten more minutes", "4200 s"},
        {haircut, "an hour later", "2026-03-07 10:00"},
        {haircut, "no, at five", "2026-03-07 17:00"},
        {haircut, "no, at 5 am", "2026-03-07 05:00"},
        {haircut, "call it off", "-"},
        {haircut, "chiamala domani", "-"},
        {rolls, "no, 12", "-"},
        {rolls, "no, at 12", "2026-03-07 12:00"},
        {far, "no, Friday", "-"}, // of which week?
        {far, "no, at ten", "2026-03-14 10:00"},
        {volume, "no, 50", "50%"},
        {volume, "anzi 40 per cento", "40%"},
        {volume, "no, 10 minutes", "-"},
        {rung, "no, 15", "-"},
        {rung, "half an hour later", "-"}, // than what?
        {rung, "five more minutes", "300 s"},
        {rung, "snooze", "300 s"},
        {rung, "snooze for ten minutes", "600 s"},
        {rung, "posticipa di 10 minuti", "600 s"},
        {rung, "snooze the alarm", "300 s"},
        {rung, "posponi la sveglia", "300 s"},
        {rung, "rimanda la sveglia di un quarto d'ora", "900 s"},
        {rung, "let me sleep ten more minutes", "600 s"},
        {rung, "voglio dormire ancora un po'", "300 s"},
        {rung, "can you wake me again in ten minutes", "600 s"},
        {rung, "give me ten more", "600 s"},
        {rung, "don't wake me again", "-"},
        {rung, "no more alarms", "-"},
        {rung, "what can you do in ten more minutes", "-"},
        {rung, "one more song", "-"},
    };
    for (const auto &[before, words, after] : cases)
        EXPECT_EQ(written(correctionIn(words, before, now)), after) << words;
}

TEST(Correction, OfAShiftIsForABrain) {
    // The second member is how far the value was just moved: lunch by an hour to 13:30, the timer
    // by 5 minutes to 15. For the snooze the shift is the whole length, so "no, five" has one
    // meaning there.
    const Correction lunch{When{thursday, QTime(13, 30)}, 1h}, timer{900s, 5min},
        snooze{600s, 10min};
    // The type of the rows comes from the first one, which is why it alone spells out std::tuple.
    // The value goes in twice, as the deed to change and within `last`; a further "an hour later"
    // counts from the moved 13:30 and gives 14:30.
    for (const auto &[last, words, after] : {std::tuple(lunch, "no, two", "-"),
                                             {lunch, "no, two hours later", "-"},
                                             {lunch, "an hour later", "2026-03-05 14:30"},
                                             {timer, "no, ten", "-"},
                                             {timer, "make it ten", "-"}, // in all, or more?
                                             {snooze, "no, five", "300 s"}})
        EXPECT_EQ(written(correctionIn(words, {last.value}, now, last)), after) << words;
}

} // namespace
