/*
 * Keeps the rows of a list model in step with the sections of a text. add() packs paragraphs into
 * sections, replaceAfter() swaps the changed tail and patches rows already announced, and
 * showMore() announces the rest in batches. So shown_, the row count, may lag behind the size of
 * sections_ but must not pass it.
 */
#include "ui/markdown/section_model.h"

#include <QTimer>

#include "base/enum_names.h"

namespace vebo {

namespace {

constexpr int sectionsAtOnce = 4;

enum Role { kind = Qt::UserRole, above, paragraphs, columns, language, code };

} // namespace

QHash<int, QByteArray> SectionModel::roleNames() const {
    return {{kind, "kind"},       {above, "above"},       {paragraphs, "paragraphs"},
            {columns, "columns"}, {language, "language"}, {code, "code"}};
}

QVariant SectionModel::data(const QModelIndex &index, int role) const {
    const TextSection &section = sections_[index.row()];
    switch (role) {
    case kind:
        return enumName(section.kind);
    case above:
        return section.above;
    case paragraphs:
        return QVariant::fromValue(section.paragraphs);
    case columns:
        return section.columns;
    case language:
        return section.language;
    case code:
        return section.code;
    default:
        return {};
    }
}

bool SectionModel::add(const FlowParagraph &paragraph, QList<TextSection> &sections) {
    const auto isFull = [](const TextSection &section) {
        qsizetype length = 0;
        for (const FlowParagraph &other : section.paragraphs)
            length += other.text.size();
        // Tested before a paragraph goes in, so the last one may carry a section beyond 6000
        // characters.
        return section.paragraphs.size() >= 100 || length > 6000;
    };
    const bool isNew = sections.isEmpty() || sections.last().kind != TextSection::Kind::text ||
                       isFull(sections.last());
    if (isNew)
        sections += TextSection();
    sections.last().paragraphs += paragraph;
    return isNew;
}

void SectionModel::replaceAfter(qsizetype same, QList<TextSection> sections) {
    const qsizetype count = same + sections.size();
    // Surplus rows go before the rest is compared. With same = 2, three new sections and 8 rows
    // shown, count is 5 and rows 5 to 7 are removed.
    if (shown_ > count) {
        beginRemoveRows({}, int(count), shown_ - 1);
        shown_ = int(count);
        sections_.resize(count);
        endRemoveRows();
    }
    sections_.resize(count);
    for (qsizetype row = same; row < count; ++row) {
        TextSection &section = sections[row - same];
        // An equal section sends no signal, so its row is not refreshed for nothing.
        if (sections_[row] == section)
            continue;
        sections_[row] = std::move(section);
        // Rows from shown_ on are still unknown to the views and change silently.
        if (row < shown_)
            Q_EMIT dataChanged(index(int(row)), index(int(row)));
    }
    showMore();
}

void SectionModel::showMore() {
    const int count = std::min(int(sections_.size()), shown_ + sectionsAtOnce);
    if (count == shown_)
        return;
    beginInsertRows({}, shown_, count - 1);
    shown_ = count;
    endInsertRows();
    // Ten sections appear as 4, 8, then 10 rows. A timer left from an earlier call does nothing
    // once all are shown.
    if (shown_ < sections_.size())
        QTimer::singleShot(1, this, &SectionModel::showMore); // a frame may come before it
}

} // namespace vebo
