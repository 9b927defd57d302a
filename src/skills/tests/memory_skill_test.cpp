/*
 * Checks how short facts are remembered, found, rendered for a brain and forgotten. The FactMemory
 * tests work on a bare list and hand in the time themselves. The MemorySkill tests perform
 * Remember and Forget deeds, then read the effect from the fake io: sentences spoken, facts in the
 * model, deeds in the history. They share facts.json on disk, so each begins with a Home, which
 * deletes it before a skill is built.
 */
#include "skills/memory/memory_skill.h"

#include <gtest/gtest.h>
#include <QFile>

#include "base/characters.h"
#include "base/vebo_files.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/tests/fake_skill_io.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

const QDateTime noon(QDate(2026, 3, 5), QTime(12, 0));

QStringList texts(const QList<Fact> &facts) {
    QStringList texts;
    for (const Fact &fact : facts)
        texts += fact.text;
    return texts;
}

/// A user who has asked nothing yet.
struct Home {
    // Stands above io, which is built from it, because members are initialised in order of
    // declaration.
    ManualClock clock{noon};
    FakeSkillIO io{clock};

    Home() {
        // The tests compare English sentences. The saved file must go too, since a skill reads it
        // while being built.
        Settings::shared().setLocaleID("en-US");
        QFile::remove(VeboFiles::path("facts.json"));
    }
};

} // namespace

TEST(FactMemory, KeepsEachFactOnce) {
    FactMemory memory;
    EXPECT_FALSE(memory.remember(" ... ", noon));
    EXPECT_EQ(memory.remember("  that my sister is called Anna.. ", noon)->text,
              "my sister is called Anna");
    EXPECT_EQ(memory.remember("to her sister she is Lulu", noon)->text,
              "to her sister she is Lulu");
    const Fact first = memory.facts().first();
    // Only case, accent and closing mark differ, so this counts as the same fact: it takes the new
    // text but keeps its id and its place in the list.
    const auto replaced = memory.remember("My Sister is called Ànna!", noon.addDays(1));
    EXPECT_EQ(replaced->id, first.id);
    memory.remember("my sister is called Hanna", noon);
    EXPECT_EQ(memory.facts().size(), 3) << "there may be two";
    memory.remove(memory.facts().last().id);
    EXPECT_EQ(texts(memory.facts()),
              (QStringList{"My Sister is called Ànna!", "to her sister she is Lulu"}));
    // Two facts are there and 40 more arrive, but the list holds 40, so the two oldest drop out
    // and the fact for i = 0 leads. The number keeps i = 0 and i = 26, which share the letter a,
    // from counting as one fact.
    for (int i = 0; i < 40; ++i)
        memory.remember(QString(8, QChar('a' + i % 26)) + QString::number(i * 7919), noon);
    EXPECT_EQ(memory.facts().size(), 40);
    EXPECT_EQ(memory.facts().first().text, "aaaaaaaa0");
}

TEST(FactMemory, ForgetsWhatIsMeant) {
    // Words without a subject, like “il mio”, find nothing, and so does “Pisa, ci vado domani”,
    // which says more than the fact holds. Related forms still match, as “allergia” does
    // “allergico”.
    const std::pair<const char *, const char *> cases[] = {
        {"le sorelle", "mia sorella si chiama Anna"},
        {"il dentista di sorella", "il dentista di mia sorella è a Pisa"},
        {"Pisa", "il dentista di mia sorella è a Pisa"},
        {"il mio", nullptr},
        {"questo", nullptr},
        {"the garden", nullptr},
        {"Pisa, ci vado domani", nullptr},
        {"my PIN", "my PIN is 4321"},
        {"l'allergia di mio figlio, per favore", "mio figlio Leo è allergico al latte"},
        {"il latte, ci pensa mio figlio", nullptr},
        {"mi piace il tè", "mi piace il tè"},
    };
    for (const auto &[words, forgotten] : cases) {
        FactMemory memory;
        // The two facts about tea share their opening; the exact words must pick the shorter one,
        // though the longer was added later.
        for (const char *fact :
             {"il dentista di mia sorella è a Pisa", "mia sorella si chiama Anna", "my PIN is 4321",
              "mio figlio Leo è allergico al latte", "mi piace il tè", "mi piace il tè al limone"})
            memory.remember(fact, noon);
        const auto fact = memory.find(words);
        EXPECT_EQ(fact ? fact->text : QString(), QString(forgotten)) << words;
    }
}

TEST(FactMemory, TellsBrainsTheNewestThatFit) {
    FactMemory memory;
    EXPECT_EQ(memory.render(Language::italian, 1200), "");
    // Forty days before 5 March 2026 is 24 January, rendered as 24/1 with the day first.
    memory.remember("I like jazz", noon.addDays(-40));
    memory.remember("my car is on level 2", noon);
    const QString header = "THINGS THE USER ASKED YOU TO REMEMBER:";
    const QString newest = header + "\n- (5/3) my car is on level 2";
    EXPECT_EQ(memory.render(Language::english, 1200), newest + "\n- (24/1) I like jazz");
    // The limit counts characters and is inclusive. With one character less the whole line is left
    // out instead of being cut, which leaves the bare header.
    EXPECT_EQ(memory.render(Language::english, newest.size()), newest);
    EXPECT_EQ(memory.render(Language::english, newest.size() - 1), header);

    // This fact runs to 13 + 300 × 7 = 2113 characters, more than the whole limit. It must appear
    // shortened, so that the older fact still fits beside it.
    memory.remember("a cake takes " + QString("flour, ").repeated(300), noon);
    const QString withCake = memory.render(Language::english, 1200);
    EXPECT_TRUE(withCake.contains("- (5/3) a cake takes flour") && withCake.contains("jazz"));
    EXPECT_LE(withCake.size(), 1200);
}

TEST(MemorySkill, RemembersOverARestart) {
    Home home;
    MemorySkill skill(home.io);
    QString prompt;
    skill.onChange = [&] { prompt = skill.rendered(); };
    EXPECT_EQ(skill.perform(deed::Remember{"that I parked on level 2."}).text,
              "remembered: I parked on level 2");
    EXPECT_EQ(home.io.spoken, QStringList("Okay, I'll remember that."));
    EXPECT_TRUE(prompt.endsWith("I parked on level 2"));

    FakeSkillIO later(home.clock);
    MemorySkill restarted(later);
    restarted.start();
    EXPECT_EQ(texts(later.model().everyday().facts()), QStringList("I parked on level 2"));
    EXPECT_EQ(restarted.rendered(), prompt);
    restarted.remove(later.model().everyday().facts().first().id);
    EXPECT_TRUE(later.model().everyday().facts().isEmpty());
}

TEST(MemorySkill, KnowsWhereTheUserLives) {
    // The town ends at a comma or at “with”. It counts only if the user is the one living there
    // and a place is named, so neither Graz nor “a small house” will do.
    const std::pair<const char *, const char *> cases[] = {
        {"I live in Leeds", "Leeds"},
        {"the user lives in New York with their sister", "New York"},
        {"abito a Reggio Emilia, in via Roma", "Reggio Emilia"},
        {"Anna lives in Graz", ""},
        {"I live in a small house", ""},
    };
    for (const auto &[fact, town] : cases) {
        Home home;
        MemorySkill skill(home.io);
        skill.perform(deed::Remember{fact});
        skill.perform(deed::Remember{"my sister lives in Bath"});
        EXPECT_EQ(skill.home(), town) << fact;
        skill.removeAll();
    }
}

TEST(MemorySkill, Forgets) {
    Home home;
    MemorySkill skill(home.io);
    bool isConversationForgotten = false;
    skill.onForget = [&] { isConversationForgotten = true; };
    for (const char *fact : {"my garden has roses", "the alarm code is behind the door", "I sing"})
        skill.perform(deed::Remember{fact});
    EXPECT_EQ(skill.perform(deed::Forget{"gardens"}).text, "forgot: my garden has roses");
    EXPECT_EQ(home.io.spoken.last(), "Okay, forgotten: my garden has roses.");
    EXPECT_TRUE(isConversationForgotten);
    const DeedOutcome unknown = skill.perform(deed::Forget{"my wedding"});
    EXPECT_TRUE(unknown.text.contains("\nthe alarm code is behind the door\nI sing\n"));
    EXPECT_EQ(home.io.model().everyday().facts().size(), 2);
    skill.perform(deed::Forget{"all about me"});
    EXPECT_TRUE(home.io.model().everyday().facts().isEmpty());
    EXPECT_EQ(home.io.spoken.last(), "I've forgotten everything.");

    // No facts are left by now, so only the conversation can be forgotten. That isn't reported as
    // done and adds no deed, so the Forget before it stays the latest one to undo.
    const int last = home.io.history().last(History::Kind::deed);
    EXPECT_NE(skill.perform(deed::Forget{"everything"}).kind, DeedOutcome::Kind::done);
    EXPECT_EQ(home.io.spoken.last(), "I've forgotten what we talked about.");
    EXPECT_EQ(home.io.history().last(History::Kind::deed), last) << "there is nothing to undo";
}

TEST(MemorySkill, ForgetsJustWhatWasFound) {
    Home home;
    MemorySkill skill(home.io);
    skill.perform(deed::Remember{"Anna has the spare key"});
    // find() settles loose words on the full text of one fact. Ben's fact fits the same words by
    // the time the wish is performed, yet only Anna's may go.
    const auto wish = skill.find({"the spare key"}, {});
    EXPECT_EQ(wish->fact, "Anna has the spare key");
    skill.perform(deed::Remember{"Ben has the spare key"});
    skill.perform(*wish);
    EXPECT_EQ(texts(home.io.model().everyday().facts()), QStringList("Ben has the spare key"));
}

TEST(MemorySkill, TakesBack) {
    Home home;
    MemorySkill skill(home.io);
    const auto takeBack = [&] {
        History &history = home.io.history();
        EXPECT_TRUE(runTask(history.takeUndo(history.last(History::Kind::deed))()));
        return texts(home.io.model().everyday().facts());
    };
    skill.perform(deed::Remember{"my garden has roses"});
    skill.perform(deed::Remember{"I like jazz"});
    EXPECT_EQ(takeBack(), QStringList("my garden has roses"));
    skill.perform(deed::Forget{"everything"});
    EXPECT_EQ(takeBack(), QStringList("my garden has roses"));

    skill.perform(deed::Remember{"I like jazz"});
    const int jazz = home.io.history().last(History::Kind::deed);
    skill.perform(deed::Remember{"I like tea"});
    EXPECT_TRUE(runTask(home.io.history().takeUndo(jazz)()));
    EXPECT_EQ(texts(home.io.model().everyday().facts()),
              QStringList({"my garden has roses", "I like tea"}))
        << "what came later stays";

    // This is the deed that really added the tea. Repeating the fact must not keep it from being
    // undone.
    const int tea = home.io.history().last(History::Kind::deed);
    skill.perform(deed::Remember{"I like tea"}); // it changes nothing
    EXPECT_TRUE(runTask(home.io.history().takeUndo(tea)()));
    EXPECT_EQ(texts(home.io.model().everyday().facts()), QStringList("my garden has roses"));
}

TEST(MemorySkill, TellsWhatItForgetsToMakeRoom) {
    Home home;
    MemorySkill skill(home.io);
    skill.perform(deed::Remember{"I am allergic to nuts"});
    // One allergy and boxes 1 to 39 fill the list to its limit of 40 without pushing anything out.
    for (int i = 1; i < 40; ++i)
        skill.perform(deed::Remember{QString("box %1 is in the attic").arg(i)});
    EXPECT_EQ(home.io.spoken.last(), "Okay, I'll remember that.");
    skill.perform(deed::Remember{"Sara has the spare key"});
    EXPECT_EQ(home.io.spoken.last(), "Okay, I'll remember that. To make room for it I've "
                                     "forgotten: I am allergic to nuts.");
    // Undoing the last deed must also bring back the fact that it pushed out.
    History &history = home.io.history();
    EXPECT_TRUE(runTask(history.takeUndo(history.last(History::Kind::deed))()));
    EXPECT_TRUE(texts(home.io.model().everyday().facts()).contains("I am allergic to nuts"));
}

// What can't be read is never overwritten, and what can't be saved isn't called remembered.
TEST(MemorySkill, LosesNothing) {
    Home home;
    const QString path = VeboFiles::path("facts.json");
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    // The JSON is well formed, but the id is no valid identifier, which is enough for the file to
    // count as unreadable.
    file.write(R"({"facts": [{"id": "no identifier", "text": "gold is under the oak"}]})");
    file.close();
    MemorySkill skill(home.io);
    EXPECT_TRUE(QFile::exists(path + ".bad"));
    QFile::remove(path + ".bad");

    // mkdir() can succeed only because the unreadable file was moved away, not copied. A folder of
    // that name then makes saving fail.
    ASSERT_TRUE(QDir().mkdir(path)); // now nothing can be saved there
    skill.perform(deed::Remember{"my garden has roses"});
    EXPECT_TRUE(home.io.spoken.join(' ').startsWith("I can't save my memory"));
    EXPECT_TRUE(home.io.model().notch().toast()->isError);
    EXPECT_EQ(home.io.model().everyday().facts().size(), 1);
    // Home can't clear this away, since QFile::remove() doesn't delete folders, and later tests
    // need the path.
    QDir().rmdir(path);
}
