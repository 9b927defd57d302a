import QtQuick
import Vebo

// The tools that an agent has used one after the other: a line, which opens into the list.
Column {
    id: group

    required property string summary
    required property var tools
    required property bool isOpen

    signal toggled

    leftPadding: 20
    spacing: 4

    PressableButton {
        objectName: "entry.tools"
        width: line.width
        height: line.height
        label: group.summary
        onTapped: group.toggled()

        Row {
            id: line
            spacing: 5

            Symbol {
                anchors.verticalCenter: parent.verticalCenter
                name: "wrench.and.screwdriver"
                size: 10
                weight: Font.DemiBold
                color: Colors.white(0.42)
            }
            PlainText {
                width: Math.min(implicitWidth, group.width - 60)
                text: group.summary
                size: 11
                weight: Font.Medium
                color: Colors.white(0.42)
            }
            Symbol {
                anchors.verticalCenter: parent.verticalCenter
                name: group.isOpen ? "chevron.up" : "chevron.down"
                size: 8
                weight: Font.Bold
                color: Colors.white(0.42)
            }
        }
    }
    Repeater {
        model: group.isOpen ? group.tools : []

        ToolLine {
            required property var modelData

            x: 26
            width: group.width - x
            symbol: modelData.symbol
            tool: modelData.name
            detail: modelData.detail
        }
    }
}
