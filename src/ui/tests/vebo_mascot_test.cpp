#include <gtest/gtest.h>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickWindow>

#include "model/app_model.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/voice_state.h"
#include "testing/manual_clock.h"
#include "ui/kit/view_model.h"
#include "ui/mascot/vebo_mascot.h"

using namespace vebo;

namespace {

TEST(VeboMascot, MovesOnlyWhileItCanBeSeen) {
    QQuickWindow window;
    QQuickItem page(window.contentItem());
    VeboMascot mascot;
    EXPECT_FALSE(mascot.isMoving());
    mascot.setParentItem(&page);
    EXPECT_TRUE(mascot.isMoving());
    page.setVisible(false);
    EXPECT_FALSE(mascot.isMoving());
    page.setVisible(true);
    EXPECT_TRUE(mascot.isMoving());
    mascot.setFrozenAt(1.);
    EXPECT_FALSE(mascot.isMoving());
}

TEST(NotchMascot, FollowsTheSettingsAndTheModel) {
    ManualClock clock;
    AppModel model(clock);
    QQmlEngine engine;
    showModel(engine, model);
    QQmlComponent component(&engine, QUrl("qrc:/Vebo/mascot/NotchMascot.qml"));
    const std::unique_ptr<QObject> item(component.create());
    ASSERT_TRUE(item) << component.errorString().toStdString();
    auto *mascot = qobject_cast<VeboMascot *>(item.get());

    Settings::shared().setMascot(MascotKind::mochi);
    EXPECT_EQ(mascot->kind(), "mochi");
    EXPECT_EQ(mascot->mood(), "idle");
    EXPECT_EQ(mascot->tint(), QColor(Qt::white));

    model.brains().setActiveBrain(MascotBrain::gemini);
    model.voice().setIsThinking(true);
    EXPECT_EQ(mascot->mood(), "thinking");
    EXPECT_EQ(mascot->tint(), QColor(0x5B8DEF));

    model.voice().setIsListening(true);
    EXPECT_EQ(mascot->mood(), "listening");
    EXPECT_EQ(mascot->tint(), QColor(0x7DD3FC));
}

} // namespace
