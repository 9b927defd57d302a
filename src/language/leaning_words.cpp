#include "language/leaning_words.h"

#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/sentences/phrasing.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/wake_names.h"

namespace vebo {

/// Whether one of these patterns fits, and names that thing.
static bool names(const sentences::Patterns &patterns, const Words &said, const QString &thing) {
    const OwnWords known(thing);
    return patterns.match(said, {}, [&](int, const sentences::Found &found) {
        return known.tellOf(found["text"].written());
    });
}

bool asksToTakeBack(const Words &said, const QString &lastDone) {
    static const sentences::Phrasing phrasing(
        "[<anzi>] (come non detto|ho cambiato idea|non (fa niente|fa nulla|importa)|[non (mi "
        "serve|serve|lo voglio|la voglio) piu] (annullalo|annullala|toglilo|toglila|cancellalo|"
        "cancellala|levalo|levala)|non (mi serve|serve|lo voglio|la voglio) piu|(annulla|disfa) "
        "(quello che hai [appena] fatto|[l] ultima (cosa|azione|modifica)|(la|quella) modifica)|"
        "torna (indietro|alla versione (di prima|precedente))|(rimettilo|rimettila|rimetti [tutto])"
        " (com era|come prima|com era prima)|(com era|era meglio) prima)",
        "[<oh no>] (undo [that|it|this|(the|that) [last] change]|(take|put|change) (that|it) back|"
        "revert [that|it]|get rid of (that|it)|i [ve] changed my mind|(scratch that|cancel "
        "(that|it)|never mind|forget (it|that)|no) i don t (need|want) (it|that) [anymore|any more|"
        "after all]|i don t (need|want) (it|that) (anymore|any more|after all)|"
        "go back [to the previous version]|it was better before|(scrap|forget) that [last "
        "one]|[and] "
        "undo (that|it) (too|as well)|and the one before)");
    static const sentences::Patterns byName = [] {
        sentences::Patterns patterns;
        patterns.add("[<anzi>] annulla {text}|[<oh no>] undo {text}", 0);
        return patterns;
    }();
    const Words wish = said.wish().trim(V::wakeNames);
    return phrasing.fits(wish) || names(byName, wish, lastDone);
}

bool asksToGiveBack(const Words &said, const QString &removed) {
    static const sentences::Phrasing phrasing(
        "[<anzi>] (rimettilo|rimettila|ripristinalo|ripristinala)",
        "[<oh no>] (bring|put|give) [me] (it|that) back|[<oh no>] bring back (it|that)");
    static const sentences::Patterns byName = [] {
        sentences::Patterns patterns;
        patterns.add("[<anzi>] (rimetti|ripristina) {text}", 0);
        patterns.add("[<oh no>] ((bring|put|give) [me] {text} back|bring back {text})", 1);
        return patterns;
    }();
    const Words wish = said.wish().trim(V::wakeNames);
    return phrasing.fits(wish) || names(byName, wish, removed);
}

bool asksToOpenIt(const Words &said) {
    static const sentences::Phrasing phrasing("(aprilo|aprila|aprimelo|aprimela) [di nuovo|ancora]",
                                              "<open> (it|that) [again]");
    return phrasing.fits(said.wish().trim(V::wakeNames));
}

bool asksToTryAgain(const Words &said) {
    static const sentences::Phrasing phrasing(
        "riprova|riprovaci|riprova (di nuovo|ancora|da capo)|ritenta|rifallo|ricomincia [da capo]|"
        "(fallo|provaci) (di nuovo|ancora)",
        "(try|do it|start [it]) (again|over|once more)|(retry|restart|redo) [it|that]|"
        "(give it|have) another (go|try)");
    return phrasing.fits(said.wish(V::joints).trim(V::wakeNames));
}

bool asksOnceMore(const Words &said) {
    constexpr V::Phrase taken[] = {"scusa", "scusami",   "aspetta", "no",
                                   "eh",    "excuse me", "sorry",   "wait"};
    static const sentences::Phrasing phrasing(
        "(come|cosa|che cosa|(ripeti|ripetere) [la domanda|le opzioni|tutto]|ripetilo|"
        "ripetimelo|ripeterlo|ripetermelo|ridimmelo|ridillo|(dillo|dimmelo|dirlo|"
        "dirmelo|ripeti|ripetilo) (di nuovo|ancora|un altra volta|ancora una volta)|"
        "ripeti (quello che|cosa) hai detto|(che cosa|che|cosa|come) hai (detto|chiesto)|"
        "non ho (capito|sentito) [bene|niente|nulla|la domanda])",
        "(what|pardon [me]|i beg your pardon|repeat [that|it|yourself|the question|the options|"
        "everything|what you [just] (said|asked)]|((say|tell me|repeat) (that|it|the question)|"
        "say what you said) (again|once more|one more time)|say again|come again|"
        "what (did you [just] (say|ask)|was (that|the question))|i (didn t|did not|"
        "couldn t) [quite] (hear|catch|get|understand) [you|that|it|the question|what you said]|"
        "(once more|one more time)) [again]");
    return phrasing.fits(said.trim(V::wakeNames).wish(taken));
}

bool hasHeardEnough(const Words &said) {
    static const sentences::Phrasing phrasing(
        "[basta] (silenzio|zitto|zitta|sh|shh|basta|[ho|l ho] (capito|sentito)|(lo so|la so|so) "
        "[gia]|smettila|"
        "smetti|smettere|(smettila|smetti|smettere|finiscila) di (leggere|parlare)|leggere|parlare|"
        "non (leggere|parlare|continuare) [piu|oltre]|fermati|fermarti|aspetta|non mi interessa "
        "[piu]|(mi|puo) (basta|bastare) [cosi]|chiudi il becco|non (serve|importa) [altro]) "
        "[un (attimo|momento|secondo)|cosi|ora|adesso|basta|dai]",
        "[you can] (silence|quiet|sh|shh|shush|hush|"
        "(i|i ve) (got|get|have|heard) (it|that|enough)|got (it|that)|i (know|understand|"
        "see) [that|it|already]|that s (all|it|enough|plenty|fine)|(that|this|it) (will|ll) do|"
        "stop [it|that|stop|now|reading|talking|speaking]|(no more|enough) [already|"
        "of (that|this|it)]|cut it out|knock it off|i don t care|not interested|hold on|wait) "
        "[a (second|moment|minute)|already|now|stop]");
    return phrasing.fits(said.trim(V::wakeNames).wish(V::joints));
}

bool asksWhatPlays(const Words &said) {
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

bool asksHowWorkGoes(const Words &said, bool isNext, const ParseContext &context) {
    static const sentences::Patterns patterns = [] {
        sentences::Patterns patterns;
        patterns.add("([a|su|con] [cosa|che cosa|che|come] sta [ancora] {word} [{text}]|"
                     "{text} [a|su|con] [cosa|che cosa|che|come] sta [ancora] {word}|"
                     "(a che punto e|come (va|procede)|(cosa|che cosa|che) (fa|combina)|"
                     "ha [gia] finito) {text}|{text} (a che punto e|ha [gia] finito)) [<in un "
                     "progetto>] [<adesso>]",
                     0);
        patterns.add("[so] ([what|how|why] (is|s|has) {text} [been] [still] {word} [on|with|along]|"
                     "how [far [along]] (is|s|has) {text} [got]|(what|where) (is|s) {text} (up to|"
                     "at)|what has {text} done|(is|has|did) {text} [nearly|almost] (done|finished|"
                     "finish|ready|there)) [<in a project>] [<now>|so far|yet]",
                     1);
        return patterns;
    }();
    constexpr V::Phrase pronouns[] = {"lui", "lei", "it", "he", "she"};
    const auto isAsked = [&](int, const sentences::Found &found) {
        const Words worker = found["text"];
        const std::string_view doing = found["word"].text();
        if (!doing.empty() && !doing.ends_with("ing") && !doing.ends_with("ndo"))
            return false;
        const auto named = rules::namesAlone(worker, context);
        return (named && named->agent) || (isNext && (!worker || worker.isOneOf(pronouns)));
    };
    return patterns.match(said.wish(V::joints).trim(V::wakeNames), context, isAsked);
}

} // namespace vebo
