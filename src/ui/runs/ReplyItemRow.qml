import QtQuick
import Vebo

// A message of an agent, a tool that it uses, or a note.
Loader {
    id: row

    required property string kind
    required property string text
    required property string tool
    required property string symbol

    sourceComponent: kind === "text" ? message : kind === "tool" ? use : note

    readonly property Component message: MarkdownView { text: row.text }
    readonly property Component use: ToolLine {
        symbol: row.symbol
        tool: row.tool
        detail: row.text
    }
    readonly property Component note: LinesView {
        text: row.text
        font: Type.italic(12)
        color: Colors.secondary
    }
}
