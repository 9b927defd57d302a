#pragma once

#include <QAbstractListModel>

#include "base/clock.h"
#include "model/jobs/run_view_model.h"

namespace vebo {

/// What an agent has written and done, row by row. The agent may report much faster than anybody
/// reads, so that the rows follow it frame by frame.
class TranscriptRows : public QAbstractListModel {
    Q_OBJECT

public:
    void show(std::shared_ptr<RunViewModel> run, Clock &clock);

    int rowCount(const QModelIndex & = {}) const override { return count_; }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    /// The rows show the agent's last report.
    Q_SIGNAL void followed();

private:
    void follow();

    std::shared_ptr<RunViewModel> run_;
    int count_ = 0; ///< of the rows that the view knows
    DelayedCall nextFrame_;
};

/// The symbol for what an agent's tool does.
QString toolSymbol(QStringView tool);
/// What it is used on, as one line of which the middle may be missing.
QString toolDetail(const QString &whole);

} // namespace vebo
