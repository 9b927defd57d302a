#pragma once

#include "ui/markdown/text_sections.h"

namespace vebo {

/// Whether code is coloured as a list of changes: by its language, or by how its lines begin.
bool isDiff(const QString &language, QStringView code);

/// The colour of a line of code; none for an ordinary one.
std::optional<QColor> codeColor(QStringView line, bool isDiff);

/// A text without marks, line by line, as the items that show it.
class LineSections : public TextSections {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QFont font MEMBER font_)
    Q_PROPERTY(QColor color MEMBER color_)
    /// Whether some lines have colours of their own.
    Q_PROPERTY(bool isCode MEMBER isCode_)
    Q_PROPERTY(QString language MEMBER language_)
    /// Whether added and removed lines have theirs, and no others.
    Q_PROPERTY(bool isDiff MEMBER isPlainDiff_)

private:
    void read() override;

    QFont font_;
    QColor color_;
    bool isCode_ = false;
    QString language_;
    bool isPlainDiff_ = false;

    QString readText_;
    bool isDiff_ = false;
    QList<qsizetype> starts_; ///< where each section begins in the text
};

} // namespace vebo
