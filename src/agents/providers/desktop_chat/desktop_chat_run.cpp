/*
 * Carries a prompt through one task: send opens the window, pastes and presses Return, then
 * readBack polls the window and streams the growing reply. What happens is told through report,
 * which lets nothing follow Finished or Failed. The shared tools hold the queue of turns and the
 * prompts that may still stand in a field, so runs for the same application depend on each other.
 * clipboardBack_ is set while a paste is under way and tells ended how long to wait.
 */
#include "agents/providers/desktop_chat/desktop_chat_run.h"

#include "agents/providers/desktop_chat/composer_heuristics.h"
#include "agents/providers/desktop_chat/reply_extractor.h"
#include "base/one_of.h"
#include "base/text.h"
#include "model/settings.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"

namespace vebo {

DesktopChatRun::DesktopChatRun(std::shared_ptr<ChatTools> tools, AppEntry app, QString name,
                               QString prompt, AIEvents events)
    : tools_(std::move(tools))
    , desktop_(tools_->desktop)
    , clock_(tools_->clock)
    , app_(std::move(app))
    , name_(std::move(name))
    , prompt_(std::move(prompt))
    , events_(std::move(events))
    , window_(*tools_, app_) {}

void DesktopChatRun::report(const AIEvent &event) {
    if (isOver_)
        return;
    // Set before the handler is called, so that a cancel from inside it can't report a second end.
    isOver_ = isOneOf<ai::Finished, ai::Failed>(event);
    const auto alive = shared_from_this();
    events_(event);
}

void DesktopChatRun::cancel() {
    const auto alive = shared_from_this();
    // The work stops first, so that it sends nothing more after the failure. A clipboardBack_ that
    // is still set stays, and ended waits for it.
    work_.stop();
    report(ai::Failed{localized("Annullato", "Cancelled")});
}

Task<> DesktopChatRun::ended() {
    if (clipboardBack_ && *clipboardBack_ > clock_.uptime())
        co_await clock_.pause(*clipboardBack_ - clock_.uptime());
}

Task<> DesktopChatRun::run(bool inNewChat) {
    co_await clock_.pause(0ms); // whoever has started it doesn't know it yet
    report(ai::Started{});
    co_await Checkpoint();
    {
        // Held for sending alone and given up at the end of this block. Another prompt can be sent
        // while this one waits for its reply.
        const TaskQueue::Place place(tools_->turns);
        co_await place.first();
        if (const Result<> sent = co_await send(inNewChat); !sent)
            co_return report(ai::Failed{sent.error().message});
    }
    report(ai::Tool{localized("Inviato", "Sent"), name_});
    co_await Checkpoint();
    co_await readBack();
}

Task<Result<>> DesktopChatRun::send(bool inNewChat) {
    if (tools_->isScreenLocked())
        co_return failure(Error::Code::refused,
                          localized("Lo schermo è bloccato: non ho inviato nulla",
                                    "The screen is locked — nothing was sent"));
    // Remembered before the application comes to the front. With no windows this is a default one,
    // whose id is tested before going back to it.
    const AppWindow previous = desktop_.windows->list().value(0);
    const Result<bool> isOpen = co_await window_.open();
    if (!isOpen)
        co_return failure(Error::Code::notFound, name_ + " is not installed",
                          isOpen.error().detail);
    if (!*isOpen)
        co_return failure(Error::Code::timedOut, name_ + localized(" non ha aperto una finestra",
                                                                   " didn't open a window"));
    std::optional<UINode> composer = co_await window_.findComposer();
    // An application that has just started hears the keys only now.
    if (inNewChat && composer && window_.press(Qt::CTRL | Qt::Key_N)) {
        co_await clock_.pause(700ms);
        // The new chat may have a field of its own, so the one found before isn't used again.
        composer = co_await window_.findComposer();
    }
    if (!composer || !co_await window_.focus(*composer)) {
        // The user can still paste the prompt by hand.
        leaveOnClipboard();
        co_return failure(
            Error::Code::notFound,
            QString("Couldn't find %1's text field — the prompt is on your clipboard").arg(name_));
    }
    if (!co_await pasteAndReturn(composer->element)) {
        leaveOnClipboard();
        co_return failure(Error::Code::unavailable,
                          localized("Non vedo il testo nel campo di %1: non ho inviato nulla",
                                    "Couldn't see the text in %1's field — nothing was sent")
                              .arg(name_));
    }
    co_await clock_.pause(400ms);
    if (Settings::shared().returnToPreviousApp() && previous.id && !isWindowOf(previous, app_))
        (void)co_await desktop_.windows->activate(previous.id);
    co_return Result<>();
}

/// False when the prompt has not been sent.
Task<bool> DesktopChatRun::pasteAndReturn(UIElement field) {
    const auto holds = [](const std::optional<QString> &content, const QString &prompt) {
        return ComposerHeuristics::promptLanded(content, prompt);
    };
    QString &unsent = tools_->unsent[app_.path];
    // A prompt left from an earlier run is selected, so that the paste replaces it. With nothing
    // left over, promptLanded is false for the empty text and no key is pressed.
    if (holds(co_await desktop_.accessibility->content(field), unsent))
        window_.press(Qt::CTRL | Qt::Key_A); // or it would be sent along with this one
    if (!co_await window_.hasKeyboard(field) ||
        !co_await desktop_.text->beginPaste({{"text/plain", prompt_.toUtf8()}}))
        co_return false;
    clipboardBack_ = clock_.uptime() + TextBridge::longestPaste;
    // Noted before it is seen to land, because a paste that comes too late would still stand in
    // the field at the next run.
    unsent = prompt_;

    bool hasLanded = false;
    // Eight looks, 300 ms apart, give the text at least 2.4 seconds to show up.
    for (int looks = 0; looks < 8 && !hasLanded; ++looks) {
        co_await clock_.pause(300ms);
        hasLanded = holds(co_await desktop_.accessibility->content(field), prompt_);
    }
    if (!hasLanded)
        co_return false;
    // The text is in the field, so the clipboard is no longer needed and ended has nothing to wait
    // for.
    desktop_.text->endPaste();
    clipboardBack_.reset();
    // Asked again because the looks took time, in which the keyboard may have gone elsewhere. When
    // this fails, unsent keeps the prompt for the next run to replace.
    if (!co_await window_.hasKeyboard(field) || !window_.press(Qt::Key_Return))
        co_return false;
    unsent.clear();
    co_return true;
}

void DesktopChatRun::leaveOnClipboard() {
    desktop_.text->put({{"text/plain", prompt_.toUtf8()}});
    // The prompt is meant to stay there now, so no wait is due.
    clipboardBack_.reset();
}

Task<> DesktopChatRun::readBack() {
    const milliseconds start = clock_.uptime();
    milliseconds lastChange = start;
    ReplyState reply{.isGenerating = true};
    bool isSeen = false;
    while (true) {
        co_await clock_.pause(800ms);
        const auto state = ReplyExtractor::state(co_await window_.read(), prompt_);
        // A reading that doesn't show the prompt changes nothing: the last reply stays and its
        // quiet time runs on.
        if (state) {
            isSeen = true;
            if (state->text != reply.text)
                lastChange = clock_.uptime();
            // Worked out before reply is overwritten. A text that has become empty restarts the
            // quiet time but isn't reported.
            const bool isNew = state->text != reply.text && !state->text.isEmpty();
            reply = *state;
            if (isNew) {
                report(ai::StreamText{reply.text});
                co_await Checkpoint();
            }
        }
        const milliseconds elapsed = clock_.uptime() - start;
        const milliseconds quiet = clock_.uptime() - lastChange;
        // If the text last changed at 8.0 s and reading took no time, the look at 10.4 s finds 2.4
        // s of quiet, too little, and the one at 11.2 s ends the run.
        if (!reply.isGenerating && !reply.text.isEmpty() && quiet > 2500ms)
            break;
        // Lost means that the prompt never showed up within 20 seconds. Silent means that it did,
        // but for 60 seconds there was neither text nor a sign of work. Both end as finished with
        // a note, since the prompt has been sent.
        const bool isLost = !isSeen && elapsed > 20s;
        const bool isSilent = isSeen && !reply.isGenerating && reply.text.isEmpty() && quiet > 60s;
        if (isLost || isSilent) {
            report(ai::Note{localized("Inviato — apri %1 per leggere la risposta",
                                      "Sent — open %1 to read the reply")
                                .arg(name_)});
            co_await Checkpoint();
            break;
        }
        // The limit holds even while the reply is still growing; what has been streamed by then
        // stands.
        if (elapsed > 300s)
            break;
    }
    report(ai::Finished{});
}

} // namespace vebo
