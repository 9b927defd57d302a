#pragma once

#include <functional>
#include <string_view>

#include <QMap>
#include <QStringList>

#include "language/intent.h"

namespace vebo {

/// What the parser must know about the moment of a request.
struct ParseContext {
    /// Something waits for a yes or a no.
    bool awaitingAnswer = false;
    QStringList projectNames;
    /// The user's folders by what they are really called, as a normalized text.
    QMap<QString, FolderKind> folders;
    /// The last file search is recent and found something: "open the second one" means its results.
    bool hasFileResults = false;
    /// What a brain has said lately: "the address" may be the one in it.
    QString talk = {};
    /// Whether a program is installed, or the music library has something, of this name. Absent
    /// where nothing is known of them.
    std::function<bool(const QString &name)> isProgram, isMusic;
    /// Whether the program in front has a control or a menu of this name.
    std::function<bool(const QString &name)> isControl;
    /// Where to name the pattern that fits, for developers.
    std::string_view *fitting = nullptr;
};

namespace IntentParser {

/// Turns a request, typed or heard, into exactly one intent, in Italian and English at once. What
/// no rule knows becomes a question for the brains, so nothing that was said is dropped.
Intent parse(const QString &text, const ParseContext &context = {});

/// What a question for the brains means when the context has the control that it names.
std::optional<Intent> aboutControl(const QString &text, const ParseContext &context);

/// What a question for the brains probably means: for when none answers. Nothing that sends words
/// away, deletes, types or ends something.
std::optional<Intent> likely(const QString &text, const ParseContext &context = {});

/// What "and tomorrow?" or "e a Roma?" means right after that request.
/// When its answer was to ask for the city, a name alone is one.
std::optional<Intent> sequel(const QString &text, const Intent &previous, bool isCityAsked = false);

} // namespace IntentParser
} // namespace vebo
