/*
 * Shows how far the setup of one provider has come, from the card in the setup state. The card
 * supplies the texts, the state of the check and perhaps some account steps; each chip hands its
 * tap to `SetupActions`. The page itself changes nothing and is built anew from the card at each
 * call.
 */
#include "base/case_table.h"
#include "model/setup_actions.h"
#include "model/state/setup_state.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

static Sign signOf(SetupCard::State state) {
    using enum SetupCard::State;
    using enum Sign::Kind;
    // Built at the first call and shared by the later ones.
    static const CaseTable<SetupCard::State, Sign> signs({
        {waiting, {symbol, Colors::white(0.6), "doc.on.clipboard"}},
        {testing, {symbol, Qt::white, "hourglass"}},
        {ok, {symbol, Colors::green, "checkmark.circle.fill"}},
        {failed, {symbol, Colors::orange, "exclamationmark.triangle.fill"}},
    });
    return signs[state];
}

static Row accountSteps(AppModel &model, const QList<AccountStep> &steps) {
    QList<Chip> numbered;
    // The names and labels count from one, the action from zero: the second chip is `setup.step.2`
    // and asks for index 1. Only the last step is filled, so a single step is filled too.
    for (int index = 0; index < steps.size(); ++index) {
        const QString number = QString::number(index + 1);
        numbered += {"setup.step." + number, steps[index].symbol,
                     number + ". " + localized(steps[index].title),
                     wish(model, &SetupActions::runAccountStep, index),
                     index + 1 == steps.size() ? Chip::Look::filled : Chip::Look::plain};
    }
    return chips("setup.accountSteps", numbered);
}

// Two groups, like the back and onward chips of the onboarding: reopening the page stands apart
// from the ways to leave this provider.
static Row actions(AppModel &model) {
    return chips("setup.actions",
                 {{"setup.reopen", "safari", localized("Riapri la pagina", "Reopen the page"),
                   wish(model, &SetupActions::reopenProviderSignup)}},
                 {{"setup.skip", "forward.fill", localized("Salta", "Skip"),
                   wish(model, &SetupActions::skipProviderSetup)},
                  {.name = "setup.stop",
                   .symbol = "stop.fill",
                   .text = "Stop",
                   .tap = wish(model, &SetupActions::stopProviderSetup),
                   .tint = Colors::white(0.7)}});
}

PageRows setupPage(const PageState &page) {
    const std::optional<SetupCard> &card = page.model.setup().setupCard();
    // No card means that no setup is under way, and the page has no rows at all.
    if (!card)
        return {};
    QList<Row> rows{
        heading("setup.provider", card->provider, 16,
                localized("%1 di %2", "%1 of %2").arg(card->index).arg(card->total)),
        text("setup.steps", {card->steps + localized(" Poi premi Copia: la prendo io.",
                                                     " Then press Copy: I'll pick it up."),
                             12, 0.75}),
        line({.name = "setup.status",
              .sign = signOf(card->state),
              .title = {card->status, 12, 0.92, QFont::Medium, 2}})};
    // An empty list would leave a row without chips.
    if (!card->accountSteps.isEmpty())
        rows += accountSteps(page.model, card->accountSteps);
    return {.body = rows, .bottom = {actions(page.model)}, .spacing = 7};
}

} // namespace vebo
