import QtQuick
import Vebo

// What coding agents were told earlier. A tap opens one of their sessions.
Item {
    HistoryViewModel { id: view }

    SidewaysScroll {
        id: strip
        objectName: "history.projects"
        width: parent.width
        height: chips.height
        contentWidth: chips.width

        Row {
            id: chips
            spacing: 6

            Repeater {
                model: view.projects

                Chip {
                    required property string name
                    required property var shows

                    objectName: "history.project"
                    symbol: shows.symbol
                    text: shows.text
                    filled: shows.isChosen
                    onTapped: view.projects.act(name, "tap")
                }
            }
        }
    }

    PlainText {
        objectName: "history.empty"
        y: strip.height + 14
        width: parent.width
        text: view.emptyText
        size: 12.5
        color: Colors.white(0.5)
        wrapMode: Text.Wrap
    }

    FadingList {
        objectName: "history.sessions"
        anchors { fill: parent; topMargin: strip.height + 10; bottomMargin: 8 }
        spacing: 4
        model: view.sessions

        delegate: SessionRow {
            required property string name
            required property var shows

            session: shows
            onTapped: view.sessions.act(name, "tap")
        }
    }
}
