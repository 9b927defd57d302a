#pragma once

#include <QJsonDocument>
#include <QJsonObject>
#include <QMap>
#include <QString>

namespace vebo {

/// How far the download of a model is. Its layers are told of one by one.
class PullProgress {
public:
    /// Takes a line of the server's progress; one that makes no sense changes nothing.
    void feed(const QByteArray &line) {
        const QJsonObject json = QJsonDocument::fromJson(line).object();
        if (json["error"].isString()) {
            hasFailed_ = true;
            return;
        }
        if (json["status"].isString())
            status_ = json["status"].toString();
        isDone_ = isDone_ || status_ == "success";
        if (json["digest"].isString()) {
            Layer &layer = layers_[json["digest"].toString()];
            layer.total = std::max<qint64>(json["total"].toInteger(layer.total), 0);
            layer.completed = std::max<qint64>(json["completed"].toInteger(layer.completed), 0);
        }
    }

    /// From 0 to 1
    double fraction() const {
        double total = 0;
        double completed = 0;
        for (const Layer &layer : layers_) {
            total += double(layer.total);
            completed += double(layer.completed);
        }
        return total < 1 ? 0 : std::min(completed / total, 1.0);
    }
    const QString &status() const { return status_; }
    /// The whole model is there.
    bool hasSucceeded() const { return isDone_ && !hasFailed_; }

private:
    struct Layer {
        qint64 total = 0;
        qint64 completed = 0;
    };
    QMap<QString, Layer> layers_; ///< by their digests
    QString status_;              ///< the server's last words
    bool isDone_ = false;
    bool hasFailed_ = false;
};

} // namespace vebo
