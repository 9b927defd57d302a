#include "testing/speech_recording.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

namespace vebo {

QString speechRecording(const QString &text, const QString &voice) {
    static const QTemporaryDir folder;
    const QString path = folder.filePath(voice + ' ' + text + ".wav");
    if (!QFile::exists(path) &&
        QProcess::execute("flite", {"-voice", voice, "-t", text, "-o", path}) != 0)
        qFatal("This needs the package flite.");
    return path;
}

} // namespace vebo
