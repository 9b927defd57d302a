import QtQuick
import Vebo

// What can be done from every page.
Item {
    id: footer

    required property ExpandedViewModel view

    height: 30

    Row {
        id: chips
        anchors.verticalCenter: parent.verticalCenter
        spacing: 8

        IconButton {
            objectName: "footer.talk"
            width: 30
            height: 30
            symbol: listener.visible ? "" : "mic.fill"
            size: 12
            weight: Font.DemiBold
            ink: "white"
            ground: Colors.white(listener.visible ? 0 : 0.1)
            label: Words.of("Parla", "Talk")
            onTapped: AppModel.actions?.talk()

            NotchMascot {
                id: listener
                anchors.fill: parent
                visible: AppModel.voice.isListening
                mood: "listening"
            }
        }
        IconButton {
            objectName: "footer.type"
            width: 30
            height: 30
            symbol: "keyboard"
            label: Words.of("Scrivi", "Type")
            onTapped: AppModel.notch.openForTyping()
        }
        Chip {
            objectName: "footer.jobsChip"
            anchors.verticalCenter: parent.verticalCenter
            symbol: "square.stack.3d.up.fill"
            text: footer.view.content.jobs
            filled: AppModel.notch.page === "jobs"
            onTapped: footer.view.tapJobs()
        }
        Chip {
            objectName: "footer.historyChip"
            anchors.verticalCenter: parent.verticalCenter
            symbol: "clock.arrow.circlepath"
            text: Words.of("Cronologia", "History")
            filled: ["history", "conversation"].includes(AppModel.notch.page)
            onTapped: footer.view.tapHistory()
        }
        Chip {
            objectName: "footer.stopChip"
            anchors.verticalCenter: parent.verticalCenter
            visible: footer.view.content.canStop
            symbol: "stop.fill"
            text: "Stop"
            onTapped: AppModel.actions?.stopShownRun()
        }
    }

    PlainText {
        objectName: "footer.notice"
        anchors { left: chips.right; right: signs.left; verticalCenter: parent.verticalCenter }
        anchors { leftMargin: 12; rightMargin: 12 }
        text: footer.view.content.notice
        size: 11
        weight: Font.Medium
        color: footer.view.content.isError ? Colors.orange : Colors.white(0.7)
        wrapMode: Text.Wrap
        maximumLineCount: 2
    }

    Row {
        id: signs
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        spacing: 8

        Chip {
            objectName: "footer.openChip"
            anchors.verticalCenter: parent.verticalCenter
            visible: footer.view.content.canOpenApp
            symbol: "arrow.up.forward.app"
            text: Words.of("Apri", "Open")
            onTapped: footer.view.tapOpenApp()
        }
        Symbol {
            objectName: "footer.fullAuto"
            anchors.verticalCenter: parent.verticalCenter
            visible: Settings.fullAuto
            name: "bolt.fill"
            size: 11
            weight: Font.Bold
            color: Colors.orange

            Hint {
                text: "Full Auto"
                stage: footer
                above: true
            }
        }
        IconButton {
            objectName: "footer.settings"
            anchors.verticalCenter: parent.verticalCenter
            symbol: "gearshape.fill"
            label: Words.of("Impostazioni", "Settings")
            onTapped: footer.view.tapSettings()
        }
    }
}
