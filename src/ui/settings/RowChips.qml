import QtQuick
import Vebo

// Chips of a row, side by side.
Row {
    id: line

    required property var row
    required property var chips

    spacing: 6

    Repeater {
        model: line.chips.length // a chip that stays keeps its item

        Chip {
            required property int index
            readonly property var shows: line.chips[index] ?? { name: "", symbol: "", text: "", tint: "white", filled: false }

            objectName: shows.name
            symbol: shows.symbol
            text: shows.text
            tint: shows.tint
            filled: shows.filled
            onTapped: line.row.act(shows.name)
        }
    }
}
