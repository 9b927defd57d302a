/*
 * Stacks sections in a column and makes items just for those near the visible part; the others
 * take up room by their measured or last known size. refresh takes in changes of the list, and
 * updatePolish repeats arrange until nothing moves any more. places_ runs parallel to the list in
 * sections_ and holds the item, kind and size of each section, so both must have the same length
 * when arrange runs. What goes beyond the limits of one pass waits for rest_.
 */
#include "ui/markdown/section_column.h"

#include <limits>

#include "ui/markdown/flow_layout.h"

namespace vebo {

// More at once would hold up the page.
static constexpr int madeAtOnce = 20;
static constexpr int measuredAtOnce = 4;

// The keys must be the names of properties in the items' components, as they serve both to create
// an item and to update it.
static QVariantMap propertiesOf(const TextSection &section) {
    switch (section.kind) {
    case TextSection::Kind::text:
        return {{"paragraphs", QVariant::fromValue(section.paragraphs)}};
    case TextSection::Kind::table:
        return {{"columns", section.columns},
                {"paragraphs", QVariant::fromValue(section.paragraphs)}};
    case TextSection::Kind::code:
        return {{"language", section.language}, {"code", section.code}};
    }
    return {};
}

/// Whether one looks at its content through a window that moves up and down.
static bool scrolls(const QQuickItem &item) {
    constexpr int sideways = 1;
    // Asked by name, as QQuickFlickable has no public header. Lists and grids inherit from it and
    // count too.
    return item.inherits("QQuickFlickable") &&
           item.property("flickableDirection").toInt() != sideways;
}

SectionColumn::SectionColumn() {
    rest_.setSingleShot(true);
    connect(&rest_, &QTimer::timeout, this, &SectionColumn::rearrange);
}

void SectionColumn::setSections(TextSections *sections) {
    sections_ = sections;
    connect(sections, &TextSections::changed, this, &SectionColumn::refresh);
    refresh(0);
}

void SectionColumn::refresh(qsizetype first) {
    const QList<TextSection> &list = sections_->list();
    // Before the resize, which would drop the pointers and leave the items standing in the column.
    for (size_t index = size_t(list.size()); index < places_.size(); ++index)
        hide(places_[index]);
    places_.resize(size_t(list.size()));
    for (qsizetype index = first; index < list.size(); ++index) {
        Place &place = places_[size_t(index)];
        // An item made for another kind can't show this one. Otherwise it stays and just gets new
        // values, so a growing text doesn't need a new item each time.
        if (place.kind != list[index].kind)
            hide(place);
        place.kind = list[index].kind;
        // The old size stays in use until arrange gets to a new one.
        place.isMeasured = false;
        if (!place.item)
            continue;
        const QVariantMap properties = propertiesOf(list[index]);
        for (auto property = properties.begin(); property != properties.end(); ++property)
            place.item->setProperty(qPrintable(property.key()), property.value());
    }
    polish();
}

void SectionColumn::show(Place &place, const TextSection &section) {
    if (!place.item) {
        QQmlComponent &component = place.kind == TextSection::Kind::text    ? *textItem_
                                   : place.kind == TextSection::Kind::table ? *tableItem_
                                                                            : *codeItem_;
        QVariantMap properties = propertiesOf(section);
        // Given at creation, so that the height read below is already that of the wrapped text.
        if (wraps_)
            properties["width"] = width();
        place.item = qobject_cast<QQuickItem *>(
            component.createWithInitialProperties(properties, component.creationContext()));
        // The parent owns the item and deletes it at the end; the parent item is what makes it
        // appear in the column.
        place.item->setParent(this);
        place.item->setParentItem(this);
        connect(place.item, &QQuickItem::implicitHeightChanged, this, &SectionColumn::rearrange);
        connect(place.item, &QQuickItem::implicitWidthChanged, this, &SectionColumn::rearrange);
    }
    // Read again on each call, so an item that has grown pushes down those after it.
    place.size = {place.item->implicitWidth(), place.item->implicitHeight()};
    place.isMeasured = true;
}

void SectionColumn::hide(Place &place) {
    if (!place.item)
        return;
    place.item->disconnect(this); // others, such as screen readers, must still learn of its end
    place.item->setParentItem(nullptr);
    // Deleted only once control is back in the event loop, as the item's own code may still be
    // running.
    place.item->deleteLater();
    place.item = nullptr;
}

/// What the item will be like, or nearly so.
QSizeF SectionColumn::measure(const TextSection &section) const {
    FlowLayout layout;
    switch (section.kind) {
    case TextSection::Kind::text:
        layout.layOut(section.paragraphs, wraps_ ? std::optional(width()) : std::nullopt);
        return layout.size();
    case TextSection::Kind::table:
        layout.layOut(section.paragraphs, std::nullopt, section.columns);
        return layout.size() + QSizeF(20, 20);
    case TextSection::Kind::code:
        // Estimated without a layout: three lines of code give 33 + 3 * 14 = 75. The width of 0
        // leaves the widest section to the others.
        return {0, 33 + 14. * double(section.code.count('\n') + 1)};
    }
    return {};
}

SectionColumn::Window SectionColumn::window() const {
    // Without a scrolling ancestor the window has practically no bounds. A quarter of the largest
    // number leaves room to calculate with them without overflow.
    Window window{-std::numeric_limits<double>::max() / 4, std::numeric_limits<double>::max() / 4};
    for (QQuickItem *item : ancestors_) {
        if (!scrolls(*item))
            continue;
        const QRectF seen = mapRectFromItem(item, {{0, 0}, item->size()});
        // Scrolling areas can lie within each other, and only what all of them show is seen: 0 to
        // 500 and 100 to 900 leave 100 to 500.
        window = {std::max(window.top, seen.top()), std::min(window.bottom, seen.bottom())};
    }
    return window;
}

/// Whatever moves the column, or more of it into view.
void SectionColumn::followAncestors() {
    QList<QQuickItem *> ancestors;
    for (QQuickItem *item = parentItem(); item; item = item->parentItem())
        ancestors += item;
    if (ancestors == ancestors_)
        return;
    for (QQuickItem *item : ancestors) {
        // Some of them may be connected from an earlier chain, and would otherwise call twice.
        connect(item, &QQuickItem::yChanged, this, &SectionColumn::rearrange, Qt::UniqueConnection);
        connect(item, &QQuickItem::heightChanged, this, &SectionColumn::rearrange,
                Qt::UniqueConnection);
    }
    ancestors_ = ancestors;
}

void SectionColumn::geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    // The height follows from arranging, so only a new width, and only for wrapped text, makes the
    // sizes wrong.
    if (!wraps_ || newGeometry.width() == oldGeometry.width())
        return;
    for (Place &place : places_) {
        place.isMeasured = false;
        if (place.item)
            place.item->setWidth(newGeometry.width());
    }
    updatePolish();
}

/// Its parent, such as a list, needs its height at once.
void SectionColumn::componentComplete() {
    QQuickItem::componentComplete();
    updatePolish();
}

void SectionColumn::rearrange() {
    // During arranging the mark is enough, since the loop in updatePolish sees it and goes round
    // again.
    hasMoved_ = true;
    if (!isArranging_)
        polish();
}

/// Arranging can itself move the column or its window: a page grows, and scrolls to its end.
void SectionColumn::updatePolish() {
    if (!isComponentComplete() || (wraps_ && width() <= 0))
        return;
    constexpr int mostTimes = 5;
    isArranging_ = true;
    hasMoved_ = true;
    // A limit, because heights and window could keep moving each other. If they still do after
    // five rounds, the timer goes on after the event loop has had its turn.
    for (int time = 0; hasMoved_ && time < mostTimes; ++time) {
        hasMoved_ = false;
        arrange();
    }
    isArranging_ = false;
    if (hasMoved_)
        rest_.start(1);
}

void SectionColumn::arrange() {
    // Must come before window, which looks through the ancestors found here.
    followAncestors();
    const Window seen = window();
    double bottom = 0;
    double widest = 0;
    int made = 0;
    int measured = 0;
    const QQuickItem *former = nullptr;
    for (size_t index = 0; index < places_.size(); ++index) {
        Place &place = places_[index];
        const TextSection &section = sections_->list()[qsizetype(index)];
        const double top = bottom + section.above;
        const bool isNear = seen.isNear(top, top + place.size.height(), place.item ? 2 : 1);
        // Counts also those it turns away, so the end of the pass can tell that some are left: of
        // 25 new ones near the window 20 are made, and made ends at 25. Sections that have an item
        // already don't count.
        if (isNear && (place.item || made++ < madeAtOnce)) {
            // Sets the size that the next section's top is calculated from below.
            show(place, section);
            place.item->setPosition({0, top});
            if (former) // screen readers follow the order of the items
                place.item->stackAfter(former);
            former = place.item;
        } else {
            // Only the item goes. The size stays, so the column keeps its height while it scrolls.
            hide(place);
            if (!place.isMeasured && measured++ < measuredAtOnce) {
                place.size = measure(section);
                place.isMeasured = true;
            }
        }
        bottom = top + place.size.height();
        widest = std::max(widest, place.size.width());
    }
    setImplicitSize(widest, bottom);
    // Something was put off, so another pass follows shortly, and so on until none is left over.
    if (made > madeAtOnce || measured > measuredAtOnce)
        rest_.start(1);
}

} // namespace vebo
