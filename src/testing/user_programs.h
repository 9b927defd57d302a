#pragma once

#include <QByteArray>
#include <QString>

/// A test program that uses this has a home folder of its own, where Vebo finds no other programs
/// of the user than these.
namespace vebo::UserPrograms {

/// A shell script that stands for a program. It runs with its folder in $HOME/.local/bin.
void install(const QString &name, const QByteArray &script);
void remove(const QString &name);

/// The whole content of a file that a program has left in its home.
QByteArray read(const QString &file);

} // namespace vebo::UserPrograms
