#pragma once

#include <QPointer>
#include <QQmlComponent>
#include <QQuickItem>
#include <QTimer>

#include "ui/markdown/text_sections.h"

namespace vebo {

/// The sections of a text below each other. Only those that are seen, or nearly so, have an item: a
/// text may be as long as it likes.
class SectionColumn : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::TextSections *sections READ sections WRITE setSections REQUIRED)
    /// The items. They get what their section has: `paragraphs`, with `columns` in a table, or
    /// `language` and `code`.
    Q_PROPERTY(QQmlComponent *textItem MEMBER textItem_)
    Q_PROPERTY(QQmlComponent *tableItem MEMBER tableItem_)
    Q_PROPERTY(QQmlComponent *codeItem MEMBER codeItem_)
    Q_PROPERTY(bool wraps MEMBER wraps_ NOTIFY wrapsChanged)

public:
    SectionColumn();

    TextSections *sections() const { return sections_; }
    void setSections(TextSections *sections);

    Q_SIGNAL void wrapsChanged();

private:
    struct Place {
        TextSection::Kind kind = TextSection::Kind::text;
        QSizeF size; ///< of the item, or what it will need
        bool isMeasured = false;
        QQuickItem *item = nullptr;
    };

    void refresh(qsizetype first);
    void show(Place &place, const TextSection &section);
    void hide(Place &place);
    QSizeF measure(const TextSection &section) const;

    /// The part of the column that is in sight, from its top.
    struct Window {
        double top;
        double bottom;

        bool isNear(double from, double to, double screens) const {
            const double room = screens * (bottom - top);
            return to >= top - room && from <= bottom + room;
        }
    };
    Window window() const;
    void followAncestors();

    void componentComplete() override;
    void geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) override;
    void updatePolish() override;
    Q_SLOT void rearrange();
    void arrange();

    QPointer<TextSections> sections_;
    QQmlComponent *textItem_ = nullptr;
    QQmlComponent *tableItem_ = nullptr;
    QQmlComponent *codeItem_ = nullptr;
    bool wraps_ = true;
    std::vector<Place> places_;
    QList<QQuickItem *> ancestors_; ///< as they were when last followed
    bool isArranging_ = false;
    bool hasMoved_ = false; ///< while it was being arranged
    QTimer rest_;           ///< for what is left until after the next frame
};

} // namespace vebo
