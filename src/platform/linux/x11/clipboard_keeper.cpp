/*
 * Keeps what was copied available after the program has ended, as under X11 the owner of the
 * clipboard must hand out its content itself. leaveClipboard() writes all formats to a file in
 * memory and starts the same executable again with that as its standard input; keepClipboard()
 * reads it back and serves it until another program copies something.
 */
#include <sys/mman.h>

#include <QClipboard>
#include <QDataStream>
#include <QFile>
#include <QGuiApplication>
#include <QMap>
#include <QMimeData>
#include <QProcess>

#include "platform/clipboard.h"
#include "platform/desktop_limits.h"
#include "platform/linux/x11/x11.h"

namespace vebo {

using Content = QMap<QString, QByteArray>;

void leaveClipboard() {
    const QClipboard *const clipboard = QGuiApplication::clipboard();
    if (!X11::connection() || DesktopLimits::isWayland() || !clipboard->ownsClipboard() ||
        X11::owner("CLIPBOARD_MANAGER"))
        return;
    Content content;
    for (const QString &type : clipboard->mimeData()->formats())
        content[type] = clipboard->mimeData()->data(type);
    QFile memory; // it may be a password, which belongs on no disk
    if (content.isEmpty() || !memory.open(memfd_create("clipboard", MFD_CLOEXEC),
                                          QIODevice::WriteOnly, QFile::AutoCloseHandle))
        return;
    QDataStream stream(&memory);
    stream << content;
    // The new process reads the file itself, so nothing may remain in this one's buffer.
    memory.flush();
    QProcess keeper;
    keeper.setProgram(QCoreApplication::applicationFilePath());
    keeper.setArguments({keepClipboardOption});
    // Opening this path starts reading at the beginning, while the handle itself stands behind the
    // written bytes.
    keeper.setStandardInputFile(QString("/proc/self/fd/%1").arg(memory.handle()));
    keeper.setStandardOutputFile(QProcess::nullDevice()); // whoever reads ours awaits its end
    keeper.setStandardErrorFile(QProcess::nullDevice());
    keeper.startDetached();
}

int keepClipboard() {
    QFile input;
    Content content;
    if (input.open(stdin, QIODevice::ReadOnly)) {
        QDataStream stream(&input);
        stream >> content;
    }
    if (content.isEmpty())
        return 1;
    // The clipboard takes ownership of it.
    auto *const data = new QMimeData;
    for (const auto &[type, bytes] : content.asKeyValueRange())
        data->setData(type, bytes);
    QClipboard *const clipboard = QGuiApplication::clipboard();
    clipboard->setMimeData(data);
    QObject::connect(clipboard, &QClipboard::dataChanged, qGuiApp, [clipboard] {
        if (!clipboard->ownsClipboard())
            QCoreApplication::quit();
    });
    return QGuiApplication::exec();
}

} // namespace vebo
