#include "skills/text/result_text.h"

#include <QRegularExpression>

#include "base/text.h"
#include "language/text_request.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "skills/text/text_skill.h"

namespace vebo {

ResultText::ResultText(SkillIO &io, Clock &clock, Desktop &desktop, TextSkill &writer,
                       FieldText &field)
    : io_(io)
    , clock_(clock)
    , desktop_(desktop)
    , writer_(writer)
    , field_(field) {}

void ResultText::show(const QString &text, std::optional<quint32> source) {
    begin(text);
    showPage(text, source);
}

void ResultText::begin(const QString &text) {
    field_.forget();
    text_ = text;
    note({});
}

/// The version before comes back when this one is taken back; the first one goes away.
void ResultText::note(const QString &before) {
    io_.history().add(
        {.kind = History::Kind::text,
         .about = text_,
         .undo = [this, text = text_, before] { return replace(text, before); },
         .goOn = [this](const QString &words, bool areNext) { return goOn(words, areNext); }});
}

std::optional<Task<>> ResultText::goOn(const QString &words, bool areNext) {
    const auto wish = TextRequest::change(words);
    const bool isMeant = wish && !text_.isEmpty() && (areNext || isOnShow());
    return isMeant ? std::optional(rewrite(*wish)) : std::nullopt;
}

void ResultText::showAnswer(const QString &markdown) {
    showPage(markdown, std::nullopt, true);
}

void ResultText::showPage(const QString &text, std::optional<quint32> source, bool isMarkdown) {
    source_ = source;
    io_.model().everyday().setResultText(text);
    io_.model().everyday().setResultCanInsert(source.has_value());
    io_.model().everyday().setResultIsMarkdown(isMarkdown);
    io_.model().notch().open(NotchPage::result);
}

bool ResultText::showAgain() {
    if (io_.model().everyday().resultText().isEmpty())
        return false;
    // Where nothing is marked any more, it would land beside the original.
    if (source_ && !desktop_.text->isSelectionOf(*source_))
        source_.reset();
    io_.model().everyday().setResultCanInsert(source_.has_value());
    io_.model().notch().open(NotchPage::result);
    return true;
}

void ResultText::copy() {
    static const QRegularExpression codeAlone(R"(\A```[^\n]*\n((?:(?!```).)*?)\n?```\z)",
                                              QRegularExpression::DotMatchesEverythingOption);
    QString text = io_.model().everyday().resultText();
    if (io_.model().everyday().resultIsMarkdown())
        text.replace(codeAlone, R"(\1)");
    desktop_.text->put({{"text/plain", text.toUtf8()}});
    io_.model().notch().showToast({.text = localized("Copiato", "Copied"), .symbol = "doc.on.doc"},
                                  1500ms);
}

Task<> ResultText::insert() {
    if (!source_)
        co_return;
    const quint32 source = *source_;
    const QString text = io_.model().everyday().resultText();
    io_.model().notch().collapse();
    co_await clock_.pause(350ms); // until the notch has given the keyboard back
    if (co_await desktop_.windows->activate(source)) {
        co_await writer_.write(text);
        co_return co_await field_.noteWritten(source);
    }
    io_.fail(localized("Quella finestra è chiusa o non risponde: non ho sostituito nulla.",
                       "That window is closed or doesn't respond: I haven't replaced anything."));
    co_await clock_.pause(3s); // the open notch would hide that sentence
    if (!io_.model().notch().isExpanded() && io_.model().everyday().resultText() == text)
        showPage(text, std::nullopt);
}

void ResultText::noteRequest(const QString &request) {
    request_ = request;
    field_.noteHere();
}

Task<DeedOutcome> ResultText::put(QString text) {
    const bool isWantedThere = TextRequest::namesItsPlace(request_);
    const bool staysInPlace = field_.isWritten() || !isWantedThere;
    const bool isNext = io_.history().questionsSince(History::Kind::text) <= 1; // this one
    if (!text_.isEmpty() && (isNext || isOnShow()) && staysInPlace &&
        !TextRequest::asksForText(request_)) {
        co_await change(text);
        co_return DeedOutcome{"the text has changed"};
    }
    begin(text);
    if (isWantedThere && co_await field_.write(text))
        co_return DeedOutcome{"written where the user types"};
    showPage(text, std::nullopt);
    if (isWantedThere)
        io_.speak(localized("Lì non ho scritto nulla: il testo è qui, da copiare.",
                            "I haven't written anything there: the text is here, to be copied."),
                  SpeechKind::answer);
    co_return DeedOutcome{"shown to the user, who can copy it; written nowhere else"};
}

bool ResultText::isOnShow() const {
    return io_.model().notch().isExpanded() && io_.model().notch().page() == NotchPage::result;
}

Task<> ResultText::change(QString text) {
    const QString old = std::exchange(text_, text);
    note(old);
    const Result<> changed = co_await replace(old, text);
    if (!changed)
        io_.speak(changed.error().message, SpeechKind::answer);
    else if (field_.isWritten())
        io_.confirm(localized("Cambiato.", "Changed."), "checkmark.circle.fill", Announce::yes);
}

/// A failure has its sentence for the user, and the text is on its page then.
Task<Result<>> ResultText::replace(QString old, QString text) {
    text_ = text;
    if (!field_.isWritten()) {
        if (text.isEmpty())
            io_.model().notch().collapse();
        else
            showPage(text, source_);
        co_return Result<>();
    }
    if (io_.model().notch().isExpanded()) {
        io_.model().notch().collapse();
        co_await clock_.pause(350ms);
    }
    if (co_await field_.replace(old, text))
        co_return Result<>();
    field_.forget();
    if (text.isEmpty())
        co_return failure(Error::Code::refused, localized("Lì non riesco a togliere il testo.",
                                                          "I can't remove the text there."));
    showPage(text, std::nullopt);
    co_return failure(Error::Code::refused,
                      localized("Lì non riesco a cambiarlo: il nuovo testo è qui, da copiare.",
                                "I can't change it there: the new text is here, to be copied."));
}

} // namespace vebo
