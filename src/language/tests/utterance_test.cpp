/*
 * Checks how a sentence is cut twice, into normalized words for matching and into the original
 * words with their signs. originIndex ties the two together, so that a range of matched words can
 * be given back as it was written. The indices handed to original and name count the normalized
 * words.
 */
#include "language/utterance.h"

#include <gtest/gtest.h>

namespace vebo {

TEST(Utterance, wordsKnowWhereTheyComeFrom) {
    const Utterance utterance(u"Scrivi … l’ora\tdi\u00A0Nicolò!");
    EXPECT_EQ(utterance.words,
              std::vector<QStringView>({u"scrivi", u"l", u"ora", u"di", u"nicolo"}));
    EXPECT_EQ(utterance.originalWords,
              std::vector<QStringView>({u"Scrivi", u"…", u"l’ora", u"di", u"Nicolò!"}));
    // "l’ora" gives two words, both with index 2; index 1 is missing because "…" holds no word.
    EXPECT_EQ(utterance.originIndex, std::vector<qsizetype>({0, 2, 2, 3, 4}));
    EXPECT_TRUE(Utterance(u" ").originalWords.empty());
}

TEST(Utterance, knowsWordsWithoutTheirApostrophe) {
    // "Whats" and "dont" are cut where their apostrophe would stand, so each gives two words.
    const Utterance utterance(u"Whats Anna’s plan, dont");
    EXPECT_EQ(utterance.words,
              std::vector<QStringView>({u"what", u"s", u"anna", u"s", u"plan", u"don", u"t"}));
    // The end is exclusive: word 2 alone is "Anna", and the s after it is word 3.
    EXPECT_EQ(utterance.original(2, 3), u"Anna");
    // Word 1 is the s inside "Whats"; with no sign to cut at, the whole original word comes back.
    EXPECT_EQ(utterance.original(1), u"Whats Anna’s plan, dont");
}

TEST(Utterance, saysOnceWhatIsInsistedOnAndKeepsNames) {
    EXPECT_EQ(Utterance(u"No no, stop stop!").words, std::vector<QStringView>({u"no", u"stop"}));
    EXPECT_EQ(Utterance(u"duran duran").words, std::vector<QStringView>({u"duran", u"duran"}));
}

TEST(Utterance, originalText) {
    const Utterance greeting(u"Scrivi: «ciao».  Poi, l’ora!");
    EXPECT_EQ(greeting.original(0), u"Scrivi: «ciao». Poi, l’ora!");
    // The sign before the first word goes, those after the last one stay.
    EXPECT_EQ(greeting.original(1, 2), u"ciao».");
    EXPECT_EQ(greeting.original(4), u"l’ora!");
    // A reversed range is empty, like a start past the end, while an end too far stops at the last
    // word.
    EXPECT_EQ(greeting.original(2, 1), u"");
    EXPECT_EQ(greeting.original(4, 99), u"l’ora!");
    EXPECT_EQ(greeting.original(99), u"");
    EXPECT_EQ(Utterance().original(0), u"");
}

TEST(Utterance, aNameEndsInNoSignOfItsSentence) {
    const auto nameIn = [](QStringView text) { return Utterance(text).name(1).toStdString(); };
    for (const char16_t *const text :
         {u"buy milk.", u"buy milk!", u"buy “milk”.", u"buy (milk),", u"buy milk…", u"buy «milk»?"})
        EXPECT_EQ(nameIn(text), "milk");
    // Only signs at the very end go: brackets and commas inside stay, and so do "%" and the
    // apostrophe of "po’".
    EXPECT_EQ(nameIn(u"buy milk (two), C# and 50%."), "milk (two), C# and 50%");
    EXPECT_EQ(nameIn(u"compra il latte, un po’."), "il latte, un po’");
}

} // namespace vebo
