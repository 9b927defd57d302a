/*
 * Checks short requests that lean on something said or done before, such as "undo that" or "how
 * much longer". Each sentence becomes a Request, whose words go to one or more recognisers. The
 * tables pair real wishes with near misses that name a thing of their own, because those must be
 * left alone. Some recognisers also take a context with project names.
 */
#include "language/leaning_words.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

// One value for each of the four recognisers in the next test, and none for requests that all of
// them must refuse.
enum class Wish { none, takeBack, openIt, tryAgain, onceMore };

TEST(LeaningWords, TellWhatIsWantedOfTheThingBefore) {
    using enum Wish;
    // The first entry spells out std::pair because the element type is deduced from it; the others
    // can then be bare braces.
    for (const auto &[request, wish] : {
             std::pair("undo that", takeBack),
             {"undo the last commit", none},
             {"scrap tomorrow then", none},
             {"annulla il timer", none},
             {"open it", openIt},
             {"ok, aprilo per favore", openIt},
             {"open it in the browser", none},
             {"try again please", tryAgain},
             {"no, riprova", tryAgain},
             {"try again tomorrow", none},
             {"scrap the one tomorrow and set one for sunday at 10", none},
             {"sorry, what did you say?", onceMore},
             {"ripeti per favore", onceMore},
             {"come hai detto, scusa", onceMore},
             {"eh?", onceMore},
             {"sorry?", onceMore},
             {"no?", none},
             {"sorry", none},
             {"what did you say to Anna?", none},
         }) {
        const Request said(request);
        const auto back = wantedBack(said.words());
        // Each request goes to all four recognisers, so the table also proves that no two of them
        // claim the same sentence. Here only the presence of a wish counts; which one it is has
        // its own test below.
        EXPECT_EQ(back.has_value(), wish == takeBack) << request;
        EXPECT_EQ(asksToOpenIt(said.words()), wish == openIt) << request;
        EXPECT_EQ(asksToTryAgain(said.words()), wish == tryAgain) << request;
        EXPECT_EQ(asksOnceMore(said.words()), wish == onceMore) << request;
    }
}

TEST(LeaningWords, AskForNewsOfAnAgentAtWork) {
    // Says for which values of the last argument a request counts: always for both, whenNext only
    // for true, never for neither.
    enum Answer { never, whenNext, always };
    const ParseContext context{.projectNames = {"farm", "orto"}};
    // Naming an agent or a known project is enough: "any news from orto" counts either way. "how
    // much longer" names nobody and counts only with true. A name alone doesn't suffice, as "who
    // is claude monet" shows.
    for (const auto &[request, answer] : {
             std::pair("what is claude up to", always),
             {"how far is codex", always},
             {"has claude finished yet", always},
             {"why is claude so slow", always},
             {"any news from orto", always},
             {"a che punto è codex?", always},
             {"when will it be ready", whenNext},
             {"how much longer", whenNext},
             {"quando sarà pronto", whenNext},
             {"what's taking so long", whenNext},
             {"perché ci mette tanto", whenNext},
             {"how far is it to Rome", never},
             {"what is claude good at", never},
             {"quanto costa claude?", never},
             {"who is claude monet", never},
             {"what is claude monet painting", never},
             {"why is grass green", never},
             {"cosa sta facendo Marco", never},
         }) {
        const Request said(request);
        EXPECT_EQ(asksHowWorkGoes(said.words(), context, true), answer != never) << request;
        EXPECT_EQ(asksHowWorkGoes(said.words(), context, false), answer == always) << request;
    }
}

TEST(LeaningWords, DropACommitOrResumeWork) {
    using enum WorkWish;
    // The first entry wraps its wish in an optional, which lets later ones hold nullopt. A plain
    // "commit it" is no wish of this kind, whereas "commit it once it's done" is.
    for (const auto &[request, wish] :
         {std::pair("never mind the commit", std::optional(dropCommit)),
          {"lascia perdere il commit", dropCommit},
          {"don't commit after all", dropCommit},
          {"quando codex ha finito fai il commit", commitWhenDone},
          {"commit it once it's done", commitWhenDone},
          {"fermali tutti", stopAgents},
          {"ok riprendi", resume},
          {"let codex carry on", resume},
          {"the same in farm", doTheSame},
          {"riprendi la musica", std::nullopt},
          {"commit it", std::nullopt}})
        EXPECT_EQ(workWish(Request(request).words(), {}), wish) << request;
}

TEST(LeaningWords, TellWhatIsWantedBack) {
    using enum BackWish;
    // The verb alone decides between neighbours: "cancel that" is cancel, "forget that" is remove.
    // An added detail voids the wish: "rimettila com'era" restores, but "rimettila ma alle 8" asks
    // for a change and gives nothing.
    for (const auto &[request, wish] : {
             std::pair("no wait, undo that please", std::optional(undo)),
             {"take that back", undo},
             {"annulla l'ultima modifica", undo},
             {"it was better before", undo},
             {"cancel that", cancel},
             {"annullalo", cancel},
             {"redo it", redo},
             {"forget that", remove},
             {"delete it", remove},
             {"non serve più, toglilo", remove},
             {"bring it back", restore},
             {"rimettili", restore},
             {"rimettila com'era", restore},
             {"no, keep it", keep},
             {"never mind", waveOff},
             {"lascia stare", waveOff},
             // What they name, a brain finds
             {"scrap the lunch with Ada", std::nullopt},
             {"put the gym back", std::nullopt},
             {"rimettila ma alle 8", std::nullopt},
             {"la sveglia non mi serve più", std::nullopt},
         })
        EXPECT_EQ(wantedBack(Request(request).words()), wish) << request;
}

} // namespace
