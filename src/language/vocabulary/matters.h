#pragma once

#include "language/vocabulary/phrase.h"

/// What people call some things, in any form of these words.
namespace vebo::V::called {

inline constexpr auto reminders = "promemoria|ricorda|ricordami|remind";
inline constexpr auto jobs = "agente|lavoro|modifiche|agent|changes|job|running|runs|work";
inline constexpr auto seen =
    "appunti|bottone|copiato|documento|errore|evidenziato|finestra|foto|mail|messaggio|pagina|paragrafo|pulsante|"
    "riassumi|schermo|selezionato|testo|traduci|"
    "button|clipboard|copied|copy|document|email|error|highlighted|message|page|paragraph|picture|screen|selected|"
    "summarise|text|translate|window";

} // namespace vebo::V::called
