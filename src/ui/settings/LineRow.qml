import QtQuick
import Vebo

Rectangle {
    id: line

    required property var row
    readonly property var shows: row.shows
    readonly property int inset: shows.hasPlate ? 8 : 0

    height: Math.max(words.height, end.height) + 1.5 * inset
    radius: 9
    color: Colors.white(shows.hasPlate ? 0.1 : 0)

    Loader {
        id: sign
        objectName: line.objectName + ".sign"
        x: line.inset
        y: words.y + Math.round((title.height / Math.max(title.lineCount, 1) - height) / 2)
        sourceComponent: ({ dot, bullet, symbol, spinner })[line.shows.sign] ?? null

        readonly property color color: line.shows.signColor
        readonly property Component dot: Dot { width: 7; height: 7; color: sign.color }
        readonly property Component bullet: Dot { width: 4; height: 4; color: sign.color }
        readonly property Component spinner: Spinner { width: 12; height: 12 }
        readonly property Component symbol: Symbol {
            name: line.shows.symbol
            size: 11
            weight: Font.Bold
            color: sign.color
        }
    }

    Column {
        id: words
        x: sign.item ? sign.x + sign.width + 7 : line.inset
        anchors.verticalCenter: parent.verticalCenter
        width: end.x - x - (end.width > 0 ? 8 : 0)
        spacing: 1

        RowText {
            id: title
            objectName: line.objectName + ".title"
            width: parent.width
            words: line.shows.title

            RowText {
                objectName: line.objectName + ".mark"
                x: parent.contentWidth + 6
                anchors.verticalCenter: parent.verticalCenter
                words: line.shows.mark
            }
        }
        RowText {
            objectName: line.objectName + ".detail"
            width: parent.width
            words: line.shows.detail
        }
    }

    Row {
        id: end
        x: line.width - line.inset - width
        anchors.verticalCenter: parent.verticalCenter
        spacing: 8

        RowText {
            objectName: line.objectName + ".value"
            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(implicitWidth, line.width * 0.6)
            words: line.shows.value
        }
        Loader {
            active: line.shows.isBusy
            visible: active
            sourceComponent: AIDust { width: 60; height: 14; density: 30 }
        }
        RowChips {
            visible: chips.length > 0
            row: line.row
            chips: line.shows.chips
        }
    }
}
