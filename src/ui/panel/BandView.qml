import QtQuick
import QtQuick.Layouts
import Vebo

// The answer that hangs under the notch in silence: where the question came from, the question, and
// what is known of the answer.
Item {
    id: view

    required property bandContent band
    required property size notch
    signal tapped

    Accessible.role: Accessible.Button
    Accessible.name: band.answer || band.question
    Accessible.onPressAction: tapped()

    implicitHeight: column.y + column.height

    MouseArea {
        anchors.fill: parent
        onClicked: view.tapped()
    }

    ColumnLayout {
        id: column
        x: 22
        y: view.notch.height + 8
        width: parent.width - 2 * x
        spacing: 4

        RowLayout {
            visible: view.band.question !== ""
            spacing: 6

            Symbol {
                objectName: "band.source"
                name: view.band.symbol
                size: 9
                weight: Font.DemiBold
                color: Colors.white(0.4)
            }
            Text {
                objectName: "band.label"
                Layout.fillWidth: true
                text: view.band.label
                font: Type.font(10.5, Font.DemiBold)
                color: Colors.white(0.4)
                textFormat: Text.PlainText
                elide: Text.ElideRight
            }
            Text {
                objectName: "band.shortcut"
                Layout.leftMargin: 2
                text: view.band.shortcut
                font: Type.font(10, Font.Medium, "rounded")
                color: Colors.white(0.4)
            }
        }

        Text {
            objectName: "band.question"
            visible: text !== ""
            Layout.fillWidth: true
            text: view.band.question
            font: Type.font(11.5)
            color: Colors.white(0.55)
            textFormat: Text.PlainText
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
        }

        AIDust {
            objectName: "band.dust"
            visible: view.band.answer === ""
            Layout.fillWidth: true
            Layout.preferredHeight: 18
            density: 70
        }

        Text {
            objectName: "band.answer"
            visible: text !== ""
            Layout.fillWidth: true
            Layout.topMargin: 2
            text: view.band.answer
            font: Type.font(14.5, Font.Medium)
            color: Colors.white(0.85)
            textFormat: Text.PlainText
            wrapMode: Text.Wrap
            maximumLineCount: 6
            elide: Text.ElideRight
        }
    }
}
