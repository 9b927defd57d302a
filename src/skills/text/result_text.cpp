#include "skills/text/result_text.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"

namespace vebo {

ResultText::ResultText(SkillIO &io, Clock &clock, Desktop &desktop, TextSkill &writer)
    : io_(io)
    , clock_(clock)
    , desktop_(desktop)
    , writer_(writer) {}

void ResultText::show(const QString &text, std::optional<quint32> source) {
    source_ = source;
    io_.model().everyday().setResultText(text);
    io_.model().everyday().setResultCanInsert(source.has_value());
    io_.model().notch().open(NotchPage::result);
}

void ResultText::copy() {
    desktop_.text->put({{"text/plain", io_.model().everyday().resultText().toUtf8()}});
    io_.model().notch().showToast({.text = localized("Copiato", "Copied"), .symbol = "doc.on.doc"},
                                  1500ms);
}

Task<> ResultText::insert() {
    if (!source_)
        co_return;
    const QString text = io_.model().everyday().resultText();
    io_.model().notch().collapse();
    co_await clock_.pause(350ms); // until the notch has given the keyboard back
    if (co_await desktop_.windows->activate(*source_))
        co_return void(co_await writer_.write(text));
    io_.fail(localized("Quella finestra è chiusa o non risponde: non ho sostituito nulla.",
                       "That window is closed or doesn't respond: I haven't replaced anything."));
    co_await clock_.pause(3s); // the open notch would hide that sentence
    if (!io_.model().notch().isExpanded() && io_.model().everyday().resultText() == text)
        show(text, std::nullopt);
}

} // namespace vebo
