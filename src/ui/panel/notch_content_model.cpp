/*
 * Gathers what the notch displays from several parts of the model into one set of values. Changes
 * of the notch's look, the locale or the canvas lead to refreshSoon, which queues a single
 * refresh; that one recomputes the values and announces them together with one signal.
 */
#include "ui/panel/notch_content_model.h"

#include "base/characters.h"
#include "model/notch/band_metrics.h"
#include "model/notch/notch.h"
#include "model/notch/text_measure.h"
#include "model/notch_actions.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"

namespace vebo {

BandContent::BandContent(const StealthBand &band)
    : symbol(band.source == StealthBand::Source::call ? "phone.fill" : "person.wave.2.fill")
    , label(BandMetrics::label(band))
    , question(capitalized(band.question.value_or(QString())))
    , answer(BandMetrics::answerLines(band)) {}

NotchContentModel::NotchContentModel(QObject *parent)
    : QObject(parent) {
    connect(this, &NotchContentModel::canvasChanged, this, &NotchContentModel::refreshSoon);
}

// Connects here and not in the constructor, because model_ must be set by now. The direct refresh
// fills in the first values without waiting for the event loop.
void NotchContentModel::componentComplete() {
    connect(&model_->notch(), &Notch::lookChanged, this, &NotchContentModel::refreshSoon);
    connect(&Settings::shared(), &Settings::localeIDChanged, this, &NotchContentModel::refreshSoon);
    refresh();
}

void NotchContentModel::tapBand() {
    NotchActions *actions = model_->actions();
    if (!actions || !model_->stealth().band())
        return;
    if (model_->stealth().band()->source == StealthBand::Source::vebo)
        actions->closeBand();
    else
        actions->toggleDetails();
}

void NotchContentModel::refreshSoon() {
    // Of three changes in a row, the first sets the flag and queues a refresh; the other two find
    // it set and return.
    if (std::exchange(isRefreshing_, true))
        return;
    QMetaObject::invokeMethod(this, &NotchContentModel::refresh, Qt::QueuedConnection);
}

void NotchContentModel::refresh() {
    // Cleared first, so that a change during this refresh can queue another.
    isRefreshing_ = false;
    const NotchPhase phase = model_->notch().phase();
    // phase_ still holds the phase of the last refresh here, so this must come before the next
    // assignment.
    const bool wasListening = phase_ == enumName(NotchPhase::listening);
    phase_ = enumName(phase);
    layout_ = model_->notch().layout(canvas_);
    leftWing_ = vebo::leftWing(*model_);
    rightWing_ = vebo::rightWing(*model_);
    hasBadge_ = phase == NotchPhase::compact && model_->jobs().runningCount() > 1;
    // Outside this case badge_ keeps its last number, so hasBadge_ has to be checked with it.
    if (hasBadge_)
        badge_ = model_->jobs().runningCount();
    // Needs the new layout_, as the text is measured against the drip's width less 28.
    dripText_ = TextMeasure::lastLines(layout_.dripText.value_or(QString()), 13, QFont::Medium,
                                       layout_.dripSize.width() - 28, 2);
    // True only from the second refresh in a row that finds the notch listening.
    dripGrows_ = wasListening && phase == NotchPhase::listening;
    // The band phase requires a band in the stealth state. In other phases band_ keeps its last
    // content.
    if (phase == NotchPhase::band)
        band_ = BandContent(*model_->stealth().band());
    Q_EMIT changed();
}

} // namespace vebo
