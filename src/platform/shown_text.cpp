/*
 * Turns the tree of a window's nodes into a flat list of paragraphs, buttons and fields. One walk,
 * depth first, gathers words in line_, and whatever closes a paragraph, such as a button, a row or
 * the end of a group, moves them trimmed into `shown`. Whether the walk is inside a web page
 * decides how words are joined and whether list marks count.
 */
#include "platform/shown_text.h"

#include <QRegularExpression>

#include "platform/ui_node.h"

namespace vebo {

namespace {

using Role = UINode::Role;

class Reader {
public:
    std::vector<ShownText> shown;

    void read(const UINode &node) {
        switch (node.role) {
        case Role::text:
        case Role::link:
            if (node.name.isEmpty()) // a part of a line, such as its bold words
                return readChildren(node);
            return addWords(node.name);
        case Role::row:
            endLine();
            if (node.name.isEmpty())
                readChildren(node);
            line_ += node.name;
            return endLine();
        case Role::button:
        case Role::checkbox:
            return add({ShownText::Kind::button, node.name.trimmed()});
        case Role::field:
        case Role::password:
            return add({ShownText::Kind::field});
        default:
            // A mark such as "12. " stays in line_, so that the group after it continues the same
            // line: "12. Milk".
            if (!isListMark())
                endLine();
            // Holds for all that is nested in the page, and is put back for what follows it.
            const bool wasInPage =
                std::exchange(isInPage_, isInPage_ || node.role == Role::webArea);
            readChildren(node);
            endLine();
            isInPage_ = wasInPage;
        }
    }

private:
    void readChildren(const UINode &node) {
        for (const UINode &child : node.children)
            read(child);
    }
    /// Only pages tell the spaces in a line, and there are none between two links side by side.
    void addWords(const QString &words) {
        const bool endsInWord = !line_.isEmpty() && line_.back().isLetterOrNumber();
        // In a page "see" and "here" become "see here", but "here" and "." become "here.". A space
        // too many at the start goes when the line ends.
        if (!isInPage_ || (endsInWord && words.front().isLetterOrNumber()))
            line_ += ' ';
        line_ += words;
    }
    void add(const ShownText &piece) {
        endLine();
        shown.push_back(piece);
    }
    /// "• " or "12. ": the item's text follows in a group of its own.
    bool isListMark() const {
        static const QRegularExpression mark(R"(^\s*([^\w\s]|\w{1,3}[.)])\s+$)");
        return isInPage_ && line_.contains(mark);
    }
    void endLine() {
        if (const QString line = std::exchange(line_, {}).trimmed(); !line.isEmpty())
            shown.push_back({ShownText::Kind::text, line});
    }

    QString line_;
    bool isInPage_ = false;
};

} // namespace

std::vector<ShownText> ShownText::of(const UINode &window) {
    Reader reader;
    reader.read(window);
    return reader.shown;
}

} // namespace vebo
