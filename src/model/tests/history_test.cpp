#include "model/history.h"

#include <gtest/gtest.h>

#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

using Kind = History::Kind;

struct HistoryTest : testing::Test {
    ManualClock clock;
    History history{clock};
    QStringList done;

    Task<> note(QString what) {
        done += what;
        co_return;
    }
    /// Something that these words go on from.
    void add(Kind kind, const QString &about, const QString &further) {
        history.add(
            {.kind = kind, .about = about, .goOn = [=, this](const QString &words, bool areNext) {
                 return areNext && words == further ? std::optional(note(about + ": " + words))
                                                    : std::nullopt;
             }});
    }
    QString afterSaying(const QString &words) {
        done.clear();
        if (auto meant = history.goOn(words))
            runTask(*std::move(meant));
        return done.join('|');
    }
};

TEST_F(HistoryTest, WordsGoOnFromTheNewestThingThatTheyFit) {
    add(Kind::text, "letter", "shorter");
    add(Kind::deed, "alarm", "at eight");
    add(Kind::deed, "timer", "ten minutes");
    EXPECT_EQ(afterSaying("ten minutes"), "timer: ten minutes");
    EXPECT_EQ(afterSaying("at eight"), "") << "which is no length of time";
    EXPECT_EQ(afterSaying("shorter"), "letter: shorter");
    EXPECT_EQ(afterSaying("why"), "");

    history.add({Kind::question, "why is the sky blue"});
    EXPECT_EQ(afterSaying("shorter"), "") << "the brain knows what it has answered";
    add(Kind::deed, "alarm", "at eight");
    clock.advance(9min);
    EXPECT_EQ(afterSaying("at eight"), "alarm: at eight");
    clock.advance(1min);
    EXPECT_EQ(afterSaying("at eight"), "");
}

TEST_F(HistoryTest, TakesBackOneThingAfterTheOther) {
    const auto undo = [] { return ready(Result<>()); };
    history.add({Kind::deed, "volume"});
    history.add({Kind::text, "letter", undo});
    history.add({Kind::deed, "timer", undo});
    history.add({Kind::speech, "Timer set"});
    clock.advance(1min);
    EXPECT_FALSE(history.lastDone(false)) << "that was a while ago";
    for (const char *about : {"timer", "letter"}) {
        const History::Entry *last = history.lastDone(true);
        ASSERT_TRUE(last);
        EXPECT_EQ(last->about, about);
        EXPECT_TRUE(history.takeUndo(last->number));
    }
    ASSERT_TRUE(history.lastDone(true));
    EXPECT_FALSE(history.lastDone(true)->undo) << "which can't be taken back";
    history.add({Kind::deed, "timer", undo});
    history.add({Kind::job, "Codex"});
    EXPECT_FALSE(history.lastDone(true)) << "which is stopped";
}

TEST_F(HistoryTest, FindsWhatIsWantedBack) {
    constexpr auto back = BackWish::back, keep = BackWish::keep;
    const auto undo = [] { return ready(Result<>()); };
    const auto meant = [this](const BackWish &wish) {
        const History::Entry *entry = history.meant(wish);
        return entry ? entry->about : QString();
    };
    const auto again = [this] {
        done += "again";
        return ready(DeedOutcome{"done"});
    };
    history.add({Kind::deed, "the gym", undo, {{Which()}, {}}});
    EXPECT_EQ(meant({back}), "the gym");
    EXPECT_EQ(meant({keep}), "the gym");
    history.add({Kind::deed, "Alarm set for 7:00", undo});
    history.describeLast("wake up", true, again);
    EXPECT_EQ(meant({BackWish::undo}), "Alarm set for 7:00");
    EXPECT_EQ(meant({keep}), "") << "it is there";
    EXPECT_EQ(meant({back}), "") << "nothing was there before it";
    EXPECT_EQ(meant({back, "the gym"}), "the gym");
    EXPECT_EQ(meant({BackWish::undo, "the milk"}), "");
    EXPECT_EQ(meant({BackWish::remove, "the alarm"}), "Alarm set for 7:00");
    EXPECT_EQ(meant({BackWish::remove, "the gym"}), "") << "undoing that brings it back";

    EXPECT_FALSE(history.takeAgain({back})) << "nothing was taken back";
    history.takeUndo(history.last(Kind::deed));
    EXPECT_FALSE(history.takeAgain({BackWish::undo})) << "who goes on undoing means the gym";
    EXPECT_FALSE(history.takeAgain({back, "the gym"}));
    const auto alarm = history.takeAgain({back});
    ASSERT_TRUE(alarm);
    runTask(alarm());
    EXPECT_EQ(done, QStringList("again"));

    history.add({Kind::job, "what Codex did", undo});
    EXPECT_EQ(meant({BackWish::undo}), "what Codex did");
    EXPECT_EQ(meant({back}), "") << "what it has made would go";
}

// "Cancel it" is for the timer, also where its time was corrected, and "undo that" brings it back.
TEST_F(HistoryTest, WhatIsToGoGoesWhole) {
    const auto set = [this](const QString &length) {
        const auto undo = [this, length] {
            done += "no " + length;
            return ready(Result<>());
        };
        history.add({Kind::deed, length, undo});
    };
    const auto correct = [&](const DeedValue &length) {
        set(std::get<QString>(length));
        return ready(DeedOutcome{"set"});
    };
    for (const bool isToGo : {false, true}) {
        history.add({Kind::deed,
                     "20",
                     [this] {
                         done += "no 20";
                         return ready(Result<>());
                     },
                     {{QString("20")}, correct}});
        afterSaying("no, 25");
        EXPECT_TRUE(runTask(history.takeBack(
            history.last(Kind::deed), isToGo ? History::Extent::thing : History::Extent::request)));
        EXPECT_EQ(done.join(", "), isToGo ? "no 25, no 20" : "no 25");
        EXPECT_EQ(bool(history.takeAgain({BackWish::undo})), isToGo);
    }
}

TEST_F(HistoryTest, WhatWasDoneForOneRequestIsOneThing) {
    history.add({Kind::question, "book the train and the hotel"});
    for (const QString thing : {"alarm", "train", "hotel"}) {
        if (thing == "train")
            history.add({Kind::question, "book the train and the hotel"});
        history.add({Kind::deed, thing, [this, thing] {
                         done += "no " + thing;
                         return ready(Result<>());
                     }});
        history.describeLast(thing, true, [this, thing] {
            done += thing;
            return ready(DeedOutcome{"done"});
        });
    }
    EXPECT_TRUE(runTask(history.takeBack(history.last(Kind::deed), History::Extent::request)));
    EXPECT_EQ(done.join(", "), "no hotel, no train");
    done.clear();
    runTask(history.takeAgain({BackWish::back})());
    EXPECT_EQ(done.join(", "), "train, hotel");
}

// Who has meant another thing has the first one back.
TEST_F(HistoryTest, AnotherThingIsChangedInstead) {
    const auto undo = [this] {
        done += "undone";
        return ready(Result<>());
    };
    const auto removeOther = [this](const DeedValue &other) {
        done += std::get<Which>(other).others.first().name;
        history.add({Kind::deed, "the yoga"});
        return ready(DeedOutcome{"removed"});
    };
    history.add({Kind::deed, "the gym", undo, {{Which{{{"yoga"}}}}, removeOther}});
    EXPECT_EQ(afterSaying("no, the other one"), "undone|yoga");
    EXPECT_EQ(history.lastDone(true)->about, "the yoga");
    history.takeUndo(history.lastDone(true)->number);
    EXPECT_FALSE(history.lastDone(true)) << "the gym is back already";
}

// "The trip" isn't the rucksack for it. Where no name is just that, a brain finds out what is
// meant.
TEST_F(HistoryTest, OfSeveralThingsTheOneThatIsCalledSoIsMoved) {
    const struct {
        QStringList there;
        const char *words;
        const char *moved;
    } cases[] = {
        {{"Gita", "Zaino della gita"}, "no aspetta, la gita è martedì", "Gita"},
        {{"Gita di Tommi", "Zaino della gita"}, "no aspetta, la gita è martedì", ""},
        {{"Zaino della gita"}, "no aspetta, la gita è martedì", "Zaino della gita"},
        {{"Recital", "Iron the shirt for the recital"},
         "no wait, the recital is on Sunday",
         "Recital"},
        {{"Recital", "Recital"}, "no wait, the recital is on Sunday", "Recital"},
    };
    for (const auto &[there, words, moved] : cases) {
        History all(clock);
        QString changed;
        for (const QString &thing : there)
            all.add({.kind = Kind::deed,
                     .about = thing,
                     .changeable = {{When{QDate(2026, 3, 9), QTime(8, 0)}},
                                    [&changed, thing](const DeedValue &) {
                                        changed += thing;
                                        return ready(DeedOutcome{"moved"});
                                    }},
                     .thing = thing});
        if (auto change = all.goOn(words))
            runTask(*std::move(change));
        EXPECT_EQ(changed, moved) << words;
    }
}

TEST_F(HistoryTest, AThingGetsSeveralValuesOneAfterTheOther) {
    const std::function<Task<DeedOutcome>(DeedValue)> change = [&](const DeedValue &wanted) {
        const auto *name = std::get_if<QString>(&wanted);
        done += name ? *name : "5 s";
        history.add({Kind::deed, done.last(), {}, {{5s, QString("tea")}, change}});
        return ready(DeedOutcome{"done"});
    };
    history.add({Kind::deed, "tea", {}, {{1s, QString("tea")}, change}});
    const auto *tea = history.newest({Kind::deed});
    runTask(history.change(tea->number, {5s, QString("eggs")}));
    EXPECT_EQ(done.join(", "), "5 s, eggs");
    EXPECT_TRUE(history.newest({Kind::deed})->isCorrection);
}

TEST_F(HistoryTest, AnAnswerOfSeveralSentencesIsOne) {
    history.addSpeech("It is noon.", 1);
    history.addSpeech("Lunch is ready.", 1);
    EXPECT_EQ(history.lastSpeech(), "It is noon. Lunch is ready.");
    history.addSpeech("Time's up!", std::nullopt);
    history.addSpeech("Which one?", std::nullopt);
    EXPECT_EQ(history.lastSpeech(), "Which one?");
}

} // namespace
