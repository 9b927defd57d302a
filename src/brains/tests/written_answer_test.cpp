/*
 * Tests which answers hold something to be read: WrittenAnswer::of gives back those with code
 * blocks, tables, lists of several points or links, and an empty string for plain talk.
 */
#include "brains/written_answer.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(WrittenAnswer, HoldsWhatIsThereToBeRead) {
    // A dash within a sentence or a single point makes no list, and a closing block of actions is
    // no part of what is given back.
    const struct {
        QString answer, written;
    } cases[] = {
        {"Rome. It's hot - 30 degrees.", ""},
        {"Use this:\n```sh\nls\n```\nBye", "Use this:\n```sh\nls\n```\nBye"},
        {"```\nls\n```", "```\nls\n```"},
        {"```\na = []\n```\n\n```\nb\n```", "```\na = []\n```\n\n```\nb\n```"},
        {"| a | b |\n|---|---|\n| 1 | 2 |", "| a | b |\n|---|---|\n| 1 | 2 |"},
        {"You need:\n1. flour\n2. water", "You need:\n1. flour\n2. water"},
        {"- One thing", ""},
        {"Run this:\n~~~\nls\n~~~", "Run this:\n~~~\nls\n~~~"},
        {"Read [the manual](https://a.example/b).", "Read [the manual](https://a.example/b)."},
        {"Done. ```json\n{\"actions\": [{\"tool\": \"t\"}]}\n```", ""},
        {"Run `ls`:\n- a\n- b\n{\"actions\": []}", "Run `ls`:\n- a\n- b"},
    };
    for (const auto &[answer, written] : cases)
        EXPECT_EQ(WrittenAnswer::of(answer), written);
}
