/*
 * Recognises remarks that lean on something before them, by Italian and English patterns. Each
 * function strips what may surround the remark, where it strips at all, and compares the rest with
 * a table that is built on its first call. Tables with one meaning answer yes or no, the others
 * give the value beside the pattern that fits. What "it" refers to is not settled here: callers
 * know what was done or shown last. Some remarks fit several functions, so the order in which
 * callers ask matters.
 */
#include "language/leaning_words.h"

#include "language/sentences/phrasing.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/wake_names.h"
#include "language/words_of_text.h"

namespace vebo {

std::optional<BackWish> wantedBack(const Words &said) {
    using enum BackWish;
    // Each entry has a wish, its Italian patterns and its English ones. Small differences decide:
    // "cancel" alone is stop, "cancel that" is cancel; "annulla" is undo, "annullalo" cancel,
    // "cancella" stop and "cancellalo" remove. "Forget it" fits both waveOff and remove, so its
    // meaning rests on how in() chooses between entries.
    static const sentences::Phrasings<BackWish> ways{
        {waveOff,
         "[<anzi>] (lascia (perdere|stare)|niente|nulla|come non detto|non (importa|serve|fa "
         "niente|fa nulla)|fa niente)",
         "[<oh no>] (<never mind>|forget it|don t bother)"},
        {stop, "[<anzi>] (fermalo|fermala|cancella)", "[<oh no>] (stop (it|that)|cancel)"},
        {undo,
         "[<anzi>] ((annulla|disfa) [quello|l ultima (cosa|modifica)|quello "
         "che hai [appena] fatto]|(ho cambiato|cambio) idea|ci ho ripensato|(com era|era meglio) "
         "prima|torna indietro)",
         "[<oh no>] ((undo|revert|reverse|take back) [it|that|the last (change|thing)|what you "
         "[just] did]|take (it|that) back|i [ve] changed my mind|[i liked] "
         "it [was] [better] "
         "before|go back)"},
        {cancel, "[<anzi>] (annullalo|annullala)", "[<oh no>] (cancel|scratch) (it|that)"},
        {remove,
         "[<anzi>] [non (mi serve|serve|lo voglio|la voglio) piu] (toglilo|toglila|cancellalo|"
         "cancellala|eliminalo|eliminala|levalo|levala|buttalo|buttala|dimenticalo|dimenticala)|"
         "[<anzi>] non (mi serve|serve|lo voglio|la voglio) piu",
         "[<oh no>] ((delete|remove|drop|kill|lose|ditch|scrap|forget|get rid of) (it|that)|take "
         "(it|that) (out|off) [again]|throw (it|that) away|[<never mind>] [i] don t (need|want) "
         "(it|that) [anymore])"},
        {redo, "[<anzi>] rifallo", "[<oh no>] redo [it|that]"},
        {restore,
         "[<anzi>] (rimettilo|rimettila|rimettili|rimettile|ripristinalo|ripristinala|ridammelo|"
         "ridammela|lo rivoglio|la rivoglio) [com era]",
         "[<oh no>] ((bring|put|give me|get|want) (it|that|them) back|restore "
         "(it|that))"},
        {keep, "[<anzi>] (tienilo|tienila|lascialo|lasciala)",
         "[<oh no>] (keep (it|that)|leave (it|that) [there|in|on])"},
    };
    const auto wish = ways.in(said.wish().trim(V::wakeNames));
    // Only the wish is handed on. The patterns have no slots, so there is nothing else to keep.
    return wish ? std::optional(wish->first) : std::nullopt;
}

bool asksToOpenIt(const Words &said) {
    // "Again" is optional here, so a first opening and a repeated one give the same answer.
    static const sentences::Phrasing phrasing("(aprilo|aprila|aprimelo|aprimela) [di nuovo|ancora]",
                                              "<open> (it|that) [again]");
    return phrasing.fits(said.wish().trim(V::wakeNames));
}

bool asksToTryAgain(const Words &said) {
    // "Try" needs an "again", "over" or "once more" after it, while "retry" and "restart" stand
    // alone. "Rifallo" and "redo it" also fit the redo of wantedBack, so a caller that uses both
    // must decide which to ask first.
    static const sentences::Phrasing phrasing(
        "riprova|riprovaci|riprova (di nuovo|ancora|da capo)|ritenta|rifallo|ricomincia [da capo]|"
        "(fallo|provaci) (di nuovo|ancora)",
        "(try|do it|start [it]) (again|over|once more)|(retry|restart|redo) [it|that]|"
        "(give it|have) another (go|try)");
    return phrasing.fits(said.wish(V::joints).trim(V::wakeNames));
}

// Accepts two kinds of remark: an apology or the like with a question mark, and a phrase that asks
// for the words again.
bool asksOnceMore(const Words &said) {
    // Words that are a question only by their tone. They serve twice: alone they can be the whole
    // remark, and before a phrase such as "cosa hai detto" they are stripped.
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
        "what (did you [just] (say|ask)|was (that|the question))|i missed (that|it)|i (didn t|did "
        "not|"
        "couldn t) [quite] (hear|catch|get|understand) [you|that|it|the question|what you said])"
        " [again]");
    // True when nothing is left without these words and the text ends in a question mark. "No" is
    // among them, so it is excluded by itself: "no?" is not a wish to hear something again.
    const bool isOneWord =
        !said.wish(taken) && !said.isOneOf(V::no) && said.written().endsWith('?');
    // The name goes first, because it may stand before the apology: "Vebo, sorry, what did you
    // say?" must come down to the phrase.
    return isOneWord || phrasing.fits(said.trim(V::wakeNames).trim(taken).wish()); // "sorry?"
}

std::optional<WorkWish> workWish(const Words &said, const ParseContext &context) {
    using enum WorkWish;
    // "Don't commit yet" counts as dropping the commit too, not as putting it off. Both orders of
    // commitWhenDone are listed, since the condition may come before or after the wish. The text
    // after doTheSame is open, so "do it again" can fit here as well as in asksToTryAgain.
    static const sentences::Phrasings<WorkWish> ways{
        {dropCommit,
         "[<anzi>] ((<ferma>|<basta>|lascia (stare|perdere)|dimentica) [il|quel] (commit|push)|"
         "non (committare|pushare|fare) [piu] [il|quel] [commit|push])",
         "[<oh no>] ((<stop>|<enough>|forget|drop|skip|scrap) [about] [the|that|this] (commit|"
         "push)|don t (commit|push) [it|that] [after all|yet|now])"},
        {commitWhenDone, "<committa> <quando ha finito>|<quando ha finito> <committa>",
         "<commit> <when it is done>|<when it is done> <commit>"},
        {stopAgents, "<ferma gli agenti>", "<stop the agents>"},
        {resume,
         "(riprendi|riprendere|<continua>) [con|pure] [<i lavori>|{job}|da dove (eri|era)|tutto|"
         "tutti [e due]|entrambi]|riprendilo|riprendili [tutti]|(fallo|fai) "
         "(ripartire|continuare|riprendere) [<i lavori>|{job}]",
         "(resume|restart|<continue>) [it|that|with it|<the jobs>|{job}|everything|[with] "
         "(both|all) [of them]]|pick (it up|up) where "
         "(you|it) left off|let (it|them|<the jobs>|{job}) (continue|go on|carry on)"},
        {doTheSame, "(fai|fare) [anche|pure] (lo stesso|la stessa cosa|uguale) [{text}]",
         "do (the same|that|it) [thing] [too|as well] [{text}]|the same [thing] [too|as well] "
         "[{text}]"},
    };
    // The context goes along with the words, as some of these patterns have a slot for a job.
    const auto wish = ways.in(said.wish(V::joints).trim(V::wakeNames), context);
    // Gives the kind of wish alone. Whoever needs the job or the text that was named has to look
    // for it in the words again.
    return wish ? std::optional(wish->first) : std::nullopt;
}

std::optional<QString> toldToSomebody(const QString &said) {
    // The number is a placeholder, as there is only one meaning; what counts is the text in the
    // slot. "Tell it to use tabs" uses up "tell", "it" and the optional "to", which leaves "use
    // tabs".
    static const sentences::Phrasings<int> ways{
        {0, "(digli|dille|chiedigli|chiedile|fagli|falle) [anche|pure] [di|che] {text}",
         "(tell|ask) (it|him|her) [to|that] {text}|(have|let) (it|him|her) {text}"}};
    const Request request(said);
    const auto told = ways.in(request.wish(V::joints));
    // Returns the words as they were written and not normalized, so names and code in them keep
    // their capitals.
    return told ? std::optional(told->second.written()) : std::nullopt;
}

bool hasHeardEnough(const Words &said) {
    // An optional "basta" or "you can", then the core, then an optional tail, as in "wait a
    // second" or "shh now". "Stop" may be followed by "reading" or "talking", but "stop the timer"
    // has words that no alternative allows, since it is meant for something else.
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

bool meansAll(const Words &said) {
    // "In tutti e due" is made of the optional "in", "tutti" and the optional "e due". A bare
    // "all" or "tutti" fits as well, so the answer means something only where several things were
    // in question.
    static const sentences::Phrasing phrasing(
        "[a|per|in|su|con] (entrambi|entrambe|(tutti|tutte) [e (due|tre)]) [i progetti]",
        "[to|for|in|on|with] (both|all) [of (them|these)] [projects]");
    return phrasing.fits(said.wish());
}

bool asksWhatPlays(const Words &said) {
    // Apostrophes are spaces here too: "what's playing" is looked up as "what s playing", which is
    // why "is" and "s" are both listed.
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
    // Compares the words as they come, without the wish and trim that the other functions apply
    // first.
    return phrasing.fits(said);
}

bool asksHowWorkGoes(const Words &said, const ParseContext &context, bool isNext) {
    // The job is optional in many of these patterns, and the Italian ones accept as little as
    // "pronto". Such a fit alone doesn't show that work is meant, so the condition below has the
    // last word.
    static const sentences::Phrasings<int> ways{
        {0,
         "[quando] [ha|hai|e|sei|sara] [{job}] [gia|quasi] (finito|pronto|pronta|fatto) [gia]|"
         "a che punto (e|sei|sono) [{job}]|[ci sono|che] novita [(di|da) {job}]|[che] cosa "
         "(sta|stai) (facendo|combinando) [{job}]|(perche|quanto) ci (mette|metti) [tanto] [{job}]",
         "[when] (is|are|has|have|will) (it|you|{job}) [be] [nearly|almost] (done|finished|ready) "
         "[yet|now|soon]|any (news|progress) [(from|on|of) {job}]|how far [along] (is|are) "
         "(it|you|{job})|how much longer|what (is|are|s) (it|you|{job}) (doing|up to) [now|right "
         "now]|what (is|s) taking [it|you|{job}] so long|why (is|are) (it|you|{job}) so slow"}};
    // Openings and joints are both stripped from the wish, so that a lead-in doesn't keep the
    // question from fitting.
    constexpr auto before = V::joined(V::openings, V::joints);
    // A named job is enough: "why is Claude so slow?" counts at any time. "How far is it?" names
    // none and counts only if isNext says that work was spoken of last.
    return ways.match(said.wish(before).trim(V::wakeNames), context,
                      [&](int, const sentences::Found &found) { return isNext || found["job"]; });
}

} // namespace vebo
