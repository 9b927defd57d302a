/*
 * Checks on a real desktop what Vebo perceives of other programs: controls and menus through
 * accessibility, text through recognition, and pictures without its own windows. The tests start a
 * form or an editor, scan it and hold the result against the pixels or against what the program
 * does next. Programs answer in their own time, so most checks are repeated until they hold. The
 * compositor's end comes last, because it would change the desktop for the tests after it.
 */
#include <csignal>

#include <gmock/gmock.h>
#include <QGuiApplication>
#include <QPainter>
#include <QRasterWindow>

#include "platform/accessibility.h"
#include "platform/mouse.h"
#include "platform/screen_capture.h"
#include "platform/screens.h"
#include "platform/text_recognizer.h"
#include "screen/tests/real_screen.h"
#include "testing/desktop_user.h"

namespace vebo {
namespace {

using testing::HasSubstr;

class PerceptionDesktopTest : public testing::Test, public RealScreen {
protected:
    // The descriptions are compared with English text, so the language can't be left to the
    // system.
    PerceptionDesktopTest() { setUserLanguage(Language::english); }

    /// Whether the pixels agree with the program: the label is read inside the control's frame.
    bool showsItsLabel(const UIControl &control) {
        return waitUntil(
            [&] {
                const QImage picture = runTask(desktop.capture->grab(display)).value();
                const auto boxes = runTask(desktop.textRecognizer->read(picture, display)).value();
                // The limit of 80 on the height keeps a frame from passing just because it is big
                // enough to hold the label somewhere, as a whole window's would be.
                return std::ranges::any_of(boxes, [&](const TextBox &box) {
                    return box.text.contains(control.label) &&
                           control.frame->contains(box.frame.center()) &&
                           control.frame->height() < 80;
                });
            },
            30s);
    }
};

/// One of Vebo's own, transparent but for a red square.
class Overlay : public QRasterWindow {
public:
    // The place is in screen coordinates and the square in those of the window. The format has to
    // be set before show, as the native window is created with it; without an alpha channel the
    // rest would be opaque. Input passes through to the windows below.
    Overlay(QRect place, QRect square, Qt::WindowType kind = Qt::BypassWindowManagerHint)
        : square_(square) {
        QSurfaceFormat transparent;
        transparent.setAlphaBufferSize(8);
        setFormat(transparent);
        setFlags(kind | Qt::WindowTransparentForInput);
        setGeometry(place);
        show();
    }

private:
    void paintEvent(QPaintEvent *) override { QPainter(this).fillRect(square_, Qt::red); }
    QRect square_;
};

TEST_F(PerceptionDesktopTest, ListsTheControlsOfAQtProgramAndOpensItsMenus) {
    ASSERT_TRUE(startForm());
    // Positions such as " @12,34" are cut out of the list, since they depend on where the window
    // manager puts the form.
    const UIScan found = scan("save a pdf");
    const QString list =
        found.map.describe(display, Language::english).remove(QRegularExpression(" @\\d+,\\d+"));
    EXPECT_EQ(list, "[1] field “Name”\n[2] field “Password”\n[3] button “Send”\n[4] menu “File”\n"
                    "[5] menu item File ▸ Save Ctrl+S (in a closed menu)\n"
                    "[6] menu item File ▸ Export ▸ PDF… (in a closed menu)");
    EXPECT_TRUE(showsItsLabel(control("Send")));

    const UIControl save = found.map.control(5).value();
    // An item of a closed menu is listed but has no place on the screen. It gets a frame once the
    // click on File, number 4, has opened the menu.
    EXPECT_FALSE(runTask(eyes.frame(save.element)));
    ASSERT_TRUE(desktop.mouse->moveTo(found.map.control(4)->frame->center()));
    ASSERT_TRUE(desktop.mouse->press(Qt::LeftButton));
    desktop.mouse->release(Qt::LeftButton);
    EXPECT_TRUE(waitUntil([&] { return runTask(eyes.frame(save.element)); }));
    // With the menu open, Save must not be listed a second time as an item of a closed one.
    EXPECT_EQ(scan().map.describe(display, Language::english).count("Save"), 1);
}

TEST_F(PerceptionDesktopTest, ReadsApartWhatOnlyAFrameHoldsTogether) {
    // Draws a selected row of a list: two texts at x 4 and 538 of 602, tied together only by a
    // dotted line one pixel wide around the edge. Read as one line they would be over 500 wide, so
    // the limit of 300 tells them apart.
    QImage picture(602, 38, QImage::Format_RGB32);
    picture.fill(QColor("#3584e4"));
    QPainter painter(&picture);
    painter.setPen(Qt::white);
    QFont font("DejaVu Sans");
    font.setPixelSize(13);
    painter.setFont(font);
    painter.drawText(4, 24, "Anna Neri 12 May Holiday photos");
    painter.drawText(538, 24, "Delete");
    painter.end();
    for (int x = 0; x < picture.width(); ++x) // dots around a row with the keyboard
        for (int y = 0; y < picture.height(); ++y)
            if (!picture.rect().adjusted(1, 1, -1, -1).contains(x, y))
                picture.setPixelColor(x, y, (x + y) % 2 ? Qt::white : Qt::lightGray);
    for (const TextBox &line :
         runTask(desktop.textRecognizer->read(picture, picture.rect())).value())
        EXPECT_LT(line.frame.width(), 300) << qPrintable(line.text);
}

TEST_F(PerceptionDesktopTest, FindsTheControlsOfProgramsAtScaleTwo) {
    // Starts from the system's environment because setProcessEnvironment replaces all of it, and
    // the program needs DISPLAY and the rest.
    auto environment = QProcessEnvironment::systemEnvironment();
    environment.insert("GDK_SCALE", "2");
    program.setProcessEnvironment(environment);
    ASSERT_TRUE(start("mousepad", {}, "Search"));
    // At scale two, a frame that is off by the factor would miss the label in the picture.
    EXPECT_TRUE(showsItsLabel(control("Search")));
    EXPECT_THAT(scan("save as").map.describe(display, Language::english).toStdString(),
                HasSubstr("menu item File ▸ Save As... Ctrl+Shift+S (in a closed menu)"));
}

TEST_F(PerceptionDesktopTest, KnowsWhetherTextIsMarkedAndInWhichProgram) {
    ASSERT_TRUE(start("mousepad", {"/etc/os-release"}, "Search"));
    const AppWindow editor = eyes.apps.front()->frontWindow();
    using enum Accessibility::Marked;
    // Polls, because the editor reports a change of its selection some time after the key.
    const auto becomes = [&](Accessibility::Marked marked) {
        return waitUntil([&] { return runTask(desktop.accessibility->marked(editor)) == marked; });
    };
    EXPECT_TRUE(becomes(nothing));
    EXPECT_FALSE(desktop.text->isSelectionOf(editor.id));
    ASSERT_TRUE(desktop.keyboard->press(Qt::CTRL | Qt::Key_A));
    EXPECT_TRUE(becomes(textToEdit));
    EXPECT_TRUE(waitUntil([&] { return desktop.text->isSelectionOf(editor.id); }));
}

TEST_F(PerceptionDesktopTest, KnowsWhichFieldHasTheKeyboard) {
    ASSERT_TRUE(startForm());
    // Number 2 is the password field. It gets the keyboard through accessibility, without a click.
    ASSERT_TRUE(runTask(desktop.accessibility->focus(scan().map.control(2)->element)));
    EXPECT_TRUE(waitUntil([&] {
        const auto nodes =
            runTask(desktop.accessibility->focused(eyes.apps.front()->frontWindow()));
        return nodes && nodes->size() == 1 && nodes->front().role == UINode::Role::password;
    }));
}

TEST_F(PerceptionDesktopTest, AProgramThatHangsGivesNoControlsButItsTextIsRead) {
    ASSERT_TRUE(startForm());
    EXPECT_TRUE(showsItsLabel(control("Send")));
    // A stopped process keeps its window but answers nothing. It is stopped only after its label
    // has been read, since it couldn't paint any more.
    kill(pid_t(program.processId()), SIGSTOP);
    EXPECT_TRUE(scan().map.controls.isEmpty());
    EXPECT_FALSE(runTask(desktop.accessibility->focused(eyes.apps.front()->frontWindow())));

    const QRect all = display.toRect();
    // Covers the whole display in red. The form's text must still be read below it, as Vebo's own
    // windows aren't in the picture.
    const Overlay cover(all, all);
    EXPECT_THAT(runTask(eyes.text()).value().toStdString(),
                testing::AllOf(HasSubstr("window: Order\n"), HasSubstr("La città è chiusa oggi")));
}

// Last, as it ends the compositor.
TEST_F(PerceptionDesktopTest, PicturesLeaveOutVebosOwnWindows) {
    // Masks the alpha byte, so that colours compare by red, green and blue alone.
    const auto colorAt = [&](QPoint pixel) {
        return runTask(desktop.capture->grab(display))->pixel(pixel) & 0xFFFFFF;
    };
    // Grabs the screen as the user sees it, overlays included. Without this check a capture could
    // pass just because the overlay wasn't there yet.
    const auto comesOnScreen = [](QPoint pixel) {
        return waitUntil([=] {
            return QGuiApplication::primaryScreen()->grabWindow(0).toImage().pixel(pixel) ==
                   0xFFFF0000;
        });
    };
    const unsigned wallpaper = colorAt({150, 150});
    for (const Qt::WindowType kind : {Qt::BypassWindowManagerHint, Qt::Window}) {
        // The square begins at 50 + 50 = 100 on the screen and is 100 wide, so it covers the pixel
        // at 150, 150. The overlay goes at the end of each round, before the next kind is shown.
        const Overlay overlay({50, 50, 1000, 800}, {50, 50, 100, 100}, kind);
        ASSERT_TRUE(comesOnScreen({150, 150}));
        EXPECT_EQ(colorAt({150, 150}), wallpaper);
    }
    DesktopUser user;
    const Overlay notch({600, 0, 200, 50}, {0, 0, 200, 50});
    ASSERT_TRUE(comesOnScreen({700, 20}));
    EXPECT_EQ(colorAt({700, 20}), user.ownColor);
    // Own windows have to stay out of pictures without a compositor too, where the capture may
    // need a moment to adapt.
    user.endCompositor();
    EXPECT_TRUE(waitUntil([&] { return colorAt({700, 20}) == user.ownColor; }));
}

} // namespace
} // namespace vebo
