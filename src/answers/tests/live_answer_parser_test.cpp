#include "answers/live_answer_parser.h"

#include <gtest/gtest.h>

#include "base/enum_names.h"

using namespace vebo;

TEST(LiveAnswerParser, TellsHeadersFromTheAnswerAsEarlyAsItCan) {
    // "|" stands between the pieces, and between what each of them, and then the end, gives.
    const std::pair<QString, QString> cases[] = {
        {"TOP|IC: Biologia\n|QUESTION: Cos'è?\nLa|\n mitosi",
         "|topic(Biologia)|question(Cos'è?)answer(La)|answer(\n mitosi)|"},
        {"**Argomento:** Storia\n\n domanda: chi era\n", "topic(Storia)question(chi era)|"},
        {"TOPIC:\n| Sì", "|answer(Sì)|"},
        {"SKIP\n|more", "skip()||"},
        {"SK|IP", "||skip()"},
        {"TOPIC: x\nSkip.", "topic(x)|skip()"},
        {"D|ieci", "|answer(Dieci)|"},
        {"D", "|answer(D)"},
        {"Topic: Storia", "|topic(Storia)"},
        {"La mitosi\nTOPIC: no", "answer(La mitosi\nTOPIC: no)|"},
        {" \n ", "|"},
    };
    const auto written = [](const QList<LiveAnswerParser::Event> &events) {
        QString text;
        for (const auto &event : events)
            text += enumName(event.kind) + '(' + event.text + ')';
        return text;
    };
    for (const auto &[stream, expected] : cases) {
        LiveAnswerParser parser;
        QString events;
        for (const QString &piece : stream.split('|'))
            events += written(parser.feed(piece)) + '|';
        events += written(parser.finish());
        EXPECT_EQ(events.toStdString(), expected.toStdString());
    }
}
