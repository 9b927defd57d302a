/*
 * Checks how an answer becomes something to be spoken. Cleaning takes code blocks, tool calls, the
 * addresses of links, emoji and Markdown signs out of a text. Splitting takes an answer in pieces
 * through feed, which hands out the sentences that are complete, and flush, which hands out the
 * rest.
 */
#include "language/spoken_text.h"

#include <gtest/gtest.h>

#include "language/sentence_splitter.h"

using namespace vebo;

TEST(SpokenText, LeavesOutWhatNobodyWantsToHear) {
    // Stars go only where they mark something: "**Rome**" loses them, "2**3" and "rm *.o" don't. A
    // code block or call that never closes is left out to the end, and so is what follows a closed
    // call, like "Bye".
    const struct {
        QString text, spoken;
    } cases[] = {
        {"", ""},
        {"Here it is:\n```sh\nls -l\n```\nThat's  all .", "Here it is: That's all."},
        {"Here it is. ```sh\nls", "Here it is."},
        {R"(Done. {"actions": [{"tool": "t", "args": {"a": "} \" ]"}}]} Bye)", "Done."},
        {R"(Done. [ {"tool": "t"}, {"b": 1} ])", "Done."},
        {"Wait {", "Wait"},
        {R"(Wait {"a": {)", "Wait"},
        {"Use {name} or [1] and `ls`\tnow , please", "Use {name} or [1] and ls now, please"},
        {"It's **Rome**, **“the city”** of ***753.***", "It's Rome, “the city” of 753."},
        {"2**3, 2 ** 3, rm **/*.o src/** **.c", "2**3, 2 ** 3, rm **/*.o src/** **.c"},
        {"In *The Hobbit*, *all* of it", "In The Hobbit, all of it"},
        {"2*3*4, 2 * 3 * 4, rm *.o a*.c *", "2*3*4, 2 * 3 * 4, rm *.o a*.c *"},
        {"## Bread\n* flour\n* water, #1 in C#", "Bread flour water, #1 in C#"},
        {"one\r\ntwo", "one\r\ntwo"},
        {"</think>\n- [Rome](https://a.it/b) is hot ☀️ 🔥👩‍💻\n| a | b "
         "|\n|---|---|\n5 "
         "- "
         "3",
         "Rome is hot 5 - 3"},
    };
    for (const auto &[text, spoken] : cases)
        EXPECT_EQ(SpokenText::clean(text), spoken);
}

TEST(SentenceSplitter, CutsAnswersHoweverTheyArrive) {
    const QString answer = "Pi is 3.14. Is it?!\n\n  Yes… it is\r\nas ever.\r\nSo";
    const QStringList sentences{"Pi is 3.14.", "Is it?!", "Yes…", "it is\r\nas ever.", "So"};
    // At size 1 the "3." arrives before its "14", so no cut may depend on where a piece ends.
    for (qsizetype size = 1; size <= answer.size(); ++size) {
        SentenceSplitter splitter;
        QStringList heard;
        for (qsizetype start = 0; start < answer.size(); start += size)
            heard += splitter.feed(answer.mid(start, size));
        // Gives "So", which no sign ends.
        heard.append(splitter.flush());
        EXPECT_EQ(heard, sentences) << "in pieces of " << size;
        // The first flush has to leave nothing behind.
        EXPECT_EQ(splitter.flush(), "");
    }
}

TEST(SentenceSplitter, WaitsForWhatFollowsAFullStop) {
    SentenceSplitter splitter;
    EXPECT_EQ(splitter.feed("All good. And y"), QStringList("All good."));
    // The held "And y" is joined with "ou?", which waits in turn, because nothing follows its
    // question mark yet.
    EXPECT_EQ(splitter.feed("ou?"), QStringList());
    EXPECT_EQ(splitter.flush(), "And you?");
}
