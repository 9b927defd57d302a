/*
 * Checks how a LocalBrain comes to a model that can answer: finding or starting the Ollama server,
 * reporting to the AppModel what is missing, and downloading a model. A FakeOllama inside the test
 * plays a server that already runs, while a script named "ollama" in the user's programs shows
 * whether and how often one is started. The tests share the process-wide Settings, so each Home
 * sets them anew.
 */
#include <csignal>

#include <QRegularExpression>
#include <QTcpServer>

#include "brains/local/local_brain.h"
#include "brains/local/prepare_local_brain.h"
#include "brains/local/server_owner.h"
#include "model/app_model.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "testing/fake_ollama.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/stand_in.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

struct Home {
    SystemClock clock;
    // Holds on to the clock above it, so it must be declared after it.
    AppModel model{clock};
    ConversationHistory history{10};

    Home() {
        Settings::shared().setLocaleID("en-US");
        Settings::shared().setBrainModel("qwen3.5:4b");
    }
    // Returns only when the task has ended, so the state in the model can be read right after it.
    void prepare(LocalBrain &brain) { runTask(prepareLocalBrain(brain, model, "PROJECTS")); }
};

/// A port on which nobody listens.
int freePort() {
    QTcpServer server;
    // Without a port given the system picks a free one. The server closes on return, and the
    // number stays behind for a test to use.
    server.listen(QHostAddress::LocalHost);
    return server.serverPort();
}

QUrl addressOf(int port) {
    return QUrl(QString("http://127.0.0.1:%1").arg(port));
}

} // namespace

TEST(PrepareLocalBrain, SaysWhatIsMissing) {
    Home home;
    FakeOllama server;
    // Something that speaks HTTP but isn't Ollama. It counts as a server without models, whereas a
    // port on which nobody listens makes Ollama unavailable.
    const HttpServer other(
        [](const QByteArray &, QTcpSocket &connection) { HttpServer::send(connection, "Hello"); });
    const struct {
        QUrl address;
        QStringList models;
        // The name must fit exactly: "qwen3.5:4b-mlx" doesn't stand in for "qwen3.5:4b". A model
        // for embeddings counts as missing even if the server has it.
        const char *chosen;
        const char *status;
        bool isReady;
    } cases[] = {
        {server.address(),
         {"b", "qwen3.5:4b", "a"},
         "qwen3.5:4b",
         "qwen3.5:4b · on this computer, running",
         true},
        {server.address(),
         {"qwen3.5:4b", "nomic-embed-text:latest"},
         "nomic-embed-text:latest",
         "nomic-embed-text:latest missing (ollama pull nomic-embed-text:latest)",
         false},
        {server.address(),
         {"qwen3.5:4b-mlx"},
         "qwen3.5:4b",
         "qwen3.5:4b missing (ollama pull qwen3.5:4b)",
         false},
        {server.address(), {}, "apple", "Unavailable: the system has no model of its own", false},
        {other.url({}), {}, "a", "a missing (ollama pull a)", false},
        {addressOf(freePort()), {}, "a", "Ollama unavailable", false},
    };
    for (const auto &[address, models, chosen, status, isReady] : cases) {
        SCOPED_TRACE(status);
        server.models = models;
        Settings::shared().setBrainModel(chosen);
        // A new brain for each case, so that nothing known about the last address or model is
        // carried over.
        LocalBrain brain(home.clock, home.history, address);
        home.prepare(brain);
        EXPECT_EQ(home.model.brains().brainStatus(), status);
        EXPECT_EQ(home.model.brains().brainReady(), isReady);
        // What the user may choose from leaves out names that begin with "nomic" and is sorted: b,
        // qwen3.5:4b, a becomes a, b, qwen3.5:4b.
        QStringList sorted = models.filter(QRegularExpression("^(?!nomic)"));
        sorted.sort();
        EXPECT_EQ(home.model.brains().brainModels(), sorted);
    }
    EXPECT_EQ(server.questions.size(), 1); // only a ready model is loaded
}

TEST(PrepareLocalBrain, StartsTheServerAndEndsIt) {
    Home home;
    const int port = freePort();
    // Each start appends a line with its arguments and two variables of its environment, so a
    // second start would show in the file. With exec the server takes the place of the shell, and
    // no process is left between it and the brain.
    UserPrograms::install("ollama", "echo \"$* $OLLAMA_FLASH_ATTENTION $OLLAMA_KV_CACHE_TYPE\" >> "
                                    "$HOME/served\nexec " +
                                        standIn("fake-ollama").toUtf8() + " --port " +
                                        QByteArray::number(port) + " \"$@\"\n");
    LocalBrain brain(home.clock, home.history, addressOf(port));
    home.prepare(brain);
    EXPECT_TRUE(home.model.brains().brainReady());
    // Finds the server running, so "served" still holds a single line.
    home.prepare(brain);
    EXPECT_EQ(UserPrograms::read("served"), "serve 1 q8_0\n");
    // Must come before the server is stopped: the loop below prepares again and again, and would
    // otherwise start a new one.
    UserPrograms::remove("ollama");

    brain.stopServer();
    EXPECT_TRUE(waitUntil([&] {
        home.prepare(brain);
        return !home.model.brains().brainReady();
    }));
}

TEST(LocalBrain, AnswersThoughItsServerHasDied) {
    Home home;
    const int port = freePort();
    // The shell writes its own process ID, and exec keeps it, so the file names the server itself.
    // Each start overwrites the last.
    UserPrograms::install("ollama", "echo $$ > $HOME/served\nexec " +
                                        standIn("fake-ollama").toUtf8() + " --port " +
                                        QByteArray::number(port) + " \"$@\"\n");
    LocalBrain brain(home.clock, home.history, addressOf(port));
    home.prepare(brain);
    ASSERT_TRUE(brain.isReady());
    const int server = UserPrograms::read("served").toInt();
    ASSERT_EQ(kill(server, SIGKILL), 0);
    // Signal 0 sends nothing and only tells whether the process exists. A killed one exists until
    // its parent has reaped it, hence the wait.
    ASSERT_TRUE(waitUntil([&] { return kill(server, 0) != 0; }));
    EXPECT_TRUE(runTask(brain.turn("hi", "", {}, [](const QString &) {})));
    // Another ID proves that the turn has started a new server by itself.
    EXPECT_NE(UserPrograms::read("served").toInt(), server);
    UserPrograms::remove("ollama");
}

TEST(ServerOwner, TellsWhoListens) {
    // A table in the form of /proc/net/tcp, with ports in hexadecimal: 2CAA is 11434. State 0A
    // means listening and 01 connected, so the last row, though it has the same port, must not
    // bring in user 1002.
    const QByteArray table = "  sl  local_address rem_address   st tx_queue rx_queue tr tm->when "
                             "retrnsmt   uid  timeout\n"
                             "   0: 0100007F:2CAA 00000000:0000 0A 00000000:00000000 00:00000000 "
                             "00000000  1001        0 1\n"
                             "   1: 00000000:0050 00000000:0000 0A 00000000:00000000 00:00000000 "
                             "00000000     0        0 2\n"
                             "   2: 0100007F:2CAA 0100007F:D2A4 01 00000000:00000000 00:00000000 "
                             "00000000  1002        0 3\n";
    EXPECT_EQ(ServerOwner::listeners(table, 11434), QSet<uint>{1001});
    EXPECT_EQ(ServerOwner::listeners(table, 11435), QSet<uint>());
}

TEST(LocalBrain, DownloadsAModel) {
    Home home;
    FakeOllama server;
    LocalBrain brain(home.clock, home.history, server.address());
    // Progress is reported when the whole percent or the status changes. Of 1000 bytes, 4 and 9
    // are both 0 percent and give one report, 12 gives "1 pulling", and success is reported still
    // at 1.
    const QString layer = R"({"status": "pulling", "digest": "a", "total": 1000, "completed": %1})";
    const QString success = R"({"status": "success"})";
    const struct {
        QStringList lines;
        // Only a final success counts. A download that stops at 100 percent without it has failed,
        // and so has one with an error before it.
        bool succeeds;
        const char *reported;
    } cases[] = {
        {{layer.arg(4), layer.arg(9), layer.arg(12), success},
         true,
         "0 pulling, 1 pulling, 1 success"},
        {{R"({"error": "no such model"})", success}, false, "0 , 0 success"},
        {{layer.arg(1000)}, false, "100 pulling"},
        {{}, false, ""},
    };
    for (const auto &[lines, succeeds, reported] : cases) {
        server.pullLines = lines;
        QStringList reports;
        EXPECT_EQ(
            runTask(brain.pull(
                "m",
                [&](const PullProgress &progress) {
                    reports +=
                        QString("%1 %2").arg(int(progress.fraction() * 100)).arg(progress.status());
                })),
            succeeds);
        EXPECT_EQ(reports.join(", "), reported);
    }
}
