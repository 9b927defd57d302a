/*
 * Checks by tables of Italian and English requests which ones LanePicker holds for simple actions
 * and which lane the others get.
 */
#include "brains/lane_picker.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(EasyGate, LetsSimpleActionsThrough) {
    // The last two cases mark the limit: twelve words may be easy, thirteen may not. Questions and
    // the bare name are refused.
    const struct {
        QString text;
        bool easy;
    } cases[] = {
        {"Vebo, apri Safari", true},
        {"vebo", false},
        {"Come apri un file", false},
        {"Perché suona?", false},
        {"quanto fa 7 per 8", true},
        {"how much is 7 times 8", true},
        {"quanto costa", false},
        {"apri a b c d e f g h i l m", true},
        {"apri a b c d e f g h i l m n", false},
    };
    for (const auto &[text, easy] : cases)
        EXPECT_EQ(LanePicker::mightBeEasy(text), easy) << qPrintable(text);
}

TEST(LanePicker, SendsWorkToTheThinkers) {
    // Length alone decides here: 22 words stay quick and the 23rd sends the request to the
    // thinkers.
    const QString words22 = QString("parola ").repeated(22);
    const struct {
        QString text;
        bool coding;
        Lane lane;
    } cases[] = {
        {"", true, Lane::think},
        {"che tempo fa", false, Lane::quick},
        {"Pianifica la settimana", false, Lane::think},
        {"my planning", false, Lane::quick},
        {"do this and, then, that", false, Lane::think},
        {words22, false, Lane::quick},
        {words22 + "ancora", false, Lane::think},
    };
    for (const auto &[text, coding, lane] : cases)
        EXPECT_EQ(LanePicker::lane(text, coding), lane) << qPrintable(text);
}
