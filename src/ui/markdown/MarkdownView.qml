import QtQuick
import Vebo

// A markdown text. It may grow, and its words can be selected.
Column {
    id: view

    required property string text
    property double size: 13

    Repeater {
        model: MarkdownSections {
            text: view.text
            size: view.size
        }

        Item {
            id: section

            required property string kind
            required property double above
            required property var paragraphs
            required property int columns
            required property string language
            required property string code

            width: view.width
            height: content.y + content.height

            Loader {
                id: content
                y: section.above
                width: section.width
                sourceComponent: section.kind === "code" ? code : section.kind === "table" ? table : words
            }

            Component {
                id: words

                FlowText { paragraphs: section.paragraphs }
            }
            Component {
                id: code

                CodeBlockView {
                    language: section.language
                    code: section.code
                    size: view.size
                }
            }
            Component {
                id: table

                MarkdownTable {
                    cells: section.paragraphs
                    columns: section.columns
                }
            }
        }
    }
}
