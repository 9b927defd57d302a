/*
 * Shows finished answers that put the markdown view to the test, from plain headings to a megabyte
 * without a space. Each text comes from a function of its own, which answer() calls when the state
 * is set up, and not when the list is made.
 */
#include "developer/pages/named_states.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

QString prose() {
    return localized(
        "# L'orto\n## Primavera\n### Marzo\n"
        "*Presto*, **molto presto**, ~~mai~~: vedi `semina()` e [il `diario`](https://example.org)."
        "\nUn * solo resta com'è.\n\n> Chi semina raccoglie.\n\n---\n\nFine.",
        "# The garden\n## Spring\n### March\n"
        "*Early*, **very early**, ~~never~~: see `sow()` and [the `diary`](https://example.org)."
        "\nA single * stays as it is.\n\n> You reap what you sow.\n\n---\n\nThe end.");
}

QString lists() {
    return localized("- Verdura\n  - Pomodori\n    - Ciliegini\n- Frutta\n\n"
                     "1. Vangare\n2. Seminare\n3. Aspettare\n\n- [x] Acqua\n- [ ] Concime",
                     "- Greens\n  - Tomatoes\n    - Cherry ones\n- Fruit\n\n"
                     "1. Dig\n2. Sow\n3. Wait\n\n- [x] Water\n- [ ] Compost");
}

// The first table has three columns, but one row with two cells and one with four. The blank line
// ends it, so that the second, twelve columns wide, is read as a table of its own.
QString table() {
    return localized("| Pianta | Giorni | Note |\n|---|---|---|\n| **Fagioli** | 60 |\n"
                     "| Zucche | `110` | molto spazio | di troppo |\n\n",
                     "| Plant | Days | Notes |\n|---|---|---|\n| **Beans** | 60 |\n"
                     "| Pumpkins | `110` | much room | too many |\n\n") +
           QString("| abcdefghij ").repeated(12) + "|\n" + QString("|---").repeated(12) + "|\n" +
           QString("| 1234 ").repeated(12) + "|";
}

// Holds a line of code too long to fit, a diff that names no language, and a last fence that is
// never closed, as in an answer that breaks off.
QString code() {
    return "```cpp\n// 10 l\nbed.water(" + QString("litres + ").repeated(12) + "1);\n```\n\n" +
           "```\n@@ -1 +1 @@\n-water(1);\n+water(2);\n```\n\n```sh\necho open";
}

// Mixes raw HTML and images with right-to-left text. The signs at the end each take several code
// points: a family held together by joiners, a flag of two letters, and an e with a separate
// accent.
QString strangeSigns() {
    const QString rightToLeft = "שלום עולם, 123!\n\nمرحبا **بالعالم**";
    const QString family = "\U0001F468\u200D\U0001F469\u200D\U0001F467";
    return "<b>HTML</b> <img src=\"https://example.org/a.png\"> ![foto](https://example.org/b.png)"
           "\n\n" +
           rightToLeft + "\n\n" + family + " \U0001F1EE\U0001F1F9 e\u0301";
}

// 8 letters times 131072 make 1048576, with no place to break a line.
QString megabyte() {
    return QString("abcdefgh").repeated(1 << 17);
}

NamedState answer(const char *name, QString (*text)()) {
    return {QString("text-") + name, [=](AppModel &model) {
                model.jobs().setRun(std::make_shared<RunViewModel>(
                    AITarget::chatgpt, localized("parlami dell'orto", "tell me of the garden"),
                    std::nullopt));
                // The whole answer arrives at once with the end of the run, without deltas before
                // it.
                model.jobs().run()->apply(ai::Finished{text()});
                model.notch().open(NotchPage::jobs);
            }};
}

} // namespace

std::vector<NamedState> textStates() {
    return {answer("prose", prose), answer("lists", lists),        answer("table", table),
            answer("code", code),   answer("signs", strangeSigns), answer("megabyte", megabyte)};
}

} // namespace vebo
