#include "answers/answer_details.h"

#include "answers/live_prompt.h"
#include "model/app_model.h"
#include "model/notch/band_metrics.h"
#include "model/state/stealth_state.h"

namespace vebo {

AnswerDetails::AnswerDetails(StealthHost &host)
    : host_(host) {
    connect(&host.model.stealth(), &StealthState::detailsChanged, this, [this] {
        if (!host_.model.stealth().details())
            writing_.stop();
    });
}

void AnswerDetails::open(const LiveAnswers::Answered &answered) {
    const StealthBand &band = answered.band;
    const std::optional<StealthBand> shown = host_.model.stealth().band();
    const bool showsNewerQuestion = shown && shown->question && shown->id != band.id;
    if (!showsNewerQuestion)
        host_.showBand(band);

    if (written_ && written_->bandID == band.id)
        return host_.model.stealth().setDetails(written_);
    writing_.start(write({.bandID = band.id,
                          .question = *band.question,
                          .answer = BandMetrics::answerLines(band),
                          .topic = band.topic},
                         answered));
}

Task<> AnswerDetails::write(StealthDetails details, LiveAnswers::Answered answered) {
    AppModel &model = host_.model;
    model.stealth().setDetails(details);
    BrainQuestion asked = LivePrompt::details(answered.question, answered.band.answer);
    asked.onPiece = [&](const QString &piece) {
        details.text += piece;
        model.stealth().setDetails(details);
    };
    (void)co_await host_.brain.ask(std::move(asked));
    details.done = true;
    if (!details.text.isEmpty())
        written_ = details;
    else
        details.text =
            localized("Non riesco a scrivere i dettagli: il modello locale non è pronto.",
                      "I can't write the details: the local model isn't ready.");
    model.stealth().setDetails(details);
}

} // namespace vebo
