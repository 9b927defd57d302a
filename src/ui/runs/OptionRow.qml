import QtQuick
import Vebo

// One of the answers to a question.
PressableButton {
    id: row

    required property int index
    required property var option
    required property color tint
    required property bool severalMayBe
    required property bool isPicked

    objectName: "question.option"
    label: option.label
    width: parent.width
    height: Math.max(words.height, 18) + 14
    ground: row.isPicked ? Qt.alpha(row.tint, 0.18) : Colors.white(0.06)
    Accessible.role: severalMayBe ? Accessible.CheckBox : Accessible.Button
    Accessible.checked: isPicked

    Rectangle {
        x: 9
        y: 7
        width: 18
        height: 18
        radius: row.severalMayBe ? 4 : 9
        color: row.isPicked ? row.tint : row.severalMayBe ? "transparent" : Colors.white(0.1)
        border.color: Colors.white(0.35)
        border.width: row.severalMayBe ? 1 : 0

        Symbol {
            anchors.centerIn: parent
            visible: row.isPicked
            name: "checkmark"
            size: 9
            weight: Font.ExtraBold
            color: "black"
        }
        PlainText {
            anchors.centerIn: parent
            visible: !row.severalMayBe
            text: row.index + 1
            size: 10
            weight: Font.Bold
            design: "rounded"
            color: Colors.white(0.8)
        }
    }

    Column {
        id: words
        anchors { left: parent.left; leftMargin: 35; right: parent.right; rightMargin: 9 }
        y: 7
        spacing: 2

        PlainText {
            width: parent.width
            text: row.option.label
            size: 12.5
            weight: Font.DemiBold
            color: Colors.white(0.95)
            wrapMode: Text.Wrap
        }
        PlainText {
            width: parent.width
            text: row.option.description
            size: 11
            color: Colors.white(0.55)
            wrapMode: Text.Wrap
        }
    }
}
