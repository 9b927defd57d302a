import QtQuick
import Vebo

// A card for each mascot, on which it goes through all its moods.
Item {
    id: picker

    required property var row
    readonly property var shows: row.shows
    readonly property double cardWidth: (width + 8) / shows.cards.length - 8
    property int beat: 0
    readonly property var mood: shows.moods[beat % shows.moods.length]

    height: 132

    Timer {
        interval: 2200
        repeat: true
        running: picker.visible
        onTriggered: ++picker.beat
    }

    Repeater {
        model: picker.shows.cards.length

        PressableButton {
            id: card

            required property int index
            readonly property var shows: picker.shows.cards[index]
            readonly property bool isChosen: shows.kind === picker.shows.value

            objectName: "mascot.card"
            x: index * (picker.cardWidth + 8)
            y: 2
            width: picker.cardWidth
            height: picker.height - 4
            label: shows.name
            ground: Colors.white(0.05 + 0.07 * highlight.value)
            corner: 12
            onTapped: picker.row.act("edit", shows.kind)
            Accessible.role: Accessible.RadioButton
            Accessible.checked: isChosen

            SpringValue {
                id: highlight
                target: card.isChosen ? 1 : 0
            }
            Rectangle {
                anchors.fill: parent
                radius: 12
                color: "transparent"
                border { width: 1.5; color: Colors.veboOrange }
                opacity: 0.8 * highlight.value
            }
            Column {
                x: 8
                y: 9
                width: card.width - 16
                spacing: 5

                VeboMascot {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 56
                    height: 56
                    kind: card.shows.kind
                    mood: picker.mood
                    brain: "claude"
                }
                PlainText {
                    anchors.horizontalCenter: parent.horizontalCenter
                    text: card.shows.name
                    weight: Font.Bold
                    design: "rounded"
                    color: Colors.white(0.95)
                }
                PlainText {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: card.shows.personality
                    size: 10
                    color: Colors.white(0.5)
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                }
            }
        }
    }
}
