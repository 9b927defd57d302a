import QtQuick
import Vebo

// One line of text. A new text comes in while the old one goes.
Item {
    id: line

    required property string text
    property double size: 12
    property int weight: Font.Normal
    property string design
    property color color: "white"
    property int role: Accessible.StaticText
    property string former

    onTextChanged: {
        former = current.text
        current.text = text
        if (former) {
            change.jump(0)
            change.target = 1
        }
    }

    implicitHeight: current.height

    SpringValue {
        id: change
        target: 1
        spring: NotchMotion.page
    }

    component Face: PlainText {
        width: line.width
        size: line.size
        weight: line.weight
        design: line.design
        color: line.color
    }
    Face {
        id: current
        opacity: change.value
        Component.onCompleted: text = line.text
        Accessible.role: line.role
    }
    Face {
        text: line.former
        visible: change.moving
        opacity: 1 - change.value
    }
}
