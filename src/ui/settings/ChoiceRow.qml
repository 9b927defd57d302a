import QtQuick
import Vebo

// A choice between a few options side by side; a white pill glides to the chosen one.
Rectangle {
    id: control

    required property var row
    readonly property var options: row.shows.options // of { value, label }
    readonly property int chosen: options.findIndex(option => option.value === row.shows.value)
    readonly property double segmentWidth: (width - 4 - 2 * (options.length - 1)) / options.length

    height: segments.height + 4
    radius: height / 2
    color: Colors.white(0.08)

    // From no choice to one the pill appears in its place.
    property int former: -1
    onChosenChanged: {
        if (former < 0)
            place.jump(chosen)
        former = chosen
    }

    SpringValue {
        id: place
        target: control.chosen
    }

    Rectangle {
        visible: control.chosen >= 0
        x: 2 + place.value * (control.segmentWidth + 2)
        y: 2
        width: control.segmentWidth
        height: segments.height
        radius: height / 2
        color: "white"
    }

    Row {
        id: segments
        x: 2
        y: 2
        spacing: 2

        Repeater {
            model: control.options

            PlainButton {
                id: segment

                required property var modelData
                required property int index

                label: modelData.label
                width: control.segmentWidth
                height: words.height + 12
                onTapped: control.row.act("edit", modelData.value)
                Accessible.role: Accessible.RadioButton
                Accessible.checked: index === control.chosen

                PlainText {
                    id: words
                    anchors.centerIn: parent
                    width: Math.min(implicitWidth, parent.width)
                    text: segment.label
                    size: 11.5
                    weight: Font.DemiBold
                    color: segment.index === control.chosen ? "black" : Colors.white(0.75)
                }
            }
        }
    }
}
