#pragma once

#include <QByteArray>
#include <QString>

/// A test program that uses this has a home folder of its own, where Vebo finds no other programs
/// of the user than these.
namespace vebo::UserPrograms {

/// A shell script that stands for a program. It runs with its folder in $HOME/.local/bin.
void install(const QString &name, const QByteArray &script);
/// The stand-in of "claude", "codex" or "gemini", with switches such as "FAKE_CODEX_NO_SERVER=1".
void installAgent(const QString &name, const QByteArray &switches = {});
void remove(const QString &name);

/// The whole content of a file that a program has left in its home.
QByteArray read(const QString &file);

} // namespace vebo::UserPrograms
