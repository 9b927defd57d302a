import QtQuick
import Vebo

// A numbered step: what is to be done there, and above it the number with a few words.
Item {
    id: view

    required property var mark
    // The screen's size, which the badge keeps to.
    required property size room
    property bool isMade: false

    objectName: "buddy.mark"
    x: Math.round(mark.area.x)
    y: Math.round(mark.area.y)
    width: mark.area.width
    height: mark.area.height
    scale: 0.6 + 0.4 * shown.value
    opacity: shown.value

    SpringValue {
        id: shown
        target: view.isMade ? 1 : 0
        spring: NotchMotion.mark
    }
    Component.onCompleted: isMade = true

    FigureView {
        figure: view.mark.figure
    }

    Dot {
        anchors.centerIn: parent
        width: 20
        height: 20
        visible: view.mark.middleSymbol !== ""
        color: Colors.black(0.62)

        Symbol {
            anchors.centerIn: parent
            name: view.mark.middleSymbol || view.mark.badgeSymbol
            size: 13
            weight: Font.DemiBold
        }
    }

    Item {
        readonly property point middle: Qt.point(view.x + view.width / 2, view.y + view.height / 2)

        // Every screen draws every mark, and would pull the badge in from its neighbour.
        visible: middle.x >= 0 && middle.x < view.room.width && middle.y >= 0 && middle.y < view.room.height
        x: Math.max(4 - view.x, Math.min(-12, view.room.width - 4 - view.x - width))
        y: view.y >= view.mark.lift ? -view.mark.lift : Math.round(view.height) + 8
        width: chip.visible ? chip.x + chip.width : disc.width
        height: 22

        CapsuleShadow {
            x: -reach
            y: 2 - reach
            width: parent.width + 2 * reach
            height: parent.height + 2 * reach
            color: Colors.black(0.4)
            radius: 6
        }

        Dot {
            id: disc
            y: 1
            width: 20
            height: 20

            PlainText {
                objectName: "buddy.mark.number"
                anchors.centerIn: parent
                text: view.mark.number
                size: 11
                weight: Font.Bold
                design: "rounded"
                color: "black"
            }
        }

        Rectangle {
            id: chip
            x: disc.width + 6
            width: Math.ceil(label.x + label.width) + 8
            height: parent.height
            radius: height / 2
            visible: label.text !== ""
            color: Colors.black(0.85)
            border.color: Qt.rgba(0.2, 0.2, 0.2, 0.88)

            Symbol {
                id: symbol
                x: 8
                anchors.verticalCenter: parent.verticalCenter
                name: view.mark.badgeSymbol
                size: 9
                weight: Font.DemiBold
            }

            PlainText {
                id: label
                objectName: "buddy.mark.label"
                x: symbol.x + symbol.width + 4
                anchors.verticalCenter: parent.verticalCenter
                width: Math.min(implicitWidth, 480)
                text: view.mark.label
                size: 11
                weight: Font.DemiBold
                maximumLineCount: 1
            }
        }
    }
}
