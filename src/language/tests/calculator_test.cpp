/*
 * Pins down how Calculator turns text into numbers and back: plain arithmetic, input without a
 * value, sums as people write them, the sum inside a question, and results written for two
 * languages. The tables are independent of each other, and evaluate() is called both alone and
 * with the words that were said and their language, which settle what a dot or comma means.
 */
#include "language/calculator.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;

namespace vebo {

// A sign binds tighter than a power, so -2^2 is (-2)^2 = 4, and powers group from the right: 2^3^2
// is 2^9 = 512. A percentage after a plus is a share of the left side, 100 + 10 = 110, but after a
// times it is a fraction, 200 * 0.1 = 20.
TEST(Calculator, values) {
    const std::pair<QString, double> cases[] = {
        {u"2 + 3 × 4"_s, 14}, {u"(2 + 3) × 4"_s, 20},
        {u"10 ÷ 4"_s, 2.5},   {u"10 : 4"_s, 2.5},
        {u"7 - 2 - 1"_s, 4},  {u"8 / 2 / 2"_s, 2},
        {u"3,5 * 2"_s, 7},    {u"1,000"_s, 1},
        {u".5 + 5."_s, 5.5},  {u"--3"_s, 3},
        {u"+3"_s, 3},         {u"2^3^2"_s, 512},
        {u"-2^2"_s, 4},       {u"2^-1"_s, 0.5},
        {u"200*10%"_s, 20},   {u"100+10%"_s, 110},
        {u"50%%"_s, 0.005},   {QString(100, u'(') + u'7' + QString(100, u')'), 7},
    };
    for (const auto &[expression, value] : cases) {
        const auto result = Calculator::evaluate(expression);
        // Ends the test here, since the next line may not dereference an empty result.
        ASSERT_TRUE(result) << qPrintable(expression);
        EXPECT_DOUBLE_EQ(*result, value) << qPrintable(expression);
    }
}

// No value also means no finite or real one: 10^400 is beyond a double, and (0-8)^0.5 is the root
// of a negative number. The inputs with a million signs or brackets must come back empty as well,
// instead of using up the stack.
TEST(Calculator, invalidExpressionsHaveNoValue) {
    const QString cases[] = {
        u""_s,
        u"  "_s,
        u"5 / 0"_s,
        u"5 / (1 - 1)"_s,
        u"(1 + 2"_s,
        u"1 + 2)"_s,
        u"10^400"_s,
        u"1.2.3"_s,
        u"."_s,
        u"2 +"_s,
        u"1 = 1"_s,
        u"1e5"_s,
        u"½"_s,
        u"(0-8)^0.5"_s,
        u"2 (3)"_s,
        u"()"_s,
        QString(400, u'9'),
        QString(1'000'000, u'('),
        QString(1'000'000, u'-') + u'1',
        u"2"_s + u"^2"_s.repeated(300'000),
    };
    for (const QString &expression : cases)
        EXPECT_EQ(Calculator::evaluate(expression), std::nullopt)
            << qPrintable(expression.left(40));
}

// The same "1.250 + 1" is 1251 in Italian, where the dot parts thousands, and 2.25 where the
// English words said "one and a quarter".
TEST(Calculator, readsWhatPeopleAndModelsWrite) {
    struct {
        const char *expression, *said;
        Language language;
        double value;
    } const cases[] = {
        {"2,500 / 4", "what's 2,500 / 4", Language::english, 625},
        {"1.250 + 1", "quanto fa 1.250 + 1", Language::italian, 1251},
        {"1.250 + 1", "add one and a quarter to one", Language::english, 2.25},
        {"2,5 * 2", "2,5 per 2", Language::italian, 5},
        {"1,250.50 * 2", "1,250.50 times 2", Language::english, 2501},
        {"80 - 15%", "", Language::english, 68},
        {"15% of 80", "", Language::english, 12},
        {"15% di 80", "", Language::italian, 12},
        {"15 percent of 80", "", Language::english, 12},
        {"15 per cento di 80", "", Language::italian, 12},
        {"3 x 4", "", Language::english, 12},
        {"$20 + €5", "", Language::english, 25},
        {"20 diviso 4 più 1", "", Language::italian, 6},
        {"200 * 10% + 1", "", Language::english, 21},
    };
    for (const auto &[expression, said, language, value] : cases) {
        const auto result = Calculator::evaluate(QString::fromUtf8(expression), said, language);
        ASSERT_TRUE(result) << expression;
        EXPECT_DOUBLE_EQ(*result, value) << expression;
    }
}

// The sum comes back in the words of the question. A null pointer marks questions without one,
// such as a lone number or a share of something that is no number.
TEST(Calculator, findsTheSumInAQuestion) {
    const std::pair<const char *, const char *> cases[] = {
        {"1.250 + 10%", "1.250 + 10%"},
        {"quanto fa 12 per 8?", "12 per 8"},
        {"What's 144 divided by 12", "144 divided by 12"},
        {"dimmi quanto fa 7 più 5", "7 più 5"},
        {"what is 15 percent of 80", "15 percent of 80"},
        {"quanto è il 15 per cento di 80", "15 per cento di 80"},
        {"12", nullptr},
        {"what is 20% of my salary", nullptr},
        {"how much is a coffee", nullptr},
    };
    for (const auto &[question, sum] : cases)
        EXPECT_EQ(Calculator::sumIn(question), sum ? std::optional<QString>(sum) : std::nullopt)
            << question;
}

// One third shows the rounding to four decimals. Zeros at the end are dropped, a tiny negative
// number loses its sign with its digits, and large ones get neither an exponent nor marks between
// thousands.
TEST(Calculator, formatsForBothLanguages) {
    const std::tuple<double, QString, QString> cases[] = {
        {2.5, u"2,5"_s, u"2.5"_s},
        {12345, u"12345"_s, u"12345"_s},
        {1.0 / 3, u"0,3333"_s, u"0.3333"_s},
        {0.1 + 0.2, u"0,3"_s, u"0.3"_s},
        {-0.00001, u"0"_s, u"0"_s},
        {-1234567.891, u"-1234567,891"_s, u"-1234567.891"_s},
        {1e21, u"1000000000000000000000"_s, u"1000000000000000000000"_s},
    };
    for (const auto &[value, italian, english] : cases) {
        EXPECT_EQ(Calculator::format(value, Language::italian), italian);
        EXPECT_EQ(Calculator::format(value, Language::english), english);
    }
}

} // namespace vebo
