/*
 * Walks the user through the providers that still lack a key, one card at a time. start() fills
 * the queue and next() shows the card for its first entry, opens the key page and watches the
 * clipboard. A copied text goes from takeCopy() through ownerOf() to connect(), which leaves
 * testing and storing to ProviderConnections and then calls next() again. The queue moves on
 * because that class marks the provider ready in BrainHealth, which isConnected() reads. An empty
 * queue means that no setup is running, so whatever uses its first entry must check that or end
 * before stop() clears it.
 */
#include "brains/setup/guided_setup.h"

#include "base/characters.h"
#include "base/log.h"
#include "brains/online/brain_health.h"
#include "brains/online/key_recognition.h"
#include "model/notch/notch.h"
#include "model/providers/provider_catalog.h"
#include "model/skill_io.h"
#include "model/state/brains_state.h"
#include "model/state/setup_state.h"
#include "platform/desktop.h"

namespace vebo {

namespace {

using Outcome = ProviderConnections::Outcome;
using State = SetupCard::State;

// Counted from the moment the card appears. Tests and failed copies don't lengthen it, because
// watchClipboard() sets its timer to what is left.
constexpr milliseconds patience = 15min; ///< for each provider
constexpr milliseconds successShown = 1600ms;
constexpr milliseconds pageLoading = 3500ms; ///< before the guide looks at it

/// What the log may know of a copied text.
QString shapeOf(const QString &text) {
    // Letters and digits are masked, so no character of a possible key reaches the log: "Ab1-xyz"
    // gives length 7, no spaces and the prefix "aa9_".
    QString prefix = text.left(4);
    for (QChar &sign : prefix)
        sign = sign.isLetter() ? u'a' : sign.isDigit() ? u'9' : u'_';
    return QString("len %1, spaces %2, prefix %3")
        .arg(characterCount(text))
        .arg(text.contains(' ') ? "true" : "false", prefix);
}

} // namespace

void GuidedSetup::start() {
    QList<ProviderEntry> missing = ProviderCatalog::setupOrder();
    missing.removeIf([this](const ProviderEntry &provider) {
        return provider.setup == SetupEase::keyless || isConnected(provider);
    });
    if (missing.isEmpty())
        return tools_.io.model().notch().showToast(
            {localized("Tutti i modelli gratuiti sono già collegati.",
                       "All free models are already connected."),
             "checkmark.seal.fill"},
            3s);
    // all_ keeps the whole run for the card's count and the final sum, while queue_ shrinks as
    // providers are connected or skipped.
    all_ = queue_ = missing;
    qCInfo(upperLog) << "setup: start," << queue_.size() << "providers";
    tools_.io.model().setup().setProviderSetupActive(true);
    next();
}

bool GuidedSetup::isConnected(const ProviderEntry &provider) const {
    return tools_.health.statuses().free.value(provider.id).isReady();
}

void GuidedSetup::next() {
    // Looks at the whole queue, not just its head, since a key may have been recognised for a
    // later provider or pasted outside this guide. In that case the same provider can stay first,
    // and its card is set up afresh.
    queue_.removeIf([this](const ProviderEntry &provider) { return isConnected(provider); });
    if (queue_.isEmpty())
        return finish();
    const ProviderEntry &provider = queue_.first();
    qCInfo(upperLog) << "setup: waiting for" << provider.id;
    // Nothing of the previous card may reach the new one: half of a token pair, a text asked
    // about, a walkthrough, a reading or a connection still waiting. Ending connecting_ also keeps
    // an earlier connect() from advancing the queue a second time after skip(). A key test already
    // under way still finishes in ProviderConnections.
    pair_ = {};
    unsure_.clear();
    endWalkthrough();
    reading_.stop();
    connecting_.stop();
    skipAt_ = tools_.online.clock.uptime() + patience;

    AppModel &model = tools_.io.model();
    // The index counts those that have left the queue: with 5 in all and 3 still queued, the card
    // says 5 - 3 + 1 = 3 of 5.
    model.setup().setSetupCard(SetupCard{.provider = provider.name,
                                         .steps = localized(provider.steps),
                                         .hint = provider.keyHint,
                                         .index = int(all_.size() - queue_.size()) + 1,
                                         .total = int(all_.size())});
    showStatus(localized("Aspetto che copi la chiave…", "Waiting for you to copy the key…"),
               State::waiting);
    model.notch().open(NotchPage::setup);
    // With this variable set no page opens, but the clipboard is watched and the card shown as
    // usual.
    if (!qEnvironmentVariableIsSet("VEBO_SETUPTEST"))
        openKeyPage();
    watchClipboard();
}

void GuidedSetup::skip() {
    // Without a card there is nothing to skip, so this only closes whatever is left of the setup.
    // Skipping the last provider leads through next() to finish(), which still reports what was
    // connected.
    if (queue_.isEmpty())
        return stop();
    qCInfo(upperLog) << "setup: skipped" << queue_.first().id;
    queue_.removeFirst();
    next();
}

void GuidedSetup::finish() {
    // start() left out those already connected, so this counts only what the run has added: 5
    // providers with 2 skipped give 3. stop() doesn't clear all_.
    const auto count = std::ranges::count_if(
        all_, [this](const ProviderEntry &provider) { return isConnected(provider); });
    stop();
    const QString text =
        count == 1
            ? localized("Fatto: 1 modello gratuito collegato.", "Done: 1 free model connected.")
            : localized("Fatto: %1 modelli gratuiti collegati.", "Done: %1 free models connected.")
                  .arg(count);
    tools_.io.model().notch().showToast({text, "checkmark.seal.fill"}, 4s);
    tools_.io.speak(text, SpeechKind::status);
}

// Also fine when nothing is running. The watch and both tasks end before the queue is cleared,
// because ownerOf() and takeCopy() use its first entry. The notch is collapsed only if it still
// shows the setup page, so another page the user has opened stays.
void GuidedSetup::stop() {
    pauseWatch();
    endWalkthrough();
    reading_.stop();
    connecting_.stop();
    queue_.clear();
    pair_ = {};
    unsure_.clear();

    AppModel &model = tools_.io.model();
    model.setup().setProviderSetupActive(false);
    model.setup().setProviderSetupLine({});
    model.setup().setSetupCard({});
    if (model.notch().page() == NotchPage::setup)
        model.notch().collapse();
}

void GuidedSetup::openKeyPage() {
    if (!queue_.isEmpty())
        pages_.start(tools_.openPage(queue_.first().signupURL));
}

void GuidedSetup::runAccountStep(int index) {
    // The index comes from the card, so it is checked against the steps of the provider now in
    // front.
    if (queue_.isEmpty() || index < 0 || index >= queue_.first().accountSteps.size())
        return;
    const AccountStep step = queue_.first().accountSteps[index];
    qCInfo(upperLog) << "setup: account step" << index + 1 << "for" << queue_.first().id;
    pages_.start(tools_.openPage(step.url));
    // Ends the walkthrough of an earlier step, so that two never overlap when the user goes from
    // one step to another.
    endWalkthrough();
    if (!step.guide)
        return showStatus(localized("Nell'app Telegram premi «Unisciti», poi passa al punto 2.",
                                    "In Telegram press “Join”, then go to step 2."),
                          State::waiting);
    showStatus(localized("Ti guido io nella pagina: segui i punti sullo schermo. Appena è "
                         "collegato, NaraRouter si attiva da solo.",
                         "I'll guide you on the page: follow the marks on screen. As soon as it's "
                         "linked, it connects by itself."),
               State::waiting);
    // The handle stays set after the call has fired. That is how endWalkthrough() knows that there
    // is something to end.
    walkthrough_ = tools_.online.clock.after(
        pageLoading, [this, goal = localized(*step.guide)] { tools_.walkthrough(goal); });
}

/// Ends the walkthrough, also one that is about to begin.
void GuidedSetup::endWalkthrough() {
    // An empty handle means that this setup has started no walkthrough, so the screen guide is
    // left alone. Otherwise a pending call is dropped and a running one ended.
    if (std::exchange(walkthrough_, nullptr))
        tools_.endWalkthrough();
}

void GuidedSetup::watchClipboard() {
    Clock &clock = tools_.online.clock;
    // A newer copy takes the place of one still being read.
    copies_ = tools_.desktop.text->watchCopies([this] { reading_.start(takeCopy()); });
    // Whoever has closed the notch meanwhile wants no more pages.
    skipping_ = clock.after(std::max(skipAt_ - clock.uptime(), 0ms), [this] {
        tools_.io.model().notch().showsSetupCard() ? skip() : stop();
    });
}

void GuidedSetup::pauseWatch() {
    copies_.reset();
    skipping_.reset();
}

Task<> GuidedSetup::takeCopy() {
    const TextBridge::Content copy = co_await tools_.desktop.text->snapshot();
    const QString text = QString::fromUtf8(copy.value("text/plain")).trimmed();
    const std::optional<ProviderEntry> provider = ownerOf(text);
    const ProviderEntry *known = ProviderCatalog::providerOfKey(text);
    // Certain means that the form of the key alone names the same provider that ownerOf() found.
    // Only such a text is accepted while the card is hidden, and only it is tested without asking.
    const bool isCertain = provider && known && known->id == provider->id;
    if (!isCertain && !tools_.io.model().notch().showsSetupCard())
        co_return; // it was copied for something else
    // A copy marked as secret is turned down unless its form is certain, so a password isn't even
    // asked about.
    if (!provider || (!isCertain && TextBridge::isSecret(copy))) {
        qCInfo(upperLog) << "setup: copied text isn't a key:" << shapeOf(text);
        showStatus(ProviderConnections::notAKeyLine(queue_.first()), State::failed);
        co_return;
    }
    const bool isAccount = provider->needsAccount && AccountTokenPair::isAccountID(text);
    // Many a password could be a key too, and none is to be sent away. An account alone isn't sent.
    if (!isCertain && !isAccount && std::exchange(unsure_, text) != text) {
        showStatus(localized("È la chiave di %1 (%2)? Copiala di nuovo e la provo.",
                             "Is that the %1 key (%2)? Copy it again and I'll test it.")
                       .arg(provider->name, provider->keyHint),
                   State::waiting);
        co_return;
    }
    // A provider with an account needs two texts, in either order. An account alone waits here for
    // its token. A token alone goes on to be tested, and if its account can't be found, the
    // outcome needsAccountID keeps the card waiting for it.
    const std::optional<QString> joined = provider->needsAccount ? pair_.take(text) : text;
    if (!joined && isAccount) {
        showStatus(
            localized(
                "Ho l'Account ID ✓ Ora premi «Create a Workers AI API Token» e copia il token.",
                "Got the Account ID ✓ Now press “Create a Workers AI API Token” and copy the "
                "token."),
            State::waiting);
        co_return;
    }
    qCInfo(upperLog) << "setup: testing a key of" << provider->id << shapeOf(text);
    connecting_.start(connect(*provider, joined.value_or(text)));
}

std::optional<ProviderEntry> GuidedSetup::ownerOf(const QString &text) const {
    // The account of a token that was copied before its provider's turn.
    if (!pair_.token.isEmpty() && AccountTokenPair::isAccountID(text))
        if (const auto waiting = std::ranges::find_if(queue_, &ProviderEntry::needsAccount);
            waiting != queue_.end())
            return *waiting;
    // Needs a queue that isn't empty. A text that is already another provider's key is refused,
    // even if it would fit this one.
    const auto provider = ProviderCatalog::setupCandidate(text, queue_.first(), queue_);
    return provider && !connections_.belongsToAnother(text, *provider) ? provider : std::nullopt;
}

Task<> GuidedSetup::connect(ProviderEntry provider, QString key) {
    // While the key is tested, neither another copy nor the timeout may interfere. Each path that
    // goes on waiting must call watchClipboard() again.
    pauseWatch();
    tools_.io.model().notch().open(
        NotchPage::setup); // the user may have closed it to see the browser
    showStatus(localized("Provo la chiave di %1…", "Testing the %1 key…").arg(provider.name),
               State::testing);
    Outcome outcome = co_await connections_.connect(provider, key);
    // The watch is resumed before the long wait, so a different key can replace this attempt and
    // the provider's timeout still holds.
    if (outcome == Outcome::needsAction) {
        showNote(provider, State::waiting);
        offerAccountSteps(provider);
        watchClipboard();
        outcome = co_await connections_.connectWhenReady(provider, key);
    }
    if (outcome != Outcome::connected) {
        // Besides a failure, this is reached when the account is unknown or the retries have run
        // out. Those two only wait for the user, so the card doesn't show them as failed.
        showNote(provider, outcome == Outcome::failed ? State::failed : State::waiting);
        watchClipboard();
        co_return;
    }
    // After needsAction the watch was running again, and a copy made now could disturb the success
    // message or the move to the next card.
    pauseWatch();
    reading_.stop();
    showStatus(provider.name + localized(" collegato ✓", " connected ✓"), State::ok);
    co_await tools_.online.clock.pause(successShown);
    next();
}

void GuidedSetup::offerAccountSteps(const ProviderEntry &provider) {
    std::optional<SetupCard> card = tools_.io.model().setup().setupCard();
    // Steps already on the card mean that they were offered before. Copying the key again then
    // doesn't open the first page once more.
    if (!card || !card->accountSteps.isEmpty() || provider.accountSteps.isEmpty())
        return;
    card->accountSteps = provider.accountSteps;
    tools_.io.model().setup().setSetupCard(card);
    showStatus(localized("La chiave va bene ✓ %1 chiede due passi: ti apro il primo.",
                         "The key is fine ✓ %1 asks for two steps: opening the first.")
                   .arg(provider.name),
               State::waiting);
    runAccountStep(0);
}

void GuidedSetup::showStatus(const QString &text, State state) {
    AppModel &model = tools_.io.model();
    model.setup().setProviderSetupLine(text);
    if (std::optional<SetupCard> card = model.setup().setupCard()) {
        card->status = text;
        card->state = state;
        model.setup().setSetupCard(card);
    }
}

void GuidedSetup::showNote(const ProviderEntry &provider, State state) {
    // ProviderConnections has written the reason into the note before its outcome arrives here, so
    // the text on the card is that same note. The default serves only where no note exists.
    showStatus(
        tools_.io.model().brains().providerNotes().value(
            provider.id, localized("Quella chiave non funziona: copiane un'altra o premi Salta.",
                                   "That key doesn't work: copy another or press Skip.")),
        state);
}

} // namespace vebo
