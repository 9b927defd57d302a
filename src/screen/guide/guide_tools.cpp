/*
 * Holds what the guide's looks and its work in programs have in common. A look goes to the brain
 * under the privacy that the settings permit, and the user is told once of each provider that gets
 * the screen. Before a program is used, allowed asks for leave and remembers the reply, for good
 * if the user says so. The marks on the screen are tied to the windows behind them, which are
 * compared again later to tell whether a mark still belongs where it is.
 */
#include "screen/guide/guide_tools.h"

#include "base/characters.h"
#include "base/enumeration.h"
#include "base/text.h"
#include "model/buddy/buddy_controller.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "platform/desktop.h"
#include "screen/guide/guide_voice.h"
#include "screen/perceive/perception.h"

namespace vebo {

Task<Result<QString>> Vision::look(BrainQuestion question) {
    question.lane = Lane::vision;
    // Set here whatever the caller has filled in, so the setting alone decides whether a picture
    // of the screen may leave the computer.
    question.privacy =
        Settings::shared().onlineVision() ? Privacy::nobodyWhoLogs : Privacy::thisComputer;
    question.needsEnd = false;
    // Stays so if the question fails, since the function then returns before a server is noted.
    servedBy_ = "none";
    const BrainAnswer answer = CO_TRY(co_await brain_.ask(std::move(question)));
    servedBy_ = answer.servedBy;
    if (answer.provider)
        noticeOnce(*answer.provider);
    co_return answer.text;
}

void Vision::noticeOnce(const QString &provider) {
    Settings &settings = Settings::shared();
    if (settings.visionNotified().contains(provider))
        return;
    settings.setVisionNotified(settings.visionNotified() + QStringList{provider});
    // A provider that the catalog doesn't know is still named, by its own key with a capital.
    const ProviderEntry *entry = ProviderCatalog::entry(provider);
    const QString name = entry ? entry->name : capitalized(provider);
    const QString text = localized("Mando lo schermo a %1 per guidarti — solo quando me lo chiedi",
                                   "Sending the screen to %1 to guide you — only when you ask")
                             .arg(name);
    voice_.notice({text, "eye.fill"});
    if (settings.spokenReplies() == SpokenReplies::off) // the written answer will cover any toast
        voice_.say(text);
}

namespace {

/// By which the program is known again; empty for one that tells nothing of itself.
QString lastingKey(const RunningApp &app) {
    // The second class, or an empty string if there are fewer; value doesn't fail beyond the end.
    return app.id.isEmpty() ? app.frontWindow().classes.value(1) : app.id;
}

QString keyOf(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    if (const QString key = lastingKey(app); !key.isEmpty())
        return key;
    // Such a number means nothing once the program has ended, which is why allowed saves only a
    // lasting key. Process 4711 gives “process 4711”.
    return window.processID ? QString("process %1").arg(window.processID)
                            : QString("window %1").arg(window.id);
}

} // namespace

Task<bool> GuideTools::allowed(RunningApp app) {
    const QString key = keyOf(app);
    if (Settings::shared().agentAlwaysApps().contains(key))
        co_return true;
    // A refusal is kept like a consent, so there is no second question for this key.
    if (!permissions.contains(key)) {
        const auto grant = co_await question.ask(
            localized("Posso usare %1? Di' «sì» per questa volta, «sempre», o «no».",
                      "May I use %1? Say “yes” for this time, “always”, or “no”.")
                .arg(app.name));
        // Silence isn't noted, and the next attempt asks again.
        if (!grant)
            co_return false;
        permissions[key] = grant != GuideQuestion::Grant::notNow;
        // Without a lasting key, “always” counts no longer than permissions does.
        if (const QString lasting = lastingKey(app);
            grant == GuideQuestion::Grant::always && !lasting.isEmpty()) {
            QStringList always = Settings::shared().agentAlwaysApps() + QStringList(lasting);
            always.removeDuplicates();
            always.sort();
            Settings::shared().setAgentAlwaysApps(always);
        }
    }
    co_return permissions[key];
}

void StepsThere::note(const RunningApp &app) {
    if (!programs.contains(app.name))
        programs += app.name;
    // Once false it stays so: a single terminal withdraws the advice to press Ctrl+Z, as the
    // sentence names all the programs together.
    canBeUndone &= !app.isAnyOf({"TerminalEmulator"});
}

QString StepsThere::howToUndo() const {
    const QString where = enumeration(programs, userLanguage());
    return (canBeUndone ? localized("L'ho fatto in %1, e da qui non lo posso annullare: premi lì "
                                    "Ctrl+Z.",
                                    "I did that in %1, and can't take it back from here: press "
                                    "Ctrl+Z there.")
                        : localized("L'ho fatto in %1, e da qui non lo posso annullare.",
                                    "I did that in %1, and can't take it back from here."))
        .arg(where);
}

// One id for each mark, in their order. Where no window lies behind a mark, the id of an empty
// AppWindow keeps its place, so two lists can be compared.
static QList<quint32> windowsBehind(const QList<BuddyModel::Mark> &marks, Windows &windows) {
    QList<quint32> all;
    for (const BuddyModel::Mark &mark : marks)
        all += windows.at(mark.ring.center()).value_or(AppWindow()).id;
    return all;
}

void GuideTools::leaveMarks() {
    const auto windows = [this] {
        return windowsBehind(buddy.model().marks(), *eyes.desktop.windows);
    };
    // before is taken now, while the test calls windows anew. It holds as long as the same windows
    // lie behind the marks.
    buddy.clearMarks(45s, [windows, before = windows()] { return windows() == before; });
}

Task<> GuideTools::keepMarksInPlace() {
    // A copy, because the model's marks are emptied below and have to come back from here when the
    // same windows are behind them again.
    const QList<BuddyModel::Mark> marks = buddy.model().marks();
    const QList<quint32> before = windowsBehind(marks, *eyes.desktop.windows);
    // Has no end of its own; it runs until its task is dropped.
    for (;;) {
        co_await clock.pause(500ms);
        const bool areInPlace = windowsBehind(marks, *eyes.desktop.windows) == before;
        if (!areInPlace)
            buddy.model().setMarks({});
        else if (buddy.model().marks().isEmpty())
            buddy.restoreMarks(marks);
    }
}

void GuideTools::finish(const QString &sentence) {
    // A user who left the question for another request wants to hear of that one next. The buddy
    // and the marks are still cleared away.
    if (!question.wasLeft())
        voice.say(sentence);
    buddy.finish(1500ms);
    buddy.clearMarks(1500ms);
}

} // namespace vebo
