#include "language/coding_signal.h"

#include "language/text_normalizer.h"
#include "language/word_table.h"

namespace vebo {
namespace {

constexpr QStringView codeWords =
    u"codice code coding bug bugs test tests build compila compile commit branch merge "
    u"refactor refactoring funzione funzioni function functions metodo method classe class "
    u"file files repo repository progetto project api endpoint deploy script componente "
    u"component database query server frontend backend css html swift python javascript "
    u"typescript react crash stacktrace implementa implement errore errori error errors lint "
    u"issue feature release migrazione migration schema log logs dipendenze dependencies "
    u"pacchetto package review revisione npm pip cargo xcode terminale terminal readme "
    u"documentazione docs";
static_assert(wordCount(codeWords) == 79);

constexpr QStringView codePhrases[] = {u"pull request", u"unit test", u"type check", u"a b test"};

} // namespace

bool CodingSignal::isCoding(QStringView text) {
    static const WordSet words = wordSet(codeWords);
    const QString normalized = TextNormalizer::normalize(text);
    for (const QStringView word : QStringView(normalized).tokenize(u' ')) {
        if (words.contains(word))
            return true;
    }
    return containsPhrase(normalized, codePhrases);
}

} // namespace vebo
