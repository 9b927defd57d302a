#pragma once

#include "language/intent_parser.h"
#include "language/words.h"

/// Free words that are checked by what they say, where patterns leave a place for them.
namespace vebo::sentences {

// Questions
/// The beginning of a question, in small words alone: "do I have any", "quali".
bool isAsking(const Words &words, const ParseContext &context);
/// What may follow what is asked for: "are set", "ho".
bool isSmall(const Words &words, const ParseContext &context);

// Texts
/// What is typed as it stands: no kind of text, addressee or place is named, and nothing that only
/// the conversation tells.
bool isDictated(const Words &words, const ParseContext &context);
bool isLanguage(const Words &words, const ParseContext &context);
/// "in modo più formale", "saying yes"
bool isManner(const Words &words, const ParseContext &context);

// The screen
/// "the save button"
bool isControl(const Words &words, const ParseContext &context);
/// One that the program in front has.
bool isControlInFront(const Words &words, const ParseContext &context);
/// With its whole name, and no question about it
bool isNamedInFront(const Words &words, const ParseContext &context);
/// "ruotare l'immagine qui"
bool isTaskHere(const Words &words, const ParseContext &context);
/// "esportare questo pdf"
bool isComputerTask(const Words &words, const ParseContext &context);
/// "apri le impostazioni"
bool isOrder(const Words &words, const ParseContext &context);
bool isDrawn(const Words &words, const ParseContext &context);

} // namespace vebo::sentences
