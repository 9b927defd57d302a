import QtQuick
import Vebo

// A tool that an agent has used, and what on.
Item {
    id: line

    required property string symbol
    required property string tool
    required property string detail

    readonly property color faint: Colors.white(0.5)

    implicitHeight: name.height

    Symbol {
        id: mark
        anchors.verticalCenter: parent.verticalCenter
        name: line.symbol
        size: 10
        weight: Font.DemiBold
        color: line.faint
    }
    PlainText {
        id: name
        objectName: "run.tool"
        anchors { left: mark.right; leftMargin: 6 }
        text: line.tool
        size: 11
        weight: Font.DemiBold
        color: line.faint
    }
    PlainText {
        anchors { left: name.right; leftMargin: 6; right: parent.right }
        anchors.verticalCenter: parent.verticalCenter
        text: line.detail
        size: 11
        design: "monospaced"
        color: line.faint
        elide: Text.ElideMiddle
    }
}
