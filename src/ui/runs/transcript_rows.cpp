/*
 * Presents a run's transcript as list rows that grow at the end. show() fills the rows once and
 * then listens to the run; its changes are gathered for 16 ms, after which follow() tells the view
 * what is new and followed() is emitted. The values are read from the run on demand, not from a
 * copy.
 */
#include "ui/runs/transcript_rows.h"

#include "base/case_table.h"
#include "base/characters.h"
#include "model/jobs/tool_kind.h"

namespace vebo {

namespace {

enum Role { kind = Qt::UserRole, text, tool, symbol };

} // namespace

QString toolSymbol(QStringView tool) {
    static constexpr CaseTable<ToolKind, const char *> symbols({
        {ToolKind::shell, "terminal"},
        {ToolKind::edit, "pencil"},
        {ToolKind::read, "doc.text"},
        {ToolKind::search, "magnifyingglass"},
        {ToolKind::web, "globe"},
        {ToolKind::other, "wrench.and.screwdriver"},
    });
    return symbols[toolKindOf(tool)];
}

QString toolDetail(const QString &whole) {
    // The cut comes before simplified(), so spaces and line breaks count too: of 1000 plain
    // letters the first and last 200 remain around the ellipsis.
    constexpr qsizetype side = 200; // no row has room for more
    if (whole.size() <= 2 * side)
        return whole.simplified();
    return firstCharacters(whole, side).simplified() + "…" +
           lastCharacters(whole, side).simplified();
}

void TranscriptRows::show(std::shared_ptr<RunViewModel> run, Clock &clock) {
    run_ = std::move(run);
    follow();
    connect(run_.get(), &RunViewModel::transcriptChanged, this, [this, &clock] {
        if (!nextFrame_)
            nextFrame_ = clock.after(16ms, [this] {
                // An empty nextFrame_ is what lets the next change book a frame.
                nextFrame_.reset();
                follow();
                Q_EMIT followed();
            });
    });
}

/// Rows are only ever added, and of those that the view knows only the last one may have changed.
void TranscriptRows::follow() {
    if (count_ > 0)
        Q_EMIT dataChanged(index(count_ - 1), index(count_ - 1));
    const int count = int(run_->transcript().items.size());
    if (count == count_)
        return;
    // With 3 known rows and 5 items, row 2 is reported as changed and rows 3 to 4 as inserted.
    // count_ changes between the two calls, as Qt expects of rowCount().
    beginInsertRows({}, count_, count - 1);
    count_ = count;
    endInsertRows();
}

QHash<int, QByteArray> TranscriptRows::roleNames() const {
    return {{kind, "kind"}, {text, "text"}, {tool, "tool"}, {symbol, "symbol"}};
}

QVariant TranscriptRows::data(const QModelIndex &index, int role) const {
    const ReplyTranscript::Item &item = run_->transcript().items[index.row()];
    const bool isTool = item.kind == ReplyTranscript::Item::Kind::tool;
    switch (role) {
    case kind:
        return enumName(item.kind);
    case text:
        return isTool ? toolDetail(item.text) : item.text;
    case tool:
        return item.tool;
    case symbol:
        return isTool ? toolSymbol(item.tool) : QString();
    default:
        return {};
    }
}

} // namespace vebo
