#include "assistant/voice/announcer.h"

#include "assistant/voice/turn_state.h"
#include "base/characters.h"
#include "language/spoken_text.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/stealth_state.h"
#include "voice/speaker.h"

namespace vebo {

namespace {

/// Worth an answer, or being asked about.
bool isRemembered(SpeechKind kind) {
    return kind == SpeechKind::answer || kind == SpeechKind::clarification ||
           kind == SpeechKind::permission || kind == SpeechKind::status;
}

/// It comes by itself, such as the end of a timer.
bool isNews(SpeechKind kind) {
    return kind == SpeechKind::status || kind == SpeechKind::jobResult;
}

bool isShownWhenSilent(SpeechKind kind) {
    return kind != SpeechKind::localConfirmation && kind != SpeechKind::routing;
}

} // namespace

Announcer::Announcer(Clock &clock, AppModel &model, TurnState &turn, Speaker &speaker,
                     std::function<void(const QString &, double)> play)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , speaker_(speaker)
    , play_(std::move(play)) {}

bool Announcer::speaksAloud() const {
    return !model_.stealth().isOn() && Settings::shared().spokenReplies() != SpokenReplies::off;
}

void Announcer::speak(const QString &text, SpeechKind kind, std::function<void()> then,
                      std::function<void()> began) {
    const QString line = SpokenText::clean(text);
    if (kind == SpeechKind::jobResult)
        turn_.isInTalk = false;
    if (isRemembered(kind)) {
        turn_.lastSpoken = line;
        turn_.lastSpokenByGuide = false;
        const bool goesOn = kind == SpeechKind::answer && turn_.said.turn == turn_.turn;
        turn_.said = {turn_.turn, goesOn ? turn_.said.text + ' ' + line : line};
    }
    const auto delivered = [this, kind, then = std::move(then)] {
        if (then)
            then();
        if (onDelivered)
            onDelivered(kind);
    };
    if (onQuestion && (kind == SpeechKind::clarification || kind == SpeechKind::permission))
        onQuestion();
    if (speaksAloud()) {
        speaker_.say(line, kind, delivered, std::move(began));
        return;
    }
    if (isNews(kind))
        writeNews(line);
    else if (isShownWhenSilent(kind))
        write(line);
    if (!model_.stealth().isOn())
        delivered();
}

void Announcer::speakAnswer(const QString &sentence) {
    if (!turn_.isAnswerInterrupted)
        speak(sentence, SpeechKind::answer);
}

void Announcer::write(const QString &line) {
    const auto band = model_.stealth().band();
    const bool goesOn = lineShownAt_ && clock_.uptime() - *lineShownAt_ < 4s && band &&
                        band->source == StealthBand::Source::vebo;
    if (goesOn) {
        StealthBand longer = *band;
        longer.append(line);
        model_.stealth().setBand(longer);
    } else {
        showBand({.answer = line});
    }
    lineShownAt_ = clock_.uptime();
    const auto readingTime =
        milliseconds(1000 * characterCount(model_.stealth().band()->answer) / 14);
    hideBandAfter(model_.stealth().isOn() ? 30s : std::max<milliseconds>(readingTime, 8s));
}

void Announcer::writeNews(const QString &line) {
    const auto band = model_.stealth().band();
    if (!band || band->source == StealthBand::Source::vebo)
        return write(line);
    StealthBand noted = *band;
    noted.note += noted.note.isEmpty() ? line : ' ' + line;
    model_.stealth().setBand(noted);
    lineShownAt_ = clock_.uptime();
    if (bandHide_) // else the answer is still being written
        hideBandAfter(1min);
}

void Announcer::showUnheard(const QString &line, SpeechKind kind, const QString &reason) {
    if (!reason.isEmpty())
        write(reason);
    if (!reason.isEmpty() || isShownWhenSilent(kind))
        write(line);
}

void Announcer::showBand(const StealthBand &band) {
    bandHide_.reset();
    if (!model_.notch().showsCard() && !model_.notch().takesTyping() && !isSettingUp())
        model_.notch().collapse();
    StealthBand shown = band;
    if (band.question) {
        model_.stealth().setDetails({});
        const auto before = model_.stealth().band();
        if (before && lineShownAt_ && clock_.uptime() - *lineShownAt_ < 8s)
            shown.note =
                before->source == StealthBand::Source::vebo ? before->answer : before->note;
    }
    model_.stealth().setBand(shown);
}

void Announcer::hideBandAfter(milliseconds delay) {
    const QUuid shown = model_.stealth().band() ? model_.stealth().band()->id : QUuid();
    bandHide_ = clock_.after(delay, [this, shown, delay] {
        if (!model_.stealth().band() || model_.stealth().band()->id != shown)
            return;
        // It waits behind a card, and while the user types or sets something up.
        if ((model_.notch().isExpanded() && model_.notch().page() == NotchPage::jobs) ||
            model_.notch().takesTyping() || isSettingUp())
            hideBandAfter(milliseconds(delay));
        else
            model_.stealth().setBand({});
    });
}

bool Announcer::isSettingUp() const {
    const NotchPage page = model_.notch().page();
    return model_.notch().isExpanded() && !model_.stealth().isOn() &&
           (isSettings(page) || page == NotchPage::onboarding || page == NotchPage::setup);
}

void Announcer::closeBand() {
    bandHide_.reset();
    model_.stealth().setBand({});
}

bool Announcer::earcon(const QString &name) {
    const bool isWanted = Settings::shared().earcons() && !model_.stealth().isOn();
    if (isWanted)
        play_(name, 0.35);
    return isWanted;
}

} // namespace vebo
