import QtQuick
import Vebo

// Sets a number between two others, in whole steps. The knob jumps to where it is touched.
MouseArea {
    id: slider

    required property string label // what a screen reader says
    required property double value
    required property double from
    required property double to

    signal edited(double value)

    readonly property double fraction: (value - from) / (to - from)

    function follow(x) {
        const position = Math.max(0, Math.min(x / Math.max(width, 1), 1))
        const wanted = from + position * (to - from)
        edited(Math.sign(wanted) * Math.round(Math.abs(wanted)))
    }

    width: parent.width
    height: 22
    preventStealing: true
    onPressed: mouse => follow(mouse.x)
    onPositionChanged: mouse => follow(mouse.x)
    activeFocusOnTab: true
    Keys.onLeftPressed: edited(Math.max(value - 1, from))
    Keys.onRightPressed: edited(Math.min(value + 1, to))
    Accessible.role: Accessible.Slider
    Accessible.name: label
    Accessible.onIncreaseAction: edited(Math.min(value + 1, to))
    Accessible.onDecreaseAction: edited(Math.max(value - 1, from))

    FocusRing { owner: slider }
    Rectangle {
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width
        height: 6
        radius: 3
        color: Colors.white(0.12)
    }
    Rectangle {
        anchors.verticalCenter: parent.verticalCenter
        width: Math.max(slider.fraction * parent.width, 6)
        height: 6
        radius: 3
        color: Colors.white(0.85)
    }
    Knob {
        anchors.verticalCenter: parent.verticalCenter
        x: slider.fraction * (parent.width - 16)
        size: 16
    }
}
