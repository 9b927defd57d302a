import QtQuick
import Vebo

// A bar in one or more parts, each filled to its own fraction.
Item {
    id: bar

    required property var row
    readonly property var parts: row.shows.parts
    readonly property double partWidth: (width + 6) / parts.length - 6

    height: 4
    Accessible.role: Accessible.ProgressBar
    Accessible.name: row.shows.label

    Repeater {
        model: bar.parts.length

        Rectangle {
            id: part

            required property int index

            x: index * (bar.partWidth + 6)
            width: bar.partWidth
            height: 4
            radius: 2
            color: Colors.white(0.15)

            Rectangle {
                objectName: bar.objectName + ".filled"
                width: bar.parts[part.index] * part.width
                height: 4
                radius: 2
                color: Colors.white(0.9)
            }
        }
    }
}
