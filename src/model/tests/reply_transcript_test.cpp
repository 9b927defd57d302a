/*
 * Feeds the events of an agent to a ReplyTranscript and checks the items it builds. An item holds
 * a number counted from 1, its kind, its text and, for a tool, the name.
 */
#include "model/jobs/run_view_model.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(ReplyTranscript, GrowsATextUntilSomethingElseHappens) {
    using enum ReplyTranscript::Item::Kind;
    struct Case {
        const char *name;
        QList<AIEvent> events;
        QList<ReplyTranscript::Item> items;
        bool isGrowing;
    };
    // A TextDelta adds to the growing text, a StreamText replaces it and lets it grow on, and a
    // Text replaces it and closes it. So after the Text “b” the piece “c” starts an item of its
    // own. The events of the last row leave even isGrowing as it was.
    const Case cases[] = {
        {"the whole text takes the place of its pieces",
         {ai::TextDelta{"Hel"}, ai::TextDelta{"lo"}, ai::Text{"Hello!"}},
         {{1, text, "Hello!"}},
         false},
        {"a text that is read again and again",
         {ai::StreamText{"He"}, ai::StreamText{"Hello"}},
         {{1, text, "Hello"}},
         true},
        {"a tool ends the text",
         {ai::TextDelta{"a"}, ai::Tool{"Bash", "ls"}, ai::TextDelta{"b"}},
         {{1, text, "a"}, {2, tool, "ls", "Bash"}, {3, text, "b"}},
         true},
        {"a note ends the text",
         {ai::TextDelta{"a"}, ai::Note{"n"}, ai::Text{"b"}, ai::TextDelta{"c"}},
         {{1, text, "a"}, {2, note, "n"}, {3, text, "b"}, {4, text, "c"}},
         true},
        {"the end adds nothing",
         {ai::Started{}, ai::TextDelta{"a"}, ai::Finished{"b"}, ai::Failed{"c"}, JobUsage{}},
         {{1, text, "a"}},
         true},
    };
    for (const Case &c : cases) {
        ReplyTranscript transcript;
        for (const AIEvent &event : c.events)
            transcript.apply(event);
        EXPECT_EQ(transcript.items, c.items) << c.name;
        EXPECT_EQ(transcript.isGrowing, c.isGrowing) << c.name;
    }
}

TEST(ReplyTranscript, ItsPlainTextIsWhatTheAgentWrote) {
    ReplyTranscript transcript;
    // A note is an item but no text of the agent. Tools are likewise left out of plainText(),
    // which puts a blank line between the texts.
    transcript.apply(ai::Note{"queued"});
    EXPECT_FALSE(transcript.hasText());
    transcript.apply(ai::Text{"a"});
    transcript.apply(ai::Tool{"Bash", "ls"});
    transcript.apply(ai::Text{"b"});
    EXPECT_TRUE(transcript.hasText());
    EXPECT_EQ(transcript.plainText(), "a\n\nb");
}
