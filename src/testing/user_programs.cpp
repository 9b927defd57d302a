#include "testing/user_programs.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>

#include "base/content_of.h"
#include "testing/stand_in.h"

namespace vebo::UserPrograms {

namespace {

/// Made before main(), since the search path is read only once.
const QTemporaryDir home = [] {
    QTemporaryDir folder;
    QDir(folder.path()).mkpath(".local/bin");
    qputenv("HOME", folder.path().toUtf8());
    qputenv("SHELL", "/bin/true"); // tells no path of its own
    return folder;
}();

QString pathOf(const QString &name) {
    return home.filePath(".local/bin/" + name);
}

/// No test finds the programs of the one before it.
class Uninstaller : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo & /*test*/) override {
        QDir programs(home.filePath(".local/bin"));
        for (const QString &name : programs.entryList(QDir::Files))
            programs.remove(name);
    }
};

[[maybe_unused]] const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new Uninstaller);
    return true;
}();

} // namespace

void install(const QString &name, const QByteArray &script) {
    QFile file(pathOf(name));
    if (!file.open(QFile::WriteOnly | QFile::Truncate) || file.write("#!/bin/sh\n" + script) < 0 ||
        !file.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner))
        qFatal("can't write %s", qPrintable(file.fileName()));
}

void installAgent(const QString &name, const QByteArray &switches) {
    install(name, switches + " exec '" + standIn("fake-" + name).toUtf8() + "' \"$@\"");
}

void remove(const QString &name) {
    QFile::remove(pathOf(name));
}

QByteArray read(const QString &name) {
    return contentOf(home.filePath(name));
}

} // namespace vebo::UserPrograms
