/*
 * Tests VeboBrain with a scripted model, and BrainMemory with files in a temporary folder. The
 * brain puts a request into a BrainQuestion, ScriptedBrain keeps it and gives back its set answer,
 * and the brain reads a decision or a reply out of that. What remember() is told goes through the
 * brain's memory into brain.json, where load() finds it again.
 */
#include "brains/router/vebo_brain.h"

#include <QFile>
#include <QTemporaryDir>

#include "model/settings.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// Keeps the questions and always gives the same answer.
class ScriptedBrain : public Brain {
public:
    Result<BrainAnswer> answer = BrainAnswer{"Hello!"};
    QList<BrainQuestion> questions;

    Task<Result<BrainAnswer>> ask(BrainQuestion question) override {
        questions.append(std::move(question));
        return ready(answer);
    }
};

// The order of the members matters: the folder, the clock and the model are built before the brain
// that uses them and destroyed after it.
struct Home {
    QTemporaryDir folder;
    ManualClock clock;
    ScriptedBrain model;
    VeboBrain brain{model, clock, folder.filePath("brain.json")};

    Home() { Settings::shared().setLocaleID("en-US"); }
};

} // namespace

TEST(VeboBrain, DecidesInTheModelsWords) {
    Home home;
    // The word has to match exactly: "Clarify" with a capital isn't known and falls back to
    // delegate, while the project is still read.
    const std::pair<const char *, BrainDecision::Action> cases[] = {
        {"clarify", BrainDecision::Action::clarify},
        {"Clarify", BrainDecision::Action::delegate},
    };
    for (const auto &[word, action] : cases) {
        home.model.answer = BrainAnswer{
            QString(R"(Well: {"action": "%1", "project": "shop", "speech": "Which?"})").arg(word)};
        const auto decision = runTask(home.brain.decide("Fix it", {.now = home.clock.now()}));
        ASSERT_TRUE(decision);
        EXPECT_EQ(decision->action, action);
        EXPECT_EQ(decision->project, "shop");
    }
    const BrainQuestion &question = home.model.questions.first();
    EXPECT_TRUE(question.request.startsWith("Date and time: ") &&
                question.request.endsWith("\n\nREQUEST: Fix it"));
    EXPECT_EQ(question.schema["properties"]["speech"]["type"].toString(), "string");
    // Without any JSON there is no decision at all, unlike with the unknown word above.
    home.model.answer = BrainAnswer{"I don't know."};
    EXPECT_EQ(runTask(home.brain.decide("Fix it", {})), std::nullopt);
}

TEST(VeboBrain, KeepsWhatItKnowsOnThisComputer) {
    Home home;
    EXPECT_EQ(runTask(home.brain.reply("hi")), "Hello!");
    for (const BrainQuestion &question : home.model.questions)
        EXPECT_TRUE(question.privacy == Privacy::thisComputer && question.patience);
    home.model.answer = failure(Error::Code::unavailable, "no");
    EXPECT_EQ(runTask(home.brain.reply("hi")), std::nullopt);
}

TEST(BrainMemory, KeepsTheNewestOverARestart) {
    Home home;
    home.brain.remember("Fix the login", "codex · shop",
                        {.agent = AITarget::codex, .project = "shop", .task = QString(300, 'x')});
    // With the calls before and after the loop there are 22 exchanges, of which the newest 20
    // stay: "Fix the login" and "0" go, and "1" comes first. The last one names a project but no
    // agent, so codex stays in focus. The task is cut from 300 to 120 characters.
    for (int i = 0; i < 20; ++i)
        home.brain.remember(QString::number(i), "answer");
    home.brain.remember("garden", "focus garden", {.project = "garden"});
    const BrainMemory memory = BrainMemory::load(home.folder.filePath("brain.json"));
    EXPECT_EQ(memory, home.brain.memory());
    EXPECT_EQ(memory.exchanges.size(), 20);
    EXPECT_EQ(memory.exchanges.first().said, "1");
    EXPECT_EQ(memory.focusAgent, AITarget::codex);
    EXPECT_EQ(memory.focusProject, "garden");
    EXPECT_EQ(memory.lastTaskByProject, (QMap<QString, QString>{{"shop", QString(120, 'x')}}));
}

TEST(BrainMemory, SetsAsideWhatMakesNoSense) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("brain.json");
    // An unknown agent, a date that can't be read, missing exchanges and broken JSON: one bad part
    // is enough to lose the whole file from its path and get an empty memory.
    for (const char *content :
         {R"({"exchanges": [], "lastTaskByProject": {}, "focusAgent": "hal"})",
          R"({"exchanges": [{"said": "a", "did": "b", "date": "soon"}], "lastTaskByProject": {}})",
          R"({"lastTaskByProject": {}})", "{"}) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(content) > 0);
        file.close();
        EXPECT_EQ(BrainMemory::load(path), BrainMemory()) << content;
        EXPECT_FALSE(QFile::exists(path)) << content;
    }
}
