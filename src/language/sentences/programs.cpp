#include "language/sentences/names.h"
#include "language/sentences/sentence.h"
#include "language/vocabulary/files.h"

namespace vebo::sentences {

namespace {

template <typename Case>
Match program(const Found &found) {
    return Case{found["program"].skip(V::articles).skip(V::possessives).normalized()};
}

/// After verbs that are said of much else.
template <typename Case>
Match installed(const Found &found) {
    return Case{found["installed program"].skip(V::articles).normalized()};
}

constexpr Sentence table[] = {
    {"", "<open> [the|my] (internet|web)",
     [](const Found &) -> Match { return intent::OpenApp{"browser"}; }},
    {"(chiudi|chiudiamo|spegni|termina|esci da|arresta) vebo|chiuditi",
     "(quit|close|exit|end|shut down) (vebo|yourself)",
     [](const Found &) -> Match { return intent::QuitApp{"vebo"}; }},
    {"<apri> [[l|il] (app|applicazione|programma) (di|del|della|dei|delle|per)] {program}",
     "<open> {program}", program<intent::OpenApp>},
    {"(fai partire|esegui) {installed program}", "(start [up]|run) {installed program}",
     installed<intent::OpenApp>},
    {"(chiudi|chiudimi|esci da|termina) {program}", "(quit|close|kill|exit|force quit) {program}",
     program<intent::QuitApp>},
    {"(passa|torna) (a|al|alla|all|su|sul|sulla) {program}|porta avanti {program}",
     "(switch [back|over]|go back|get back|back) to {program}|focus [on] {program}|"
     "bring {program} to [the] front",
     program<intent::SwitchToApp>},
    {"(vai (a|al|alla|all|su|sul|sulla)|mostra|mostrami) {installed program}",
     "(go to|show|show me) {installed program}", installed<intent::SwitchToApp>},
    {"(nascondi|minimizza) {program}", "(hide|minimize) {program}", program<intent::HideApp>},
};

} // namespace

const Sentences programs = table;

} // namespace vebo::sentences
