#pragma once

#include "base/observable.h"
#include "language/ai_target.h"
#include "model/jobs/ai_event.h"
#include "model/pet_signals.h"

namespace vebo {

/// What an agent has written and done in one run. Rows are only ever appended, and only the last
/// one still changes.
struct ReplyTranscript {
    struct Item {
        enum class Kind { text, tool, note };

        int id = 0;
        Kind kind = Kind::text;
        QString text; ///< of a tool: what it is used on
        QString tool; ///< the tool's name

        bool operator==(const Item &) const = default;
    };

    QList<Item> items;
    bool isGrowing = false; ///< the last row is a text that is still being written

    /// False when it changes nothing.
    bool apply(const AIEvent &event);

    /// All that the agent wrote, without tools and notes.
    QString plainText() const;
    bool hasText() const;
    bool hasTool() const;

private:
    void write(const QString &text);
    void append(Item::Kind kind, const QString &text, const QString &tool = {});
};

/// One run of an agent as the views see it.
class RunViewModel : public QObject {
    Q_OBJECT

public:
    enum class Status {
        running,
        done,
        stopped, ///< by the user, which is nothing to celebrate or to mourn
        failed,
    };

private:
    VEBO_OBSERVABLE_AS(QString, Status, status, setStatus, Status::running)
    /// The request that waits for the user's answer. A new one brings a new draft.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<PermissionRequest>, permission, setPermission, {})
    /// How far the user is with its questions; absent when it has none.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QuestionDraft>, draft, setDraft, {})
    /// A yes or no may have been for something else, and is asked for once more.
    VEBO_OBSERVABLE(bool, asksAgain, setAsksAgain, false)
    VEBO_OBSERVABLE(bool, unseen, setUnseen, true) ///< there is news that the user has not seen
    /// With this id a later run can go on with the conversation.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, sessionID, setSessionID, {})

public:
    RunViewModel(AITarget target, QString prompt, std::optional<QString> projectName);

    AITarget target() const { return target_; }
    const QString &prompt() const { return prompt_; }
    const std::optional<QString> &projectName() const { return projectName_; }
    const ReplyTranscript &transcript() const { return transcript_; }

    /// Takes in what the agent reports.
    void apply(const AIEvent &event);
    /// The user has broken it off, here or in the agent itself.
    void noteInterruption() { setStatus(Status::stopped); }

    /// The one that the user is answering, or null.
    const AgentQuestion *currentQuestion() const;

    /// "Codex · Orto"
    QString title() const;

    /// Not for the transcript, which may change a thousand times a second.
    Q_SIGNAL void changed();
    Q_SIGNAL void transcriptChanged();
    /// The agent has begun to answer.
    Q_SIGNAL void firstText();
    /// For whoever has the pet.
    Q_SIGNAL void happened(const vebo::PetEvent &event);

private:
    void addUnlessTold(const std::optional<QString> &answer);
    void applyToTranscript(const AIEvent &event);
    void requestChanged();

    AITarget target_;
    QString prompt_;
    std::optional<QString> projectName_;
    ReplyTranscript transcript_;
    std::optional<QString> requestID_; ///< of the request that the draft belongs to
};

} // namespace vebo
