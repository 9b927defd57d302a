#pragma once

#include <QMap>
#include <QString>

namespace vebo {

/// How far the download of a model is. Its layers are told of one by one.
class PullProgress {
public:
    /// Takes a line of the server's progress; one that makes no sense changes nothing.
    void feed(const QByteArray &line);

    double fraction() const; ///< from 0 to 1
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
