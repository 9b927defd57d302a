#pragma once

#include <QAbstractListModel>
#include <QQmlParserStatus>
#include <QtQmlIntegration>

#include "ui/markdown/flow_paragraph.h"

namespace vebo {

/// A piece of a long text that is one item on the page.
struct TextSection {
    enum class Kind { text, table, code };

    Kind kind = Kind::text;
    double above = 0; ///< room before a table or code
    FlowParagraphs paragraphs;
    int columns = 0;  ///< of a table
    QString language; ///< of code
    QString code;

    bool operator==(const TextSection &) const = default;
};

/// The sections of a text that may grow. A growing text changes only its last ones, and a very long
/// one comes onto the page little by little, so that the page never stands still.
class SectionModel : public QAbstractListModel, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)

public:
    using QAbstractListModel::QAbstractListModel;

    int rowCount(const QModelIndex & = {}) const override { return shown_; }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    /// Adds a paragraph to the last section, or to a new one when that is long enough. True when
    /// it is a new one.
    static bool add(const FlowParagraph &paragraph, QList<TextSection> &sections);

protected:
    /// The text or its look has changed.
    virtual void read() = 0;
    void update() {
        if (isComplete_)
            read();
    }

    /// The first ones, that many, stay as they are.
    void replaceAfter(qsizetype same, QList<TextSection> sections);

private:
    void classBegin() override {}
    void componentComplete() override {
        isComplete_ = true;
        read();
    }
    void showMore();

    QList<TextSection> sections_;
    int shown_ = 0;
    bool isComplete_ = false;
};

} // namespace vebo
