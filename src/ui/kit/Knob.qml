import QtQuick
import Vebo

// The white circle that slides in a switch or on a slider, with its shadow.
Dot {
    id: knob

    required property double size

    width: size
    height: size

    Repeater {
        model: [1, 2]

        Dot {
            required property int modelData

            z: -1
            anchors.centerIn: parent
            anchors.verticalCenterOffset: 1
            width: knob.size + 2 * modelData - 1
            height: width
            color: Colors.black(0.12)
        }
    }
}
