#include "language/vocabulary/files.h"
#include "language/sentences/names.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

template <bool orOnTheWeb>
Match findFiles(const Found &found) {
    return filesNamed(found["files"], orOnTheWeb);
}

Match openResult(const Found &found) {
    if (!found.context().hasFileResults)
        return std::nullopt;
    return intent::OpenResult{*meaningOf(found["ordinal"][0], V::ordinals)};
}

Match openFolder(const Found &found) {
    return intent::OpenFolder{*folderNamed(found["folder"])};
}

constexpr Sentence table[] = {
    {"<apri> [il|la|l] [numero|file|risultato|documento] {ordinal} [file|risultato|documento]",
     "<open> [the] [number|file|result] {ordinal} [file|one|result|document]", openResult},
    {"(mostrami|apri|dov e|trova) [l] ultimo (download|file scaricato)|ultimo download",
     "[show [me]|open|find|where is|where s] [my|the] (last|latest|newest) "
     "(download|downloaded file)",
     is<intent::LastDownload{}>},
    {"(trova|trovami|dov e|dove e|dove sta|dove sono|mostrami) {files}",
     "(find [me]|where is|where s|where are|locate|show me) {files}", findFiles<false>},
    {"(cerca|cercami) {files}", "(look|search) for {files}", findFiles<true>},

    {"[crea|fai] [una] nuova cartella|crea una cartella",
     "[create|make] [a] new folder|(create|make) a folder", is<intent::NewFolder{}>},
    {"<apri> {folder}", "<open> {folder}", openFolder},
};

} // namespace

const Sentences files = table;

} // namespace vebo::sentences
