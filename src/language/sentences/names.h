#pragma once

#include <optional>

#include "language/intent.h"
#include "language/intent_parser.h"
#include "language/words.h"

/// What programs, files, music and parts of the screen are called: whether words name one of them,
/// and which.
namespace vebo::sentences {

bool isProgram(const Words &words, const ParseContext &context);
bool isInstalledProgram(const Words &words, const ParseContext &context);

/// A known one, where nothing else can be meant.
std::optional<QString> projectNamed(const Words &words, const ParseContext &context);

/// A page of the desktop's settings, by the name with which it is opened.
std::optional<QString> paneNamed(const Words &words);
std::optional<FolderKind> folderNamed(const Words &words, const ParseContext &context);

/// "esempio punto com"
bool isAddress(const Words &words, const ParseContext &context);
QUrl addressNamed(const Words &words);
/// Something to look for on the web, where the request names that.
bool isWebQuery(const Words &words, const ParseContext &context);
/// The same where it doesn't, so that it mustn't be the user's own.
bool isQuery(const Words &words, const ParseContext &context);

/// "i miei pdf sulla fattura"
std::optional<Intent> filesNamed(const Words &words);
/// The same where the request says that they are the user's own: then any name will do.
Intent ownFilesNamed(const Words &words);
/// As titles and names are written: "Smoke on the Water", "i Pooh", but not "Blue on Someradio"
bool isTitle(const Words &words);
/// Its place in a list of results: 0 for the first and -1 for the last
std::optional<int> ordinalNamed(const Words &words);

} // namespace vebo::sentences
