#include "ui/buddy/buddy_view_model.h"

#include "base/case_table.h"

namespace vebo {

void FadingRows::show(const QMap<int, QVariantMap> &contents) {
    for (int row = rowCount() - 1; row >= 0; --row) {
        if (!contents.contains(rows_[row].id) && !std::exchange(rows_[row].isLeaving, true))
            Q_EMIT dataChanged(index(row), index(row), {isLeaving});
    }
    for (auto added = contents.upperBound(lastID_); added != contents.end(); ++added) {
        lastID_ = added.key();
        beginInsertRows({}, rowCount(), rowCount());
        rows_ += Row{added.value(), added.key()};
        endInsertRows();
    }
}

void FadingRows::drop(int row) {
    beginRemoveRows({}, row, row);
    rows_.removeAt(row);
    endRemoveRows();
}

QVariant FadingRows::data(const QModelIndex &index, int role) const {
    const Row row = rows_.value(index.row());
    return role == content ? QVariant(row.content) : QVariant(row.isLeaving);
}

QHash<int, QByteArray> FadingRows::roleNames() const {
    return {{content, "content"}, {isLeaving, "isLeaving"}};
}

namespace {

struct MarkLook {
    const char *badge;  ///< the symbol beside the label
    const char *middle; ///< the one in the target
    int lift;           ///< of the badge above the target
};

constexpr CaseTable<StepAction, MarkLook> looks({
    {StepAction::click, {"cursorarrow.click", "", 34}},
    {StepAction::move, {"cursorarrow", "cursorarrow", 28}},
    {StepAction::type, {"keyboard", "", 28}},
    {StepAction::scroll, {"arrow.up.and.down", "chevron.up.chevron.down", 28}},
    {StepAction::look, {"eye", "", 28}},
});

} // namespace

BuddyViewModel::BuddyViewModel(BuddyModel &buddy, const QRectF &screen, const QRectF &notch,
                               QObject *parent)
    : QObject(parent)
    , buddy_(buddy)
    , screen_(screen)
    , toView_(1, 0, 0, -1, -screen.x(), screen.y() + screen.height())
    , notch_(toView_.mapRect(notch)) {
    const auto follow = [this](auto signal, void (BuddyViewModel::*part)()) {
        connect(&buddy_, signal, this, part);
        (this->*part)();
    };
    follow(&BuddyModel::changed, &BuddyViewModel::followOrb);
    follow(&BuddyModel::ringChanged, &BuddyViewModel::followRing);
    follow(&BuddyModel::strokeChanged, &BuddyViewModel::followStroke);
    follow(&BuddyModel::marksChanged, &BuddyViewModel::followMarks);
    follow(&BuddyModel::tapsChanged, &BuddyViewModel::followTaps);
}

bool BuddyViewModel::isHere(QPointF point) const {
    // The right and the lower edge are the neighbours'.
    return screen_.contains(point) && point.x() < screen_.right() && point.y() > screen_.y();
}

void BuddyViewModel::followOrb() {
    setPhase(enumName(buddy_.phase()));
    // Beside a place at the very edge it may be partly on this screen, or on none.
    setHasOrb(screen_.adjusted(-24, -24, 24, 24).contains(buddy_.position()));
    setPosition(toView_.map(buddy_.position()));
    setScale(buddy_.scale());
    setSquash(buddy_.squash());
    setLabel(isHere(buddy_.ring() ? buddy_.ring()->center() : buddy_.position()) ? buddy_.label()
                                                                                 : QString());
}

void BuddyViewModel::followRing() {
    const auto &ring = buddy_.ring();
    setRing(ring && ring->intersects(screen_) ? Figures::handDrawnRing(toView_.mapRect(*ring))
                                              : Figure());
}

void BuddyViewModel::followStroke() {
    setStroke(Figures::stroke(toView_.map(QPolygonF(buddy_.stroke()))));
}

void BuddyViewModel::followMarks() {
    const auto end = [this](const BuddyModel::Mark &mark) {
        return Figures::ArrowEnd{toView_.mapRect(mark.ring), mark.action != StepAction::type};
    };
    QMap<int, QVariantMap> marks;
    QMap<int, QVariantMap> links;
    const BuddyModel::Mark *previous = nullptr;
    for (const BuddyModel::Mark &mark : buddy_.marks()) {
        const MarkLook &look = looks[mark.action];
        if (mark.ring.intersects(screen_))
            marks[mark.id] = {
                {"area", end(mark).area},
                {"figure", QVariant::fromValue(Figures::target(mark.action, mark.ring.size()))},
                {"number", mark.number},
                {"label", mark.label},
                {"badgeSymbol", look.badge},
                {"middleSymbol", look.middle},
                {"lift", look.lift}};
        if (previous && (previous->ring | mark.ring).intersects(screen_))
            links[mark.id] = {
                {"figure", QVariant::fromValue(Figures::arrow(end(*previous), end(mark)))}};
        previous = &mark;
    }
    links_.show(links);
    marks_.show(marks);
}

void BuddyViewModel::followTaps() {
    QMap<int, QVariantMap> taps;
    for (const BuddyModel::Tap &tap : buddy_.taps())
        if (isHere(tap.point))
            taps[tap.id] = {{"point", toView_.map(tap.point)},
                            {"figure", QVariant::fromValue(Figures::ripple())}};
    taps_.show(taps);
}

void BuddyViewModel::drag(QPointF point) {
    if (buddy_.capturingStroke())
        buddy_.setStroke(buddy_.stroke() + QList{toView_.inverted().map(point)});
}

} // namespace vebo
