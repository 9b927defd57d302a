#include "developer/pages/named_states.h"

#include "base/text.h"
#include "model/state/stealth_state.h"

namespace vebo {

static StealthDetails begun() {
    return {.question = localized("Che cos'è la mitosi?", "What is mitosis?"),
            .answer = localized("La divisione di una cellula in due cellule uguali.",
                                "A cell's division into two equal cells."),
            .text = localized(
                "## In breve\nLa cellula **copia** i suoi cromosomi e li divide.\n",
                "## In short\nThe cell **copies** its chromosomes and shares them out.\n")};
}

static StealthDetails written() {
    StealthDetails details = begun();
    details.topic = localized("Biologia · la cellula", "Biology · the cell");
    details.answer += localized("\n• Profase\n• Metafase", "\n• Prophase\n• Metaphase");
    details.text += localized("## Le fasi\n- I cromosomi si condensano\n- Si allineano al centro\n",
                              "## The phases\n- The chromosomes condense\n- They line up\n")
                        .repeated(5);
    details.done = true;
    return details;
}

std::vector<NamedState> detailsStates() {
    const auto showing = [](auto details) {
        return [details](AppModel &model) {
            model.stealth().setDetailsKey(localized("Alt+Maiusc+D", "Alt+Shift+D"));
            model.stealth().setDetails(details());
        };
    };
    return {{"details-writing", showing(begun)}, {"details-written", showing(written)}};
}

} // namespace vebo
