/*
 * Brings each line to the user, either through the speaker or as text in the band. speak() notes
 * the line in the history, announces the matter it is about, and puts that matter to the user at
 * the first sound or once the line could be read, so that a yes meets the right question. Written
 * lines go through write() or writeNews(), which extend the band on show or replace it and then
 * set the time to hide it. Two delayed calls are shared state: bandHide_ takes the band away, and
 * readingNews_ is set as long as news may still be unread.
 */
#include "assistant/voice/announcer.h"

#include "assistant/questions/open_matters.h"
#include "assistant/voice/turn_state.h"
#include "base/characters.h"
#include "language/spoken_text.h"
#include "model/app_model.h"
#include "model/history.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "voice/speaker.h"

namespace vebo {

/// Worth an answer, or being asked about.
static bool isRemembered(SpeechKind kind) {
    return kind == SpeechKind::answer || kind == SpeechKind::clarification ||
           kind == SpeechKind::permission || kind == SpeechKind::status;
}

// Reckons with 14 characters a second: 140 give 10 s. It multiplies before it divides, or short
// lines would lose their fractions of a second.
static milliseconds readingTime(const QString &text) {
    return milliseconds(1000 * characterCount(text) / 14);
}

static bool isShownWhenSilent(SpeechKind kind) {
    // These two kinds are dropped when nothing is spoken, unless showUnheard() has a reason to
    // tell.
    return kind != SpeechKind::localConfirmation && kind != SpeechKind::routing;
}

Announcer::Announcer(Clock &clock, AppModel &model, TurnState &turn, History &history,
                     OpenMatters &matters, Speaker &speaker,
                     std::function<void(const QString &, double)> play)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , history_(history)
    , matters_(matters)
    , speaker_(speaker)
    , play_(std::move(play)) {}

bool Announcer::speaksAloud() const {
    return !model_.stealth().isOn() && Settings::shared().spokenReplies() != SpokenReplies::off;
}

void Announcer::speak(const QString &text, SpeechKind kind, std::function<void()> then,
                      OpenMatter *about, int request, std::function<void()> heard,
                      const std::function<QString()> &latest) {
    // A clarification only has its blanks tidied, since cleaning could drop a part that the user
    // would agree to unseen.
    const QString line = kind == SpeechKind::clarification // a yes is for all of it
                             ? text.simplified()
                             : SpokenText::clean(text);
    if (kind == SpeechKind::jobResult)
        turn_.isInTalk = false;
    if (isRemembered(kind)) {
        // A request of 0 stands for the current turn. Only an answer is filed under a number; the
        // other remembered kinds are noted without one.
        const int answered = request == 0 ? turn_.turn : request;
        const bool isAnswer = kind == SpeechKind::answer;
        history_.addSpeech(line, isAnswer ? std::optional(answered) : std::nullopt);
        if (isAnswer)
            model_.voice().setLastAnswer(history_.lastSpeech());
    }
    // The order counts: the history knows that the answer was heard before the line's own
    // completion runs, and the general listener comes last.
    const auto delivered = [this, kind, then = std::move(then)] {
        if (kind == SpeechKind::answer)
            history_.noteHeard();
        if (then)
            then();
        if (onDelivered)
            onDelivered(kind);
    };
    // Announced before the line is queued, as the callbacks below ask whether the matter is still
    // coming.
    if (about)
        matters_.announce(*about);
    // At the latest at its end, as one without a sound is shown.
    const auto tellHeard = [call = std::make_shared<std::function<void()>>(std::move(heard))] {
        if (const auto first = std::exchange(*call, nullptr))
            first();
    };
    // If the first sound has already put the matter, it is no longer coming and no wait for
    // reading starts.
    const auto letReadUnlessHeard = [this, about, tellHeard] {
        tellHeard();
        if (about && matters_.isComing(*about))
            reading_.start(letRead(*about));
    };
    const bool asksNothing = kind == SpeechKind::jobResult; // a yes is still for what was asked
    if (speaksAloud()) {
        const auto spoken = [letReadUnlessHeard, delivered] {
            letReadUnlessHeard();
            delivered();
        };
        // The queued line would ask again for what is settled, so it is taken out before the new
        // one is added.
        if (asked_ && !asked_->isOpen()) // it was answered on its page
            speaker_.drop(question_);
        const bool isQuestion = about && kind == SpeechKind::clarification;
        // The exchange runs for questions alone, so other lines in between leave the last question
        // known. Only a second question about the same matter drops the first.
        if (isQuestion && about == std::exchange(asked_, about))
            speaker_.drop(question_); // the new one takes its place
        const int number = speaker_.say(
            line, kind, spoken,
            [this, about, asksNothing, tellHeard] {
                // A line about nothing in particular also moves the talk on, so that a later yes
                // isn't taken for an older question. The result of a job leaves that question in
                // place.
                if (about)
                    matters_.put(*about);
                else if (!asksNothing)
                    matters_.putOther();
                tellHeard();
            },
            request,
            latest ? [latest] { return SpokenText::clean(latest()); } : std::function<QString()>());
        if (isQuestion)
            question_ = number;
        return;
    }
    // Without a sound, heard runs at once. The wait for reading starts before the line is written,
    // but it pauses first, so the band is up when it looks.
    letReadUnlessHeard();
    if (!about && !asksNothing)
        matters_.putOther();
    if (isNews(kind))
        writeNews(line);
    else if (isShownWhenSilent(kind))
        write(line);
    if (!model_.stealth().isOn())
        delivered();
}

/// "Listening…" takes the place of a written question, and so does a page to type on that doesn't
/// show it.
Task<> Announcer::letRead(OpenMatter &matter) {
    const Notch &notch = model_.notch();
    // At least a second passes even if nothing is in the way. After that it looks again each
    // second, for as long as the line is covered.
    do
        co_await clock_.pause(1s);
    while (model_.voice().isListening() || (notch.takesTyping() && !matters_.isOnPage(matter)));
    matters_.put(matter);
}

void Announcer::speakAnswer(const QString &answer, int request) {
    const QString sentence = SpokenText::clean(answer); // nobody agrees to a link's address
    // The question must hear the sentence first, as isOpen() below decides whether the line is
    // about it. It begins only once the sentence is heard or shown.
    closingQuestion_.hear(sentence, request);
    speak(sentence, SpeechKind::answer, {}, closingQuestion_.isOpen() ? &closingQuestion_ : nullptr,
          request, [=, this] { closingQuestion_.begin(sentence); });
}

void Announcer::write(const QString &line) {
    const auto band = model_.stealth().band();
    // The 4 s count from the last line, not the first: lines at 0, 3 and 6 s share one band, while
    // one at 11 s starts anew unless news is still being read.
    const bool isFresh = lineShownAt_ && clock_.uptime() - *lineShownAt_ < 4s;
    const bool goesOn =
        (isFresh || readingNews_) && band && band->source == StealthBand::Source::vebo;
    if (goesOn) {
        StealthBand longer = *band;
        longer.append(line);
        model_.stealth().setBand(longer);
    } else {
        showBand({.answer = line});
    }
    lineShownAt_ = clock_.uptime();
    // The time is for the whole band, not the new line: 70 characters would need 5 s and get 8,
    // 280 get 20.
    hideBandAfter(model_.stealth().isOn()
                      ? 30s
                      : std::max<milliseconds>(readingTime(model_.stealth().band()->answer), 8s));
}

void Announcer::writeNews(const QString &line) {
    const auto band = model_.stealth().band();
    if (!band || band->source == StealthBand::Source::vebo) {
        write(line);
        return giveTimeToRead(readingTime(line));
    }
    StealthBand noted = *band;
    // The band of others keeps its answer, and the news is added to its note after a blank.
    noted.note += noted.note.isEmpty() ? line : ' ' + line;
    model_.stealth().setBand(noted);
    lineShownAt_ = clock_.uptime();
    // A call to hide it exists only once the band is complete. Setting one earlier could take the
    // answer away while it grows.
    if (bandHide_) // else the answer is still being written
        hideBandAfter(1min);
}

/// An open page hides it.
void Announcer::giveTimeToRead(milliseconds time) {
    // Only the half seconds in which the band is in view count. With 1200 ms and the band seen
    // throughout, 700 and 200 are left, and the third look ends it. It also ends when the band is
    // gone.
    readingNews_ = clock_.after(500ms, [this, time] {
        const bool isSeen = model_.notch().phase() == NotchPhase::band;
        const milliseconds left = isSeen ? time - 500ms : time;
        if (left > 0ms && model_.stealth().band())
            giveTimeToRead(milliseconds(left));
        else
            readingNews_.reset();
    });
}

void Announcer::showUnheard(const QString &line, SpeechKind kind, const QString &reason) {
    // The reason goes first, and the line that follows at once joins it in the same band. With a
    // reason, even the kinds that silence would drop are shown.
    if (!reason.isEmpty())
        write(reason);
    if (isNews(kind))
        writeNews(line);
    else if (!reason.isEmpty() || isShownWhenSilent(kind))
        write(line);
}

void Announcer::showBand(const StealthBand &band) {
    // The old band's time must not run on for the new one. The new band stays until
    // hideBandAfter() is called for it.
    bandHide_.reset();
    if (!model_.notch().showsCard() && !model_.notch().takesTyping() && !isSettingUp() &&
        !model_.notch().isOn(NotchPage::result)) // "Here it is."
        model_.notch().collapse();
    StealthBand shown = band;
    if (band.question) {
        model_.stealth().setDetails({});
        const auto before = model_.stealth().band();
        // A line shown less than 8 s ago moves into the note of the new band. From a band of
        // others only the note is kept, as that is where Vebo's lines went.
        if (before && lineShownAt_ && clock_.uptime() - *lineShownAt_ < 8s)
            shown.note =
                before->source == StealthBand::Source::vebo ? before->answer : before->note;
    }
    model_.stealth().setBand(shown);
}

void Announcer::hideBandAfter(milliseconds delay) {
    // The id ties the call to this band: one that has replaced it by then is left alone. If the
    // band must wait, the full delay starts again, so 8 s become 16.
    const QUuid shown = model_.stealth().band() ? model_.stealth().band()->id : QUuid();
    bandHide_ = clock_.after(delay, [this, shown, delay] {
        if (!model_.stealth().band() || model_.stealth().band()->id != shown)
            return;
        // It waits behind a card, and while the user types or sets something up.
        if (model_.notch().isOn(NotchPage::jobs) || model_.notch().takesTyping() || isSettingUp())
            hideBandAfter(milliseconds(delay));
        else
            model_.stealth().setBand({});
    });
}

// In stealth mode no page counts as setting up, so there a band may close the notch.
bool Announcer::isSettingUp() const {
    const NotchPage page = model_.notch().page();
    return model_.notch().isExpanded() && !model_.stealth().isOn() &&
           (isSettings(page) || page == NotchPage::onboarding || page == NotchPage::setup);
}

// Both calls are stopped with it, or news that is gone would still count as being read and lines
// would be held to it.
void Announcer::closeBand() {
    bandHide_.reset();
    readingNews_.reset();
    model_.stealth().setBand({});
}

void Announcer::makeRoom() {
    const auto band = model_.stealth().band();
    if (band && band->source == StealthBand::Source::vebo && !readingNews_)
        closeBand();
}

// The result tells whether a sound was wanted, not whether it was heard.
bool Announcer::earcon(const QString &name) {
    const bool isWanted = Settings::shared().earcons() && !model_.stealth().isOn();
    if (isWanted)
        play_(name, 0.35);
    return isWanted;
}

} // namespace vebo
