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
    textItem: Component {
        SelectableText {}
    }
    tableItem: Component {
        MarkdownTable {}
    }
    codeItem: Component {
        CodeBlockView { size: view.size }
    }
}
