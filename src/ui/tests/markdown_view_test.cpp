#include <QClipboard>
#include <QGuiApplication>

#include "ui/markdown/flow_text.h"
#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

struct MarkdownView : testing::Test {
    void show(const QString &text) {
        view.root().setProperty("text", text);
        view.draw();
    }
    QList<FlowText *> texts() { return view.items<FlowText>(); }
    QString copied() { return QGuiApplication::clipboard()->text(); }

    ShownView view{R"(
        Item {
            required property var model
            required property var settings
            property alias text: words.text
            property bool canCopy: TextSelection.isReady
            width: 400; height: 300
            MarkdownView { id: words; objectName: "words"; width: 400; text: "" }
        })"};
};

TEST_F(MarkdownView, ShowsALongTextLittleByLittle) {
    const QString text = QString("A paragraph of some words that goes on for a while.\n\n");
    show(text.repeated(4000));
    const double first = view.item("words").height();
    EXPECT_GT(first, 300);
    while (view.item("words").height() < 2 * first) {
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        view.draw();
    }
}

TEST_F(MarkdownView, KeepsWhatStaysWhenItGrows) {
    QString text = "One\n\n```\ncode\n```\nTwo";
    show(text);
    const QList<FlowText *> before = texts();
    const double height = view.item("words").height();
    ASSERT_EQ(before.size(), 3);
    show(text += " and more\n\n- three");
    EXPECT_EQ(texts(), before);
    EXPECT_GT(view.item("words").height(), height);
    show("Other");
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_EQ(texts().size(), 1);
}

TEST_F(MarkdownView, CopiesCodeExactly) {
    show("```cpp\n  if (a)\n    b();\n\n```");
    view.tap(view.item("codeBlock.copy"));
    EXPECT_EQ(copied(), "if (a)\n  b();\n");
}

TEST_F(MarkdownView, CopiesWhatIsSelected) {
    show("Some **bold** words\n\nand more");
    FlowText &text = *texts().first();
    view.press(text, {0, 5});
    view.drag(text, {399, 25});
    EXPECT_FALSE(view.root().property("canCopy").toBool());
    view.release(text, {399, 29});
    EXPECT_EQ(text.selectedText(), "Some bold words\nand more");
    EXPECT_TRUE(view.root().property("canCopy").toBool());
    show("Else"); // what was selected is gone
    EXPECT_LE(text.selectedText().size(), 4);
    view.tap(text, {1, 5});
    EXPECT_FALSE(view.root().property("canCopy").toBool());
}

} // namespace
