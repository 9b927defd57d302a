/*
 * Turns an agent's question into the plain values that the card displays: the question as one
 * formatted paragraph, its options as pairs of label and description.
 */
#include "ui/runs/question_content.h"

#include "base/text.h"
#include "base/visible_text.h"
#include "ui/kit/colors.h"
#include "ui/kit/type.h"
#include "ui/kit/view_model.h"
#include "ui/markdown/markdown_style.h"

namespace vebo {

QuestionContent questionContent(const AgentQuestion &question) {
    // Font and colour are set once inlineText() has made the paragraph, since they replace
    // whatever it gave the paragraph itself.
    FlowParagraph text = MarkdownStyle::inlineText(visible(question.question), 13);
    text.font = Type::font(13, QFont::Medium);
    text.color = Colors::white(0.95);
    return {
        .header = visible(question.header).toUpper(),
        .text = {text},
        .options = toList(question.options,
                          [](const AgentQuestion::Option &option) {
                              return OptionContent{visible(option.label),
                                                   visible(option.description)};
                          }),
        .isMultiSelect = question.multiSelect,
        .placeholder = localized("Scrivi o di' la risposta…", "Type or say your answer…"),
    };
}

} // namespace vebo
