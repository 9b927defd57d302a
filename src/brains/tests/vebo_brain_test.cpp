#include "brains/router/vebo_brain.h"

#include <QFile>
#include <QTemporaryDir>

#include "model/settings.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A model that does what the test says with each prompt.
class ScriptedModel : public OnDeviceModel {
public:
    struct Call {
        int session;
        QString prompt;
        Completion<Result<QString>> answer = {};
    };
    QList<Call> calls;
    std::function<void(Call &)> onCall = [](Call &) {};
    QStringList instructions; ///< of each session
    int openSessions = 0;

    bool isAvailable() const override { return true; }
    std::unique_ptr<OnDeviceModel::Session> start(const QString &text) override {
        instructions += text;
        return std::make_unique<Session>(*this, instructions.size());
    }

private:
    struct Session : OnDeviceModel::Session {
        Session(ScriptedModel &owner, int sessionNumber)
            : model(owner)
            , number(sessionNumber) {
            ++model.openSessions;
        }
        ~Session() override { --model.openSessions; }

        Task<Result<QString>> respond(QString prompt) override {
            model.calls.append({number, prompt});
            const auto answer = model.calls.last().answer;
            model.onCall(model.calls.last());
            co_return co_await answer;
        }
        Task<Result<QJsonObject>> respond(QString prompt, QJsonObject schema) override {
            const QString text = CO_TRY(co_await respond(prompt));
            QJsonObject json;
            for (const QString &key : schema["properties"].toObject().keys())
                json[key] = key + ' ' + text;
            json["action"] = text;
            co_return json;
        }

        ScriptedModel &model;
        int number;
    };
};

struct Home {
    QTemporaryDir folder;
    ManualClock clock;
    ScriptedModel model;
    VeboBrain brain{model, clock, folder.filePath("brain.json")};

    Home() { Settings::shared().setLocaleID("en-US"); }
};

const auto answerAtOnce = [](ScriptedModel::Call &call) { call.answer.complete("Hello!"); };
const auto fail = [](ScriptedModel::Call &call) {
    call.answer.complete(failure(Error::Code::unavailable, "no"));
};

} // namespace

TEST(VeboBrain, KeepsASessionForEightQuestions) {
    Home home;
    home.model.onCall = answerAtOnce;
    for (int i = 0; i < 9; ++i)
        EXPECT_EQ(runTask(home.brain.reply("hi")), "Hello!");
    EXPECT_EQ(home.model.calls[7].session, 1);
    EXPECT_EQ(home.model.calls[8].session, 2);
    EXPECT_EQ(home.model.openSessions, 1);
}

TEST(VeboBrain, TriesOnceMoreAfterAnErrorButNotWhenItTookTooLong) {
    Home home;
    home.model.onCall = fail;
    EXPECT_EQ(runTask(home.brain.reply("hi")), std::nullopt);
    ASSERT_EQ(home.model.calls.size(), 2);
    EXPECT_EQ(home.model.calls[1].session, 2);

    home.model.onCall = [&](auto &) { home.clock.advance(6s); };
    EXPECT_EQ(runTask(home.brain.reply("hi")), std::nullopt);
    EXPECT_EQ(home.model.calls.size(), 3);
    EXPECT_EQ(home.model.openSessions, 0);
}

// Each waits for the one before, and its time counts only from then on. Who gives up makes room.
TEST(VeboBrain, AnswersOneQuestionAtATime) {
    Home home;
    QStringList answers;
    const auto ask = [](Home &home, QString text, QStringList &answers) -> Task<> {
        answers += text + ": " + (co_await home.brain.reply(text)).value_or("none");
    };
    const TaskSlot first(ask(home, "1", answers));
    TaskSlot second(ask(home, "2", answers));
    const TaskSlot third(ask(home, "3", answers));
    home.clock.advance(5s);
    ASSERT_EQ(home.model.calls.size(), 1);
    second.stop();
    answerAtOnce(home.model.calls[0]);
    ASSERT_TRUE(waitUntil([&] { return home.model.calls.size() == 2; }));
    home.clock.advance(5s);
    answerAtOnce(home.model.calls[1]);
    ASSERT_TRUE(waitUntil([&] { return answers.size() == 2; }));
    EXPECT_EQ(answers, (QStringList{"1: Hello!", "3: Hello!"}));
}

TEST(VeboBrain, DecidesInTheModelsWords) {
    Home home;
    for (const auto &[word, action] :
         {std::pair("clarify", BrainDecision::Action::clarify), {"Clarify", {}}}) {
        home.model.onCall = [word](auto &call) { call.answer.complete(QString(word)); };
        const auto decision = runTask(home.brain.decide("Fix it", {.now = home.clock.now()}));
        ASSERT_TRUE(decision);
        EXPECT_EQ(decision->action, action);
        EXPECT_EQ(decision->project, QString("project ") + word);
    }
    const QString prompt = home.model.calls.first().prompt;
    EXPECT_TRUE(prompt.startsWith("Date and time: ") && prompt.endsWith("\n\nREQUEST: Fix it"));
}

TEST(VeboBrain, IsSilentWithoutAModel) {
    QTemporaryDir folder;
    ManualClock clock;
    OnDeviceModel none;
    VeboBrain brain(none, clock, folder.filePath("brain.json"));
    EXPECT_EQ(runTask(brain.status({})), std::nullopt);
    EXPECT_TRUE(brain.statusDescription().startsWith("Unavailable: "));
}

TEST(BrainMemory, KeepsTheNewestOverARestart) {
    Home home;
    home.brain.remember("Fix the login", "codex · shop",
                        {.agent = AITarget::codex, .project = "shop", .task = QString(300, 'x')});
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
