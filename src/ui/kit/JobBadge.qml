import QtQuick
import Vebo

// How many jobs are running.
Item {
    id: badge

    required property int count

    width: Math.max(number.implicitWidth, 14)
    height: Math.max(number.implicitHeight, 14)

    Dot {
        anchors.centerIn: parent
        width: Math.min(badge.width, badge.height)
        height: width
    }

    Text {
        id: number
        objectName: "jobBadge.count"
        anchors.centerIn: parent
        text: badge.count
        font: Type.font(9, Font.Black, "rounded")
        color: "black"
    }
}
