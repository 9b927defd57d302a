#include "developer/pages/details_states.h"

#include "base/text.h"

namespace vebo {

namespace {

StealthDetails begun() {
    return {.question = localized("Che cos'è la mitosi?", "What is mitosis?"),
            .answer = localized("La divisione di una cellula in due cellule uguali.",
                                "A cell's division into two equal cells."),
            .text = localized(
                "## In breve\nLa cellula **copia** i suoi cromosomi e li divide.\n",
                "## In short\nThe cell **copies** its chromosomes and shares them out.\n")};
}

StealthDetails written() {
    StealthDetails details = begun();
    details.topic = localized("Biologia · la cellula", "Biology · the cell");
    details.answer += localized("\n• Profase\n• Metafase", "\n• Prophase\n• Metaphase");
    details.text += localized("## Le fasi\n- I cromosomi si condensano\n- Si allineano al centro\n",
                              "## The phases\n- The chromosomes condense\n- They line up\n")
                        .repeated(5);
    details.done = true;
    return details;
}

} // namespace

std::vector<NamedState> detailsStates() {
    return {{"details-writing", [](AppModel &model) { model.setDetails(begun()); }},
            {"details-written", [](AppModel &model) { model.setDetails(written()); }}};
}

} // namespace vebo
