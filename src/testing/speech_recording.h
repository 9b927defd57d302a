#pragma once

#include <QFile>
#include <QProcess>
#include <QString>
#include <QTemporaryDir>

namespace vebo {

/// The path of a recording in which somebody says the text in English. Recognisers understand these
/// voices: "rms" is a man, "slt" a woman, "awb" a Scot.
inline QString speechRecording(const QString &text, const QString &voice = "rms") {
    static const QTemporaryDir folder;
    const QString path = folder.filePath(voice + ' ' + text + ".wav");
    if (!QFile::exists(path) &&
        QProcess::execute("flite", {"-voice", voice, "-t", text, "-o", path}) != 0)
        qFatal("This needs the package flite.");
    return path;
}

} // namespace vebo
