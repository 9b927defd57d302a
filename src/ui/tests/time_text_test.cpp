#include "ui/tests/shown_view.h"

#include "ui/kit/time_words.h"

using namespace vebo;

namespace {

TEST(TimeWords, SayHowLongAgo) {
    const QDateTime now(QDate(2026, 3, 5), QTime(12, 0));
    const std::vector<std::tuple<qint64, QString, QString>> cases{
        {-100, "now", "ora"},
        {59, "now", "ora"},
        {60, "1 min ago", "1 min fa"},
        {3599, "59 min ago", "59 min fa"},
        {3600, "1 hr ago", "1 ora fa"},
        {86'399, "23 hr ago", "23 ore fa"},
        {3 * 86'400, "3 days ago", "3 giorni fa"},
        {8 * 86'400, "1 week ago", "1 settimana fa"},
        {400 * 86'400, "1 year ago", "1 anno fa"},
    };
    for (const auto &[seconds, english, italian] : cases) {
        EXPECT_EQ(TimeWords::relative(now.addSecs(-seconds), now, Language::english), english);
        EXPECT_EQ(TimeWords::relative(now.addSecs(-seconds), now, Language::italian), italian);
    }
}

TEST(TimeText, CountsWhileItIsShown) {
    ShownView view(R"(
        Item {
            id: root
            required property AppModel model
            required property var settings
            property alias countdown: countdown.text
            property alias age: age.text
            property date noon: new Date(2026, 2, 5, 12, 1, 1)
            width: 9; height: 9
            TimeText { id: countdown; model: root.model; date: root.noon; countsDown: true }
            TimeText { id: age; model: root.model; date: root.noon }
        })");
    Settings::shared().setLocaleID("en-US");
    const auto texts = [&] {
        return view.root().property("countdown").toString() + ", " +
               view.root().property("age").toString();
    };
    EXPECT_EQ(texts(), "1:01, now");
    view.clock.advance(1s);
    EXPECT_EQ(texts(), "1:00, now");
    view.clock.advance(999ms);
    EXPECT_EQ(texts(), "1:00, now");
    view.clock.advance(1ms);
    EXPECT_EQ(texts(), "0:59, now");
    view.clock.advance(5min);
    EXPECT_EQ(texts(), "0:00, 4 min ago");
}

} // namespace
