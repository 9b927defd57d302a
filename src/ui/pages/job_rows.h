#pragma once

#include "model/jobs/job_chip.h"
#include "ui/kit/row.h"

namespace vebo {

/// Coding jobs as AgentRow and JobChipView show them.
QList<Row> jobRows(const QList<JobChip> &chips);

} // namespace vebo
