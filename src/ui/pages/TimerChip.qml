import QtQuick
import Vebo

// A timer that counts down, or an alarm. A tap cancels it.
PressableButton {
    id: chip

    required property var timer

    objectName: "timerChip"
    label: [Words.of("Annulla", "Cancel"), timer.label, time.text].filter(Boolean).join(" ")
    implicitWidth: face.width + 18
    implicitHeight: time.height + 10
    ground: Colors.white(0.08)
    corner: height / 2

    TimeText {
        id: countdown
        date: chip.timer.end
        countsDown: true
    }
    // The digits have different widths, and the chip must not tremble with them.
    TextMetrics {
        id: widest
        font: time.font
        text: time.text.replace(/\d/g, "0")
    }

    Row {
        id: face
        anchors.centerIn: parent
        spacing: 5

        Symbol {
            anchors.verticalCenter: parent.verticalCenter
            name: chip.timer.symbol
            size: 10
            weight: Font.Bold
            color: Colors.secondary
        }
        PlainText {
            id: time
            anchors.verticalCenter: parent.verticalCenter
            width: Math.ceil(widest.advanceWidth)
            elide: Text.ElideNone // of other digits it may be a little wider
            text: chip.timer.time || countdown.text
            size: 11
            weight: Font.DemiBold
            color: Colors.white(0.9)
        }
        PlainText {
            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(implicitWidth, 200)
            text: chip.timer.label
            size: 11
            weight: Font.DemiBold
            color: Colors.white(0.6)
        }
        Symbol {
            anchors.verticalCenter: parent.verticalCenter
            name: "xmark"
            size: 8
            weight: Font.Bold
            color: Colors.white(0.4)
        }
    }
}
