import QtQuick
import Vebo

// What the user wrote to an agent, what that answered, or the tools it used in between.
Loader {
    id: row

    required property int index
    required property string kind
    required property string text
    required property var paragraphs
    required property string summary
    required property var tools
    required property bool isOpen
    required property string agent

    signal toggled

    sourceComponent: kind === "user" ? message : kind === "assistant" ? answer : use

    readonly property Component message: UserMessage {
        text: row.text
        paragraphs: row.paragraphs
        isOpen: row.isOpen
        onToggled: row.toggled()
    }
    readonly property Component answer: Item {
        implicitHeight: words.height

        ProviderMark {
            y: 2
            name: row.agent
            side: 12
        }
        MarkdownView {
            id: words
            objectName: "entry.answer"
            x: 20
            width: parent.width - x
            text: row.text
            size: 12.5
        }
    }
    readonly property Component use: ToolGroup {
        summary: row.summary
        tools: row.tools
        isOpen: row.isOpen
        onToggled: row.toggled()
    }
}
