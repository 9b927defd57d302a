#pragma once

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QProcess>

#include "base/vebo_files.h"
#include "testing/desktop_user.h"
#include "testing/run_task.h"

namespace vebo {

/// The whole program.
class VeboTest : public testing::Test {
protected:
    DesktopUser user;
    QProcess vebo;
    QByteArray log; ///< all that it has written there

    VeboTest() {
        vebo.setProcessChannelMode(QProcess::MergedChannels);
        QObject::connect(&vebo, &QProcess::readyRead, [this] {
            const QByteArray lines = vebo.readAll();
            std::cerr << lines.constData();
            log += lines;
        });
    }

    static QString program() { return QCoreApplication::applicationDirPath() + "/vebo"; }

    void start(const QProcessEnvironment &environment = QProcessEnvironment::systemEnvironment()) {
        skipFirstSteps();
        vebo.setProcessEnvironment(environment);
        vebo.start(program(), {});
        ASSERT_TRUE(waitUntil([&] { return isNotchAt({720, 1}); }));
    }
    static void skipFirstSteps() {
        const QString path = VeboFiles::path("settings.json");
        QJsonObject settings = VeboFiles::load(path).value_or(QJsonDocument()).object();
        settings["onboarded"] = true;
        ASSERT_TRUE(VeboFiles::save(QJsonDocument(settings), path));
    }
    void TearDown() override {
        vebo.terminate();
        EXPECT_TRUE(vebo.waitForFinished());
        EXPECT_EQ(vebo.exitStatus(), QProcess::NormalExit);
    }
    bool isNotchAt(QPoint point) { return user.colorAt(point) == 0x000000; }
};

} // namespace vebo
