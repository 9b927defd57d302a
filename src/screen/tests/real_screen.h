#pragma once

#include <QProcess>

#include "platform/desktop.h"
#include "screen/perceive/perception.h"
#include "testing/run_task.h"
#include "testing/stand_in.h"

namespace vebo {

/// The private desktop as Vebo sees it, with one program on it. For tests and benchmarks.
struct RealScreen {
    SystemClock clock;
    Desktop desktop = Desktop::real(clock);
    Perception eyes{desktop, {desktop, [] { return QList<AppEntry>(); }}};
    const QRectF display{0, 0, 1440, 900};
    QProcess program;

    ~RealScreen() {
        program.kill();
        program.waitForFinished();
        waitUntil([&] { return !eyes.apps.front(); });
    }

    /// Waits until it is in front and has a control with this label.
    [[nodiscard]] bool start(const QString &file, const QStringList &arguments,
                             const QString &label) {
        program.start(file, arguments);
        return waitUntil([&] { return control(label).frame.has_value(); }, 60s);
    }
    [[nodiscard]] bool startForm(int moreButtons = 0) {
        return start(standIn("fake-form"), {QString::number(moreButtons)}, "File");
    }

    UIScan scan(const QString &question = {}) {
        return runTask(eyes.scan(display, question)).value_or(UIScan());
    }
    UIControl control(const QString &label) {
        return scan(label).map.bestMatch(label).value_or(UIControl());
    }

    /// Whether the program writes this line.
    [[nodiscard]] bool reports(const QString &line) {
        return waitUntil([&] { return reported().contains(line); }, 60s);
    }
    QStringList reported() {
        output_ += program.readAllStandardOutput();
        return QString::fromUtf8(output_).split('\n', Qt::SkipEmptyParts);
    }

private:
    QByteArray output_;
};

} // namespace vebo
