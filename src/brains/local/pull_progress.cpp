/*
 * Adds up the server's progress lines into one fraction, keeping the latest numbers of each layer
 * under its digest.
 */
#include "brains/local/pull_progress.h"

#include <QJsonDocument>
#include <QJsonObject>

namespace vebo {

void PullProgress::feed(const QByteArray &line) {
    const QJsonObject json = QJsonDocument::fromJson(line).object();
    if (json["error"].isString()) {
        hasFailed_ = true;
        return;
    }
    if (json["status"].isString())
        status_ = json["status"].toString();
    // Success sticks, whatever status follows.
    isDone_ = isDone_ || status_ == "success";
    if (json["digest"].isString()) {
        Layer &layer = layers_[json["digest"].toString()];
        // A line without a number keeps the earlier one, and a negative number counts as 0.
        layer.total = std::max<qint64>(json["total"].toInteger(layer.total), 0);
        layer.completed = std::max<qint64>(json["completed"].toInteger(layer.completed), 0);
    }
}

double PullProgress::fraction() const {
    double total = 0;
    double completed = 0;
    for (const Layer &layer : layers_) {
        total += double(layer.total);
        completed += double(layer.completed);
    }
    // Layers at 100 of 300 and 50 of 100 give 150 / 400 = 0.375. A newly named layer raises the
    // total, so the fraction can fall.
    return total < 1 ? 0 : std::min(completed / total, 1.0);
}

} // namespace vebo
