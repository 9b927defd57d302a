/*
 * Pins down two measures with exact numbers: a similarity, which is the same in both directions,
 * and a score of a query against a candidate, which is not. Similarity minds case, while the score
 * finds "xcode" in "Xcode Beta".
 */
#include "language/fuzzy_matcher.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;

namespace vebo {

TEST(FuzzyMatcher, similarity) {
    const QString longText = u"abcdefghij"_s.repeated(10);
    // Similarity is 1 less the edits divided by the longer length: "kitten" to "sitting" takes 3
    // edits over 7. Lengths count visible characters, so the family emoji is one and a single edit
    // over two gives 0.5. Texts of a million characters only get 1 if equal, else 0.
    const std::tuple<QString, QString, double> cases[] = {
        {u""_s, u"abc"_s, 0},
        {u"abc"_s, u""_s, 0},
        {u"abc"_s, u"abc"_s, 1},
        {u"casa"_s, u"cosa"_s, 0.75},
        {u"Casa"_s, u"casa"_s, 0.75},
        {u"kitten"_s, u"sitting"_s, 1 - 3.0 / 7},
        {u"caffè"_s, u"caffe\u0300"_s, 1},
        {u"👨‍👩‍👧b"_s, u"👨‍👩‍👧c"_s, 0.5},
        // Longer than what is compared at once
        {longText, longText + u"xy"_s, 1 - 2.0 / 102},
        {longText, u'x' + longText.chopped(1), 0.98},
        {longText, longText.first(50), 0.5},
        // Too long to compare
        {QString(1'000'000, u'a'), QString(1'000'000, u'a'), 1},
        {QString(1'000'000, u'a'), QString(999'999, u'a'), 0},
    };
    for (const auto &[a, b, similarity] : cases) {
        EXPECT_DOUBLE_EQ(FuzzyMatcher::similarity(a, b), similarity) << qPrintable(a.left(40));
        EXPECT_DOUBLE_EQ(FuzzyMatcher::similarity(b, a), similarity) << qPrintable(b.left(40));
    }
}

TEST(FuzzyMatcher, scores) {
    // Direction matters: "notes" scores 0.95 against "notes app", but the reverse gets 5 / 8 =
    // 0.625.
    const std::tuple<QString, QString, double> cases[] = {
        {u"Visual Studio Code"_s, u"visualstudiocode"_s, 1},
        {u"xcode"_s, u"Xcode Beta"_s, 0.95},
        {u"code"_s, u"Visual Studio Code"_s, 0.95},
        {u"visual stu"_s, u"Visual Studio Code"_s, 0.9},
        {u"vis stu"_s, u"Visual Studio"_s, 0.88},
        {u"studio cod"_s, u"The Studio: Code"_s, 0.88},
        {u"al studio"_s, u"Visual Studio Code"_s, 0.84},
        {u"vs"_s, u"Visual Studio"_s, 0.95 * 2 / 6},
        {u"notes"_s, u"notes app"_s, 0.95},
        {u"notes app"_s, u"notes"_s, 0.625},
        {u"office"_s, u"LibreOffice Writer"_s, 0.84},
        {u"posta"_s, u"Impostazioni"_s, 5. / 12},
        {u"!!"_s, u"Notes"_s, 0},
        {u"notes"_s, u""_s, 0},
    };
    for (const auto &[query, candidate, score] : cases)
        EXPECT_DOUBLE_EQ(FuzzyMatcher::score(query, candidate), score) << qPrintable(query);
}

} // namespace vebo
