#include "brains/local/local_brain.h"

#include <QJsonArray>

#include "model/settings.h"
#include "testing/fake_ollama.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A user whose model server is played by a stand-in.
struct Home {
    ManualClock clock;
    FakeOllama server;
    LocalBrain brain{clock, server.address()};
    QStringList heard;
    SentenceHandler onSentence = [this](const QString &sentence) { heard += sentence; };

    Home() {
        Settings::shared().setLocaleID("en-US");
        runTask(brain.prepare("PROJECTS"));
        server.questions.clear();
    }

    std::optional<TurnResult> turn(const QString &manner, const QString &text = "hi") {
        server.manners = {manner};
        heard.clear();
        return runTask(brain.turn(text, "PROJECTS", "LIVE", onSentence));
    }

    /// "user hi|assistant Yes", the messages of the newest question without the system's
    QString sent() const {
        QStringList lines;
        for (const QJsonValue &message : server.questions.last()["messages"].toArray())
            if (message["role"] != "system")
                lines += message["role"].toString() + ' ' + message["content"].toString();
        return lines.join('|');
    }
};

} // namespace

TEST(LocalBrain, SpeaksSentenceBySentence) {
    Home home;
    const auto result = home.turn("say It's noon. And|say  warm. |say Bye");
    EXPECT_EQ(result, (TurnResult{"It's noon. And warm. Bye", {}}));
    EXPECT_EQ(home.heard, (QStringList{"It's noon.", "And warm.", "Bye"}));
}
