#include "base/visible_text.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(VisibleText, TellsWhatNobodySees) {
    EXPECT_EQ(visible(u"ls \u202E#\u200B a\u2028b\r\U000E0041"_qs),
              u"ls ⟨202E⟩#⟨200B⟩ a⟨2028⟩b⟨000D⟩⟨E0041⟩"_qs);
    const QString ordinary = u"perché?\n\t日本 😀"_qs;
    EXPECT_EQ(visible(ordinary), ordinary);
}
