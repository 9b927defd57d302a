/*
 * Checks how a model's reply is split into the words to speak and the spots to point at, and how
 * its coordinates, which run from 0 to 1000 from the top left, are turned into those of a display
 * whose y grows upwards, and back.
 */
#include "screen/perceive/grounding.h"

#include <gtest/gtest.h>

namespace vebo {
namespace {

TEST(Grounding, FindsTheSentenceAndTheSpots) {
    using enum StepAction;
    const struct {
        const char *reply;
        // What the reply must give, in order. A point past 1000, such as [1200, 50], gives way to
        // the centre of its box: 100 to 300 and 200 to 400 make (200, 300).
        QList<GroundedSpot> spots;
    } cases[] = {
        {R"(Here. {"point_2d": [500, 300], "label": "Save"})", {{{500, 300}, {}, "Save", look}}},
        {R"(Here. [ {"point_2d": [1, 2], "action": "SCRIVI"} ])", {{{1, 2}, {}, {}, type}}},
        {R"(Here. {"point_2d": [1200, 50], "box_2d": [100, 200, 300, 400], "action": 3})",
         {{{200, 300}, QRectF(100, 200, 200, 200), {}, click}}},
        {R"(Here. {"box_2d": [300, 200, 100, 400]})", {}},
        {R"(Here. {"id": "[7]"})", {{{}, {}, {}, look, 7}}},
        {R"(Here. {"id": true, "element": "12a", "mark": 14.9})", {{{}, {}, {}, look, 14}}},
        {R"(Here. {"id": 1e30})", {{{}, {}, {}, look, 1'000'000'000}}},
        {R"(Here. {"steps": [{"id": 1}, {}, {"id": 2, "action": "Hover"}]})",
         {{{}, {}, {}, click, 1}, {{}, {}, {}, move, 2}}},
        {R"(Here. {"steps": [{"id": 1}, "then"]})", {}},
    };
    for (const auto &[reply, spots] : cases) {
        const GroundedReply parsed = Grounding::parse(reply);
        EXPECT_EQ(parsed.spoken, "Here.") << reply;
        EXPECT_EQ(parsed.spots, spots) << reply;
    }
    // Seven steps go in, but no more than five spots come out.
    const QString seven = QString(R"({"id": 1},)").repeated(6) + R"({"id": 1})";
    EXPECT_EQ(Grounding::parse(R"({"steps": [)" + seven + "]}").spots.size(), 5);
}

TEST(Grounding, BrokenJsonStillGivesItsLastPoint) {
    EXPECT_EQ(Grounding::parse(R"({"steps": [{"point_2d": [1, 2]}, {"point_2d": [10.5, 20)").spots,
              (QList<GroundedSpot>{{.point = {10.5, 20}}}));
}

TEST(Grounding, ModelsCountFromTheTopLeftOfTheirDisplay) {
    const QRectF display(-1000, 100, 1000, 500);
    const QRectF topLeftQuarter(-1000, 350, 500, 250);
    EXPECT_EQ(Grounding::normalizedRect(topLeftQuarter, display), QRectF(0, 0, 500, 500));
    EXPECT_EQ(Grounding::screenRect({0, 0, 500, 500}, display), topLeftQuarter);
    // x is -1000 + 250 / 1000 · 1000 = -750; a y of 1000 is the lower edge, which lies at 100.
    EXPECT_EQ(Grounding::screenPoint({250, 1000}, display), QPointF(-750, 100));
}

} // namespace
} // namespace vebo
