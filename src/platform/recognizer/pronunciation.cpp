/*
 * Writes words as the sounds that a recogniser's dictionary holds, with a space between them.
 * Italian goes through a table of spellings, English through flite's lexicon, except for words of
 * consonants alone, which are said letter by letter.
 */
#include "platform/recognizer/pronunciation.h"

#include <algorithm>

#include <flite/flite.h>

extern "C" cst_lexicon *cmu_lex_init();

namespace vebo {

/// Italian is said as it is written. Two like letters sound like one here.
static std::string italianPronunciation(std::string_view word) {
    // The first match wins, so longer spellings stand before the letters that they begin with:
    // "chi" is "K IY" only because "ch" comes before "c". The table knows small letters alone.
    static constexpr std::pair<std::string_view, std::string_view> sounds[] = {
        {"gli", "L IY"}, {"sci", "SH IY"}, {"sce", "SH EH"}, {"ch", "K"},     {"gh", "G"},
        {"gn", "N Y"},   {"qu", "K W"},    {"ci", "CH IY"},  {"ce", "CH EH"}, {"gi", "JH IY"},
        {"ge", "JH EH"}, {"a", "AA"},      {"b", "B"},       {"c", "K"},      {"d", "D"},
        {"e", "EH"},     {"f", "F"},       {"g", "G"},       {"i", "IY"},     {"j", "Y"},
        {"k", "K"},      {"l", "L"},       {"m", "M"},       {"n", "N"},      {"o", "OW"},
        {"p", "P"},      {"q", "K"},       {"r", "R"},       {"s", "S"},      {"t", "T"},
        {"u", "UW"},     {"v", "V"},       {"w", "W"},       {"x", "K S"},    {"y", "IY"},
        {"z", "T S"}};
    std::string text;
    while (!word.empty()) {
        // Only the first of two like letters is dropped, and the rest is looked up anew, so that
        // "occhi" still finds its "ch": "OW K IY".
        const bool isDoubled = word.size() > 1 && word[0] == word[1];
        const auto found = std::ranges::find_if(
            sounds, [&](const auto &sound) { return word.starts_with(sound.first); });
        if (!isDoubled && found != std::end(sounds))
            text.append(text.empty() ? "" : " ").append(found->second);
        // At least one byte goes each time, so the loop ends. What has no entry, such as a lone
        // "h", is silent.
        word.remove_prefix(isDoubled || found == std::end(sounds) ? 1 : found->first.size());
    }
    return text;
}

std::string pronunciation(const std::string &word, Language language) {
    if (language == Language::italian)
        return italianPronunciation(word);
    std::string text;
    const auto add = [&text](const std::string &sound) {
        text += (text.empty() ? "" : " ") + sound;
    };

    // A "y" is missing here, since it can serve as a vowel, as in "my". A single letter must not
    // count as spelled, or the call below would never end.
    const bool isSpelled =
        word.size() > 1 && word.find_first_not_of("bcdfghjklmnpqrstvwxz") == std::string::npos;
    if (isSpelled) { // as in "vlc"
        for (const char letter : word)
            add(pronunciation(std::string(1, letter)));
        return text;
    }

    // Set up at the first English word and kept for as long as the process runs.
    static const cst_lexicon *const lexicon = cmu_lex_init();
    cst_val *const sounds = lex_lookup(lexicon, word.c_str(), nullptr, nullptr);
    for (const cst_val *next = sounds; next; next = val_cdr(next)) {
        // This copies the text, as the list is deleted below.
        std::string sound = val_string(val_car(next));
        std::erase_if(sound, isdigit); // the stress of vowels
        std::ranges::transform(sound, sound.begin(), toupper);
        // flite has a sound of its own for the weak vowel, which CMU's dictionary writes as AH.
        add(sound == "AX" ? "AH" : sound);
    }
    delete_val(sounds);
    return text;
}

} // namespace vebo
