#include "platform/recognizer/pronunciation.h"

#include <algorithm>

#include <flite/flite.h>

extern "C" cst_lexicon *cmu_lex_init();

namespace vebo {

std::string pronunciation(const std::string &word) {
    static const cst_lexicon *const lexicon = cmu_lex_init();
    cst_val *const sounds = lex_lookup(lexicon, word.c_str(), nullptr, nullptr);
    std::string text;
    for (const cst_val *next = sounds; next; next = val_cdr(next)) {
        std::string sound = val_string(val_car(next));
        std::erase_if(sound, isdigit); // the stress of vowels
        std::ranges::transform(sound, sound.begin(), toupper);
        text += (text.empty() ? "" : " ") + (sound == "AX" ? "AH" : sound);
    }
    delete_val(sounds);
    return text;
}

} // namespace vebo
