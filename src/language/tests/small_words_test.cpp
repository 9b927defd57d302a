/*
 * Puts each polite beginning of the vocabulary before requests for a change of text, a correction
 * of a drawing and an action on the screen, and expects all three recognizers to see through it.
 */
#include "language/vocabulary/small_words.h"

#include <gtest/gtest.h>

#include "language/drawing_feedback.h"
#include "language/screen_request.h"
#include "language/text_request.h"

using namespace vebo;

TEST(SmallWords, CourtesyMakesNoOtherRequest) {
    for (const V::Phrase beginning : V::politeBeginnings) {
        const QString polite =
            QString::fromLatin1(beginning.data(), qsizetype(beginning.size())) + ' ';
        EXPECT_TRUE(TextRequest::change(polite + "make it shorter")) << beginning;
        // Here the beginning stands after "No, " and not at the start.
        EXPECT_TRUE(DrawingFeedback::parse("No, " + polite + "make it red")) << beginning;
        EXPECT_EQ(ScreenRequest::kind(polite + "apri il menu, grazie"), ScreenRequest::Kind::act)
            << beginning;
    }
}
