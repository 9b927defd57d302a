/*
 * Keeps the text that was last written for the user and follows it through two places: the result
 * page of the notch, or a window of some program. One begin puts a text on the page, the other
 * takes over what the writer has put into a program, and whether written_ is set tells later steps
 * which of the two holds. Changes go through replaceBy, which works in either place and falls back
 * to the page when the program refuses. Once a new state is set, note files it in the history with
 * its way back, so the members must be right before that call.
 */
#include "skills/text/result_text.h"

#include <QRegularExpression>

#include "base/purpose.h"
#include "base/text.h"
#include "language/text_request.h"
#include "language/whole_numbers.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "platform/desktop.h"
#include "skills/text/typing_place.h"

namespace vebo {

/// The new text between the white space that the original began and ended with, which parts it from
/// its neighbours.
static QString inPlaceOf(const QString &original, const QString &text) {
    // The original "  ciao\n" with the text "hello " gives "  hello\n": the spaces come from
    // before the core, the line break from after it. An original of nothing but white space has an
    // empty core, found at 0, so that white space follows the new text.
    const QString core = original.trimmed();
    const qsizetype start = original.indexOf(core);
    return original.first(start) + text.trimmed() + original.sliced(start + core.size());
}

ResultText::ResultText(SkillIO &io, Desktop &desktop, FrontText &front, TextWriter &writer,
                       TypingPlace &place)
    : io_(io)
    , desktop_(desktop)
    , front_(front)
    , writer_(writer)
    , place_(place) {}

// The original is set after begin, which clears it. Undoing replaces the text by nothing, which
// closes the page. Both lambdas outlive this call, so the one for doing it again holds copies of
// the arguments.
void ResultText::offer(const QString &text, std::optional<quint32> into, const QString &original) {
    begin(text, into);
    original_ = original;
    note([this] { return replaceBy({}); }, [=, this] { return offerAgain(text, into, original); },
         true);
}

Task<DeedOutcome> ResultText::offerAgain(QString text, std::optional<quint32> into,
                                         QString original) {
    offer(text, into, original);
    co_return DeedOutcome{"the text is shown again"};
}

// The history entry of the request being served, if there is one, is completed with what was told.
// The note gets no way back, as there is nothing to undo, and the page gets no window to write
// into.
void ResultText::tell(const QString &text) {
    if (const auto *request = io_.history().entry(Purpose::now())) // "and how hot again?"
        io_.history().complete(request->number, {.said = request->about,
                                                 .did = text,
                                                 .date = io_.clock().now(),
                                                 .kind = "text → told",
                                                 .holdsForeignText = true});
    begin(text, {});
    note({});
}

// The undo steps of the previous page go first. Callers must note the new text after this, or its
// own number would be among those given up.
void ResultText::begin(const QString &text, std::optional<quint32> into) {
    forgetPage();
    written_.reset();
    original_.clear();
    text_ = text;
    showPage(text, into);
}

// The offered text takes over the white space around the marked one, while the check for new codes
// looks at the answer as it came. What the user's request names counts as known too; the line
// break keeps a number at the end of the one from running into a number at the start of the other.
void ResultText::show(const QString &text, const FrontText::Passage &marked) {
    offer(inPlaceOf(marked.text, text), marked.window, marked.text);
    const auto *request = io_.history().entry(Purpose::now());
    const QStringList added =
        WholeNumbers::codesIn(text, marked.text + '\n' + (request ? request->about : QString()));
    if (!added.isEmpty()) // such as another account
        io_.speak(
            localized("Attenzione: «%1» prima non c'era.", "Mind that “%1” wasn't there before.")
                .arg(added.join(", ")),
            SpeechKind::answer);
}

// The entry is about text_ as it is now, so that has to be set before. The goOn hook lets later
// words such as a wish for a shorter version come back to this text.
void ResultText::note(WayBack undo, History::Again again, bool isNew) {
    const int number =
        io_.history().add({.kind = History::Kind::text,
                           .about = text_,
                           .undo = std::move(undo),
                           .goOn = [this](const QString &words) { return goOn(words); },
                           .again = std::move(again),
                           .effect = isNew ? History::Effect::made : History::Effect::changed});
    // Numbers are kept for versions on the page alone. What was written into a program keeps its
    // undo when another page takes over.
    if (!written_)
        onPage_ += number;
}

/// Nothing comes back to it once another text is there, or once it stands elsewhere.
void ResultText::forgetPage() {
    for (const int number : std::exchange(onPage_, {}))
        (void)io_.history().takeUndo(number);
}

// Nothing returned means that the words aren't for this text, and another reader may have them.
// The pieces are joined before the rewriting starts, because that works on what latest() gives.
std::optional<Task<>> ResultText::goOn(const QString &words) {
    if (text_.isEmpty() || !TextRequest::change(words))
        return std::nullopt;
    joinPieces(words);
    return rewrite(words);
}

/// "All of that in French" is for all that was written there, one piece after the other.
void ResultText::joinPieces(const QString &wish) {
    constexpr V::Phrase all[] = {"all of",   "both",     "everything", "the whole",
                                 "entrambe", "entrambi", "tutta",      "tutto"};
    // With "Ciao. " written first and "Come va?" after it, a wish for "everything" makes written_
    // hold "Ciao. Come va?", so that a replacement covers both. This empties earlier_, so a second
    // call for the same wish, first from goOn and then from change, does nothing.
    if (!written_ || earlier_.isEmpty() || !Request(wish).words().holds(all))
        return;
    written_->text.prepend(std::exchange(earlier_, {}));
    text_ = written_->text.trimmed();
}

// This leaves text_ and written_ alone: the page shows the answer, while a wish for a change still
// means the text from before.
void ResultText::showAnswer(const QString &markdown) {
    showPage(markdown, std::nullopt, true);
}

// The state is filled in before the notch opens. Without a window, the page can't offer to insert
// the text.
void ResultText::showPage(const QString &text, std::optional<quint32> into, bool isMarkdown) {
    into_ = into;
    io_.model().everyday().setResultText(text);
    io_.model().everyday().setResultCanInsert(into.has_value());
    io_.model().everyday().setResultIsMarkdown(isMarkdown);
    io_.model().notch().open(NotchPage::result);
}

bool ResultText::showAgain() {
    if (io_.model().everyday().resultText().isEmpty())
        return false;
    io_.model().notch().open(NotchPage::result);
    return true;
}

bool ResultText::copy(QString text) {
    // Matches a text that is one fenced block from end to end, so "```cpp\nint a;\n```" is copied
    // as "int a;". The lookahead forbids a fence inside, so two blocks with words between them
    // stay as they are.
    static const QRegularExpression codeAlone(R"(\A```[^\n]*\n((?:(?!```).)*?)\n?```\z)",
                                              QRegularExpression::DotMatchesEverythingOption);
    if (text.isEmpty())
        text = io_.model().everyday().resultText();
    if (text.isEmpty())
        return false;
    text.replace(codeAlone, R"(\1)");
    desktop_.text->put({{"text/plain", text.toUtf8()}});
    io_.model().notch().showToast({.text = localized("Copiato", "Copied"), .symbol = "doc.on.doc"},
                                  1500ms);
    return true;
}

Task<> ResultText::insert() {
    if (!into_)
        co_return;
    // The window and the text are copied before the waits, during which another page may be shown.
    const quint32 window = *into_;
    const QString text = io_.model().everyday().resultText();
    io_.model().notch().collapse();
    co_await io_.clock().pause(350ms); // until the notch has given the keyboard back
    if (const auto writing = co_await writer_.writeOver(window, original_, text))
        co_return begin(*writing);
    io_.fail(localized("Quella finestra è chiusa o è cambiata: non ho sostituito nulla.",
                       "That window is closed or has changed: I haven't replaced anything."));
    co_await io_.clock().pause(3s); // the open notch would hide that sentence
    // The page comes back only if the user hasn't opened the notch meanwhile and no other text has
    // taken its place. It has no window this time, so the text can be copied but not inserted.
    if (!io_.model().notch().isExpanded() && io_.model().everyday().resultText() == text)
        showPage(text, std::nullopt);
}

/// It stands in a program now.
void ResultText::begin(const Writing &writing) {
    forgetPage();
    // Decided while written_ is still the previous piece. If A, B and C are written one after the
    // other into the same window, replacing nothing, earlier_ is "A" after B and "AB" after C.
    // Another window, or writing over something, starts afresh.
    const bool goesOn =
        written_ && written_->window.id == writing.window.id && writing.before.isEmpty();
    earlier_ = goesOn ? earlier_ + written_->text : QString();
    written_ = writing;
    into_.reset();
    original_.clear();
    note([this, writing] { return takeOut(writing); }, [this, writing] { return putBack(writing); },
         writing.before.isEmpty());
}

// Redoes a writing that was taken out, provided the window still has the text from before it. The
// new Writing goes through begin, so it gets an undo of its own.
Task<DeedOutcome> ResultText::putBack(Writing writing) {
    const auto again = co_await writer_.writeOver(writing.window.id, writing.before, writing.text);
    if (!again)
        co_return io_.failed(localized("Lì è cambiato qualcosa: lo lascio com'è.",
                                       "Something has changed there: I'll leave it as it is."));
    text_ = writing.text;
    begin(*again);
    co_return io_.done(localized("Rimesso.", "Put back."), "checkmark.circle.fill", Announce::yes);
}

Task<Result<>> ResultText::takeOut(Writing writing) {
    // Cleared before the attempt: if taking it back fails, text_ stays, but the next change goes
    // to the page instead of the window.
    written_.reset();
    CO_TRY(co_await writer_.takeBack(writing));
    text_ = writing.before;
    if (!text_.isEmpty()) { // which stands there again, and can be changed like any text
        // If "Hello" had replaced "Ciao", written_ now says that "Ciao" stands there and that
        // nothing was before it. If nothing had been replaced, text_ is empty and there is no
        // latest text any more.
        writing.text = std::exchange(writing.before, {});
        written_ = writing;
    }
    co_return Result<>();
}

std::expected<deed::Write, DeedOutcome> ResultText::find(deed::Write text,
                                                         const QString &said) const {
    using enum WritePlace;
    // At most one question may have come since the last text, and the words mustn't ask for a text
    // of their own. A place that is already given is kept, except for the latest text when there
    // is none: that becomes the page.
    const bool isVersion = // of the text that was spoken of last
        !TextRequest::asksForText(said) && io_.history().questionsSince(History::Kind::text) <= 1;
    if (!text.place)
        text.place = TextRequest::namesPlace(said) ? cursor : isVersion ? latest : page;
    if (text.place == latest && text_.isEmpty())
        text.place = page;
    return text;
}

Task<DeedOutcome> ResultText::put(deed::Write text) {
    const auto marked = co_await front_.selection();
    // Remembered so that isOther can tell a marking made later from the one that was there
    // already.
    marked_ = marked ? marked->text : QString();
    if (text.place == WritePlace::latest) {
        co_await change(text.text);
        co_return DeedOutcome{"the text has changed"};
    }
    const bool isWantedThere = text.place == WritePlace::cursor;
    // A failed attempt at the cursor isn't the end: it falls through to the page, with a sentence
    // that says so. Here text_ is set before begin, which notes it.
    if (const auto writing = isWantedThere ? co_await place_.write(text.text) : std::nullopt) {
        text_ = text.text.trimmed();
        begin(*writing);
        co_return DeedOutcome{"written where the user types"};
    }
    const bool mayReplace = text.place == WritePlace::marked && marked;
    mayReplace ? show(text.text, *marked) : show(text.text);
    io_.speak(isWantedThere
                  ? localized("Lì non ho scritto nulla: il testo è qui, da copiare.",
                              "I haven't written anything there: the text is here, to be copied.")
                  : localized("Ecco qui.", "Here it is."),
              SpeechKind::answer);
    co_return DeedOutcome{
        mayReplace ? "shown to the user, who can put it in the place of what is marked"
                   : "shown to the user, who can copy it; written and sent nowhere else"};
}

Task<> ResultText::change(QString text) {
    if (const auto *wish = io_.history().newest({History::Kind::request, History::Kind::question}))
        joinPieces(wish->about);
    // Taken after the pieces were joined, so that undoing brings back both. The note follows the
    // replacement, since by then text_ is the new version and written_ tells whether it stands in
    // the program or has landed on the page.
    const QString before = text_;
    const Result<> changed = co_await replaceBy(text);
    note([this, before] { return replaceBy(before); },
         [=, this] { return changeAgain(before, text); });
    if (!changed)
        io_.speak(changed.error().message, SpeechKind::answer);
    else if (written_)
        io_.confirm(localized("Cambiato.", "Changed."), "checkmark.circle.fill", Announce::yes);
    else
        io_.speak(localized("Ecco qui.", "Here it is."), SpeechKind::answer);
}

Task<DeedOutcome> ResultText::changeAgain(QString before, QString text) {
    // The change can be redone only from the version it started with; otherwise it would overwrite
    // a newer text.
    if (text_ != before)
        co_return io_.failed(localized("Il testo adesso è un altro: lo lascio com'è.",
                                       "The text is another one now: I'll leave it as it is."));
    co_await change(text);
    co_return DeedOutcome{"the text has changed"};
}

/// Where it stands. Nothing takes the place of the first version.
Task<Result<>> ResultText::replaceBy(QString version) {
    // Set even if the program then refuses, because the new version is shown on the page in that
    // case.
    text_ = version;
    if (!written_) {
        version.isEmpty() ? io_.model().notch().collapse() : showPage(version, into_);
        co_return Result<>();
    }
    if (io_.model().notch().isExpanded())
        io_.model().notch().collapse();
    // An empty version stays empty. Fitted into the old white space, "Ciao\n" would leave its line
    // break behind.
    const QString there = version.isEmpty() ? version : inPlaceOf(written_->text, version);
    if (co_await writer_.replace(*written_, there)) {
        written_->text = there;
        co_return Result<>();
    }
    written_.reset();
    showPage(version, std::nullopt);
    co_return failure(Error::Code::refused,
                      localized("Lì non riesco a cambiarlo: il nuovo testo è qui, da copiare.",
                                "I can't change it there: the new text is here, to be copied."));
}

} // namespace vebo
