import QtQuick
import Vebo

// A message of an agent, a tool that it uses, or a note.
Loader {
    id: row

    required property string kind
    required property string text
    required property string tool
    required property string symbol

    readonly property color faint: Colors.white(0.5)

    sourceComponent: kind === "text" ? message : kind === "tool" ? use : note

    Component {
        id: message

        MarkdownView { text: row.text }
    }
    Component {
        id: use

        Item {
            height: name.height

            Symbol {
                id: mark
                anchors.verticalCenter: parent.verticalCenter
                name: row.symbol
                size: 10
                weight: Font.DemiBold
                color: row.faint
            }
            PlainText {
                id: name
                objectName: "run.tool"
                anchors { left: mark.right; leftMargin: 6 }
                text: row.tool
                size: 11
                weight: Font.DemiBold
                color: row.faint
            }
            PlainText {
                anchors { left: name.right; leftMargin: 6; right: parent.right }
                anchors.verticalCenter: parent.verticalCenter
                text: row.text
                size: 11
                design: "monospaced"
                color: row.faint
                elide: Text.ElideMiddle
            }
        }
    }
    Component {
        id: note

        LinesView {
            text: row.text
            font: Type.italic(12)
            color: Colors.secondary
        }
    }
}
