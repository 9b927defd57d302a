/*
 * Gathers what an agent reports in one run, both as rows of a transcript and as the state that
 * views follow. RunViewModel::apply hands each event to the transcript first and then updates
 * session, permission and status from it. Changes of permission and status come back through the
 * connections made in the constructor, which renew the draft of answers and tell the pet.
 */
#include "model/jobs/run_view_model.h"

#include <algorithm>

namespace vebo {

using Kind = ReplyTranscript::Item::Kind;

bool ReplyTranscript::apply(const AIEvent &event) {
    if (const auto *delta = std::get_if<ai::TextDelta>(&event)) {
        if (isGrowing)
            items.last().text += delta->text;
        else
            append(Kind::text, delta->text);
        isGrowing = true;
    } else if (const auto *whole = std::get_if<ai::StreamText>(&event)) {
        write(whole->text);
        isGrowing = true;
    } else if (const auto *text = std::get_if<ai::Text>(&event)) {
        // The finished text takes the place of the one that was growing; the next one then starts
        // a row of its own.
        write(text->text);
        isGrowing = false;
    } else if (const auto *tool = std::get_if<ai::Tool>(&event)) {
        // append also ends a growing text, so what the agent writes after a tool gets a new row
        // below it.
        append(Kind::tool, tool->detail, tool->name);
    } else if (const auto *note = std::get_if<ai::Note>(&event)) {
        append(Kind::note, note->text);
    } else {
        return false;
    }
    return true;
}

void ReplyTranscript::write(const QString &text) {
    if (isGrowing)
        items.last().text = text;
    else
        append(Kind::text, text);
}

void ReplyTranscript::append(Item::Kind kind, const QString &text, const QString &tool) {
    items.append({int(items.size()) + 1, kind, text, tool});
    isGrowing = false;
}

QString ReplyTranscript::plainText() const {
    QStringList texts;
    for (const Item &item : items)
        if (item.kind == Kind::text)
            texts.append(item.text);
    // A blank line keeps texts apart that a tool or note stood between.
    return texts.join("\n\n");
}

bool ReplyTranscript::hasText() const {
    return std::ranges::any_of(
        items, [](const Item &item) { return item.kind == Kind::text && !item.text.isEmpty(); });
}

bool ReplyTranscript::hasTool() const {
    return std::ranges::any_of(items, [](const Item &item) { return item.kind == Kind::tool; });
}

RunViewModel::RunViewModel(AITarget target, QString prompt, std::optional<QString> projectName)
    : target_(target)
    , prompt_(std::move(prompt))
    , projectName_(std::move(projectName)) {
    connect(this, &RunViewModel::permissionChanged, this, &RunViewModel::requestChanged);
    connect(this, &RunViewModel::statusChanged, this, [this] {
        // Running and stopped send the pet nothing.
        if (status() == Status::done || status() == Status::failed)
            Q_EMIT happened({status() == Status::done ? PetEventKind::done : PetEventKind::failed});
    });
}

void RunViewModel::apply(const AIEvent &event) {
    // Has to be read before the event is applied: firstText is emitted at the step from no text to
    // some, which the end of this method finds by comparing.
    const bool hadText = transcript_.hasText();
    applyToTranscript(event);

    if (const auto *started = std::get_if<ai::Started>(&event)) {
        // An event without an id leaves the known one in place, so that the conversation can still
        // be resumed.
        if (started->sessionID)
            setSessionID(started->sessionID);
    } else if (const auto *tool = std::get_if<ai::Tool>(&event)) {
        Q_EMIT happened({.kind = PetEventKind::tool, .tool = tool->name});
    } else if (const auto *request = std::get_if<PermissionRequest>(&event)) {
        setPermission(*request);
    } else if (const auto *answer = std::get_if<ai::Answer>(&event)) {
        addUnlessTold(answer->text);
    } else if (const auto *finished = std::get_if<ai::Finished>(&event)) {
        if (finished->sessionID)
            setSessionID(finished->sessionID);
        addUnlessTold(finished->result);
        // A request with a retryRule outlives the run, because allowing it starts another one. Any
        // other has nobody left to take the answer.
        if (permission() && !permission()->retryRule)
            setPermission({});
        // Comes last, so that whoever hears of the end finds the result and the permission already
        // up to date.
        setStatus(Status::done);
    } else if (const auto *failed = std::get_if<ai::Failed>(&event)) {
        // Some agents write the error as text before they fail; the note would then say it twice.
        if (!transcript_.plainText().contains(failed->message))
            applyToTranscript(ai::Note{failed->message});
        setPermission({});
        // A run that the user has stopped stays so when the agent reports a failure afterwards,
        // and the pet doesn't mourn it.
        if (status() != Status::stopped)
            setStatus(Status::failed);
    }

    if (!hadText && transcript_.hasText())
        Q_EMIT firstText();
}

/// Most agents have written the answer before.
void RunViewModel::addUnlessTold(const std::optional<QString> &answer) {
    // An absent answer and an empty one are treated alike: neither makes a row.
    if (!transcript_.hasText() && !answer.value_or(QString()).isEmpty())
        applyToTranscript(ai::Text{*answer});
}

void RunViewModel::applyToTranscript(const AIEvent &event) {
    // Events that make no row, such as a permission request, don't send the signal.
    if (transcript_.apply(event))
        Q_EMIT transcriptChanged();
}

void RunViewModel::requestChanged() {
    const auto id = permission() ? std::optional(permission()->id) : std::nullopt;
    // The same request set again keeps its draft, and with it the answers given so far.
    if (id == requestID_)
        return;
    requestID_ = id;
    setAsksAgain(false);
    // Starts at the first question with no answers; a request without questions clears the draft
    // of the one before.
    if (permission() && !permission()->questions.isEmpty())
        setDraft(QuestionDraft{permission()->questions});
    else
        setDraft({});
    // A withdrawn request also gets here, but has nothing to wait for.
    if (permission())
        Q_EMIT happened({PetEventKind::waiting});
}

const AgentQuestion *RunViewModel::currentQuestion() const {
    // Null without a draft, and also once the last question has its answer.
    return draft() ? draft()->current() : nullptr;
}

QString RunViewModel::title() const {
    const QString agent = displayName(target_);
    return projectName_ ? agent + " · " + *projectName_ : agent;
}

} // namespace vebo
