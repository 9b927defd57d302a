import QtQuick
import Vebo

// A markdown text. It may grow, and its words can be selected.
SectionColumn {
    id: view

    required property string text
    property double size: 13

    sections: MarkdownSections {
        text: view.text
        size: view.size
    }
    textItem: SelectableText {}
    tableItem: MarkdownTable {}
    codeItem: CodeBlockView { size: view.size }
}
