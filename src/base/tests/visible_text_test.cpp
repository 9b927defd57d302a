/*
 * Pins three text filters with exact strings: one shows hidden and lookalike characters by number,
 * one also evens out quotation marks, one deletes what is hidden.
 */
#include "base/visible_text.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(VisibleText, TellsWhatNobodySees) {
    EXPECT_EQ(visible(u"ls \u202E#\u200B a\u2028b\r\U000E0041"_qs),
              u"ls ⟨202E⟩#⟨200B⟩ a⟨2028⟩b⟨000D⟩⟨E0041⟩"_qs);
    // "SMSка" passes because its к isn't among the lookalikes.
    const QString ordinary = u"perché?\n\t日本 😀 Δt = 3 μm, SMSка"_qs;
    EXPECT_EQ(visible(ordinary), ordinary);
    EXPECT_EQ(visible(u"m\u0430rket"_qs), u"m⟨0430⟩rket"_qs);
}

TEST(VisibleText, EndsNoQuotation) {
    EXPECT_EQ(quotable("OK”. «No» \"yes\" ″no″ can’t"), "OK'. 'No' 'yes' 'no' can’t");
}

TEST(VisibleText, HidesNoMessageInWhatWasMadeUp) {
    const QString flag =
        u"\U0001F3F4\U000E0067\U000E0062\U000E0065\U000E006E\U000E0067\U000E007F"_qs;
    // The two tag characters after the comma follow no flag sign, so they go.
    EXPECT_EQ(withoutHidden(u"Dear Anna,\U000E0037\U000E0038 hi "_qs + flag),
              "Dear Anna, hi " + flag);
    const QString family = u"\U0001F469\u200D\U0001F467"_qs;
    EXPECT_EQ(withoutHidden(u"Hi\u200C\u200D\u200C Anna,\u00A0it's us "_qs + family),
              "Hi Anna, it's us " + family);
}
