import QtQuick
import Vebo

// Requests on the phone: the switch, and while it is on, how the phone subscribes.
NotchSection {
    id: section

    required property AgentsViewModel view

    title: view.texts.phone

    NotchToggle {
        objectName: "agents.phone"
        title: section.view.texts.approve
        subtitle: section.view.texts.approveDetail
        isOn: Settings.ntfyEnabled
        onEdited: isOn => section.view.switchPhone(isOn)
    }

    Column {
        width: parent.width
        visible: Settings.ntfyEnabled
        spacing: 6

        NotchToggle {
            title: section.view.texts.onlyWhenAway
            isOn: Settings.ntfyOnlyWhenAway
            onEdited: isOn => Settings.ntfyOnlyWhenAway = isOn
        }
        LinesView {
            objectName: "agents.address"
            x: 4
            width: parent.width - 8
            text: section.view.texts.subscribe
            font: Type.font(10.5, Font.Normal, "monospaced")
            color: Colors.white(0.7)
        }
        QRCode {
            objectName: "agents.code"
            x: 4
            width: 96
            height: 96
            text: section.view.address
            Accessible.role: Accessible.Graphic
            Accessible.name: section.view.texts.code
            Accessible.ignored: !visible
        }
        Item {
            width: parent.width
            height: test.height

            PlainText {
                objectName: "agents.outcome"
                anchors { left: parent.left; right: test.left; margins: 4 }
                anchors.verticalCenter: parent.verticalCenter
                text: section.view.outcome
                size: 11.5
                color: Colors.white(0.75)
                elide: Text.ElideRight
            }
            Chip {
                id: test
                objectName: "agents.testChip"
                anchors { right: parent.right; rightMargin: 4 }
                symbol: "paperplane.fill"
                text: section.view.texts.test
                onTapped: section.view.tapTest()
            }
        }
    }
}
