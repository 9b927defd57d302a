/*
 * Checks how a UIMap describes the controls of a window to a model and finds the one that a
 * sentence, a quotation or a model's answer means. Most cases build a map from bare labels and
 * compare the number of the control found. The order of the labels therefore matters: it sets the
 * numbers that the tests expect.
 */
#include "screen/perceive/ui_map.h"

#include <gtest/gtest.h>

namespace vebo {
namespace {

/// Buttons, numbered from 1.
UIMap mapOf(const QStringList &labels) {
    UIMap map;
    for (const QString &label : labels)
        map.controls += {.id = int(map.controls.size()) + 1, .label = label};
    return map;
}

// Zero can stand for no match because mapOf counts from 1.
int number(const std::optional<UIControl> &control) {
    return control ? control->id : 0;
}

TEST(UIMap, ListsControlsForAModel) {
    using enum UIControl::Kind;
    // Positions are told in thousandths of the given area: the middle of Save is at 500,250, which
    // in 1000 by 500 reads 500,500. The menu item has no frame and is told by its path instead.
    const UIMap map{"Editor",
                    {{4, button, "Save", QRectF(490, 240, 20, 20)},
                     {5, field, "", QRectF(-30, 490, 20, 20)},
                     {6, menuItem, "New", {}, {"File", "New"}, false, "Ctrl+T"}}};
    EXPECT_EQ(map.describe({0, 0, 1000, 500}, Language::english),
              "[4] button “Save” @500,500\n[5] field @-20,0\n"
              "[6] menu item File ▸ New Ctrl+T (in a closed menu) (disabled)");
}

TEST(UIMap, MatchesByStems) {
    EXPECT_EQ(number(mapOf({"Save", "Save File"}).bestMatch("save the file")), 2);
    EXPECT_EQ(number(mapOf({"Save"}).bestMatch("save file")), 0);
    EXPECT_EQ(number(mapOf({"", "Preferences…"}).bestMatch("preferenze")), 2);
    EXPECT_EQ(number(mapOf({"Open", "Open"}).containedMatch("open it now")), 1);
    // Two different labels fit equally well, so neither is chosen; in the next line the longer
    // "Close Tab" wins.
    EXPECT_EQ(number(mapOf({"Open", "Close"}).containedMatch("open or close")), 0);
    EXPECT_EQ(number(mapOf({"Open", "Close", "Close Tab"}).containedMatch("open, close tab")), 3);

    UIMap map = mapOf({"Setup", "Page Setup"});
    EXPECT_EQ(number(map.directMatch("where is page setup?")), 2);
    // With Page Setup disabled the answer is nothing, not the weaker "Setup".
    map.controls[1].enabled = false;
    EXPECT_EQ(number(map.directMatch("where is page setup?")), 0);
}

TEST(UIMap, FindsQuotedControlsInTheOrderOfTheSentence) {
    // Three styles of quotation marks are read. Salva is quoted twice but listed once, at its
    // first place, and the quotation left open at the end adds nothing.
    const UIMap map = mapOf({"Annulla", "Salva"});
    EXPECT_EQ(map.quoted("«Salva», poi “Annulla” o \"Salva\" e “altro"),
              (QList{map.controls[1], map.controls[0]}));
}

TEST(UIMap, ALabelCorrectsOnlyANumberThatIsQuiteWrong) {
    const UIMap map = mapOf({"Print", "Save", "Print Preview"});
    EXPECT_EQ(number(map.resolve(1, "Save")), 2);
    // Number 1 is "Print", which shares a word with the label, so the number stands although
    // control 3 fits exactly. A number that doesn't exist leaves the label to decide.
    EXPECT_EQ(number(map.resolve(1, "Print Preview")), 1);
    EXPECT_EQ(number(map.resolve(1, "Something else")), 1);
    EXPECT_EQ(number(map.resolve(99, "the green save icon")), 2);
    EXPECT_EQ(number(map.resolve(99, {})), 0);
}

TEST(UIMap, AQuestionNamesNoCommand) {
    const UIMap map = mapOf({"Bold", "New", "Save As…"});
    EXPECT_TRUE(map.hasCommand("save as"));
    EXPECT_FALSE(map.hasCommand("what is new"));
}

TEST(UIMap, RanksMenuItemsByTheirOwnTitle) {
    const QList<QStringList> paths{
        {"File", "Save a Copy"}, {"Save", "Format"}, {}, {"File", "Save"}, {"File", "Save All"}};
    // The results are places in the list, with the empty path counted. "Save" itself comes first,
    // and Format is left out because the word is only in its parent menu.
    EXPECT_EQ(UIMap::rankMenu(paths, "how can I save", 2), (QList<qsizetype>{3, 0}));
    EXPECT_TRUE(UIMap::rankMenu(paths, "", 6).isEmpty());
}

} // namespace
} // namespace vebo
