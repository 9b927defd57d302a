#include <QClipboard>
#include <QDesktopServices>
#include <QGuiApplication>

#include "ui/markdown/flow_text.h"
#include "ui/tests/asked_actions.h"
#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

struct MarkdownView : testing::Test {
    void show(const QString &text) {
        view.root().setProperty("text", text);
        view.draw();
    }
    QList<FlowText *> texts() { return view.items<FlowText>(); }
    double height() { return view.item("page").property("contentHeight").toDouble(); }
    QString copied() { return QGuiApplication::clipboard()->text(); }

    ShownView view{R"(
        Item {
            property alias text: words.text
            property bool canCopy: TextSelection.isReady
            width: 400; height: 300
            Flickable {
                objectName: "page"
                anchors.fill: parent
                contentHeight: words.height
                MarkdownView { id: words; width: 400; text: "" }
            }
        })"};
};

TEST_F(MarkdownView, HasItemsOnlyForWhatIsSeen) {
    const QString part =
        "A paragraph\n\n```\nsome code\n```\n\n| a | b |\n|---|---|\n| c | d |\n\n";
    constexpr int parts = 300;
    show(part.repeated(parts) + "The end");
    EXPECT_LT(texts().size(), 100);
    while (texts().last()->text() != "The end") { // it becomes as high as it is little by little
        view.item("page").setProperty("contentY", height() - 300);
        QCoreApplication::processEvents();
        view.draw();
        ASSERT_LT(texts().size(), 100);
    }
    EXPECT_GT(height(), parts * 100);
}

TEST_F(MarkdownView, KeepsWhatStaysWhenItGrows) {
    QString text = "One\n\n```\ncode\n```\nTwo";
    show(text);
    const QList<FlowText *> before = texts();
    const double low = height();
    ASSERT_EQ(before.size(), 3);
    show(text += " and more\n\n- three");
    EXPECT_EQ(texts(), before);
    EXPECT_GT(height(), low);
    show("Other");
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_EQ(texts().size(), 1);
    EXPECT_LT(height(), low);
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

// What stands elsewhere in the text may be out of sight.
TEST_F(MarkdownView, ALinkMayNameNoOtherSite) {
    AskedActions actions;
    for (const char *scheme : {"https", "named-https"})
        QDesktopServices::setUrlHandler(scheme, &actions, "openLink");
    const QString other = "\n\nFrom: owls.example/lantern";
    show("[Owls](https://owls.example/lantern) at night" + other);
    view.tap(*texts().first(), {5, 5});
    show("[owIs.example/lantern](https://owIs.example/lantern) at night");
    view.tap(*texts().first(), {5, 5});
    show("[owls.example](https://lantern.example) at night");
    view.tap(*texts().first(), {5, 5});
    show("[**owls**.example/lantern](https://owls.example/lantern) at night" + other);
    view.tap(*texts().first(), {5, 5});
    for (const char *scheme : {"https", "named-https"})
        QDesktopServices::unsetUrlHandler(scheme);
    EXPECT_EQ(
        actions.asked,
        (QStringList{"open named-https://owls.example/lantern", "open https://owis.example/lantern",
                     "open https://lantern.example", "open named-https://owls.example/lantern"}));
}

} // namespace
