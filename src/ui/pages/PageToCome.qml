import QtQuick
import Vebo

// Stands in for a page that is still to be made.
Item {
    required property string title

    implicitHeight: 190

    PlainText {
        anchors.centerIn: parent
        text: parent.title
        size: 17
        weight: Font.DemiBold
        color: Colors.white(0.35)
    }
}
