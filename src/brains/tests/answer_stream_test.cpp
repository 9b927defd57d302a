/*
 * Checks that AnswerStream gives the same speech and the same kept text however an answer is cut
 * into pieces. Each case runs once for every piece size, which puts a cut inside markers, fences
 * and braces alike.
 */
#include "brains/answer_stream.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(AnswerStream, SpeaksTheWordsHoweverTheyArrive) {
    const struct {
        QString answer, spoken;
        // Cases with two values expect text() to return the answer unchanged, even where code or
        // actions aren't spoken.
        QString kept = answer;
    } cases[] = {
        {"Use `ls` [1] {a, b} now", "Use `ls` [1] {a, b} now"},
        {"Ciao, ecco ```json\n{", "Ciao, ecco"},
        {"Run:\n```sh\nls {\n```\nThat's all.", "Run:|That's all."},
        {"Two ~~~ls~~~\n| a | b |\n|---|---|\n | 1 | 2 |\n- that's all | `ls`",
         "Two|- that's all | `ls`"},
        {R"(Set {"a": "\"}"} there.)", "Set  there."},
        {R"(Sì {"actions": []} e poi)", "Sì"},
        {"Sì [ \n {\"actions\": []} ]", "Sì"},
        {"Twenty minutes. {actions: [{tool: 'timer'}]}", ""},
        {R"({"actions": []} Fatto.)", "Fatto."},
        {R"(Let me see. Twenty left. {"tool": "timer", "args": {}})", "Let me see."},
        {"... \n---\n", ""},
        {R"(Sure! <tool_call>{"name": "timer"}</tool_call>)", "Sure!"},
        {R"(<think>Hm. {"a <</think>Yes. 1 <2 <t)", "Yes.|1 <2 <t", "Yes. 1 <2 <t"},
        {"<think>Hm. And so", "", ""},
        {"<|channel|>analysis<|message|>Hm.<|end|><|start|>assistant<|channel|>final<|message|>"
         "Yes.",
         "Yes.", "Yes."},
        {"<|start|>assistant<|channel|>commentary to=functions.timer <|constrain|>json<|message|>"
         "{\"seconds\": 60}<|call|>",
         "", "timer{\"seconds\": 60}"},
        {"<|im_start|>assistant\nYes.<|im_end|>", "Yes.", "Yes."},
        {"Yes.<|im_end|>\n<|im_start|>user", "Yes.", "Yes.\n"},
        {"Yes. <|channel|>", "Yes.", "Yes. "},
    };
    for (const auto &[answer, spoken, kept] : cases) {
        // "Yes. <|channel|>" has 16 characters and so runs 16 times; in pieces of 5 it arrives as
        // 5, 5, 5 and 1.
        for (qsizetype size = 1; size <= answer.size(); ++size) {
            AnswerStream stream;
            QStringList heard;
            for (qsizetype start = 0; start < answer.size(); start += size)
                heard += stream.feed(answer.mid(start, size));
            // What was held back until the end of the answer comes out here.
            heard += stream.end();
            // The bar separates the pieces spoken, but some answers also contain bars of their
            // own.
            ASSERT_EQ(heard.join('|'), spoken) << "in pieces of " << size;
            ASSERT_EQ(stream.text(), kept) << "in pieces of " << size;
        }
    }
}
