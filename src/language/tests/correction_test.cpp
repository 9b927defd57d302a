#include "language/correction.h"
#include "language/second_thought.h"

#include <gtest/gtest.h>

using namespace vebo;
using namespace std::chrono_literals;

namespace {

const QDate thursday(2026, 3, 5);
const QDateTime now(thursday, QTime(12, 0));

QString written(const std::optional<DeedValue> &value) {
    struct Writer {
        QString operator()(std::chrono::seconds length) const {
            return QString("%1 s").arg(length.count());
        }
        QString operator()(const When &when) const { return when.text(); }
        QString operator()(int percent) const { return QString("%1%").arg(percent); }
        QString operator()(const QString &text) const { return text; }
        QString operator()(const FreeText &before) const { return before.text; }
        QString operator()(const Title &title) const { return "called " + title.text; }
        QString operator()(const Which &which) const { return which.others[which.meant].name; }
    };
    return value ? std::visit(Writer(), *value) : "-";
}

TEST(Correction, IsToldFromARemarkAndFromAnotherWish) {
    for (const char *words : {"no eleven", "no, the milk", "anzi alle undici", "actually at nine"})
        EXPECT_TRUE(SecondThought::correctsLast(words)) << words;
    for (const char *words : {"no need", "oh nice", "no, also the milk", "at eleven", "no"})
        EXPECT_FALSE(SecondThought::correctsLast(words)) << words;
}

TEST(Correction, PutsAnotherValueInThePlaceOfTheLast) {
    const When atNoon{thursday, QTime(12, 0)}, atSeven{thursday.addDays(1), QTime(7, 0)};
    const When onAnyDay, allDay{thursday.addDays(1), {}};
    const FreeText milk{"milk and bread"}, car{"my car is in B2, level 3"};
    const Which others{{{"Anna's party", atNoon},
                        {"Gym", When{thursday, QTime(20, 0)}},
                        {"Dentist", When{thursday.addDays(2), QTime(9, 0)}}}};
    const struct {
        DeedValue before;
        const char *words, *after;
    } cases[] = {
        {180s, "make it ten minutes", "600 s"},
        {180s, "sorry 13", "780 s"},
        {600s, "sorry 3 minutes", "180 s"},
        {600s, "scusa 3 minuti", "180 s"},
        {600s, "3 bastano", "180 s"},
        {600s, "aspetta 5 minuti", "-"},
        {atSeven, "8 is fine", "2026-03-06 08:00"},
        {atSeven, "8 sorry", "2026-03-06 08:00"},
        {milk, "I'm late, sorry", "-"},
        {milk, "the oven is fine", "-"},
        {180s, "wait a second", "-"},
        {180s, "no, facciamo 5 minuti", "300 s"},
        {180s, "no, 12", "720 s"},
        {180s, "no, aspetta, dodici", "720 s"},
        {180s, "no, volevo dire 13 minuti", "780 s"},
        {7200s, "no, sorry, three", "10800 s"},
        {180s, "one second", "-"},
        {180s, "sorry, 1 second", "-"},
        {180s, "wait a second", "-"},
        {180s, "aspetta un minuto", "-"},
        {180s, "what can I cook in ten minutes", "-"},
        {3600s, "and half an hour longer", "5400 s"},
        {3600s, "make it 15 minutes shorter", "2700 s"},
        {3600s, "mezz'ora in più", "5400 s"},
        {3600s, "make it two hours", "7200 s"},
        {3600s, "an hour later", "7200 s"},

        {atSeven, "no, at 8", "2026-03-06 08:00"},
        {atSeven, "and another ten minutes later", "2026-03-06 07:10"},
        {atSeven, "no aspetta è il 15", "2026-03-15 07:00"},
        {atSeven, "di nuovo dieci minuti dopo", "2026-03-06 07:10"},
        {atSeven, "anzi alle 6 e mezza", "2026-03-06 06:30"},
        {atSeven, "no, on Saturday", "2026-03-07 07:00"},
        {atSeven, "actually March 12 at 9", "2026-03-12 09:00"},
        {atSeven, "move it by an hour", "2026-03-06 08:00"},
        {atSeven, "un quarto d'ora prima", "2026-03-06 06:45"},
        {atSeven, "no, in the evening", "2026-03-06 19:00"},
        {atSeven, "no, del pomeriggio", "2026-03-06 19:00"},
        {atNoon, "no, in the afternoon", "-"},
        {atSeven, "e un'ora più tardi", "2026-03-06 08:00"},
        {atSeven, "no alarm tomorrow", "-"},
        {atSeven, "no Saturday", "2026-03-07 07:00"},
        {atNoon, "no, at one", "2026-03-05 13:00"},
        {atNoon, "no, at 11", "2026-03-06 11:00"},
        {allDay, "no, domenica", "2026-03-08"},
        {allDay, "no, at three", "2026-03-06 15:00"},
        {onAnyDay, "anzi alle otto", "20:00"},
        {onAnyDay, "actually tomorrow", "2026-03-06"},
        {atSeven, "sorry, half past eight I meant", "2026-03-06 08:30"},
        {atSeven, "ah no è alle 8", "2026-03-06 08:00"},
        {atSeven, "anzi facciamo alle nove e un quarto", "2026-03-06 09:15"},
        {atSeven, "anzi aspetta, era sabato", "2026-03-07 07:00"},
        {atSeven, "anzi facciamo dopodomani alla stessa ora", "2026-03-07 07:00"},
        {atSeven, "make that quarter past", "2026-03-06 07:15"},
        {atSeven, "no, half past", "2026-03-06 07:30"},
        {atSeven, "anzi facciamo e mezza", "2026-03-06 07:30"},
        {atSeven, "no, the day after", "2026-03-07 07:00"},
        {atSeven, "no, in two days", "2026-03-07 07:00"},
        {When(), "at 9", "21:00"},
        {When(), "tomorrow", "2026-03-06"},
        {3600s, "for half an hour", "1800 s"},
        {atSeven, "wrong day, should be Saturday", "2026-03-07 07:00"},
        {atSeven, "oops 9 not 8", "2026-03-06 09:00"},
        {atSeven, "no alle 8 non alle 7", "2026-03-06 08:00"},
        {atSeven, "wait, friday is new year", "-"},
        {atSeven, "at 8 I have a meeting", "-"},

        {30, "no, 50", "50%"},
        {30, "anzi al 40 per cento", "40%"},
        {30, "make it 70%", "70%"},
        {30, "no, why?", "-"},

        {milk, "no, eggs and flour", "eggs and flour"},
        {milk, "no aspetta, uova e farina", "uova e farina"},
        {milk, "actually eggs", "-"},
        {car, "no, in B3", "my car is in B3 level 3"},
        {car, "anzi B4", "my car is in B4 level 3"},
        {milk, "no, at eight", "-"},
        {milk, "no, that's wrong", "-"},
        {milk, "no, what time is it", "-"},
        {milk, "no, make it shorter", "-"},
        {milk, "eggs and flour", "-"},
        {FreeText{"call Anna"}, "no, call Marta", "call Marta"},
        {atSeven, "make it sat", "2026-03-07 07:00"},
        {600s, "nah 12", "720 s"},
        {600s, "hmm 9", "540 s"},
        {atSeven, "8", "2026-03-06 08:00"},
        {atSeven, "lunedi non posso, toglilo proprio", "-"},
        {1500s, "make it shorter, 20 will do", "1200 s"},
        {600s, "ne servono 15", "900 s"},
        {atSeven, "mezzora dopo", "2026-03-06 07:30"},
        {FreeText{"call Anna"}, "oh no, sorry, I meant Marta", "call Marta"},
        {FreeText{"Anna"}, "call it Anna's party instead", "Anna's party"},
        {FreeText{"my sister is called Eva"}, "no, she is called Anna", "my sister is called Anna"},
        {FreeText{"call the bank tomorrow"}, "Anna wants pizza instead", "-"},
        {FreeText{.text = "my cat is called Pepe", .isName = false}, "call the list groceries",
         "-"},
        {FreeText{.text = "my cat is called Pepe", .isName = false}, "rinominala in spesa", "-"},
        {atNoon, "Bo wants to eat at one instead", "-"},
        {milk, "no, call Marta", "-"},
        {milk, "no, in Italian", "-"},
        {milk, "no, wait", "-"},
        {milk, "anzi no", "-"},
        {"Azzurro", "no, louder", "-"},
        {"Azzurro", "no, Volare", "Volare"},
        {"Smoke on the Water", "no, Volare", "Volare"},
        {"Azzurro", "no, the other one", "-"},

        {FreeText{"pay the electricity bill", true}, "no, the gas bill", "pay the gas bill"},
        {FreeText{"Pay electricity bill", true}, "no sorry, the gas bill", "Pay the gas bill"},
        {FreeText{"pay the bill", true}, "no, the gas bill", "pay the gas bill"},
        {FreeText{"pay the electricity bill", true}, "actually the gas one", "pay the gas bill"},
        {FreeText{"pagare la bolletta della luce", true}, "no, del gas",
         "pagare la bolletta del gas"},
        {FreeText{"pagare la bolletta della luce", true}, "anzi, quella del gas",
         "pagare la bolletta del gas"},
        {FreeText{"Ritirare la torta"}, "anzi la ritira nonna", "-"},
        {FreeText{"Ritirare la torta"}, "anzi la prende nonna", "-"},
        {FreeText{"Ritirare la torta"}, "anzi la ritiro", "-"},
        {FreeText{"Ritirare la torta"}, "anzi la crostata", "Ritirare la crostata"},
        {FreeText{"chiamare l'idraulico", true}, "no, l'elettricista", "chiamare l'elettricista"},
        {FreeText{"call the plumber about the sink", true}, "no, the electrician",
         "call the electrician about the sink"},
        {FreeText{"email Bob about the party", true}, "no, Anna", "email Anna about the party"},
        {FreeText{"water the plants", true}, "no, feed the cat", "-"},
        {FreeText{"buy milk and bread", true}, "no, eggs", "-"},
        {FreeText{"buy milk", true}, "no, cream %", "-"},
        {FreeText{"water the plants", true}, "the flowers instead", "water the flowers"},
        {FreeText{"take the bins out on Monday", true}, "no, on Tuesday",
         "take the bins out on Tuesday"},
        {FreeText{"Dentist", true}, "no, the hairdresser", "the hairdresser"},
        {FreeText{"Dinner with Marta"}, "no, Anna", "Dinner with Anna"},
        {FreeText{"Dinner with Marta"}, "no, lunch", "lunch with Marta"},
        {FreeText{"Dinner with Marta at Rossi's"}, "no, with Anna", "Dinner with Anna at Rossi's"},
        {FreeText{"Dinner with Marta"}, "no, call it Anna's birthday", "Anna's birthday"},
        {FreeText{"Dinner with Marta"}, "chiamalo cena con Anna", "cena con Anna"},
        {FreeText{"call mum", true}, "no need", "-"},
        {FreeText{"call mum", true}, "oh dear", "-"},
        {FreeText{"pagare la bolletta", true}, "no, del gas", "-"},
        {FreeText{"pagare la bolletta", true}, "anzi no, lascia le nove", "-"},
        {FreeText{"garage code 4471"}, "no 4417", "garage code 4417"},
        {atSeven, "alle 18", "2026-03-06 18:00"},
        {atSeven, "tomorrow?", "-"},
        {FreeText{"codice 1212"}, "no, scusa, ah ecco", "-"},
        {FreeText{"wifi password fish123"}, "oh nice one", "-"},
        {FreeText{"wifi password fish123"}, "actually everybody has it", "-"},
        {FreeText{"my sister hates nuts"}, "but only peanuts", "-"},
        {FreeText{"my sister hates nuts"}, "no, wrong", "-"},
        {FreeText{"my sister hates nuts"}, "actually all nuts", "-"},
        {FreeText{"mia moglie si chiama Eleonora"}, "no, Elena andava bene", "-"},
        {FreeText{"Leo ha 6 anni"}, "no, a Leo piace il calcio, non il tennis", "-"},
        {FreeText{"the spare key is under the blue pot"}, "no, the red one", "-"},
        {FreeText{"Lunch with Sara"}, "oh and dinner with Paul on Thursday", "-"},
        {FreeText{"Lunch with Sara"}, "actually everyone is ill", "-"},
        {FreeText{"Lunch with Sara"}, "no Sara is ill", "-"},
        {Title{"milk and bread"}, "no, call it groceries", "called groceries"},
        {Title{"milk and bread"}, "call it birthday and add candles", "-"},
        {Title{"milk and bread"}, "no, eggs and flour", "-"},
        {FreeText{"Gym class"}, "no, yoga", "-"},
        {"Visual Studio", "no, Firefox", "Firefox"},
        {FreeText{"the wifi password is foo"}, "no, bar", "the wifi password is bar"},

        {others, "no, quella delle otto", "Gym"},
        {others, "no, the one at eight", "Gym"},
        {others, "no wait, the party one", "Anna's party"},
        {others, "no, the one on Saturday", "Dentist"},
        {others, "anzi, l'altra", "Anna's party"},
        {others, "no, the other one", "Anna's party"},
        {others, "the other one", "Anna's party"},
        {atSeven, "saturday same time works better", "2026-03-07 07:00"},
        {When{thursday.addDays(7), QTime(18, 0)}, "no, friday", "2026-03-13 18:00"},
        {atSeven, "ma giovedì", "2026-03-12 07:00"},
        {FreeText{"portare il trapano"}, "no la sega", "portare la sega"},
        {When{thursday.addDays(7), QTime(18, 0)}, "no, tomorrow", "2026-03-06 18:00"},
        {FreeText{"the wifi is cat22"}, "no it's cat23", "the wifi is cat23"},
        {FreeText{"il wifi è gatto22"}, "no è gatto23", "il wifi è gatto23"},
        {others, "no, that was right", "-"},
        {others, "no wait", "-"},
        {others, "actually keep it", "-"},
    };
    for (const auto &[before, words, after] : cases)
        EXPECT_EQ(written(corrected(words, {before}, now)), after) << words;
}

TEST(Correction, IsAskedForWhereANumberMayChangeSeveralValues) {
    const QList<DeedValue> baking = {When{thursday.addDays(2), QTime(10, 0)}, 3600s,
                                     FreeText{"40 rolls for Lucia"}};
    EXPECT_EQ(written(corrected("actually 50", baking, now)), "50 rolls for Lucia");
    EXPECT_EQ(written(corrected("anzi 12", baking, now)), "-");
    EXPECT_EQ(written(corrected("anzi alle 12", baking, now)), "2026-03-07 12:00");
}

TEST(Correction, IsForTheThingThatItNames) {
    const When atSeven{thursday.addDays(1), QTime(7, 0)};
    const struct {
        const char *name;
        QList<DeedValue> before;
        const char *words, *after;
    } cases[] = {
        {"bread timer", {2400s}, "give the bread 20 more", "3600 s"},
        {"bread timer", {2400s}, "10 less for the bread", "1800 s"},
        {"bread timer", {2400s}, "the bread needs ten more minutes", "3000 s"},
        {"bread timer", {2400s}, "add 5 minutes to the timer", "2700 s"},
        {"pane timer", {2400s}, "altri dieci minuti per il pane", "3000 s"},
        {"pane timer", {2400s}, "togli 5 minuti al timer del pane", "2100 s"},
        {"bread timer", {10800s}, "give the timer 20 more", "12000 s"},
        {"bread timer", {2400s}, "make the bread timer 50 minutes", "3000 s"},
        {"bread timer", {2400s}, "give the pasta 20 more", "-"},
        {"bread timer", {2400s}, "remind me to buy bread in 20 minutes", "-"},
        {"bread timer", {2400s}, "set a timer for 5 minutes", "-"},
        {"7 alarm sveglia", {atSeven}, "move my 7 alarm to half past", "2026-03-06 07:30"},
        {"7 alarm sveglia", {atSeven}, "sposta la sveglia alle 8", "2026-03-06 08:00"},
        {"7 alarm sveglia", {atSeven}, "move the 8 alarm to 9", "-"},
        {"7 alarm sveglia", {atSeven}, "no alarm at 8", "-"},
        {"7 alarm sveglia", {atSeven}, "alarm an hour later", "2026-03-06 08:00"},
        {"Dentist", {atSeven, 3600s}, "push the dentist back an hour", "2026-03-06 08:00"},
        {"Dentist", {atSeven, 3600s}, "move dentist to saturday", "2026-03-07 07:00"},
        {"Dentist", {atSeven, 3600s}, "call the dentist at 3", "-"},
        {"dentista",
         {atSeven, 3600s},
         "sposta l'appuntamento del dentista alle 8 e mezza",
         "2026-03-06 08:30"},
        {"dentista", {atSeven, 3600s}, "sposta il dentista di un'ora", "2026-03-06 08:00"},
        {"dentista", {atSeven, 3600s}, "avvisami del dentista un'ora prima", "-"},
    };
    for (const auto &[name, before, words, after] : cases)
        EXPECT_EQ(written(correctedByName(words, name, before, now)), after) << words;
}

} // namespace
