import QtQuick
import Vebo

// Where the notch is, and the way back and out. Nothing stands in front of the camera housing.
Item {
    id: header

    required property ExpandedViewModel view

    readonly property double sideWidth: (width - AppModel.notch.size.width) / 2 - 22

    Item {
        id: place
        x: 22
        width: 20 + 2 * hasParent.value
        height: parent.height

        // The mascot stands where a page has no way back.
        SpringValue {
            id: hasParent
            target: header.view.content.parentPage ? 1 : 0
            spring: NotchMotion.page
        }

        PressableButton {
            objectName: "header.back"
            anchors.verticalCenter: parent.verticalCenter
            width: 22
            height: 22
            visible: hasParent.value > 0
            enabled: header.view.content.parentPage
            label: Words.of("Indietro", "Back")
            onTapped: header.view.goBack()

            Rectangle {
                anchors.fill: parent
                radius: 11
                color: Colors.white(0.08)
                opacity: hasParent.value
                scale: 0.5 + 0.5 * hasParent.value

                Symbol {
                    anchors.centerIn: parent
                    name: "chevron.left"
                    size: 11
                    weight: Font.Bold
                    color: Colors.white(0.85)
                }
            }
        }

        NotchMascot {
            anchors.verticalCenter: parent.verticalCenter
            width: 20
            height: 20
            opacity: 1 - hasParent.value
            visible: opacity > 0 // or it would move on
        }
    }

    CrossFadingText {
        objectName: "header.title"
        anchors { left: place.right; leftMargin: 7; verticalCenter: parent.verticalCenter }
        width: header.sideWidth - place.width - 7
        text: header.view.content.title
        size: 12
        weight: Font.DemiBold
        color: Colors.white(0.9)
        role: Accessible.Heading
    }

    Row {
        anchors { right: parent.right; rightMargin: 22; verticalCenter: parent.verticalCenter }
        spacing: 10

        Spinner {
            objectName: "header.spinner"
            anchors.verticalCenter: parent.verticalCenter
            visible: AppModel.jobs.runningCount > 0
            color: Colors.white(0.8)
        }
        IconButton {
            objectName: "header.microphone"
            symbol: header.view.content.microphoneSymbol
            label: header.view.content.microphoneHint
            onTapped: Settings.wakeWordEnabled = !Settings.wakeWordEnabled

            Hint {
                text: header.view.content.microphoneHint
                stage: header
            }
        }
        IconButton {
            objectName: "header.close"
            symbol: "xmark"
            label: Words.of("Chiudi", "Close")
            onTapped: header.view.tapClose()
        }
    }
}
