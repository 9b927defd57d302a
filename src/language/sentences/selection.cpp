/*
 * Turns requests about a text that is pointed at, a message to answer or a page to sum up into
 * intents. The patterns choose the function, and this one puts together the kind of task and how
 * it is to be done from the slots or from the first words. Nothing is looked up or changed here.
 */
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

using Kind = SelectionTask::Kind;

template <Kind kind>
Match with(const Found &found) {
    // A pattern fills at most one of the two: "translate this text into french" gives the
    // language, "make this text shorter" the manner. With neither, the task goes out without a
    // value.
    const Words how = found["manner"] ? found["manner"] : found["language"];
    return intent::Selection{{kind, unlessEmpty(how.normalized())}};
}

/// The first words tell what to do: "accorcia", "fix the typos".
template <int words>
Match correct(const Found &found) {
    // `words` must be the length of the command before the text in each pattern that uses it: 1
    // for "shorten", 3 for "fix the typos", "l ortografia" counting as two. Another number would
    // cut the command or take in a part of what follows.
    return intent::Selection{{Kind::rewrite, found.sentence().first(words).normalized()}};
}

// What stands behind "draft a reply" says what to answer; without it the intent carries no value
// instead of an empty string.
Match draftReply(const Found &found) {
    return intent::DraftReply{unlessEmpty(found["text"].normalized())};
}

// The entry for "rispondi a <questo testo>" stands before the one for a mail or a message, and
// counts first should both fit.
constexpr Sentence table[] = {
    {"(traduci|traducimi) <questo testo> [in {language}]|(traduci|traducimi) in {language} "
     "<questo testo>|(scrivi|metti|come si dice) <questo testo> in {language}",
     "translate <this text> [(into|to|in) {language}]|translate (into|to) {language} <this text>|"
     "(write|put|say) <this text> (into|in) {language}|how do (you|i) say <this text> in "
     "{language}",
     with<Kind::translate>},
    {"riscrivi <questo testo> [{manner}]|(rendi|fai) <questo testo> {manner}",
     "(rewrite|rephrase|reword) <this text> [{manner}]|make <this text> [sound] {manner}",
     with<Kind::rewrite>},
    {"(correggi|accorcia|allunga|semplifica|migliora) <questo testo>",
     "(correct|shorten|lengthen|simplify|proofread|improve|polish) <this text>", correct<1>},
    {"(correggi|sistema) (gli errori|la grammatica|l ortografia) (in|di|nel|nella|del|della) "
     "<questo testo>|metti a posto <questo testo>",
     "(fix|correct) the (grammar|spelling|typos|mistakes) (in|of) <this text>", correct<3>},
    {"rispondi a <questo testo> [{manner}]", "reply to <this text> [{manner}]", with<Kind::reply>},
    {"(spiega|spiegami|cosa significa|cosa vuol dire|che significa|che vuol dire) <questo testo>",
     "explain [to me] <this text> [to me]|what does <this text> mean", with<Kind::explain>},

    {"rispondi a (questa (mail|email|e mail)|questo messaggio) [{text}]|"
     "(prepara|scrivi) una risposta [{text}]",
     "(reply|respond) to this (email|e mail|mail|message) [{text}]|"
     "(draft|write|prepare) a reply [{text}]",
     draftReply},
    {"(riassumi|riassumimi) [<questa pagina>]|(fammi|dammi|fai) un riassunto "
     "[<di> <questa pagina>]|di (cosa|che cosa|che) parla <questa pagina>",
     "(summarize|summarise|sum up) [<this page>]|sum <this page> up|(give me|make) a summary "
     "[of <this page>]|(what s|what is) <this page> about",
     is<intent::Summarize{}>},
};

} // namespace

const Sentences selection = table;

} // namespace vebo::sentences
