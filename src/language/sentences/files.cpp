/*
 * Turns sentences about files and folders into intents. Each row of the table joins an Italian and
 * an English pattern to a handler, which reads the words caught in the slots from Found. Rows with
 * nothing to read give a fixed intent through is<>. A handler's slot names have to agree with the
 * braces in both patterns of its row, since they are tied only by their text.
 */
#include "language/vocabulary/files.h"
#include "language/sentences/names.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

static Match findFiles(const Found &found) {
    return filesNamed(found["files"]);
}

static Match openResult(const Found &found) {
    // An ordinal means something only while there are file results to count through, so without
    // them the sentence is declined.
    if (!found.context().hasFileResults)
        return std::nullopt;
    // The optional is read unchecked, which relies on {ordinal} having caught words that
    // ordinalNamed can read. Both patterns of the row require that slot.
    return intent::OpenResult{*ordinalNamed(found["ordinal"])};
}

static Match openFolder(const Found &found) {
    // Here too the value is read unchecked, and each way of saying the row holds {folder}.
    return intent::OpenFolder{*folderNamed(found["folder"], found.context())};
}

static constexpr Sentence table[] = {
    {"<apri> [il|la|l] [numero|file|risultato|documento] {ordinal} [file|risultato|documento]",
     "<open> [the] [number|file|result] {ordinal} [file|one|result|document]", openResult},
    {"[<mostra>|<apri>|dov e|trova] [l] ultimo (download|file (scaricato|che ho scaricato))|"
     "[<mostra>|<apri>|dov e|trova] (il file|quello|l ultima cosa) che ho [appena] scaricato|"
     "cosa ho ([appena] scaricato|scaricato per ultimo)",
     "[<show>|<open>|find|where is|where s] [my|the] (last|latest|newest) "
     "(download|downloaded file|(file|thing) [that] i [just] downloaded)|"
     "[<show>|<open>|find|where is|where s] (the (file|thing)|what) [that] i [have|ve] just "
     "downloaded|what (did i [just|last] download|was the last (thing|file) [that] i downloaded)",
     is<intent::LastDownload{}>},
    {"<apri> [<mio>] {folder}|(mostrami|fammi vedere|dove sono|vai a) (i miei|le mie) {folder}|"
     "vai (a|ai|alla|nella|nei) {folder}|(mostrami|fammi vedere|dov e|dove e) la cartella {folder}",
     "<open> {folder}|(show [me]|where are|go to) my {folder}|"
     "(show [me]|go to|take me to|where is|where s) [the] {folder} folder",
     openFolder},
    {"(<mostra>|<apri>|dove sono|vai (alle|ai)) [le|i] (mie note|miei appunti|(note|appunti) che "
     "ho (preso|scritto))",
     "(<show>|<open>|where are|go to) (my notes|[the] notes [that] i (took|made|wrote|have))",
     is<intent::OpenFolder{FolderKind::notes}>},
    {"(cerca|cercami|trova|trovami|dov e|dove e|dove sta|dove sono|dove ho "
     "(messo|salvato)|mostrami) {files} [<nei miei file>]",
     "(find [me]|where is|where s|where are|locate|where did i (put|save)|show me|look "
     "for|search for) {files} [<in my files>]",
     findFiles},
    {"(cerca|cercami|trova) {text} <tra i file>|(cerca|cercami|trova) <tra i file> {text}",
     "(find|search [for]|look for) {text} <among the files>|(search|look (in|through)) [my|the] "
     "(files|documents) for {text}",
     [](const Found &found) -> Match { return ownFilesNamed(found["text"]); }},
    {"[crea|creami|fai|fammi] [una] nuova cartella|(crea|creami|fai|fammi) una cartella [nuova]",
     "[create|make|add] [me] [a] new folder|(create|make) [me] [a] folder",
     is<intent::NewFolder{}>},
};

const Sentences files = table;

} // namespace vebo::sentences
