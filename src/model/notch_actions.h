#pragma once

#include <QObject>
#include <QUrl>

#include "base/permission_kind.h"
#include "model/jobs/permission_request.h"

namespace vebo {

/// What the views ask for. The assistant does it; without one, nothing happens.
class NotchActions : public QObject {
    Q_OBJECT

public:
    /// The talk button: silences Vebo, then listens for a command or ends the one being heard.
    Q_INVOKABLE virtual void talk() = 0;
    /// The same, for the rest of a request that begins so: "show me how".
    virtual void talkOn(const QString &beginning) = 0;

    /// Text that was typed or chosen instead of said. From now on no spoken answer is awaited.
    Q_INVOKABLE virtual void handleUtterance(const QString &text) = 0;

    /// Vebo's question stays without an answer.
    Q_INVOKABLE virtual void skipReply() = 0;

    /// Silences Vebo and ends the conversation, and what the screen guide is doing.
    Q_INVOKABLE virtual void stopConversation() = 0;

    Q_INVOKABLE virtual void cancelTimer(int id) = 0;

    /// Shows the run of a job, by the number of its chip.
    Q_INVOKABLE virtual void focusJob(int id) = 0;

    /// Coding requests go to this project from now on.
    virtual void focusProject(const QString &name) = 0;

    /// Opens a file with its application and closes the notch.
    Q_INVOKABLE virtual void openFile(const QString &path) = 0;

    /// A link in an answer. Where it leads, the brain has chosen.
    Q_INVOKABLE virtual void openLink(const QUrl &address) = 0;
    /// Before its scheme when the link's words name no other site.
    static constexpr QLatin1StringView trulyNamed{"named-"};

    Q_INVOKABLE virtual void copyResult() = 0;

    /// Closes the notch and writes the text of the result page into the application from which it
    /// came; copies it when that doesn't come to the front.
    Q_INVOKABLE virtual void insertResult() = 0;

    /// Stops the run on show.
    Q_INVOKABLE virtual void stopShownRun() = 0;

    // What the agent of the run on show asks. Each answer names the request that the user saw: when
    // that waits no longer, nothing happens, whatever else waits by then.

    virtual void answer(const QString &requestID, const PermissionReply &reply) = 0;

    /// An option of the current question: the answer, or one to tick where several may be.
    virtual void chooseOption(const QString &requestID, int option) = 0;

    /// The ticked options are the answer.
    virtual void submitChoices(const QString &requestID) = 0;

    virtual void answerQuestion(const QString &requestID, const QString &text) = 0;

    /// Brings the chat application of the run on show to the front; false when there is none.
    Q_INVOKABLE virtual bool openChatApp() = 0;

    /// Closes the band that shows Vebo's own words, which would have closed after a while.
    Q_INVOKABLE virtual void closeBand() = 0;

    /// Opens or closes the window with the longer answer.
    Q_INVOKABLE virtual void toggleDetails() = 0;

    /// Gets to know the user's voice while they talk for 8 seconds.
    virtual void calibrateVoice() = 0;
    virtual void forgetVoice() = 0;

    virtual bool isGranted(PermissionKind kind) const = 0;

    /// Asks the system for it; the answer may come much later.
    virtual void grant(PermissionKind kind) = 0;
};

} // namespace vebo
