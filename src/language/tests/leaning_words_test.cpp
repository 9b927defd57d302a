#include "language/leaning_words.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

enum class Wish { none, takeBack, openIt, tryAgain, onceMore };

TEST(LeaningWords, TellWhatIsWantedOfTheThingBefore) {
    using enum Wish;
    for (const auto &[request, wish] : {
             std::pair("undo that", takeBack),
             {"No, undo that please", takeBack},
             {"could you undo the last change", takeBack},
             {"it was better before", takeBack},
             {"rimettila com'era", takeBack},
             {"non serve più, toglilo", takeBack},
             {"annulla l'ultima modifica", takeBack},
             {"undo the last commit", none},
             {"annulla il timer", none},
             {"open it", openIt},
             {"ok, aprilo per favore", openIt},
             {"open it in the browser", none},
             {"try again please", tryAgain},
             {"no, riprova", tryAgain},
             {"try again tomorrow", none},
             {"sorry, what did you say?", onceMore},
             {"ripeti per favore", onceMore},
             {"what did you say to Anna?", none},
         }) {
        const Request said(request);
        EXPECT_EQ(asksToTakeBack(said.words()), wish == takeBack) << request;
        EXPECT_EQ(asksToOpenIt(said.words()), wish == openIt) << request;
        EXPECT_EQ(asksToTryAgain(said.words()), wish == tryAgain) << request;
        EXPECT_EQ(asksOnceMore(said.words()), wish == onceMore) << request;
    }
}

} // namespace
