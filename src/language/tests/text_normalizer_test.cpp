/*
 * Checks the form in which texts are compared, with folded letters and single spaces between
 * words, and the compact form without even the spaces.
 */
#include "language/text_normalizer.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;

namespace vebo {

TEST(TextNormalizer, normalForms) {
    // A dot stays only between letters or numbers and a comma always separates, so "1.000,50 €"
    // becomes "1.000 50". Half a surrogate pair standing alone separates words like a sign, and
    // the joined emoji between x and y leave a single space.
    const std::pair<QString, QString> cases[] = {
        {u"Ciao, Vebo!"_s, u"ciao vebo"_s},
        {u"Apri l’app Note"_s, u"apri l app note"_s},
        {u"Metti il volume al 50%"_s, u"metti il volume al 50%"_s},
        {u"50 %"_s, u"50 %"_s},
        {u"Perché? PUÒ"_s, u"perche puo"_s},
        {u"Perche\u0301"_s, u"perche"_s},
        {u"  Ciao   mondo  "_s, u"ciao mondo"_s},
        {u"3.5 mail.app v2.1 ok. .net a..b 1.5."_s, u"3.5 mail.app v2.1 ok net a b 1.5"_s},
        {u"1.000,50 €"_s, u"1.000 50"_s},
        {u"ＦＵＬＬ．５％"_s, u"full.5%"_s},
        {u"Straße Привет 日本 한국 𝒳½"_s, u"strasse привет 日本 한국 𝒳½"_s},
        {u"x👨‍👩‍👧y ti\u200Bmer \u202Eabc"_s, u"x y ti mer abc"_s},
        {u"a"_s + QChar(0xD800) + u"b"_s + QChar(0xDC00), u"a b"_s},
        {u"«…!?»"_s, u""_s},
        {u""_s, u""_s},
    };
    for (const auto &[text, normal] : cases) {
        EXPECT_EQ(TextNormalizer::normalize(text), normal) << qPrintable(text);
        // The words have to be cut exactly at the spaces of the normal form, also when that is
        // empty.
        EXPECT_EQ(TextNormalizer::words(text).join(u' '), normal) << qPrintable(text);
    }
    EXPECT_TRUE(TextNormalizer::words(u"?!").isEmpty());
}

TEST(TextNormalizer, compactKeepsLettersAndNumbers) {
    EXPECT_EQ(TextNormalizer::compact(u"Visual Studio Code"), u"visualstudiocode");
    // The dot and the percent sign go too, so 2.0 and 50% run together as 2050.
    EXPECT_EQ(TextNormalizer::compact(u"E-Mail 2.0, 50%"), u"email2050");
    EXPECT_EQ(TextNormalizer::compact(u"?!"), u"");
}

} // namespace vebo
