#pragma once

#include <QString>

/// What models call tools, their parameters and their values when they don't call them as they are
/// called: "createEvent", "crea_promemoria", "quando".
namespace vebo::ToolWords {

/// "create event" for "createEvent"
QStringList split(const QString &name);

/// Whether it is a word for a tool, or for what one does.
bool isKnown(const QString &word);

bool areSameThing(const QString &word, const QString &other);

/// How surely two words mean the same here, from 0 to 1: "set" has more meanings than "alarm".
double areAlike(const QString &word, const QString &other);

/// How well a name fits another, from 0 to 1: what a thing is called counts more than what is done
/// with it.
double likeness(const QStringList &name, const QStringList &wanted);

} // namespace vebo::ToolWords
