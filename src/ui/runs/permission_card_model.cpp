/*
 * Ties a card to one request and passes on the user's answers to it. The first `refresh` notes the
 * run and the request's id; later ones update the card only while that request still waits. Each
 * answer goes through `actions`, which gives nothing while the card is too new or no longer
 * matches the run.
 */
#include "ui/runs/permission_card_model.h"

#include <algorithm>

#include "base/visible_text.h"
#include "model/notch/notch.h"
#include "ui/kit/colors.h"
#include "ui/kit/type.h"
#include "ui/markdown/markdown_style.h"

namespace vebo {

/// With the options among which to choose, or without any a field to write an answer.
static QVariantMap contentOf(const AgentQuestion &question) {
    FlowParagraph text = MarkdownStyle::inlineText(visible(question.question), 13);
    text.font = Type::font(13, QFont::Medium);
    text.color = Colors::white(0.95);
    return {{"header", visible(question.header).toUpper()},
            {"text", QVariant::fromValue(FlowParagraphs{text})},
            {"options", toList(question.options,
                               [](const AgentQuestion::Option &option) {
                                   return QVariantMap{{"label", visible(option.label)},
                                                      {"description", visible(option.description)}};
                               })},
            {"isMultiSelect", question.multiSelect}};
}

void PermissionCardModel::refresh() {
    if (run_) {
        // Later, as the last answer also settles the request.
        QMetaObject::invokeMethod(this, &PermissionCardModel::update, Qt::QueuedConnection);
        return;
    }
    // The first time there must be a run with a pending permission. The update is direct, so the
    // card has its content at once.
    run_ = model().jobs().run();
    requestID_ = run_->permission()->id;
    update();
}

void PermissionCardModel::update() {
    // Once the request is settled or replaced, the card keeps what it showed last.
    if (!run_->permission() || run_->permission()->id != requestID_)
        return;
    setContent(permissionCardContent(*run_));
    const AgentQuestion *question = run_->currentQuestion();
    setQuestion(question ? contentOf(*question) : QVariant());
    QList<int> picked = run_->draft() ? run_->draft()->picked.values() : QList<int>();
    // The same picks then give the same list, in whatever order they come.
    std::ranges::sort(picked);
    setPicked(picked);

    // Ticking an option leaves the index as it is and so doesn't start the wait again.
    if (questionIndex_ == questionIndex())
        return;
    questionIndex_ = questionIndex();
    giveTimeToSee();
}

void PermissionCardModel::giveTimeToSee() {
    // Reads the content, so that has to be set before. A new call replaces the one still pending.
    isNew_ = model().clock().after(content_.isDestructive ? 2s : 1s, [this] { isNew_.reset(); });
}

int PermissionCardModel::questionIndex() const {
    return run_->draft() ? run_->draft()->index : 0;
}

NotchActions *PermissionCardModel::actions() {
    if (isNew_) {
        // A click 0.6 seconds into a wait of one second makes it end at 1.6.
        giveTimeToSee(); // whoever clicks fast clicks again
        return nullptr;
    }
    // Asks the run itself, as the card's own update is queued and may lag behind it.
    const bool isWaiting = model().jobs().run() == run_ && run_->permission() &&
                           run_->permission()->id == requestID_ &&
                           questionIndex() == questionIndex_;
    return isWaiting ? model().actions() : nullptr;
}

void PermissionCardModel::answer(PermissionReply::Kind reply) {
    if (NotchActions *taker = actions())
        taker->answer(requestID_, {.kind = reply});
}

void PermissionCardModel::choose(int option) {
    if (NotchActions *taker = actions())
        taker->chooseOption(requestID_, option);
}

void PermissionCardModel::submit() {
    if (NotchActions *taker = actions())
        taker->submitChoices(requestID_);
}

void PermissionCardModel::send(const QString &typed) {
    const QString text = typed.trimmed();
    // Blank text doesn't even ask for the actions, so it can't prolong the wait.
    if (NotchActions *taker = text.isEmpty() ? nullptr : actions())
        taker->answerQuestion(requestID_, text);
}

void PermissionCardModel::startTyping() {
    isTyping_ = true;
    model().notch().setComposing(true);
}

void PermissionCardModel::stopTyping() {
    // Ends composing once for each start, and not at all if this card never began it.
    if (std::exchange(isTyping_, false))
        model().notch().setComposing(false);
}

} // namespace vebo
