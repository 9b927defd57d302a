import QtQuick
import Vebo

// The answer that hangs under the notch in silence: where the question came from, the question, and
// what is known of the answer.
Item {
    id: view

    required property bandContent band
    signal tapped

    Accessible.role: Accessible.Button
    Accessible.name: band.answer || band.question
    Accessible.onPressAction: tapped()

    implicitHeight: column.y + column.height

    MouseArea {
        anchors.fill: parent
        onClicked: view.tapped()
    }

    Column {
        id: column
        x: 22
        y: AppModel.notch.size.height + 8
        width: parent.width - 2 * x
        spacing: 4

        Item {
            visible: view.band.question !== ""
            width: parent.width
            height: label.height

            Symbol {
                id: source
                objectName: "band.source"
                anchors.verticalCenter: parent.verticalCenter
                name: view.band.symbol
                size: 9
                weight: Font.DemiBold
                color: Colors.white(0.4)
            }
            PlainText {
                id: label
                objectName: "band.label"
                anchors { left: source.right; leftMargin: 6; right: shortcut.left; rightMargin: 8 }
                anchors.verticalCenter: parent.verticalCenter
                text: view.band.label
                size: 10.5
                weight: Font.DemiBold
                color: Colors.white(0.4)
            }
            PlainText {
                id: shortcut
                objectName: "band.shortcut"
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                text: view.band.answer && AppModel.stealth.detailsKey
                size: 10
                weight: Font.Medium
                design: "rounded"
                color: Colors.white(0.4)
            }
        }

        PlainText {
            objectName: "band.question"
            width: parent.width
            text: view.band.question
            size: 11.5
            color: Colors.white(0.55)
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }

        AIDust {
            objectName: "band.dust"
            visible: view.band.answer === ""
            width: parent.width
            height: 18
            density: 70
        }

        PlainText {
            objectName: "band.answer"
            width: parent.width
            topPadding: 2
            text: view.band.answer
            size: 14.5
            weight: Font.Medium
            color: Colors.white(0.85)
            wrapMode: Text.Wrap
            maximumLineCount: 6
        }
    }
}
