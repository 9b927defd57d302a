#include "assistant/turns/sentence_fate.h"

#include <gtest/gtest.h>

#include "assistant/turns/brain_words.h"
#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/left_out.h"

using namespace vebo;
using Deeds = TurnSoFar::Deeds;

TEST(SentenceFate, OneTableDecides) {
    using enum Fate;
    using enum DeedWish::Kind;
    const TurnSoFar told{.known = "I see the dentist on Friday at three, put that down\n"
                                  "Added: Dentist, Friday, March 6 at 15:00.",
                         .isTold = true};
    const struct {
        const char *sentence;
        Fate fate;
        DeedWish::Kind wish;
        Deeds deeds;
        TurnSoFar more = {};
    } cases[] = {
        // While the brain is speaking
        {"Air scatters blue light.", heard, none, Deeds::open},
        {"No.", held, none, Deeds::open}, // "No. It's on Friday."
        {"Your alarm is set for seven.", held, deed, Deeds::open},
        // It has called nothing
        {"No.", heard, none, Deeds::none},
        {"I can't book taxis.", heard, deed, Deeds::none},
        {"Sure! For what time?", heard, deed, Deeds::none},
        {"Your taxi is on its way.", dropped, deed, Deeds::none},
        {"Your taxi is on its way.", held, deed, Deeds::none, {.isAnswer = true}},
        {"Your taxi is on its way.",
         dropped,
         deed,
         Deeds::none,
         {.isAnswer = true, .isTrue = false}},
        {"Leave at 6:20.", heard, deed, Deeds::none, {.isAnswer = true, .isTrue = true}},
        {"Take a lamp.", held, deed, Deeds::none, {.isUnchecked = true}},
        {"Take a nap.", heard, talk, Deeds::none, {.isAnswer = true}},
        {"Done!", dropped, talk, Deeds::none, {.isAnswer = true}},
        // It has only read something
        {"The pool opens at noon.", heard, none, Deeds::read},
        {"The pool opens at noon.", held, deed, Deeds::read},
        {"Done.", dropped, deed, Deeds::read},
        // All is done, and Vebo has told it
        {"Done!", dropped, deed, Deeds::done, told},
        {"Sure, it's on your calendar for Friday at 3 PM.", dropped, deed, Deeds::done, told},
        {"I can't call them, but it's on your calendar.", heard, deed, Deeds::done, told},
        {"You have tea at five then.", held, deed, Deeds::done, told},
        {"It's on Friday.", held, deed, Deeds::done, {.known = "Friday", .alsoAsks = true}},
        {"On which Friday?", held, deed, Deeds::done, told},
        {"Anything else?", dropped, deed, Deeds::done, told},
        {"You have tea at five then.", heard, deed, Deeds::done, {.isTold = true, .isTrue = true}},
        {"Ada will come along.", dropped, deed, Deeds::done, {.isTold = true, .isTrue = false}},
        {"The sky is blue.", heard, deed, Deeds::done, {.isTold = true, .isAnswer = true}},
        // Nobody was told: a program has opened
        {"Here's the editor.", heard, deed, Deeds::done, {.known = "open the editor"}},
        {"Lights off!", held, deed, Deeds::done, {.known = "lights off", .mayLack = true}},
        // Not all of it is done
        {"No more drilling, enjoy the day off!", dropped, deed, Deeds::failed, told},
        {"I can't call them, but it's off your calendar.", held, deed, Deeds::failed, told},
        {"It is 384,400 km away.", held, deed, Deeds::failed, {.alsoAsks = true}},
        {"The pool opens at noon.", held, deed, Deeds::left, told},
        {"I'll remind you of the dentist.", dropped, deed, Deeds::left, told},
        {"Gone.", dropped, talk, Deeds::left, told},
        // Twice
        {"It's cold.", dropped, none, Deeds::none, {.heard = "It's cold. Take a coat."}},
        {"A coat it is.", dropped, talk, Deeds::none, {.heard = "Take a coat.", .isAnswer = true}},
        {"No, it's near.", heard, talk, Deeds::none, {.heard = "Take a coat.", .isAnswer = true}},
        {"I can't buy one.", heard, talk, Deeds::none, {.heard = "Take a coat.", .isAnswer = true}},
    };
    for (const auto &[sentence, fate, wish, deeds, more] : cases) {
        TurnSoFar turn = more;
        turn.wish = wish;
        turn.deeds = deeds;
        turn.answer = sentence;
        EXPECT_EQ(int(fateOf(sentence, turn)), int(fate)) << sentence << ", deeds " << int(deeds);
    }
}

TEST(SentenceFate, NobodyIsAskedAboutCourtesy) {
    for (const char *courtesy :
         {"Of course!", "Anything else?", "Enjoy!", "Let me know if you need anything else!",
          "You're all set, have a great day!", "Happy to help!", "Is there anything else I can do?",
          "Certo!", "Ti serve altro?", "Buona giornata!", "Se hai bisogno di altro, sono qui.",
          "Sono a tua disposizione.", "Con piacere!", "Fammi sapere se ti serve altro.",
          "Posso aiutarti con altro?", "Ci penso io!", "Buon appetito!", "In bocca al lupo!",
          "Sveglia impostata, dormi bene!"})
        EXPECT_FALSE(tellsMore(courtesy, "Added: Dinner, tomorrow at 20:00.")) << courtesy;
}

TEST(SentenceFate, NothingIsSaidTwiceOrLostWhenABrainIsAskedWhatIsMissing) {
    const struct {
        const char *first, *second, *heard;
    } cases[] = {
        {"I can't book a table. It's done.", "NONE", "I can't book a table."},
        {"I can't book a table.", "CANNOT: I can't book tables.", "I can't book tables."},
        {"I can't book a table.", "ANSWER: Six days.", "I can't book a table. Six days."},
        {"It is far. Done!", "RISPOSTA: It is far.", "It is far."},
    };
    for (const auto &[first, second, heard] : cases) {
        BrainWords words(DeedWish::deed);
        words.end(first);
        words.take(LabelledAnswer(second), false, false);
        EXPECT_EQ(words.weigh({.deeds = Deeds::done, .isTold = true}), heard) << second;
        EXPECT_EQ(words.weigh({.deeds = Deeds::done, .isTold = true}), "");
    }
}

TEST(LeftOut, ABrainIsAskedOnlyWhereAWishMayBeMissing) {
    const struct {
        const char *said, *told;
        bool isLeftOut = false;
    } cases[] = {
        {"the dentist wants to see me on Thursday at three, put it down",
         "Added: Dentist, Thursday, March 5 at 15:00."},
        {"my train leaves early tomorrow, get me out of bed at five",
         "Alarm set for tomorrow at 5:00 in the morning."},
        {"I've got a haircut on Friday at 3:40 pm, could you put it in my calendar please",
         "Added: Haircut, Friday, March 6 at 15:40."},
        {"devo alzarmi alle sei domani, pensaci tu", "Sveglia impostata per domani alle 6:00."},
        {"the baby sleeps, ten percent of the sound is enough", "Volume 10%"},
        {"kill the sound", "Volume 0%"},
        {"turn the volume down and kill the lights", "Volume 40%", true},
        {"timer for the tea 4 minutes and the eggs need ten", "Timer set for 4 minutes: tea.",
         true},
        {"2 timers rice 4 leeks 12", "Timer set for 4 minutes: rice.", true},
        {"la pasta vuole otto minuti e il sugo venti, pensaci tu",
         "Timer di 8 minuti avviato: pasta.", true},
        {"time the pasta for eight minutes and the sauce twenty", "Timer set for 8 minutes: pasta.",
         true},
        {"the dentist on Monday at three and the gym on Tuesday at five",
         "Added: Dentist, Monday, March 9 at 15:00.", true},
        {"move both to monday", "Moved: Football, Monday, March 9 at 19:00.", true},
        {"metti jazz e spegni le luci", "Jazz", true},
    };
    for (const auto &[said, told, isLeftOut] : cases)
        EXPECT_EQ(mayLeaveOut(said, told), isLeftOut) << said;
}
