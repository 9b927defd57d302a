/*
 * Runs a phone bridge against a fake ntfy server and a clock moved by hand, so pauses of up to a
 * minute take no real time. Replies are posted to the topic "t-r", travel down the bridge's open
 * stream and land in the fixture's list as a sign and a key. The clock notes the delays asked for,
 * and from the last of them the tests tell whether the bridge is pausing. The bridge must be
 * started before a helper is called. The last two tests need no bridge and check what a message
 * may offer and where it is cut.
 */
#include "agents/phone/phone_bridge.h"

#include <QJsonDocument>

#include "testing/fake_ntfy.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// Tells what its user waits for.
struct WatchedClock : ManualClock {
    QList<milliseconds> delays;

    DelayedCall after(milliseconds delay, std::function<void()> call) override {
        delays += delay;
        return ManualClock::after(delay, std::move(call));
    }
};

struct PhoneBridgeTest : testing::Test {
    WatchedClock clock;
    FakeNtfy server;
    PhoneBridge bridge{clock};
    QStringList replies;

    PhoneBridgeTest() {
        bridge.onReply = [this](const NtfyMessage::Reply &reply) {
            replies += (reply.allows ? '+' : '-') + reply.key;
        };
    }

    /// Waits until the bridge pauses before its next attempt, and lets that time pass.
    milliseconds sitOutPause() {
        // A delay above 60 s is not a pause: an open stream is watched for 120 s of silence, while
        // pauses stop growing at 60 s. The list must not be empty here, so the bridge has to be
        // started first.
        EXPECT_TRUE(waitUntil([&] { return clock.delays.last() <= 60s; }));
        const milliseconds pause = clock.delays.last();
        clock.advance(pause);
        return pause;
    }
    // Posts only once a stream is open. Since the reply has to arrive, it also serves as a marker
    // behind messages that should yield nothing.
    void expectReply(const QString &key) {
        ASSERT_TRUE(waitUntil([&] { return server.openStreams() == 1; }));
        server.post("t-r", "deny " + key);
        ASSERT_TRUE(waitUntil([&] { return replies.contains('-' + key); }));
    }
};

TEST_F(PhoneBridgeTest, SpeaksInTheClearOnlyWithinTheOwnNetwork) {
    for (const char *address :
         {"https://ntfy.example", "http://localhost:8", "http://127.0.0.1:8", "http://[::1]:8",
          "http://192.168.1.4", "http://172.31.0.1", "http://nas", "http://nas.local/"})
        EXPECT_TRUE(PhoneBridge::isServer(QUrl(address))) << address;
    for (const char *address : {"", "ntfy.example", "http://ntfy.example", "http://8.8.8.8",
                                "http://172.32.0.1", "http://192.168.1.4.example", "ftp://nas"})
        EXPECT_FALSE(PhoneBridge::isServer(QUrl(address))) << address;
}

TEST_F(PhoneBridgeTest, OnlyTheWordsOfTheButtonsAreReplies) {
    // The slash at the end must not spoil the paths built from the address.
    bridge.start(server.address() + '/', "t");
    expectReply("first");
    // A capital letter, a missing key, a second word and an unknown verb each make a message void.
    // Several spaces before the key do not, so only "+e" comes out of these five.
    for (const char *message : {"Allow a", "allow", "allow b c", "yes d", "allow   e"})
        server.post("t-r", message);
    // Right words on the wrong topic: replies count on "t-r" alone.
    server.post("t", "allow f");
    server.keepAlive();
    expectReply("last");
    EXPECT_EQ(replies, QStringList({"-first", "+e", "-last"}));
}

TEST_F(PhoneBridgeTest, AServerThatRefusesIsAskedLessAndLessOften) {
    server.status = 429;
    bridge.start(server.address(), "t");
    // The pause doubles from 2 s and is capped, so 60 s follows 32 s instead of 64 s.
    for (const milliseconds pause : {2s, 4s, 8s, 16s, 32s, 60s, 60s})
        EXPECT_EQ(sitOutPause(), pause);
    EXPECT_FALSE(runTask(bridge.publish(NtfyMessage::note("t", "a", "b"), server.address())));

    server.status = 200;
    // The attempt begun by the last pause may have met either status. If it was refused, advancing
    // 60 s starts the next one; if the stream is open, 60 s is too short to count as silence.
    ASSERT_TRUE(waitUntil([&] { return server.openStreams() == 1 || clock.delays.last() == 60s; }));
    clock.advance(60s);
    expectReply("back");
}

TEST_F(PhoneBridgeTest, AStreamThatFallsSilentIsOpenedAnew) {
    bridge.start(server.address(), "t");
    for (const char *key : {"a", "b", "c"}) {
        expectReply(key);
        // Three rounds make 357 s, far beyond 120 s, yet the stream is opened once: each message
        // starts the count of silence afresh.
        clock.advance(119s);
    }
    EXPECT_EQ(server.openings, 1);
    // Completes 120 s since the last message, 119 + 1, and the stream is given up.
    clock.advance(1s);
    EXPECT_EQ(sitOutPause(), 2s);
    ASSERT_TRUE(waitUntil([&] { return server.openings == 2; }));
    expectReply("d");

    // Starting with an unusable address still ends the stream that was open.
    bridge.start("not an address", "t");
    EXPECT_TRUE(waitUntil([&] { return server.openStreams() == 0; }));
    EXPECT_FALSE(runTask(bridge.publish("{}", "not an address")));
}

TEST(NtfyMessage, WhatCannotBeSeenThereCannotBeAllowedThere) {
    const auto canBeAllowed = [](const QString &message) {
        return NtfyMessage::Permission{.message = message}.canBeAllowed();
    };
    EXPECT_TRUE(canBeAllowed("cd shop\n\nnpm test"));
    // The line breaks, like the spaces below, would push the second command out of sight, so the
    // user would allow something unseen.
    EXPECT_FALSE(canBeAllowed("npm test" + QString(40, '\n') + "npm run upload"));
    EXPECT_FALSE(canBeAllowed("npm test" + QString(400, ' ') + "; npm run upload"));
}

TEST(NtfyMessage, ALongMessageIsCutBetweenCharacters) {
    // Three emoji of 4 bytes and two joiners of 3 bytes.
    const QString family = "\U0001F468\u200D\U0001F469\u200D\U0001F467"; // 18 bytes
    const QByteArray note = NtfyMessage::note("t", "a", family.repeated(500));
    // 110 families take 1980 bytes and the ellipsis 3 more; one more family would make 2001. No
    // family is split, though a cut at a joiner would still be valid UTF-8.
    EXPECT_EQ(QJsonDocument::fromJson(note)["message"].toString(), family.repeated(110) + "…");
}

} // namespace
