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
    versions_ = {text};
    requestOfText_ = requests_;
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
    ++requests_;
    request_ = request;
    field_.noteHere();
}

Task<DeedOutcome> ResultText::put(QString text) {
    const bool isWantedThere = TextRequest::namesItsPlace(request_);
    const bool staysInPlace = field_.isWritten() || !isWantedThere;
    if (latest() && staysInPlace && !TextRequest::asksForText(request_)) {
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

std::optional<QString> ResultText::latest() const {
    const bool isOnShow =
        io_.model().notch().isExpanded() && io_.model().notch().page() == NotchPage::result;
    const bool isRecent = requests_ - requestOfText_ <= 1;
    return !versions_.isEmpty() && (isOnShow || isRecent) ? std::optional(versions_.last())
                                                          : std::nullopt;
}

Task<> ResultText::change(QString text) {
    const QString old = versions_.value(versions_.size() - 1);
    versions_ += text;
    co_await replace(old, text);
}

Task<> ResultText::takeBack() {
    if (versions_.isEmpty())
        co_return;
    const QString old = versions_.takeLast();
    co_await replace(old, versions_.isEmpty() ? QString() : versions_.last());
}

Task<> ResultText::replace(QString old, QString text) {
    requestOfText_ = requests_;
    if (!field_.isWritten()) {
        if (text.isEmpty())
            io_.model().notch().collapse();
        else
            showPage(text, source_);
        co_return;
    }
    if (io_.model().notch().isExpanded()) {
        io_.model().notch().collapse();
        co_await clock_.pause(350ms);
    }
    if (co_await field_.replace(old, text))
        co_return io_.confirm(text.isEmpty() ? localized("Tolto.", "Removed.")
                                             : localized("Cambiato.", "Changed."),
                              "checkmark.circle.fill", Announce::yes);
    field_.forget();
    if (text.isEmpty())
        co_return io_.fail(
            localized("Lì non riesco a togliere il testo.", "I can't remove the text there."));
    showPage(text, std::nullopt);
    io_.speak(localized("Lì non riesco a cambiarlo: il nuovo testo è qui, da copiare.",
                        "I can't change it there: the new text is here, to be copied."),
              SpeechKind::answer);
}

} // namespace vebo
