#pragma once

#include <QString>

/// What models call tools, their parameters and their values when they don't call them as they are
/// called: "createEvent", "crea_promemoria", "quando".
namespace vebo::ToolWords {

/// "create event" for "createEvent"
QStringList split(const QString &name);
/// Whether one of them tells what is to be done.
bool tellAny(const QStringList &name);
/// Whether the first tells to do another thing than the second: "delete shortcut", "run shortcut".
bool tellOther(const QStringList &name, const QStringList &wanted);
/// "reminder_minutes" of an event aren't its own.
bool isOfNotice(const QString &field);

/// Whether it means the thing that a tool or a parameter calls so: "nota" for "note".
bool isThing(const QString &word, const QString &wanted);

/// How well a name fits another, from 0 to 1: what a thing is called counts more than what is done
/// with it.
double likeness(const QStringList &name, const QStringList &wanted);

} // namespace vebo::ToolWords
