import QtQuick
import Vebo

// The address to which a phone subscribes, to be copied or read by its camera.
Column {
    id: subscription

    required property var row

    spacing: 6

    LinesView {
        objectName: "agents.address"
        width: parent.width
        text: subscription.row.shows.text
        font: Type.font(10.5, Font.Normal, "monospaced")
        color: Colors.white(0.7)
    }
    QRCode {
        objectName: "agents.code"
        width: 96
        height: 96
        text: subscription.row.shows.address

        Accessible.role: Accessible.Graphic
        Accessible.name: subscription.row.shows.code
    }
}
