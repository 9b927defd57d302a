import QtQuick
import Vebo

Item {
    id: speed

    required property var row

    height: slider.height

    Symbol {
        id: slow
        anchors { left: parent.left; leftMargin: 4; verticalCenter: parent.verticalCenter }
        name: "tortoise.fill"
        size: 11
        color: Colors.white(0.5)
    }
    NotchSlider {
        id: slider
        objectName: speed.objectName + ".slider"
        x: slow.x + slow.width + 10
        width: fast.x - 10 - x
        label: speed.row.shows.label
        value: Math.max(from, Math.min(speed.row.shows.value, to))
        from: speed.row.shows.from
        to: speed.row.shows.to
        onEdited: value => speed.row.act("edit", value)
    }
    Symbol {
        id: fast
        anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
        name: "hare.fill"
        size: 11
        color: Colors.white(0.5)
    }
}
