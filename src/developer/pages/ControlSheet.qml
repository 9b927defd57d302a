import QtQuick
import Vebo

// The controls that pages are made of, each in all its states.
Rectangle {
    id: sheet

    required property AppModel model
    required property size notch

    function words(italian, english) { return Settings.localeID.startsWith("it") ? italian : english }

    color: "black"

    Column {
        anchors { fill: parent; margins: 20 }
        spacing: 10

        NotchSection {
            title: sheet.words("Voce", "Voice")

            NotchToggle {
                title: sheet.words("Suoni", "Sounds")
                isOn: true
            }

            NotchToggle {
                title: "Full Auto"
                subtitle: sheet.words("Gli agenti non chiedono", "Agents don't ask")
                subtitleColor: Colors.orange
                isOn: false
            }

            VoiceRow {
                title: "Anna"
                subtitle: "it-IT"
                selected: true
                previewLabel: sheet.words("Ascolta", "Listen")
            }

            VoiceRow {
                title: "Paolo"
                selected: false
                hasPreview: false
            }
        }

        NotchSegmented {
            options: [{ value: "all", label: sheet.words("Tutte", "All") },
                      { value: "ai", label: "AI" },
                      { value: "off", label: sheet.words("Nessuna", "None") }]
            selection: "ai"
        }

        NotchSlider {
            label: sheet.words("Velocità", "Speed")
            from: 0
            to: 100
            value: 37
        }

        NavRow {
            symbol: "brain"
            tint: Colors.purple
            title: "AI"
            value: "Claude"
        }

        PermissionRows {
            width: parent.width
            actions: null
        }
    }
}
