#include "platform/recognizer/pronunciation.h"

#include <algorithm>

#include <flite/flite.h>

extern "C" cst_lexicon *cmu_lex_init();

namespace vebo {

std::string pronunciation(const std::string &word) {
    std::string text;
    const auto add = [&text](const std::string &sound) {
        text += (text.empty() ? "" : " ") + sound;
    };

    const bool isSpelled =
        word.size() > 1 && word.find_first_not_of("bcdfghjklmnpqrstvwxz") == std::string::npos;
    if (isSpelled) { // as in "vlc"
        for (const char letter : word)
            add(pronunciation(std::string(1, letter)));
        return text;
    }

    static const cst_lexicon *const lexicon = cmu_lex_init();
    cst_val *const sounds = lex_lookup(lexicon, word.c_str(), nullptr, nullptr);
    for (const cst_val *next = sounds; next; next = val_cdr(next)) {
        std::string sound = val_string(val_car(next));
        std::erase_if(sound, isdigit); // the stress of vowels
        std::ranges::transform(sound, sound.begin(), toupper);
        add(sound == "AX" ? "AH" : sound);
    }
    delete_val(sounds);
    return text;
}

} // namespace vebo
