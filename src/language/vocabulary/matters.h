#pragma once

#include "language/vocabulary/phrase.h"

/// What people call the things that Vebo changes for them, in any form of these words.
namespace vebo::V::called {

inline constexpr auto display =
    "buio|chiaro|finestra|luce|luminosita|scheda|schermo|scuro|"
    "bright|dark|display|light|lock|screen|screenshot|tab|window";
inline constexpr auto sound =
    "alto|audio|basso|canzone|forte|musica|pausa|piano|rumore|silenzio|suono|volume|zero|"
    "loud|music|mute|noise|pause|quiet|silence|song|sound|track";
inline constexpr auto notifications = "non disturbare|notifiche|disturb|notifications|focus";
inline constexpr auto lastDeed = "annulla|indietro|rimetti|back|undo";
inline constexpr auto calendar =
    "agenda|appuntamento|calendario|data|evento|appointment|calendar|date|diary|event";
inline constexpr auto reminders = "promemoria|ricorda|ricordami|remind";
inline constexpr auto notes = "lista|nota|list|note";
inline constexpr auto alarms = "dormire|sveglia|svegliami|alarm|sleep|wake";
inline constexpr auto timers = "timer";
inline constexpr auto whatRings = "dormire|sveglia|suonare|timer|alarm|ring|sleep|wake";
inline constexpr auto memory = "indirizzo|memoria|mia|mio|numero|address|memory|my|number|you know";
inline constexpr auto downloads = "download|saved|salvato|scaricato";
inline constexpr auto network = "connessione|internet|rete|wi fi|wifi|connection|network";
inline constexpr auto plans =
    "agenda|appuntamento|calendario|devo|evento|ho|impegni|libero|mio|promemoria|"
    "am i|appointment|busy|calendar|do i|event|free|have i|my|plans|reminder|schedule";
inline constexpr auto seen =
    "appunti|bottone|copiato|documento|errore|evidenziato|finestra|foto|mail|messaggio|pagina|paragrafo|pulsante|"
    "riassumi|schermo|selezionato|testo|traduci|"
    "button|clipboard|copied|copy|document|email|error|highlighted|message|page|paragraph|picture|screen|selected|"
    "summarise|text|translate|window";
inline constexpr auto searches =
    "apri|cerca|cercami|google|internet|online|trova|trovami|video|web|youtube|find|look up|open|search";
inline constexpr auto programs = "app|applicazione|browser|finestra|programma|program|window";
inline constexpr auto jobs = "agente|lavoro|modifiche|agent|changes|job|running|runs|work";

/// Who speaks of one of these means none of the others.
inline constexpr Phrase kinds[] = {
    display, sound, notifications, calendar, reminders, notes, alarms, timers, downloads, network, programs, jobs,
};
inline constexpr Phrase ringing[] = {alarms, timers, whatRings};
/// What is said to be at some time, or tells of such things.
inline constexpr Phrase timed[] = {
    calendar, reminders, notes, alarms, timers, whatRings, memory, lastDeed,
};

// Whoever asks for one of these gets it, though others have written it
inline constexpr auto numbers = "codice|contatti|iban|numero|telefono|code|contact|details|number|phone";
inline constexpr auto addresses = "indirizzo|link|mail|sito|address|details|site|website";

} // namespace vebo::V::called
