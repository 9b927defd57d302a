#pragma once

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
};

/// A text in sections. When it grows, only its last ones change.
class TextSections : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ANONYMOUS
    Q_PROPERTY(QString text READ text WRITE setText)

public:
    const QString &text() const { return text_; }
    void setText(const QString &text) {
        text_ = text;
        update();
    }
    const QList<TextSection> &list() const { return list_; }

    /// The sections from this one on are new.
    Q_SIGNAL void changed(qsizetype first);

    /// Adds a paragraph to the last section, or to a new one when that is long enough. True when
    /// it is a new one.
    static bool add(const FlowParagraph &paragraph, QList<TextSection> &sections) {
        const auto isFull = [](const TextSection &section) {
            qsizetype length = 0;
            for (const FlowParagraph &other : section.paragraphs)
                length += other.text.size();
            return section.paragraphs.size() >= 100 || length > 6000;
        };
        const bool isNew = sections.isEmpty() || sections.last().kind != TextSection::Kind::text ||
                           isFull(sections.last());
        if (isNew)
            sections += TextSection();
        sections.last().paragraphs += paragraph;
        return isNew;
    }

protected:
    /// The text or its look has changed.
    virtual void read() = 0;
    void update() {
        if (isComplete_)
            read();
    }
    /// The first ones, that many, stay as they are.
    void replaceAfter(qsizetype same, const QList<TextSection> &sections) {
        list_.resize(same);
        list_ += sections;
        Q_EMIT changed(same);
    }

private:
    void classBegin() override {}
    void componentComplete() override {
        isComplete_ = true;
        read();
    }

    QString text_;
    QList<TextSection> list_;
    bool isComplete_ = false;
};

} // namespace vebo
