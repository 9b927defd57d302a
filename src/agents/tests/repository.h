/*
 * Gives a test a git repository in a temporary folder that is deleted with the object. Files,
 * hooks and commits are made through small helpers that all work relative to its root.
 */
#pragma once

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

namespace vebo {

/// A repository of its own for a test.
class Repository {
public:
    Repository() {
        // Names the branch and the committer here, so that neither depends on the settings of the
        // machine.
        git({"init", "-q", "-b", "main"});
        git({"config", "user.name", "Test"});
        git({"config", "user.email", "test@example.org"});
    }

    // Resolves links, since a temporary folder may lie behind one and git prints the real path.
    QString path() const { return QDir(folder_.path()).canonicalPath(); }

    void write(const QString &name, const QByteArray &text) const {
        QDir(path()).mkpath(QFileInfo(name).path());
        QFile file(path() + '/' + name);
        // ASSERT_TRUE leaves only this method, and the test goes on.
        ASSERT_TRUE(file.open(QFile::WriteOnly | QFile::Truncate));
        file.write(text);
    }
    QByteArray read(const QString &name) const {
        QFile file(path() + '/' + name);
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }
    void remove(const QString &name) const { QFile::remove(path() + '/' + name); }

    /// What the command prints.
    QString git(const QStringList &arguments) const {
        // Exit code and error output are dropped, so a failing command can look like one that
        // prints nothing.
        QProcess process;
        process.setWorkingDirectory(path());
        process.start("git", arguments);
        process.waitForFinished();
        return QString::fromUtf8(process.readAllStandardOutput()).trimmed();
    }
    void hook(const QString &name, const QByteArray &script) const {
        write(".git/hooks/" + name, "#!/bin/sh\n" + script);
        // Git passes over a hook that is not executable.
        QFile::setPermissions(path() + "/.git/hooks/" + name, QFile::ReadOwner | QFile::ExeOwner);
    }
    void commitAll() const {
        git({"add", "-A"});
        git({"commit", "-qm", "a"});
    }

private:
    QTemporaryDir folder_;
};

} // namespace vebo
