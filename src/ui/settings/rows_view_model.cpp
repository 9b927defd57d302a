/*
 * Turns one page of the notch into three lists of rows: above, inside and below the scrolling
 * body. Each refresh looks up the page's builder, hands it the model and the unfolded row's name
 * by reference, and assigns what comes back to the lists. When a list reports `acted`, the refresh
 * runs again, so the rows catch up with what the tap has changed.
 */
#include "ui/settings/rows_view_model.h"

#include "model/notch/notch.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/setup_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

static PageRows rowsOf(NotchPage page, const PageState &state) {
    using enum NotchPage;
    // A page that has no entry here gets a default PageRows: three empty lists and a spacing of
    // 12.
    static const QMap<NotchPage, PageRows (*)(const PageState &)> pages{
        {settings, settingsHomePage}, {voice, voiceSettingsPage},
        {ai, aiSettingsPage},         {general, generalSettingsPage},
        {agents, agentsPage},         {permissions, permissionsPage},
        {memory, memoryPage},         {privacy, privacyPage},
        {onboarding, onboardingPage}, {setup, setupPage}};
    return pages.contains(page) ? pages[page](state) : PageRows();
}

/// The open notch shows no toast, and what is done on these pages often ends in one.
static Row toastRow(const Toast &toast) {
    return Rows::line({.name = "toast",
                       .sign = {Rows::Sign::Kind::symbol,
                                toast.isError ? Colors::orange : Colors::green, toast.symbol},
                       .title = {toast.text, 11.5, 0.92, QFont::Medium, 4},
                       .hasPlate = true});
}

RowsViewModel::RowsViewModel() {
    for (const RowList *list : {top_, body_, bottom_})
        connect(list, &RowList::acted, this, &RowsViewModel::refresh);
    connect(body_, &RowList::shrank, this, [this] { model().notch().settle(); });
}

ModelParts RowsViewModel::parts() const {
    return {&model().notch(),  &model().voice(), &model().stealth(), &model().jobs(),
            &model().brains(), &model().setup(), &model().everyday()};
}

void RowsViewModel::refresh() {
    // Only the first refresh asks the notch for its page. Later ones keep that answer, so these
    // rows don't change to another page when the notch does.
    page_ = page_.value_or(model().notch().page());
    PageRows rows = rowsOf(*page_, {model(), unfolded_});
    // Prepended, so that the toast stands above the page's own buttons, outside the part that
    // scrolls.
    if (model().notch().toast())
        rows.bottom.prepend(toastRow(*model().notch().toast()));
    setSpacing(rows.spacing);
    top_->assign(rows.top);
    body_->assign(rows.body);
    bottom_->assign(rows.bottom);
}

} // namespace vebo
