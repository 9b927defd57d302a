#include "model/history.h"

#include <gtest/gtest.h>

#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

using Kind = History::Kind;
using Effect = History::Effect;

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
        history.add({.kind = kind, .about = about, .goOn = [=, this](const QString &words) {
                         return words == further ? std::optional(note(about + ": " + words))
                                                 : std::nullopt;
                     }});
    }
    /// For a request of its own, it can be taken back, changed and done again.
    int addTimer(int minutes, bool isAsked = true) {
        const QString length = QString::number(minutes);
        if (isAsked)
            history.add({Kind::request, "timer " + length});
        const auto undo = [this, length] {
            done += "no " + length;
            return ready(Result<>());
        };
        const auto change = [this](const DeedValue &wanted) {
            addTimer(int(std::get<std::chrono::seconds>(wanted) / 1min), false);
            return ready(DeedOutcome{"set"});
        };
        const int number = history.add(
            {Kind::deed, length, undo, {{std::chrono::seconds(minutes * 1min)}, change}});
        history.describeLast(Effect::made, 0s, [this, length] {
            done += length;
            return ready(DeedOutcome{"set"});
        });
        return number;
    }
    QString afterSaying(const QString &words) {
        done.clear();
        if (auto meant = history.goOn(words))
            runTask(*std::move(meant));
        return done.join('|');
    }
    QString meant(BackWish wish) {
        const History::Entry *entry = history.meant(wish);
        return entry ? entry->about : QString();
    }
    QString afterTakingBack(int number, History::Extent extent) {
        done.clear();
        EXPECT_TRUE(runTask(history.takeBack(number, extent)));
        return done.join(", ");
    }
    QString afterTakingAgain() {
        done.clear();
        if (const auto again = history.takeAgain(history.last(Kind::deed)))
            runTask(again());
        return done.join(", ");
    }
};

TEST_F(HistoryTest, WordsGoOnFromTheNewestThingOfAll) {
    add(Kind::text, "letter", "shorter");
    EXPECT_EQ(afterSaying("shorter"), "letter: shorter");
    history.addSpeech("Here it is.", 1);
    EXPECT_EQ(afterSaying("shorter"), "letter: shorter") << "which was said of the letter";
    clock.advance(9min);
    EXPECT_EQ(afterSaying("shorter"), "letter: shorter");
    for (const Kind newer : {Kind::request, Kind::question, Kind::news, Kind::job}) {
        add(Kind::request, "weather", "tomorrow");
        EXPECT_EQ(afterSaying("shorter"), "");
        EXPECT_EQ(afterSaying("tomorrow"), "weather: tomorrow");
        history.add({newer, "something else"});
        EXPECT_EQ(afterSaying("tomorrow"), "") << int(newer);
    }
    add(Kind::request, "weather", "tomorrow");
    clock.advance(10min);
    EXPECT_EQ(afterSaying("tomorrow"), "");
}

TEST_F(HistoryTest, ANumberIsForTheNewestThingOrForNone) {
    addTimer(10);
    afterSaying("no, 15");
    EXPECT_EQ(history.newest({Kind::deed})->about, "15");
    EXPECT_EQ(history.exchanges().last().said, "no, 15") << "which the next brain learns";
    afterSaying("5 more");
    EXPECT_EQ(history.newest({Kind::deed})->about, "20");
    afterSaying("no, 10");
    EXPECT_EQ(history.newest({Kind::deed})->about, "20") << "10 more or 10 in all, a brain tells";
    addTimer(30, false);
    afterSaying("no, 25");
    EXPECT_EQ(history.newest({Kind::deed})->about, "30") << "there are two";
    history.add({Kind::news, "Time's up."});
    afterSaying("no, 25");
    EXPECT_EQ(history.newest({Kind::deed})->about, "30");
}

TEST_F(HistoryTest, OnlyTheNewestThingIsTakenBack) {
    addTimer(10);
    EXPECT_EQ(meant(BackWish::undo), "10");
    EXPECT_EQ(meant(BackWish::remove), "10");
    EXPECT_EQ(meant(BackWish::waveOff), "10");
    EXPECT_EQ(meant(BackWish::restore), "") << "nothing was there before it";
    clock.advance(1min);
    EXPECT_EQ(meant(BackWish::waveOff), "");
    EXPECT_EQ(meant(BackWish::remove), "10");
    history.add({Kind::question, "am I free tomorrow"});
    EXPECT_EQ(meant(BackWish::undo), "");
    EXPECT_EQ(history.toTakeBack({})->about, "10") << "a brain may want that";
    EXPECT_EQ(history.toTakeBack("the milk"), nullptr);
    for (const char *removed : {"feed the cat, today at 9:00", "feed the dog, today at 11:00"})
        history.add({Kind::deed, removed, [] { return ready(Result<>()); }});
    EXPECT_EQ(history.toTakeBack("feed the cat")->about, "feed the cat, today at 9:00");

    history.add({Kind::deed, "the gym", [] { return ready(Result<>()); }});
    history.describeLast(Effect::removed, 0s, {});
    EXPECT_EQ(history.lately({Kind::deed}).first(), "Removed: the gym");
    EXPECT_EQ(meant(BackWish::restore), "the gym");
    EXPECT_EQ(meant(BackWish::remove), "") << "undoing that brings it back";
}

TEST_F(HistoryTest, WhatWasTakenBackIsDoneAgain) {
    const int timer = addTimer(10);
    EXPECT_FALSE(history.takeAgain(timer));
    EXPECT_EQ(afterTakingBack(timer, History::Extent::request), "no 10");
    EXPECT_EQ(meant(BackWish::restore), "10");
    EXPECT_EQ(meant(BackWish::undo), "10");
    EXPECT_EQ(history.toTakeBack({}, true)->about, "10") << "which is gone";
    EXPECT_EQ(afterTakingAgain(), "10");
    EXPECT_EQ(meant(BackWish::undo), "");
}

TEST_F(HistoryTest, UndoingTwiceGoesFurtherBack) {
    addTimer(10);
    const int second = addTimer(20);
    history.add({Kind::request, "undo that"});
    afterTakingBack(second, History::Extent::request);
    EXPECT_EQ(meant(BackWish::restore), "20");
    EXPECT_EQ(meant(BackWish::undo), "10");
}

// "Forget it" is for the timer, also where its length was corrected; "undo that" for the
// correction.
TEST_F(HistoryTest, WhatIsToGoGoesWhole) {
    for (const bool isToGo : {false, true}) {
        addTimer(20);
        afterSaying("no, 25");
        EXPECT_EQ(afterTakingBack(history.last(Kind::deed),
                                  isToGo ? History::Extent::thing : History::Extent::request),
                  isToGo ? "no 25, no 20" : "no 25");
    }
}

TEST_F(HistoryTest, WhatWasDoneForOneRequestIsOneThing) {
    addTimer(5);
    addTimer(10);
    addTimer(15, false);
    EXPECT_EQ(afterTakingBack(history.last(Kind::deed), History::Extent::request), "no 15, no 10");
    EXPECT_EQ(afterTakingAgain(), "10, 15");

    history.add({Kind::request, "25 instead of 20"});
    history.add({.kind = Kind::deed,
                 .about = "20",
                 .undo = [] { return ready(Result<>()); },
                 .effect = History::Effect::removed});
    addTimer(25, false);
    EXPECT_EQ(afterTakingBack(history.last(Kind::deed), History::Extent::forGood), "no 25");
}

TEST_F(HistoryTest, NothingThatWasForgottenIsTold) {
    const int request = history.add({Kind::request, "forget my PIN"});
    history.complete(request, {"my PIN is 4321", "forgotten"});
    EXPECT_EQ(history.exchanges().size(), 1);
    history.forgetExchanges();
    history.complete(request, {"my PIN is 4321", "forgotten"});
    EXPECT_TRUE(history.exchanges().isEmpty());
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
