#include "answers/live_answers.h"

#include "answers/conversation/overheard_words.h"
#include "answers/live_prompt.h"
#include "model/app_model.h"
#include "model/state/stealth_state.h"

namespace vebo {

static constexpr milliseconds repeatWindow = 20s;
static constexpr milliseconds readingTime = 60s;
static constexpr qsizetype mostRecent = 3;

void LiveAnswers::noteQuestion(const QString &question) {
    lastQuestion_ = question;
    lastQuestionAt_ = clock_.uptime();
}

bool LiveAnswers::isRepeat(const QString &question) const {
    return clock_.uptime() - lastQuestionAt_ < repeatWindow &&
           isSameQuestion(question, lastQuestion_);
}

void LiveAnswers::answer(const StealthBand &band, const LiveQuestion &question) {
    answering_.start(write(band, question));
}

Task<> LiveAnswers::write(StealthBand band, LiveQuestion question) {
    Draft draft{.band = band, .isShown = !question.judging};
    if (draft.isShown)
        host_.showBand(band);
    question.topic = topic_.subject;
    question.topicFixed = topic_.setByUser;
    question.recent = recent_;

    LiveAnswerParser parser;
    bool hasWritten = false;
    BrainQuestion asked = LivePrompt::answer(question);
    asked.onPiece = [&](const QString &piece) {
        hasWritten = true;
        apply(parser.feed(piece), draft);
    };
    (void)co_await host_.brain.ask(std::move(asked));
    apply(parser.finish(), draft);
    if (draft.isSkipped || !draft.isShown)
        co_return;

    if (!draft.band.answer.isEmpty())
        remember(draft.band, question);
    else if (hasWritten)
        draft.band.answer = localized("Non ho una risposta.", "No answer.");
    else
        draft.band.answer = localized("Non ho una risposta: il modello locale non è pronto.",
                                      "No answer: the local model isn't ready.");
    update(draft.band);
    if (isOnShow(band))
        host_.hideBandAfter(readingTime);
}

void LiveAnswers::apply(const QList<LiveAnswerParser::Event> &events, Draft &draft) {
    using enum LiveAnswerParser::Event::Kind;
    for (const auto &[kind, text] : events) {
        switch (kind) {
        case topic:
            topic_.suggest(text);
            draft.band.topic = topic_.subject;
            break;
        case question:
            draft.band.question = text;
            break;
        case answer:
            draft.band.answer += text;
            break;
        case skip:
            draft.isSkipped = true;
            return;
        }
    }
    if (draft.isShown) {
        update(draft.band);
    } else if (!draft.band.answer.isEmpty()) {
        draft.isShown = true;
        host_.showBand(draft.band);
    }
}

bool LiveAnswers::isOnShow(const StealthBand &band) const {
    return host_.model.stealth().band() && host_.model.stealth().band()->id == band.id;
}

/// A band that has been replaced doesn't come back.
void LiveAnswers::update(const StealthBand &band) {
    if (!isOnShow(band))
        return;
    StealthBand grown = band;
    grown.note = host_.model.stealth().band()->note;
    host_.model.stealth().setBand(grown);
}

void LiveAnswers::remember(const StealthBand &band, LiveQuestion question) {
    question.question = *band.question;
    question.topic = band.topic;
    if (question.judging)
        noteQuestion(question.question);
    recent_.append({question.question, band.answer.trimmed()});
    if (recent_.size() > mostRecent)
        recent_.removeFirst();
    lastAnswered_ = {band, question};
}

} // namespace vebo
