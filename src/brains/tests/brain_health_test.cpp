/*
 * Checks how the states of all brains are found, using small shell scripts as the claude and codex
 * programs and a provider whose models the test sets. Some tests run one refresh() to its end; the
 * others call start() and move a clock by hand, so hours and time limits pass at once. Results are
 * read back through statuses(), availability() and the saved model lists.
 */
#include "brains/online/brain_health.h"

#include "brains/tests/online_home.h"
#include "testing/user_programs.h"

using namespace vebo;
using State = BrainStatus::State;

namespace {

struct Home : OnlineHome {
    State claude() const { return health.statuses().claude.state; }
    State codex() const { return health.statuses().codex.state; }
    State free(const QString &id) const { return health.statuses().free[id].state; }
};

} // namespace

TEST(BrainHealth, FindsFreeBrainsOnAFreshInstallation) {
    Home home;
    int changes = 0;
    home.health.onChange = [&] { ++changes; };
    EXPECT_FALSE(home.health.availability(false).hasOnlineBrain());
    runTask(home.health.refresh());
    // One refresh tells of three changes; LooksAgainEveryHour relies on the same count to know
    // when its first look is over.
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(
        home.health.availability(true),
        (BrainAvailability{.local = true, .free = {{"kilo", {"model-a"}}, {"ovh", {"model-a"}}}}));
    EXPECT_EQ(home.free("groq"), State::missing);
    EXPECT_EQ(home.claude(), State::notInstalled);
    EXPECT_EQ(home.codex(), State::notInstalled);

    home.provider.models = {"model-b"};
    // With this manner kilo's list is not renewed: it keeps model-a from the first refresh, while
    // ovh moves on to model-b.
    home.setManners("kilo", {"500"});
    home.keys["groq"] = "k";
    // A rejected key has to survive the next refresh, even though that refresh does renew ovh's
    // models.
    home.health.setStatus({BrainTarget::Kind::free, "ovh"}, {State::invalidKey});
    runTask(home.health.refresh());
    EXPECT_EQ(home.free("groq"), State::ready);
    EXPECT_EQ(home.free("ovh"), State::invalidKey);
    EXPECT_EQ(home.settings.freeModels(),
              (StringLists{{"kilo", {"model-a"}}, {"ovh", {"model-b"}}}));
}

TEST(BrainHealth, AsksTheProgramsWhetherTheyAreSignedIn) {
    const QByteArray answers = R"(echo '{"type":"result","result":"ok"}')";
    const QByteArray refuses = R"(echo '{"type":"result","is_error":true,"result":"%1"}')";
    // Claude is judged by its JSON: an error that speaks of /login, in capitals too, means signed
    // out, and another error text becomes the reason for being blocked. Without JSON the exit code
    // is the reason, as in "claude exited 3".
    const struct {
        QByteArray claude, codex;
        BrainStatus claudeStatus;
        State codexState;
    } cases[] = {
        {answers, "echo Logged in using ChatGPT >&2", {State::ready}, State::ready},
        {QByteArray(refuses).replace("%1", "Please run /LOGIN"),
         "echo Not logged in; exit 1",
         {State::signedOut},
         State::signedOut},
        {QByteArray(refuses).replace("%1", "access disabled"),
         "exit 1",
         {State::blocked, "access disabled"},
         State::signedOut},
        {"exit 3", "echo API key configured", {State::blocked, "claude exited 3"}, State::ready},
    };
    Home home;
    for (const auto &[claude, codex, claudeStatus, codexState] : cases) {
        UserPrograms::install("claude", claude);
        UserPrograms::install("codex", codex);
        runTask(home.health.refresh());
        EXPECT_EQ(home.health.statuses().claude, claudeStatus) << claude.constData();
        EXPECT_EQ(home.codex(), codexState) << codex.constData();
    }
    UserPrograms::remove("codex");
    UserPrograms::remove("claude");
}

TEST(BrainHealth, LooksAgainEveryHour) {
    Home home;
    int changes = 0;
    home.health.onChange = [&] { ++changes; };
    home.health.start();
    ASSERT_TRUE(waitUntil([&] { return changes == 3; }));
    // The key is set after the first look, so only a second look can make groq ready.
    home.keys["groq"] = "k";
    // The pause begins some steps of the event loop after the change was told.
    ASSERT_TRUE(waitUntil([&] {
        // An hour that passes before the pause begins wakes nothing, so each poll adds another.
        // Several looks may then follow, hence at least four changes and not exactly four.
        home.clock.advance(1h);
        return changes >= 4;
    }));
    EXPECT_EQ(home.free("groq"), State::ready);
}

TEST(BrainHealth, GivesUpOnAProgramThatHangs) {
    UserPrograms::install("claude", "echo > ~/started; exec sleep 60");
    Home home;
    home.health.start();
    // The clock may move only once the program runs, or the 30 seconds could pass before anything
    // waits for them.
    ASSERT_TRUE(waitUntil([&] { return !UserPrograms::read("started").isEmpty(); }));
    home.clock.advance(30s);
    EXPECT_TRUE(waitUntil([&] { return home.claude() == State::blocked; }));
    UserPrograms::remove("claude");
}
