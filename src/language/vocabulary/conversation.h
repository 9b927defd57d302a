/*
 * Lists what people say to the assistant itself: consent, refusal, courtesy, silencing and
 * forgetting. The entries are written as normalized text is, in lower case, without accents and
 * with a space for an apostrophe, so "don't" is "don t" and "perché" is "perche". Most lists hold
 * whole phrases, but `enough` holds single words, of which an answer is made up. The lists
 * overlap, so a word found in one may mean something else in another, and what was asked before
 * has to decide.
 */
#pragma once

#include "language/vocabulary/small_words.h"

/// How people talk to the assistant about itself.
namespace vebo::V {

/// The explicit word that a risky action needs.
inline constexpr Phrase confirm[] = {
    "confermo", "confermo pure", "si confermo", "si confermo pure", "conferma", "confermato",
    "confirm", "confirm it", "i confirm", "yes confirm", "confirmed",
};

// None of the words in `confirm` is here, which keeps a casual "ok" apart from the explicit word
// for a risky action; an entry added to both would undo that. Some entries contain a negation,
// such as "why not", "no problem" and "perche no", so they hold only as whole phrases: judged by
// its first word, "no problem" would be a refusal.
inline constexpr Phrase yes[] = {
    "si", "ok", "okay", "consenti", "approva", "procedi", "vai", "certo", "va bene", "si consenti",
    "si procedi", "fallo", "consentilo", "autorizza", "permetti", "d accordo", "certo che si", "certamente",
    "approvo", "assolutamente si", "va benissimo", "ci sto", "mi va bene", "volentieri",
    "yes", "aye", "allow", "approve", "sure", "yep", "yeah", "go ahead", "yes go ahead", "do it", "why not",
    "perche no",
    "of course", "go for it", "i approve", "absolutely", "definitely", "sounds good", "please do",
    "fine", "that s fine", "that s ok", "that s okay", "all right", "alright", "yup", "you can",
    "you may", "let it", "be my guest", "just this once", "fai pure", "lascialo fare", "puoi farlo",
    "approvato", "accetto", "mi sta bene", "nessun problema", "ottimo", "approved", "permit it",
    "looks good", "looks fine", "sure thing", "by all means", "no problem", "it s fine", "it s ok",
    "it s okay", "that s all right", "that s alright", "i m fine with that",
    "i m ok with that", "i m okay with that", "let s do it", "go right ahead", "i guess so", "granted",
    "permission granted", "affirmative", "ovviamente", "ovvio", "come no", "accetta", "autorizzo",
    "autorizzato", "hai il permesso", "direi di si", "penso di si", "affermativo",
};

// Many of these begin like a yes: "of course not", "certo che no", "definitely not", "absolutely
// not". Comparing only the beginning with `yes` would turn a refusal into consent, so the whole
// phrase has to count. No entry stands in both lists, and a new one must not either.
inline constexpr Phrase no[] = {
    "no", "nega", "rifiuta", "non consentire", "non farlo", "blocca", "no grazie", "non confermo",
    "non procedere", "certo che no", "assolutamente no", "meglio di no", "direi di no", "meglio no",
    "ho detto di no", "non ancora", "non ora", "non adesso", "per ora no", "non credo", "per me no",
    "preferisco di no", "non mi va", "non voglio", "mai", "negativo",
    "deny", "nope", "nah", "don t", "do not", "reject", "don t do it", "do not do it",
    "don t do that", "do not do that", "don t allow it", "do not allow it", "of course not", "no way",
    "absolutely not", "better not", "i said no", "never", "leave it", "don t let it", "i don t want",
    "not now", "not yet", "i don t think so", "i d rather not", "rather not", "definitely not",
    "certainly not", "not a chance", "hell no", "that s not ok", "that s not okay", "let s not",
    "decline", "refuse", "block it", "negative", "rifiuto", "bloccalo",
    "adesso no", "ora no", "ma no", "proprio no", "non lo fare", "non permetterlo", "non autorizzo",
    "non sono d accordo", "neanche per sogno", "neanche per idea", "non se ne parla",
};

// "ok", "va bene", "fine", "alright" and "ottimo" are also in `yes`. As an answer to an open
// question they consent, and otherwise they are mere courtesy, so the list alone can't tell which
// it is.
inline constexpr auto greetings = joined(thanking, {
    "ciao", "ehi", "salve", "buongiorno", "buonasera", "buonanotte", "ok", "okay", "hey", "hello",
    "hi", "hi there", "hey there", "hello there", "good evening", "good night", "alright",
    "all right", "bye", "goodbye", "fine", "great", "perfect", "nice", "cool", "got it", "va bene",
    "bene", "perfetto", "ottimo", "capito",
});

// Single words: "thank" stands without its "you", so "thank you" as a whole equals none of them.
inline constexpr Phrase thanks[] = {"grazie", "thanks", "thank"};

/// Nothing but such words answers something that rings.
inline constexpr Phrase enough[] = {
    "ok", "okay", "si", "va", "bene", "grazie", "mille", "capito", "ho", "sentito", "fatto",
    "perfetto", "spegni", "spegnilo", "spegnila", "smettila", "smetti", "fermalo", "fermala",
    "silenzio", "arrivo", "eccomi", "sono", "sveglio", "sveglia", "basta", "cosi", "ferma", "il",
    "la", "timer",
    "yes", "yeah", "yep", "fine", "right", "alright", "all", "good", "great", "got", "it", "i",
    "heard", "hear", "you", "thanks", "thank", "turn", "switch", "shut", "that", "this", "off",
    "up", "stop", "enough", "done", "awake", "coming", "m", "am", "the", "alarm", "please", "now",
    "vebo", "hey", "ehi", "perfect", "nice", "cool", "ottimo",
};

/// What means only now while Vebo speaks.
inline constexpr Phrase fallSilent[] = {
    "non parlare", "smetti di parlare",
    "stop talking", "stop speaking", "don t talk", "don t speak",
};

/// What Vebo is to forget, when it isn't one fact.
inline constexpr Phrase allFacts[] = {
    "tutto", "tutto quanto", "tutto di me", "tutto su di me", "tutto quello che sai di me",
    "tutto quello che sai su di me", "everything", "all", "all of it", "everything about me",
    "all about me", "everything you know about me", "all you know about me",
};

} // namespace vebo::V
