/*
 * Sends permission requests to the phone and hands the answers to the approvals. An arriving
 * request starts a task that looks again and again whether it may be sent, and ends when the
 * server has taken it or the request no longer waits. What was offered is stored under a random
 * key; a reply must name that key, and is checked against the offer before it counts. Changes of
 * the ntfy settings start or stop the bridge that carries both directions.
 */
#include "agents/phone/phone_approvals.h"

#include <algorithm>

#include "agents/approvals/approvals.h"
#include "base/random_token.h"
#include "base/visible_text.h"
#include "model/app_model.h"
#include "model/jobs/request_text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "platform/presence.h"

namespace vebo {

namespace {

/// Between two attempts to send a request, and two looks at whether the user has left.
constexpr milliseconds shortestPause = 5s;
constexpr milliseconds longestPause = 60s;

bool isOn() {
    return Settings::shared().ntfyEnabled() && !Settings::shared().ntfyTopic().isEmpty();
}

QByteArray note(const QString &title, const QString &message) {
    return NtfyMessage::note(Settings::shared().ntfyTopic(), title, message);
}

QByteArray tooLate() {
    return NtfyMessage::note(
        Settings::shared().ntfyTopic(), "Vebo",
        localized("Troppo tardi: quella richiesta non aspetta più una risposta da qui.",
                  "Too late: that request no longer waits for an answer from here."),
        "hourglass");
}

} // namespace

PhoneApprovals::PhoneApprovals(AppModel &model, Approvals &approvals, const Presence &presence)
    : model_(model)
    , approvals_(approvals)
    , presence_(presence)
    , bridge_(model.clock()) {
    model.addActions(this);
}

void PhoneApprovals::start() {
    // Set before listen() starts the bridge, so that no reply arrives without a handler.
    bridge_.onReply = [this](const NtfyMessage::Reply &reply) { take(reply); };
    connect(&approvals_, &Approvals::arrived, this,
            [this](const Asker &asker) { sending_.start(notify(asker)); });
    for (const auto signal :
         {&Settings::ntfyEnabledChanged, &Settings::ntfyServerChanged, &Settings::ntfyTopicChanged})
        connect(&Settings::shared(), signal, this, &PhoneApprovals::listen);
    listen();
}

void PhoneApprovals::listen() {
    if (isOn())
        bridge_.start(Settings::shared().ntfyServer(), Settings::shared().ntfyTopic());
    else
        bridge_.stop();
}

void PhoneApprovals::setPhoneApprovals(bool on) {
    Settings &settings = Settings::shared();
    // A topic is made only when there is none, so switching off and on again keeps the one that
    // the phone has subscribed to. It is set before the switch, as isOn() needs both.
    if (on && settings.ntfyTopic().isEmpty())
        settings.setNtfyTopic(NtfyMessage::newTopic());
    settings.setNtfyEnabled(on);
}

bool PhoneApprovals::isAway() const {
    // A locked computer counts at once, an unlocked one only after more than 60 seconds without
    // input.
    return presence_.isLocked() || presence_.sinceLastInput() > 60s;
}

void PhoneApprovals::tellIfAway(const QString &news) {
    // News is sent once and not tried again, unlike a request.
    if (isOn() && isAway())
        sending_.start(publish(note("Vebo", news)));
}

/// Once the user is away, and again while the server refuses it, as long as the request waits.
Task<> PhoneApprovals::notify(Asker asker) {
    // One key serves all attempts, so an answer still fits if a document got through although its
    // sending was reported as failed.
    const QString key = randomToken(8);
    milliseconds pause = shortestPause;
    const auto isWaiting = [&] {
        // The ids are compared because the run may already be waiting with another request.
        return asker.run->permission() && asker.run->permission()->id == asker.request.id;
    };
    while (isWaiting()) {
        if (isOn() && (isAway() || !Settings::shared().ntfyOnlyWhenAway())) {
            if (co_await publish(document(asker, key)))
                co_return;
            // Only a failed attempt makes the pause longer: 10, 20, 40 and then 60 seconds. While
            // the user is still there, the pause stays as it is, at first 5 seconds.
            pause = std::min(2 * pause, longestPause);
        }
        co_await model_.clock().pause(pause);
    }
}

QByteArray PhoneApprovals::document(const Asker &asker, const QString &key) {
    const Settings &settings = Settings::shared();
    const PermissionRequest &request = asker.request;
    // Such a note has no buttons and no key, so no offer is stored for it.
    if (!request.questions.isEmpty()) // they are answered at the computer
        return note(asker.run->title(), visible(request.summary));
    const NtfyMessage::Permission message{.server = settings.ntfyServer(),
                                          .topic = settings.ntfyTopic(),
                                          .key = key,
                                          .title = asker.run->title(),
                                          .message = RequestText::whole(request),
                                          .risk = RiskClassifier::assess(request)};
    // Stored before the document goes out, so that even a quick answer finds it. A further attempt
    // overwrites the entry under the same key.
    offers_[message.key] = {request.id, message.canBeAllowed()};
    return NtfyMessage::permission(message);
}

void PhoneApprovals::take(const NtfyMessage::Reply &reply) {
    // An unknown key is passed over in silence, such as one that was already used.
    if (!offers_.contains(reply.key))
        return;
    // Taking the offer out lets a key count only once: a second press, or one after a refused
    // "allow", finds nothing.
    const Offer offer = offers_.take(reply.key);
    if (reply.allows && !offer.canBeAllowed) // it had no such button, but anybody can post the word
        return model_.notch().showToast(
            {.text = localized("Azione distruttiva: conferma al computer",
                               "Destructive action: confirm at the computer"),
             .symbol = "exclamationmark.shield.fill",
             .isError = true},
            4s);
    using enum PermissionReply::Kind;
    // The answer fails when the request no longer waits, for instance because it was answered at
    // the computer.
    if (!approvals_.answer(offer.requestID, {reply.allows ? allow : deny})) // the phone can't know
        sending_.start(publish(tooLate()));
}

Task<bool> PhoneApprovals::publish(const QByteArray &document) {
    return bridge_.publish(document, Settings::shared().ntfyServer());
}

void PhoneApprovals::sendPhoneTest() {
    sending_.start(test());
}

Task<> PhoneApprovals::test() {
    const QString message = localized("Funziona! Qui arriveranno le richieste di permesso.",
                                      "It works! Permission requests will arrive here.");
    // The test goes out without asking isOn() or isAway(), since it is started by hand at the
    // computer, and the toast there tells how it went.
    if (co_await publish(note("Vebo", message)))
        model_.notch().showToast({localized("Prova inviata", "Test sent"), "paperplane.fill"},
                                 2500ms);
    else
        model_.notch().showToast({.text = localized("Invio non riuscito", "Couldn't send"),
                                  .symbol = "xmark",
                                  .isError = true},
                                 2500ms);
}

} // namespace vebo
