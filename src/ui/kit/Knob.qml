import QtQuick
import Vebo

// The white circle that slides in a switch or on a slider, with its shadow.
Rectangle {
    id: knob

    required property double size

    width: size
    height: size
    radius: size / 2
    color: "white"

    Repeater {
        model: [1, 2]

        Rectangle {
            required property int modelData

            z: -1
            anchors.centerIn: parent
            anchors.verticalCenterOffset: 1
            width: knob.size + 2 * modelData - 1
            height: width
            radius: width / 2
            color: Colors.black(0.12)
        }
    }
}
