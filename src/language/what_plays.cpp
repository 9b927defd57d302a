/*
 * Recognizes questions about the music that is playing by fitting the words to one Italian and one
 * English pattern.
 */
#include "language/what_plays.h"

#include "language/sentences/phrasing.h"

namespace vebo {

bool asksWhatPlays(const Words &said) {
    // Built at the first call and kept for later ones. The patterns are spelled like normalized
    // words, without apostrophes or accents: "what s" stands for "what's" and "c e" for "c'è". New
    // wordings must be spelled so too.
    static const sentences::Phrasing phrasing(
        "(che|quale) (canzone|brano|pezzo|musica) (e|c e|sta suonando|sto ascoltando) "
        "[questa|questo] [adesso|ora]|come si (chiama|intitola) (questa|questo|la|il) "
        "(canzone|brano|pezzo)|chi (canta|suona|la canta|lo canta|e che canta) [questa "
        "canzone|questo pezzo]|[che] cosa (sto ascoltando|sta suonando) [adesso|ora]|di "
        "chi e (questa canzone|questo brano|questo pezzo)",
        "(what|which) (song|track|tune|music) (is|s) (this|that|it|playing|on) [playing] "
        "[now|right now]|(what s|what is) (playing|this song|this track|this tune|"
        "this music|the name of this song|this song called|the song called|on) [now|right "
        "now]|who (sings|is singing|s singing|plays|is playing) [this|that|it] [song]|"
        "(who is|who s) this [song] by|what am i listening to|(what s|what is) the (song|"
        "track) (that s|that is) playing|name this song");
    return phrasing.fits(said);
}

} // namespace vebo
