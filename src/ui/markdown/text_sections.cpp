/*
 * Groups paragraphs into sections and replaces the tail of the stored list, telling listeners
 * where the new part begins.
 */
#include "ui/markdown/text_sections.h"

namespace vebo {

bool TextSections::add(const FlowParagraph &paragraph, QList<TextSection> &sections) {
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

void TextSections::replaceAfter(qsizetype same, const QList<TextSection> &sections) {
    list_.resize(same);
    list_ += sections;
    // Sent once list_ holds the new tail, so a directly connected slot already reads it through
    // list().
    Q_EMIT changed(same);
}

} // namespace vebo
