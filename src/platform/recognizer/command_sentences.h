#pragma once

#include <string_view>

namespace vebo {

/// What people say to Vebo besides the sentences of language/sentences/, so that its recogniser
/// expects that more than other English. To have a sentence understood better, add one like it.
/// {number} and {name} stand for any number and any name that Vebo knows. What has an opposite
/// stands here with it, or one would be heard for the other.
inline constexpr std::string_view commandSentences[] = {
    // time
    "remind me to call my mother tomorrow at {number}",
    "remind me to buy milk on monday",
    "add a meeting with john on friday at {number}",
    "will it rain this weekend",
    "give me the briefing",
    // the computer
    "open {name}",
    "open the browser",
    "open the calculator",
    "open the terminal",
    "open the settings",
    "open the downloads folder",
    "close {name}",
    "quit {name}",
    "switch to {name}",
    "show me {name}",
    "hide {name}",
    "close this window",
    "close the tab",
    "open a new tab",
    "go back",
    "go forward",
    "reload the page",
    "move this window to the left",
    "move this window to the right",
    "make it full screen",
    "turn on bluetooth",
    "turn off bluetooth",
    "take a screenshot",
    "find the last document",
    "find my photos",
    "look for the presentation about the budget",
    "search the web for restaurants in rome",
    "search google for flights to paris",
    // music
    "play some music",
    "play something relaxing",
    "play my favorites",
    "play my playlist",
    "pause the music",
    "stop the music",
    "resume",
    "next song",
    "previous song",
    "skip this song",
    "play the next song",
    "play the previous song",
    "what's this song",
    "i like this song",
    "add this song to my library",
    // writing and reading
    "take a note",
    "write an email to anna",
    "write a message to my brother",
    "reply to this email",
    "draft a reply",
    "type hello world",
    "summarize this page",
    "summarize this article",
    "translate this into english",
    "translate the selection into italian",
    "explain this to me",
    "rewrite this",
    "make it shorter",
    "read it to me",
    "remember that my car is in the garage",
    "forget about the car",
    // agents and projects
    "ask {name} to fix the tests",
    "ask {name} to fix the bug",
    "ask {name} to write a function",
    "tell {name} to continue",
    "use {name}",
    "work on {name}",
    "how is {name} going",
    "what's happening in {name}",
    "new session",
    "read me the last answer",
    "show me the history",
    // the screen
    "where is the save button",
    "show me how to change the wallpaper",
    "how do i export this as a pdf",
    "click on the first result",
    "what's on my screen",
    "do it for me",
    "draw me a house",
    "draw me a cat",
    "make it bigger",
    "make it smaller",
    "make it more realistic",
    "add a hat",
    // questions and answers
    "who is the president of france",
    "how far is the moon",
    "how many people live in italy",
    "how old is the queen",
    "what does that mean",
    "what can you do",
    "how are you",
    "tell me a joke",
    "good morning",
    "thank you",
    "thanks",
    "yes",
    "yes please",
    "no",
    "no thanks",
    "okay",
    "go ahead",
    "confirm",
    "allow it",
};

inline constexpr std::string_view spokenNumbers[] = {
    "one",     "two",         "three",  "four",        "five",       "six",     "seven",
    "eight",   "nine",        "ten",    "eleven",      "twelve",     "fifteen", "sixteen",
    "twenty",  "twenty five", "thirty", "forty",       "forty five", "fifty",   "sixty",
    "seventy", "eighty",      "ninety", "one hundred",
};

/// How people call Vebo, or don't.
inline constexpr std::string_view callsByName[] = {"", "hey vebo ", "okay vebo ", "vebo "};

} // namespace vebo
