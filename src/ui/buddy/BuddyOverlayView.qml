import QtQuick
import Vebo

// All that the buddy shows on one screen.
Item {
    id: overlay

    required property BuddyViewModel buddy

    // The window lets the mouse through, except while the user circles something.
    MouseArea {
        anchors.fill: parent
        cursorShape: Qt.CrossCursor
        onPressed: mouse => overlay.buddy.drag(Qt.point(mouse.x, mouse.y))
        onPositionChanged: mouse => overlay.buddy.drag(Qt.point(mouse.x, mouse.y))
    }

    FigureView {
        objectName: "buddy.stroke"
        figure: overlay.buddy.stroke
    }

    Repeater {
        model: overlay.buddy.links

        FadingRow {
            id: link
            rows: overlay.buddy.links

            FigureView {
                objectName: "buddy.link"
                figure: link.content.figure
                NumberAnimation on drawn { from: 0; to: 1; duration: 550; easing.type: Easing.InOutQuad }
            }
        }
    }

    Repeater {
        model: overlay.buddy.marks

        FadingRow {
            id: step
            rows: overlay.buddy.marks

            MarkView {
                mark: step.content
                room: Qt.size(overlay.width, overlay.height)
            }
        }
    }

    Repeater {
        model: overlay.buddy.taps

        FadingRow {
            id: tap
            rows: overlay.buddy.taps
            x: content.point.x
            y: content.point.y

            FigureView {
                objectName: "buddy.tap"
                figure: tap.content.figure
                NumberAnimation on scale { from: 0.3; to: 1.5; duration: 550; easing.type: Easing.OutQuad }
                NumberAnimation on opacity { from: 0.9; to: 0; duration: 550; easing.type: Easing.OutQuad }
            }
        }
    }

    FigureView {
        objectName: "buddy.ring"
        figure: overlay.buddy.ring
        onFigureChanged: ringing.restart()
        NumberAnimation on drawn { id: ringing; from: 0; to: 1; duration: 550; easing.type: Easing.OutQuad }
    }

    BuddyOrb { buddy: overlay.buddy }

    Rectangle {
        readonly property point middle: Qt.point(overlay.buddy.position.x + 16 + 1.7 * label.text.length,
                                                 overlay.buddy.position.y + 24)

        x: Math.round(Math.max(4, Math.min(middle.x - width / 2, overlay.width - width - 4)))
        y: Math.round(Math.min(middle.y - height / 2, overlay.height - height - 4))
        width: Math.ceil(label.width) + 20
        height: 2 * Math.ceil(label.height / 2) + 10
        radius: height / 2
        visible: label.text !== "" && overlay.contains(overlay.buddy.position) // not on the next screen
        color: Colors.black(0.85)
        border.color: Qt.rgba(0.15, 0.15, 0.15, 0.87)

        PlainText {
            id: label
            objectName: "buddy.label"
            anchors.centerIn: parent
            width: Math.min(implicitWidth, 480)
            text: overlay.buddy.label
            weight: Font.Medium
            maximumLineCount: 1
        }
    }

    NotchCutout {
        x: overlay.buddy.notch.x
        y: overlay.buddy.notch.y
        width: overlay.buddy.notch.width
        height: overlay.buddy.notch.height
    }
}
