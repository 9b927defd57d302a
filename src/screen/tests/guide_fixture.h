/*
 * Sets up a screen guide that runs on fakes: a manual clock, a desktop with one editor window, and
 * a brain whose answers the test supplies. A test starts the guide, which asks the brain and then
 * hangs on its completion; reply waits for that question, puts in the numbers of the controls by
 * name, and completes it. Requests for a YES or NO are answered at once from preset fields, so
 * they take no part in this exchange.
 */
#pragma once

#include <gmock/gmock.h>

#include "model/buddy/buddy_controller.h"
#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_screen.h"
#include "screen/guide/screen_guide.h"
#include "screen/perceive/perception.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

namespace vebo {

/// Answers when the test does.
struct WaitingBrain : Brain {
    QList<BrainQuestion> asked;
    Completion<std::optional<QString>> answer;
    bool isAsked = false;
    QString failure; ///< what the user is told when there is no answer
    QString opinion = "YES";
    QString judged; ///< all requests for an opinion without a picture
    QString opinionAtSight = "YES";
    QImage seen;    ///< with the last request for one
    QString effect; ///< what a step would do

    Task<Result<BrainAnswer>> ask(BrainQuestion question) override {
        // The kind of question is told from the wording of its prompt. These branches return
        // without setting isAsked, so reply waits only for questions about the next step.
        if (question.system.contains("Answer YES or NO")) {
            if (question.image.isEmpty()) {
                judged += question.request;
                co_return BrainAnswer{opinion};
            }
            seen = QImage::fromData(QByteArray::fromBase64(question.image.toUtf8()));
            co_return BrainAnswer{opinionAtSight};
        }
        if (question.request.contains("Begin with “It would”"))
            co_return BrainAnswer{effect};
        asked += question;
        isAsked = true;
        // The coroutine waits on its own copy, as a later question puts a fresh completion into
        // the member.
        const auto awaited = answer = {};
        const auto text = co_await awaited;
        if (!text)
            co_return vebo::failure(Error::Code::unavailable, failure);
        co_return BrainAnswer{*text};
    }
};

/// An editor on a screen of 1000 by 1000, so that a model's (x, y) is our (x, 1000 - y).
struct GuideTest : testing::Test {
    const QRectF display{0, 0, 1000, 1000};
    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    FakeScreen &screen = *desktop.screen;
    QList<AppEntry> installed;
    Perception eyes{desktop, {desktop, [this] { return installed; }}};
    BuddyController buddy{clock,
                          {.notch = [this] { return NotchGeometry::on(display); },
                           .pointer = [] { return QPointF(); }}};
    BuddyModel &orb = buddy.model();
    WaitingBrain brain;
    // Declared last, as it is built from members above: they come to life before it and outlive
    // it.
    ScreenGuide guide{io, eyes, buddy, brain};

    GuideTest() {
        using enum UINode::Role;
        Settings::shared().setLocaleID("en-US");
        screen.displays = {display};
        desktop.openWindows = {{.id = 1, .classes = {"edit"}, .frame = display}};
        UINode pdf = fakeNode(menuItem, "PDF…");
        pdf.shortcut = "Ctrl+E";
        const UINode file =
            fakeNode(menuItem, "File", QRectF(0, 980, 40, 20),
                     {fakeNode(menuItem, "Export", {}, {pdf, fakeNode(menuItem, "Plain PDF")})});
        screen.controls[1] = fakeNode(window, "Notes", display,
                                      {fakeNode(menuBar, "", QRectF(0, 980, 1000, 20), {file}),
                                       fakeNode(button, "Bold", QRectF(80, 890, 40, 20)),
                                       fakeNode(button, "Page Setup", QRectF(480, 890, 40, 20)),
                                       fakeNode(button, "Bold", QRectF(880, 90, 40, 20))});
        // Export and PDF… have no frame in the tree and get one here, by path, for when their menu
        // is open.
        screen.framesWhenOpen = {{"/Export", {0, 940, 100, 20}}, {"/PDF…", {100, 920, 100, 20}}};
    }

    /// The model answers once it is asked. "<PDF…>" stands for the number that the list gives it.
    void reply(std::optional<QString> text) {
        // Taking the flag back makes the next call wait for a new question.
        ASSERT_TRUE(waitUntil([&] { return std::exchange(brain.isAsked, false); }));
        static const QRegularExpression name("<(.+?)>");
        while (text && text->contains(name)) {
            const auto named = name.match(*text);
            // The name is used as a pattern, and the first line that has it wins: <Bold> is the
            // button at (100, 900), not the one at (900, 100).
            const QRegularExpression line(R"(\[(\d+)\].*)" + named.captured(1));
            text->replace(named.captured(), line.match(brain.asked.last().request).captured(1));
        }
        brain.answer.complete(text);
        clock.advance(0ms);
    }

    /// "1 click File 20,990" for each.
    QStringList marks() const {
        QStringList lines;
        for (const BuddyModel::Mark &mark : orb.marks())
            lines += QString("%1 %2 %3 %4,%5")
                         .arg(mark.number)
                         .arg(enumName(mark.action), mark.label)
                         .arg(mark.ring.center().x())
                         .arg(mark.ring.center().y());
        return lines;
    }
};

} // namespace vebo
