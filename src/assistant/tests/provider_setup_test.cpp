/*
 * Leads through connecting online brains with copied or pasted keys, and checks how a key is
 * recognised, who gets to see it and where it is kept. A copy goes from the desktop double to the
 * setup card, which tests the key with the fake provider and shows the result; a paste ends in a
 * provider's note instead. answers() sets what the provider will reply, so it comes before the
 * copy. The recorded requests then tell which hosts have seen a key. The last tests install a
 * program and download the local model.
 */
#include "assistant/tests/assistant_fixture.h"
#include "model/notch/notch.h"
#include "model/providers/provider_catalog.h"
#include "model/state/brains_state.h"
#include "model/state/setup_state.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

using State = SetupCard::State;
using Mood = MemoryKeychain::Mood;

const QString geminiKey = "AQ." + QString("Ab8_").repeated(12);
const QString groqKey = "gsk_" + QString("a1").repeated(24);
// 32 characters without a mark of their own: Cloudflare's card takes them for an account, Groq's
// card for a doubtful key.
const QString account = QString("0123456789abcdef").repeated(2);
const QString cloudflareToken = "cfut_" + QString("Ab9").repeated(16);
// This beginning doesn't point to one provider, so a card asks for a second copy before it tests
// the key.
const QString plainKey = "sk-abc-0123456789abcdefgh";

struct ProviderSetup : AssistantTest {
    // Owned by the assistant, which gets it in restartWith(); the pointer holds only until the
    // next restart.
    MemoryKeychain *keychain = nullptr;

    ProviderSetup() {
        // The settings are shared by the whole process, so the models of an earlier test have to
        // go.
        Settings::shared().setFreeModels({});
        restartWith({});
    }
    void restartWith(const QMap<QString, QString> &stored) {
        keychain = new MemoryKeychain(clock);
        keychain->stored = stored;
        restart(std::unique_ptr<KeychainStore>(keychain));
    }

    SetupActions &setup() { return *model.actions<SetupActions>(); }
    void answers(const char *provider, const QStringList &manners) {
        providers.setManners(QUrl(ProviderCatalog::entry(provider)->baseURL).host(), manners);
    }
    /// The hosts that have seen this key.
    QStringList gotKey(const QString &key) const {
        QStringList hosts;
        for (const FakeProvider::Request &request : providers.requests)
            if (request.head.contains(key.toUtf8()))
                hosts += request.host;
        return hosts;
    }

    void startAt(const QString &provider) {
        setup().startProviderSetup();
        // Skips card by card until the name fits. After the last one there is no card, and value()
        // throws, so a misspelt name can't loop for ever.
        while (!card().provider.startsWith(provider))
            setup().skipProviderSetup();
        // Drops the notes of the pages that opened on the way.
        desktop->takeNotes();
    }
    SetupCard card() const { return model.setup().setupCard().value(); }
    /// What the card says once it has dealt with this copy.
    QString copied(const QString &text) {
        desktop->copy(text);
        // A text that isn't tested never brings the card into this state, and the wait ends at
        // once.
        EXPECT_TRUE(waitUntil([&] { return card().state != State::testing; }));
        return card().status;
    }
    QString pasted(const QString &provider, const QString &text) {
        // Set directly and not with copy(), so that only the paste brings in the key.
        desktop->clipboard = text;
        setup().pasteProviderKey(provider);
        EXPECT_TRUE(waitUntil(
            [&] { return model.brains().providerNotes()[provider] != "Testing the key…"; }));
        return model.brains().providerNotes()[provider];
    }
};

TEST_F(ProviderSetup, ACopiedKeyAnswersTheNextQuestionAlsoAfterARestart) {
    answers("gemini", {"answer"});
    desktop->clipboard = groqKey;
    setup().startProviderSetup();
    EXPECT_EQ(desktop->takeNotes(), QStringList("open https://aistudio.google.com/apikey"));
    EXPECT_EQ(copied("hello"), "That doesn't look like a key: copy the Google Gemini key (AIza…).");
    // Spaces and line breaks around a key are no part of it.
    EXPECT_EQ(copied(' ' + geminiKey + '\n'), "Google Gemini connected ✓");
    // The card shows its success for a moment; after 1.6 s the next provider is up.
    clock.advance(1600ms);
    EXPECT_EQ(std::tuple(card().provider, card().index, card().total), std::tuple("Groq", 2, 11));
    EXPECT_EQ(gotKey(groqKey), QStringList()) << "it lay there before";
    setup().stopProviderSetup();
    EXPECT_FALSE(model.notch().isExpanded() || model.notch().isPinned() ||
                 model.setup().setupCard());

    // The second round runs after a restart with the same stored keys, so the key must then come
    // from the keychain.
    for (int launch = 0; launch < 2; ++launch) {
        providers.requests.clear();
        assistant->handleUtterance("why is the sky blue");
        EXPECT_TRUE(waitUntil([&] { return !voice->asked.empty(); }));
        EXPECT_EQ(gotKey(geminiKey), QStringList("generativelanguage.googleapis.com"));
        restartWith(QMap(keychain->stored));
    }
    EXPECT_FALSE(VeboFiles::read(VeboFiles::path("settings.json"))->contains(geminiKey.toUtf8()));
}

TEST_F(ProviderSetup, AKeyGoesOnlyToItsOwnProvider) {
    // The keychain now holds plainKey as the key of zai, which is why other providers refuse it
    // below.
    restartWith({{"zai", plainKey}});
    answers("groq", {"answer"});
    startAt("Google");
    // The beginning of the key decides and not the card that is open. Groq is connected, and
    // Gemini then still has its turn, now as number 2.
    EXPECT_EQ(copied(groqKey), "Groq connected ✓");
    clock.advance(1600ms);
    EXPECT_EQ(std::pair(card().provider, card().index), std::pair(QString("Google Gemini"), 2));

    setup().skipProviderSetup();
    providers.requests.clear();
    // None of the three belongs to the card that is open now or to requesty, so each is refused
    // before any host gets to see it.
    for (const QString &key : {geminiKey, groqKey, plainKey}) {
        EXPECT_TRUE(copied(key).startsWith("That doesn't look like a key")) << qPrintable(key);
        EXPECT_TRUE(pasted("requesty", key).startsWith("That doesn't look like a key"));
        EXPECT_EQ(gotKey(key), QStringList());
    }
    // A token with another beginning or a mere phrase is refused by its form, without a request.
    const std::pair<const char *, QString> foreign[] = {
        {"requesty", "ghp_0123456789abcdefghij"},
        {"requesty", "correct horse battery staple"},
        {"groq", "correct-horse-battery-staple-9"},
        {"groq", "tok_0123456789abcdefghij"},
    };
    for (const auto &[provider, text] : foreign) {
        EXPECT_TRUE(pasted(provider, text).startsWith("That doesn't look like a key"));
        EXPECT_EQ(gotKey(text), QStringList());
    }
}

TEST_F(ProviderSetup, APasswordIsNoKeyUnlessTheUserSaysSo) {
    const QString password = "correct-horse-battery-9";
    answers("gemini", {"answer"});
    answers("groq", {"401"});
    startAt("Google");
    desktop->isClipboardSecret = true;
    // For a text that is marked as secret, not even a second copy counts as a yes. A key with a
    // clear beginning is taken all the same.
    for (int copy = 0; copy < 2; ++copy)
        EXPECT_TRUE(copied(password).startsWith("That doesn't look like a key"));
    EXPECT_EQ(copied(geminiKey), "Google Gemini connected ✓") << "also from a password manager";
    clock.advance(1600ms);

    desktop->isClipboardSecret = false;
    const QString doubt = "Is that the Groq key (gsk_…)? Copy it again and I'll test it.";
    // Only two copies of the same text in a row count as a yes. The account in between starts this
    // anew, so the password is asked about twice, and only its third copy goes to Groq.
    EXPECT_EQ(copied(password), doubt);
    EXPECT_EQ(copied(account), doubt) << "many keys look like that";
    EXPECT_EQ(copied(password), doubt);
    EXPECT_EQ(gotKey(password), QStringList());
    EXPECT_TRUE(copied(password).startsWith("Groq says the key isn't valid"));
}

TEST_F(ProviderSetup, BehindAClosedNotchOnlyAKeyCounts) {
    answers("groq", {"answer"});
    startAt("Groq");
    model.notch().collapse();
    clock.advance(1s);
    // With the card out of sight nobody would see a question, so a doubtful text changes nothing,
    // even when copied twice.
    for (int copy = 0; copy < 2; ++copy)
        EXPECT_EQ(copied("correct-horse-battery-9"), "Waiting for you to copy the key…");
    EXPECT_FALSE(model.notch().isExpanded());
    model.notch().tapNotch();
    EXPECT_TRUE(model.notch().showsSetupCard());

    model.notch().collapse();
    EXPECT_EQ(copied(groqKey), "Groq connected ✓");
    clock.advance(1600ms);
    EXPECT_TRUE(model.notch().showsSetupCard());
    model.notch().collapse();
    desktop->takeNotes();
    // Behind a closed notch the setup ends after a quarter of an hour, where an open one would go
    // on to the next provider.
    clock.advance(15min);
    EXPECT_FALSE(model.setup().providerSetupActive());
    EXPECT_EQ(desktop->takeNotes(), QStringList()) << "no pages for somebody who has left";
}

TEST_F(ProviderSetup, JoinsAccountAndTokenInAnyOrder) {
    answers("cloudflare", {"answer"});
    // The list of accounts is refused, so the account can't be looked up with the token and both
    // halves have to be copied.
    providers.setManners("api.cloudflare.com/accounts", {"403"});
    startAt("Cloudflare");
    EXPECT_TRUE(copied(account).startsWith("Got the Account ID ✓"));
    EXPECT_EQ(copied(cloudflareToken), "Cloudflare Workers AI connected ✓");

    setup().removeProviderKey("cloudflare");
    // This time another provider's card is open: both halves are recognised there too, and joined.
    startAt("Google");
    EXPECT_TRUE(copied(cloudflareToken).startsWith("Got the token ✓"));
    EXPECT_EQ(copied(account), "Cloudflare Workers AI connected ✓");
    // The account stands first, although the token was copied first.
    EXPECT_EQ(keychain->stored["cloudflare"], account + ':' + cloudflareToken);
}

TEST_F(ProviderSetup, WaitsForAStepInTheAccountAndConnectsByItself) {
    providers.refusal = "join our channel";
    answers("nararouter", {"402"});
    startAt("NaraRouter");
    EXPECT_TRUE(copied(plainKey).startsWith("Is that the NaraRouter key"));
    // The second copy confirms the key. The provider turns it down with 402, so the card shows
    // what is left to do in the account and opens the page for it.
    EXPECT_EQ(copied(plainKey), "In Telegram press “Join”, then go to step 2.");
    EXPECT_EQ(card().accountSteps.size(), 2);
    EXPECT_EQ(desktop->takeNotes(), QStringList("open https://t.me/bynara_ai"));
    EXPECT_TRUE(copied(plainKey).contains("asks: “join our channel”"));
    EXPECT_EQ(desktop->takeNotes(), QStringList()) << "the step opens once";

    answers("nararouter", {"answer"});
    // Nothing is copied here: the key from before is tested again by itself, and connects now that
    // the provider accepts it.
    clock.advance(15s);
    EXPECT_TRUE(waitUntil([&] { return card().status == "NaraRouter connected ✓"; }));
}

TEST_F(ProviderSetup, StopEndsTheWalkthroughAndKeepsAGoodKey) {
    answers("nararouter", {"answer"});
    const ScreenGuide &guide = assistant->services().guide;
    startAt("NaraRouter");
    setup().runAccountStep(1);
    copied(plainKey);
    // Doesn't wait as copied() would, so the stop below can come while the key is still being
    // tested. A good key is stored all the same, but the card must not return.
    desktop->copy(plainKey);
    setup().stopProviderSetup();
    clock.advance(3500ms);
    EXPECT_FALSE(guide.isWalking());
    EXPECT_TRUE(waitUntil([&] { return keychain->stored.contains("nararouter"); }));
    clock.advance(2s);
    EXPECT_FALSE(model.setup().setupCard());

    // The same steps without the early stop: after 3.5 s the guide is walking, so the check above
    // wasn't merely made too soon.
    setup().removeProviderKey("nararouter");
    startAt("NaraRouter");
    setup().runAccountStep(1);
    clock.advance(3500ms);
    EXPECT_TRUE(guide.isWalking());
    setup().stopProviderSetup();
    EXPECT_FALSE(guide.isWalking());
}

TEST_F(ProviderSetup, MovesOnAfterAQuarterOfAnHourAndSumsUp) {
    answers("gemini", {"answer"});
    startAt("Google");
    copied(geminiKey);
    clock.advance(1600ms);
    clock.advance(899s);
    // A copy that is no key doesn't prolong the wait: 899 s and 1 s make the quarter of an hour,
    // and the card goes from number 2 to number 3.
    copied("hello");
    EXPECT_EQ(card().provider, "Groq");
    clock.advance(1s);
    EXPECT_EQ(card().index, 3);
    while (model.setup().setupCard())
        setup().skipProviderSetup();
    EXPECT_EQ(model.notch().toast()->text, "Done: 1 free model connected.");
    EXPECT_FALSE(model.setup().providerSetupActive());
}

TEST_F(ProviderSetup, APastedKeyThatFailsSaysWhyAndTheOldOneStays) {
    restartWith({{"groq", "the old one"}});
    // The provider repeats the key in its refusal. The note has to show "…" in its place, as in
    // the fourth case below.
    providers.refusal = "no such key as " + groqKey;
    // The first text has 15 characters, too few for a key. The second has a line break inside and
    // is refused whole, not cut at the break. In the last the provider accepts the key, but it
    // can't be saved.
    const struct {
        QString text;
        const char *manner;
        Mood keyring;
        const char *note;
    } cases[] = {
        {"fifteen letters", "answer", Mood::works, "Copy the key first, then press Paste"},
        {groqKey + "\nHost: x", "answer", Mood::works,
         "That doesn't look like a key: copy the Groq key (gsk_…)."},
        {groqKey, "401", Mood::works, "Groq says the key isn't valid: copy another or press Skip."},
        {groqKey, "500", Mood::works,
         "I can't check it (no such key as …): copy it again or press Skip."},
        {groqKey, "answer", Mood::refuses, "Can't save the key: the keyring is locked or missing."},
    };
    for (const auto &[text, manner, keyring, note] : cases) {
        answers("groq", {manner});
        keychain->mood = keyring;
        EXPECT_EQ(pasted("groq", text), note);
        // Holds for each case: a new key replaces the old one only when it has been both accepted
        // and stored.
        EXPECT_EQ(keychain->key("groq"), "the old one");
        EXPECT_FALSE(Settings::shared().freeModels().contains("groq"));
    }
    // The keyring still refuses, as in the last case, so removing fails as well and has to say so.
    setup().removeProviderKey("groq");
    EXPECT_TRUE(model.brains().providerNotes()["groq"].startsWith("Can't remove the key"));
}

TEST_F(ProviderSetup, GivesUpOnAProviderThatNeverAnswers) {
    bool hasStalled = false;
    providers.onStall = [&] { hasStalled = true; };
    answers("zai", {"answer", "stall"});
    startAt("Z.ai");
    copied(plainKey);
    // The second copy starts the test of the key. copied() would wait for its end, which comes
    // only when the clock is moved below.
    desktop->copy(plainKey);
    ASSERT_TRUE(waitUntil([&] { return hasStalled; }));
    // After 45 s without an answer the test is given up, and the card asks for another copy.
    clock.advance(45s);
    EXPECT_EQ(card().status, "I can't check it (no answer): copy it again or press Skip.");
}

TEST_F(ProviderSetup, AMissingProgramComesFromItsMakersPageAndSignsInInATerminal) {
    UserPrograms::remove("agy");
    // One action with two results: without the program its maker's page opens, with it a terminal
    // in the home folder runs it.
    const auto done = [&] {
        setup().installCLI("antigravity");
        EXPECT_TRUE(waitUntil([&] { return !desktop->notes.isEmpty(); }));
        return desktop->takeNotes().join('|');
    };
    EXPECT_EQ(done(), "open https://antigravity.google");
    UserPrograms::install("agy", "");
    EXPECT_EQ(done(), QString("terminal %1 %1/.local/bin/agy").arg(QDir::homePath()));
    // Signing in happens outside Vebo, so within this time it has to look again by itself and find
    // the program ready.
    clock.advance(15s);
    EXPECT_TRUE(waitUntil([&] {
        return assistant->services().brains.health().statuses().cli["antigravity"].isReady();
    }));
    UserPrograms::remove("agy");
}

TEST_F(ProviderSetup, DownloadsTheLocalModelOnceAndTellsWhenThatBreaks) {
    // 9 of 10 gives the fraction 0.9 awaited below, which shows that this line has been read.
    const QString most = R"({"status": "pulling", "digest": "a", "total": 10, "completed": 9})";
    modelServer.pullLines = {most, "wait", "cut"};
    int waits = 0;
    modelServer.onWait = [&] { ++waits; };
    setup().pullBrainModel();
    // Asked again while the first download is running, it must not open a second connection.
    setup().pullBrainModel();
    ASSERT_TRUE(waitUntil([&] { return model.brains().pullFraction() == 0.9 && waits > 0; }));
    EXPECT_EQ(modelServer.open(), 1);
    // Lets the server go on from "wait" to "cut": the download breaks off, the fraction goes and a
    // toast tells of it.
    modelServer.goOn();
    ASSERT_TRUE(waitUntil([&] { return !model.brains().pullFraction(); }));
    EXPECT_EQ(model.notch().toast()->text, "Download failed");

    // The failure doesn't block another try, which this time runs to its end.
    modelServer.pullLines = {most, R"({"status": "success"})"};
    setup().pullBrainModel();
    EXPECT_TRUE(waitUntil([&] { return model.brains().brainReady(); }));
}

} // namespace
