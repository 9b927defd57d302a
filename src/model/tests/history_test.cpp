/*
 * Checks which earlier deed words such as "undo", "cancel" or "no, 15" reach, and what is left
 * standing once they have been acted on. Two harnesses feed a history: a fixture whose timers log
 * what is done to them, and a small interpreter that turns a line of steps into requests, deeds
 * and wishes. Both rely on order, since a request goes into the history before the deeds that
 * belong to it, and a wish is judged by what came before it. Time comes from a manual clock, so
 * age limits are reached by advancing it and not by waiting.
 */
#include "model/history.h"

#include <gtest/gtest.h>

#include "base/purpose.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

using Kind = History::Kind;
using Effect = History::Effect;

// The clock stands before the history, which is constructed from it; members are initialized in
// the order of their declaration.
struct HistoryTest : testing::Test {
    ManualClock clock;
    History history{clock};
    // The log that tasks, undos and repeats write to. The helpers that run something empty it
    // first, so a result holds just what that one call did.
    QStringList done;

    // Takes its text by value, because a coroutine keeps its own copy of such a parameter, while a
    // reference to the temporary that add() passes could dangle.
    Task<> note(QString what) {
        done += what;
        co_return;
    }
    /// Something that these words go on from.
    void add(Kind kind, const QString &about, const QString &further) {
        // Copies both strings, as the function is called long after the references given to add()
        // have ended. Other words than the expected ones give nullopt, meaning that nothing goes
        // on from them.
        history.add({.kind = kind, .about = about, .goOn = [=, this](const QString &words) {
                         return words == further ? std::optional(note(about + ": " + words))
                                                 : std::nullopt;
                     }});
    }
    /// For a request of its own, it can be taken back, changed and done again.
    int addTimer(int minutes, bool isAsked = true) {
        const QString length = QString::number(minutes);
        // Without a request of its own, the timer counts towards the request that is already the
        // newest. That is how a correction stays together with what it corrects.
        if (isAsked)
            history.add({Kind::request, "timer " + length});
        const auto undo = [this, length] {
            done += "no " + length;
            return ready(Result<>());
        };
        // A change doesn't edit the old deed but adds a new one: for "no, 15" the wanted 900 s
        // divided by 1min give 15, and addTimer(15, false) records it.
        const auto change = [this](const DeedValue &wanted) {
            addTimer(int(std::get<std::chrono::seconds>(wanted) / 1min), false);
            return ready(DeedOutcome{"set"});
        };
        const int number = history.add(
            {Kind::deed, length, undo, {{std::chrono::seconds(minutes * 1min)}, change}});
        // This applies to the deed added last, so nothing may be added between the two calls.
        // Doing it again logs the bare length, "10", where taking it back logs "no 10".
        history.describeLast(Effect::made, 0s, [this, length] {
            done += length;
            return ready(DeedOutcome{"set"});
        });
        return number;
    }
    // An empty result means that nothing went on from the words, or that what did logged nothing.
    QString afterSaying(const QString &words) {
        done.clear();
        if (auto meant = history.goOn(words))
            runTask(*std::move(meant));
        return done.join('|');
    }
    QString meant(BackWish wish) {
        const History::Entry *entry = history.meant(wish).entry;
        return entry ? entry->about : QString();
    }
    // The undos are joined in the order in which they ran, so a test also sees which went first.
    QString afterTakingBack(int number, History::Extent extent) {
        done.clear();
        EXPECT_TRUE(runTask(history.takeBack(number, extent)));
        return done.join(", ");
    }
};

/// Things that requests make and remove, each named by one letter, and what people say of them.
class Story {
public:
    /// What stands when all of this has been said and done.
    QString operator()(const QString &steps) {
        for (const QString &step : steps.split(' '))
            take(step);
        // Sorted because an undone removal puts its thing at the end: "a b -a undo" leaves b, a in
        // the list, and "ab" is compared.
        things_.sort();
        return things_.join("");
    }

private:
    void take(const QString &step) {
        static const QHash<QString, BackWish> words{
            {"undo", BackWish::undo},    {"cancel", BackWish::cancel}, {"forget", BackWish::remove},
            {"back", BackWish::restore}, {"redo", BackWish::redo},     {"leave", BackWish::keep},
            {"stop", BackWish::waveOff},
        };
        const Purpose none(0);
        // The wishes are looked up first; otherwise "undo" would reach the last case and make four
        // things, one for each letter.
        if (const auto wish = words.find(step); wish != words.end())
            return runTask(say(*wish));
        if (step == "later")
            return clock_.advance(1h);
        // Neither this nor "later" adds a request, so the newest request stays the one before.
        if (step.endsWith(')')) // what takes a while has ended
            return finish(step.chopped(1));
        // What the step does is recorded after this and so belongs to it. "bc" is one request with
        // two deeds, which a single undo takes back together.
        history_.add({step == "?" ? Kind::question : Kind::request, step});
        if (step == "agenda")
            history_.add({Kind::told, "the day"});
        else if (step.startsWith('-'))
            remove(step.sliced(1));
        else if (step.startsWith('=')) // it was there already
            history_.add({.kind = Kind::deed, .about = step, .effect = Effect::none});
        else if (step == "vain") // it was to be done and couldn't be
            history_.noteNothingDone();
        else if (step.endsWith('('))
            tasks_.start(makeLater(step.chopped(1)));
        else if (step != "?" && step != "time")
            for (const QChar thing : step)
                make(thing);
    }
    Task<> say(BackWish wish) {
        // Asked before the wish itself is recorded, or "undo that" would be the newest request
        // when the history looks for what is meant.
        const auto [entry, extent, isDoubtful] = history_.meant(wish);
        EXPECT_TRUE(entry || !isDoubtful);
        history_.add({Kind::request, "undo that"});
        // Plays a person who is asked back. The first doubtful wish finds false, flips it to true
        // and ends here; the next one finds true, flips it back and goes on. A wish without doubt
        // leaves the flag alone, since && stops before the exchange.
        if (isDoubtful &&
            !std::exchange(isAsked_, !isAsked_)) // and means it when they say it again
            co_return;
        // What was already taken back can only be meant to be done again. The results are dropped
        // because some stories have an undo that fails, and the things left standing are what is
        // compared.
        if (entry && entry->isUndone)
            (void)co_await history_.doAgain(entry->number);
        else if (entry)
            (void)co_await history_.takeBack(entry->number, extent);
    }
    /// "!" can't be undone, as a push, and with "#" that fails.
    void make(QString thing) {
        things_ += thing;
        // For "#" the && stops before removeOne(), so the thing stays in the list and the failure
        // is reported.
        const auto undo = [=, this] {
            return ready(thing != "#" && things_.removeOne(thing)
                             ? Result<>()
                             : failure(Error::Code::unavailable, {}));
        };
        history_.add({.kind = Kind::deed,
                      .about = thing,
                      .undo = thing == "!" ? WayBack() : undo,
                      .again = [=, this] { return makeAgain(thing); },
                      .effect = Effect::made});
    }
    // Goes through make(), so the repeated deed gets an entry and a way back of its own.
    Task<DeedOutcome> makeAgain(QString thing) {
        make(thing);
        co_return DeedOutcome{"made"};
    }
    Task<> makeLater(QString thing) {
        // Whichever of makeLater() and finish() comes first creates the completion. A std::map
        // keeps its elements in place when others are inserted, so the one awaited here stays
        // valid while more waits are added.
        co_await waits_[thing];
        make(thing);
    }
    void finish(const QString &thing) {
        waits_[thing].complete();
        // Waits for the effect itself, so the next step finds the thing made even if the waiting
        // task goes on only later.
        waitUntil([&] { return things_.contains(thing); });
    }
    // Removing is a deed like making, with the two directions swapped: its undo adds the thing
    // again.
    void remove(QString thing) {
        things_.removeOne(thing);
        const auto undo = [=, this] {
            things_ += thing;
            return ready(Result<>());
        };
        history_.add({.kind = Kind::deed,
                      .about = thing,
                      .undo = undo,
                      .again = [=, this] { return removeAgain(thing); },
                      .effect = Effect::removed});
    }
    Task<DeedOutcome> removeAgain(QString thing) {
        remove(thing);
        co_return DeedOutcome{"removed"};
    }

    ManualClock clock_;
    History history_{clock_};
    QStringList things_;
    std::map<QString, Completion<>> waits_;
    bool isAsked_ = false;
    // Last, so that it is destroyed first: its tasks use the completions, the things and the
    // history above.
    TaskGroup tasks_;
};

// In "a b! undo", b could be taken back but "!" can't, so both stay and "!ab" is left. In "a b -a
// undo undo", the first undo brings a back and the second takes b, leaving "a".
TEST(History, TellsWhatIsToBeAsBefore) {
    // Only the first row names std::pair, since the type of the list is deduced from it. Each row
    // gets a new Story, so nothing carries over.
    for (const auto &[steps, standing] : {
             std::pair("a b undo", "a"),
             {"a b undo undo", ""},
             {"a b undo undo back", "a"},
             {"a b undo undo back back", "ab"},
             {"a bc undo", "a"},
             {"a bc undo redo", "abc"},
             // A question hides no deed, however late that is taken back
             {"a ? undo", ""},
             {"a time cancel", ""},
             {"a later b later undo", "a"},
             // What goes is a deed itself
             {"a b cancel undo", "ab"},
             {"a b forget undo undo", "a"},
             {"a b cancel cancel", ""},
             {"a b cancel back", "ab"},
             {"a b -a undo", "ab"},
             {"a b -a undo undo", "a"},
             {"a b -a leave", "ab"},
             // Perhaps it was for what was told since, and a brain knows that
             {"a agenda cancel", "a"},
             {"a agenda undo", ""},
             // Nothing was taken back
             {"a back", "a"},
             {"a redo", "a"},
             {"a b -a back back", "ab"},
             // What has changed nothing isn't undone, and nothing older unasked
             {"a =b undo", "a"},
             {"a undo =b undo", ""},
             {"a =b cancel", "a"},
             {"a =b stop", "a"},
             {"a =b c undo", "a"},
             {"a b =c undo undo undo", ""},
             {"a vain undo", "a"},
             {"a vain undo undo", ""},
             {"a vain cancel", "a"},
             {"a vain cancel cancel", ""},
             {"a vain forget", "a"},
             {"a vain b undo", "a"},
             {"a undo time redo", ""},
             {"a b undo undo redo redo", "ab"},
             // What one request has begun stays its own
             {"a( b a) undo", "a"},
             {"a( b a) undo undo", ""},
             {"a( ? a) undo", ""},
             // Nothing older goes in the place of what can't be undone, and no half of it
             {"a ! undo", "!a"},
             {"a ! undo undo", "!a"},
             {"a b! undo", "!ab"},
             {"a # undo", "#a"},
             {"a #b undo", "#ab"},
             {"a #b undo undo", "#ab"},
             // Only at once
             {"a stop", ""},
             {"a later stop", "a"},
             {"a ? stop", "a"},
         })
        EXPECT_EQ(Story()(steps), standing) << steps;
}

TEST_F(HistoryTest, WordsGoOnFromTheNewestThingOfAll) {
    add(Kind::text, "letter", "shorter");
    EXPECT_EQ(afterSaying("shorter"), "letter: shorter");
    history.addSpeech("Here it is.", 1);
    EXPECT_EQ(afterSaying("shorter"), "letter: shorter") << "which was said of the letter";
    clock.advance(9min);
    EXPECT_EQ(afterSaying("shorter"), "letter: shorter");
    // The letter still knows "shorter", but it is no longer the newest, and the search doesn't go
    // on to older things.
    for (const Kind newer : {Kind::request, Kind::question, Kind::news, Kind::job}) {
        add(Kind::request, "weather", "tomorrow");
        EXPECT_EQ(afterSaying("shorter"), "");
        EXPECT_EQ(afterSaying("tomorrow"), "weather: tomorrow");
        const Purpose other(0);
        history.add({newer, "something else"});
        EXPECT_EQ(afterSaying("tomorrow"), "") << int(newer);
    }
    add(Kind::request, "weather", "tomorrow");
    // Nine minutes were still accepted above; at ten the words no longer go on from the request.
    clock.advance(10min);
    EXPECT_EQ(afterSaying("tomorrow"), "");
}

TEST_F(HistoryTest, ANumberIsForTheNewestThingOrForNone) {
    addTimer(10);
    afterSaying("no, 15");
    EXPECT_EQ(history.newest({Kind::deed})->about, "15");
    EXPECT_EQ(history.exchanges().last().said, "no, 15") << "which the next brain learns";
    // Counts from the corrected timer: 15 and 5 more make 20.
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

TEST_F(HistoryTest, WhatIsNamedIsFoundByItsName) {
    addTimer(10);
    EXPECT_EQ(history.named("the milk"), nullptr);
    for (const char *removed : {"feed the cat, today at 9:00", "feed the dog, today at 11:00"})
        history.add({Kind::deed, removed, [] { return ready(Result<>()); }});
    EXPECT_EQ(history.named("feed the cat")->about, "feed the cat, today at 9:00");
    // With true, only things that were removed are looked for.
    EXPECT_EQ(history.named("feed the cat", true), nullptr) << "which isn't gone";
    history.add({Kind::deed, "the gym", [] { return ready(Result<>()); }});
    // The effect makes the difference: marked as removed, the deed is told as "Removed: the gym"
    // and is found among what is gone.
    history.describeLast(Effect::removed, 0s, {});
    EXPECT_EQ(history.lately({Kind::deed}).first(), "Removed: the gym");
    EXPECT_EQ(history.named("the gym", true)->about, "the gym");
}

// "Forget it" is for the timer, also where its length was corrected; "undo that" for the
// correction.
TEST_F(HistoryTest, WhatIsToGoGoesWhole) {
    // Both passes share one history, so the second also shows that the timers of the first are
    // left alone.
    for (const bool isToGo : {false, true}) {
        addTimer(20);
        afterSaying("no, 25");
        EXPECT_EQ(afterTakingBack(history.last(Kind::deed),
                                  isToGo ? History::Extent::thing : History::Extent::request),
                  isToGo ? "no 25, no 20" : "no 25");
    }
}

TEST_F(HistoryTest, WhatWentForAThingStaysAwayWithIt) {
    history.add({Kind::request, "25 instead of 20"});
    history.add({.kind = Kind::deed,
                 .about = "20",
                 .undo = [] { return ready(Result<>()); },
                 .effect = History::Effect::removed});
    // Belongs to the request above, which thus holds both the removal of 20 and the making of 25.
    addTimer(25, false);
    EXPECT_EQ(afterTakingBack(history.last(Kind::deed), History::Extent::forGood), "no 25");
}

TEST_F(HistoryTest, NothingThatWasForgottenIsTold) {
    const int request = history.add({Kind::request, "forget my PIN"});
    history.complete(request, {"my PIN is 4321", "forgotten"});
    EXPECT_EQ(history.exchanges().size(), 1);
    history.forgetExchanges();
    // An answer that ends after the forgetting, for a request begun before it, must not bring the
    // exchange back.
    history.complete(request, {"my PIN is 4321", "forgotten"});
    EXPECT_TRUE(history.exchanges().isEmpty());
}

TEST_F(HistoryTest, AnAnswerOfSeveralSentencesIsOne) {
    history.addSpeech("It is noon.", 1);
    history.addSpeech("Lunch is ready.", 1);
    EXPECT_EQ(history.lastSpeech(), "It is noon. Lunch is ready.");
    // Speech with the same number is joined by a space, while speech without a number stands
    // alone, even right after another such piece.
    history.addSpeech("Time's up!", std::nullopt);
    history.addSpeech("Which one?", std::nullopt);
    EXPECT_EQ(history.lastSpeech(), "Which one?");
}

} // namespace
